#pragma once

#include "persistence/saving/ISaveFile.h"

namespace game
{
// The save file of the first versions: plain JSON in spite of its name, beside a digest that counts for nothing any more.
class EncryptedSaveFile : public ISaveFile
{
public:
    static constexpr const char* FILE_EXTENSION = ".psesf";
    static constexpr const char* HASH_EXTENSION = ".sfh";

    explicit EncryptedSaveFile(std::filesystem::path filePath) : ISaveFile(std::move(filePath)) {}

    using ISaveFile::Load;
    using ISaveFile::Save;
    void Load() override;
    void Save() override;
    // With its digest.
    void Delete();
};
}
