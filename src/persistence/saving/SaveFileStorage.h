#pragma once

#include "persistence/saving/SignedSaveFile.h"

#include <future>
#include <memory>

namespace game
{
// Keeps the signed save file and a backup of it, so that one of them is whole at any moment.
class SaveFileStorage
{
public:
    static std::filesystem::path GetSignedSaveFilePath();
    // With the values of the file, else of the backup, else none: what is damaged is put aside, and a new file begins. Values
    // of the first versions of the game come in. None as long as the disk can't be read: then nothing may be written over.
    static std::unique_ptr<SignedSaveFile> LoadFile();
    // False when the disk is full or fails. The file is as it was then, and the values stay in memory for the next attempt.
    static bool SaveFile(SignedSaveFile& file);

    // The same while the game goes on: the values of this moment are on their way, and Conclude() is to be told how that went.
    struct sOutcome
    {
        bool m_IsWritten = false;
        std::exception_ptr m_Error;
    };
    static std::future<sOutcome> BeginSaving(SignedSaveFile& file);
    static bool Conclude(SignedSaveFile& file, const sOutcome& outcome);
};
}
