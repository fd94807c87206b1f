/*
 * Reads a packaged list of identifiers with its expected digest, and computes the digest to
 * compare with it. The constructor must find the document, and Load must run, before
 * SecuritySignMatch can be true.
 */
#include "ads/debugging/MasterKey.h"

#include "core/json/JSONFile.h"
#include "engine/data/Bytes.h"
#include "engine/data/Cryptography.h"
#include "engine/resources/TextAsset.h"

namespace game
{
MasterKey::MasterKey(const std::string& path)
{
    const Ref<TextAsset> file = path.empty() ? Ref<TextAsset>() : engine::Load<TextAsset>(path);
    if (!file)
        return;
    JSONFile document;
    document.ParseFromString(file->Text());
    m_LiveKeysInfo = {document.Values().GetTexts("ids"), document.Values().TryGetValue<std::string>("hash").value_or("")};
}

void MasterKey::Load(const std::string& salt)
{
    if (!m_LiveKeysInfo)
        return;
    std::string all;
    // Joined without separators in the document's order, and the salt goes behind: "a", "b" and
    // the salt "s" give "abs".
    for (const std::string& id : m_LiveKeysInfo->m_IDs)
        all += id;
    m_ComputedHash = AdKeyEncryption::SHA1HashStringForUTF8String(salt, all);
}

std::string AdKeyEncryption::SHA1HashStringForUTF8String(const std::string& salt, const std::string& data)
{
    return engine::ToHex(engine::Sha512(data + salt));
}
}
