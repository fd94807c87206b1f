#pragma once

#include "persistence/dataserver/DataServerClientLocale.h"

#include <filesystem>

namespace game
{
// Keeps what the data server has sent, as it came and with its signature, so that the next start begins with it. There is
// a file for each configuration, version of the app, country and region: ROOT/2.3.0/Ads/CA/Quebec/Ads.json.
class DataServerClientCache
{
public:
    // The locale must outlive it. Throws std::invalid_argument for an empty path.
    DataServerClientCache(std::filesystem::path path, DataServerClientLocale& locale);

    // Where the device is now. Empty for an empty key.
    std::filesystem::path GetFilePath(const std::string& key) const;
    // Earlier versions of the game kept everything in one folder.
    std::filesystem::path GetLegacyFilePath(const std::string& key) const;

    // Empty when there is none. Files that can't be read, written or deleted are told to the log and to nobody else.
    std::string Read(const std::string& key) const;
    void Write(const std::string& key, const std::string& content);
    void Delete(const std::string& key);
    // All of it.
    void Delete();

    // Of this key, from all countries.
    std::vector<std::filesystem::path> GetAllFilePaths(const std::string& key) const;
    std::vector<std::string> GetUsedCountryCodes(const std::string& key) const;

private:
    static void Create(const std::filesystem::path& path);
    std::filesystem::path GetFolder(const std::string& key) const;

    std::filesystem::path m_Path;
    DataServerClientLocale& m_Locale;
};
}
