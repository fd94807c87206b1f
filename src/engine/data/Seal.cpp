/*
 * Appends a line of '#' and the first 16 hex digits of the text's SHA-256, and checks and removes
 * it when the text is read back.
 */
#include "engine/data/Seal.h"

#include "engine/data/Bytes.h"
#include "engine/data/Cryptography.h"

namespace engine
{
namespace
{
constexpr char MARK = '#';
constexpr std::size_t DIGITS = 16;

std::string SumOf(std::string_view text) { return ToHex(Sha256(text)).substr(0, DIGITS); }
}

std::string Seal(std::string text)
{
    // The line feed is added before the sum is made, so it is covered too, and Unseal returns it
    // with the text.
    if (!text.ends_with('\n'))
        text += '\n';
    const std::string sum = SumOf(text);
    return text + MARK + sum + '\n';
}

std::optional<std::string_view> Unseal(std::string_view sealed)
{
    constexpr std::size_t LINE = DIGITS + 2;
    if (sealed.size() < LINE || sealed[sealed.size() - LINE] != MARK || sealed.back() != '\n')
        return sealed;
    const std::string_view text = sealed.substr(0, sealed.size() - LINE);
    if (sealed.substr(text.size() + 1, DIGITS) != SumOf(text))
        return {};
    return text;
}
}
