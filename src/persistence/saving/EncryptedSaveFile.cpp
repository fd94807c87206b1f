#include "persistence/saving/EncryptedSaveFile.h"

#include "core/json/PemboJson.h"
#include "engine/data/Files.h"

namespace game
{
void EncryptedSaveFile::Load()
{
    const JsonValue content = PemboJson::jsonDecode(ReadText(m_FilePath));
    const Hashtable* const data = content.As<Hashtable>();
    if (!data)
        throw std::runtime_error(m_FilePath.string() + " holds no saved values");
    m_Data = *data;
}

void EncryptedSaveFile::Save() { WriteFile(m_FilePath, PemboJson::toJson(m_Data)); }

void EncryptedSaveFile::Delete()
{
    // The values last: while they are there, they are found and deleted again.
    DeleteFile(std::filesystem::path(m_FilePath).replace_extension(HASH_EXTENSION));
    DeleteFile(m_FilePath);
}
}
