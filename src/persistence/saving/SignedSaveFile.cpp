#include "persistence/saving/SignedSaveFile.h"

#include "core/json/PemboJson.h"
#include "engine/data/Bytes.h"
#include "engine/data/Comparison.h"
#include "engine/data/Cryptography.h"
#include "engine/data/Files.h"
#include "engine/device/DeviceFacts.h"
#include "persistence/saving/SaveManagerSettings.h"

#include <algorithm>

namespace game
{
namespace
{
// {"Signed": {"Version": 2, "Data": {…}}, "Signature": "…"}
constexpr std::string_view SIGNED = "Signed", VERSION = "Version", DATA = "Data", SIGNATURE = "Signature";
constexpr int CURRENT_VERSION = 2;
constexpr std::string_view BYTE_ORDER_MARK = "\xEF\xBB\xBF";

Hashtable TableIn(const Hashtable& table, std::string_view key)
{
    const JsonValue* const value = table.Find(key);
    const Hashtable* const found = value ? value->As<Hashtable>() : nullptr;
    return found ? *found : Hashtable();
}

std::string TextOf(const JsonValue& value)
{
    return value.As<Hashtable>() || value.As<ArrayList>() ? PemboJson::toJson(value) : value.To<std::string>();
}

// In an order that depends neither on the file nor on the system's language.
std::vector<const Hashtable::sMember*> Sorted(const Hashtable& data)
{
    std::vector<const Hashtable::sMember*> members;
    for (const Hashtable::sMember& member : data)
        members.push_back(&member);
    std::ranges::sort(members,
                      [](const auto* a, const auto* b)
                      {
                          const int order = Compare(a->Key, b->Key, eComparison::INVARIANT_CULTURE);
                          return order != 0 ? order < 0 : a->Key < b->Key;
                      });
    return members;
}

std::string SignatureOf(const Hashtable& signedPart)
{
    const Held<SaveManagerSettings> settings = SaveManagerSettings::Get();
    std::string text = settings->m_SignaturePrefix + std::to_string(signedPart.TryGetValue<int>(VERSION).value_or(0));
    const Hashtable data = TableIn(signedPart, DATA);
    for (const Hashtable::sMember* const member : Sorted(data))
        text += member->Key + TextOf(member->Value);
    return ToBase64(Sha256(text + DeviceFacts().m_Identifier + settings->m_SignatureSuffix));
}

// Version 1 signed numbers as the system's language wrote them, so nothing can be said about its signatures.
bool IsUnverifiable(const Hashtable& signedPart)
{
    const Hashtable data = TableIn(signedPart, DATA);
    return signedPart.TryGetValue<int>(VERSION) == 1 &&
           std::ranges::any_of(data, [](const Hashtable::sMember& member) { return member.Value.As<double>(); });
}
}

InvalidSignatureException::InvalidSignatureException(const std::filesystem::path& file, std::string expectedSignature,
                                                     std::size_t signedSize)
    : std::runtime_error(file.string() + " is damaged, was changed or comes from another device"),
      m_ExpectedSignature(std::move(expectedSignature)), m_SignedSize(signedSize)
{
}

void SignedSaveFile::Load()
{
    // This throws for one that can't be reached, which is not the same as absent: it would be written over.
    if (!std::filesystem::exists(m_FilePath))
        return;
    const Hashtable content = PemboJson::hashtableFromJson(ReadText(m_FilePath)), signedPart = TableIn(content, SIGNED);
    const std::string signature = content.TryGetValue<std::string>(SIGNATURE).value_or("");
    const bool isSigned = signature == SignatureOf(signedPart);
    if (!isSigned && !IsUnverifiable(signedPart))
        throw InvalidSignatureException(m_FilePath, signature, PemboJson::toJson(signedPart).size());
    m_Data = TableIn(signedPart, DATA);
    m_IsChanged = !isSigned;
    m_IsTrusted = true;
}

std::string SignedSaveFile::TakeText()
{
    // The signature is made over what a reader will find, should a value lose something on its way into the text.
    const Hashtable signedPart =
        PemboJson::hashtableFromJson(PemboJson::toJson(Hashtable{{std::string(VERSION), CURRENT_VERSION}, {std::string(DATA), m_Data}}));
    const Hashtable content{{std::string(SIGNED), signedPart}, {std::string(SIGNATURE), SignatureOf(signedPart)}};
    m_IsChanged = false;
    return std::string(BYTE_ORDER_MARK) + PemboJson::toJson(content);
}

void SignedSaveFile::SetWritten(bool isWritten)
{
    m_IsTrusted = isWritten;
    m_HasFailed = !isWritten;
    m_IsChanged |= !isWritten;
}

void SignedSaveFile::Save()
{
    const std::string text = TakeText();
    SetWritten(false);
    // Without it nobody could check the signature.
    KeepIdentifier();
    WriteFile(m_FilePath, text);
    m_IsChanged = false;
    SetWritten(true);
}
}
