#pragma once

#include <optional>
#include <string>
#include <vector>

namespace game
{
// Shows that the identifiers of a service are those that were approved: their digest stands beside them in a packaged document.
class MasterKey
{
public:
    explicit MasterKey(const std::string& path);

    // Works out the digest.
    void Load(const std::string& salt);
    bool SecuritySignMatch() const { return m_LiveKeysInfo && !m_LiveKeysInfo->m_Hash.empty() && m_ComputedHash == m_LiveKeysInfo->m_Hash; }
    // Whether there is such a document.
    bool IsSupported() const { return m_LiveKeysInfo.has_value(); }
    const std::vector<std::string>& AppKeys() const { return m_LiveKeysInfo.value().m_IDs; }

private:
    struct sKeyInfo
    {
        std::vector<std::string> m_IDs;
        std::string m_Hash;
    };
    std::optional<sKeyInfo> m_LiveKeysInfo;
    std::string m_ComputedHash;
};

class AdKeyEncryption
{
public:
    // SHA-512 in spite of its name, in small hexadecimal digits.
    static std::string SHA1HashStringForUTF8String(const std::string& salt, const std::string& data);
};
}
