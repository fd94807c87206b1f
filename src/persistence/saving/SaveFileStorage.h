#pragma once

#include "persistence/saving/SignedSaveFile.h"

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
};
}
