/*
 * Encrypts and decrypts byte strings with RC2 in CBC mode. The constructor spreads the key over 64
 * words of 16 bits, which stay as they are from then on. The public methods cut the data into
 * blocks of 8 bytes and pass each as four words to the private overloads, which work in place.
 * Each block is mixed with the encrypted one before it, the first with the start, so both
 * directions need the same start.
 */
#include "engine/data/Rc2.h"

#include <bit>
#include <stdexcept>

namespace engine
{
namespace
{
// The digits of pi in an order of their own, as the standard lists them.
constexpr std::uint8_t PI[256] = {
    0xd9, 0x78, 0xf9, 0xc4, 0x19, 0xdd, 0xb5, 0xed, 0x28, 0xe9, 0xfd, 0x79, 0x4a, 0xa0, 0xd8, 0x9d, //
    0xc6, 0x7e, 0x37, 0x83, 0x2b, 0x76, 0x53, 0x8e, 0x62, 0x4c, 0x64, 0x88, 0x44, 0x8b, 0xfb, 0xa2, //
    0x17, 0x9a, 0x59, 0xf5, 0x87, 0xb3, 0x4f, 0x13, 0x61, 0x45, 0x6d, 0x8d, 0x09, 0x81, 0x7d, 0x32, //
    0xbd, 0x8f, 0x40, 0xeb, 0x86, 0xb7, 0x7b, 0x0b, 0xf0, 0x95, 0x21, 0x22, 0x5c, 0x6b, 0x4e, 0x82, //
    0x54, 0xd6, 0x65, 0x93, 0xce, 0x60, 0xb2, 0x1c, 0x73, 0x56, 0xc0, 0x14, 0xa7, 0x8c, 0xf1, 0xdc, //
    0x12, 0x75, 0xca, 0x1f, 0x3b, 0xbe, 0xe4, 0xd1, 0x42, 0x3d, 0xd4, 0x30, 0xa3, 0x3c, 0xb6, 0x26, //
    0x6f, 0xbf, 0x0e, 0xda, 0x46, 0x69, 0x07, 0x57, 0x27, 0xf2, 0x1d, 0x9b, 0xbc, 0x94, 0x43, 0x03, //
    0xf8, 0x11, 0xc7, 0xf6, 0x90, 0xef, 0x3e, 0xe7, 0x06, 0xc3, 0xd5, 0x2f, 0xc8, 0x66, 0x1e, 0xd7, //
    0x08, 0xe8, 0xea, 0xde, 0x80, 0x52, 0xee, 0xf7, 0x84, 0xaa, 0x72, 0xac, 0x35, 0x4d, 0x6a, 0x2a, //
    0x96, 0x1a, 0xd2, 0x71, 0x5a, 0x15, 0x49, 0x74, 0x4b, 0x9f, 0xd0, 0x5e, 0x04, 0x18, 0xa4, 0xec, //
    0xc2, 0xe0, 0x41, 0x6e, 0x0f, 0x51, 0xcb, 0xcc, 0x24, 0x91, 0xaf, 0x50, 0xa1, 0xf4, 0x70, 0x39, //
    0x99, 0x7c, 0x3a, 0x85, 0x23, 0xb8, 0xb4, 0x7a, 0xfc, 0x02, 0x36, 0x5b, 0x25, 0x55, 0x97, 0x31, //
    0x2d, 0x5d, 0xfa, 0x98, 0xe3, 0x8a, 0x92, 0xae, 0x05, 0xdf, 0x29, 0x10, 0x67, 0x6c, 0xba, 0xc9, //
    0xd3, 0x00, 0xe6, 0xcf, 0xe1, 0x9e, 0xa8, 0x2c, 0x63, 0x16, 0x01, 0x3f, 0x58, 0xe2, 0x89, 0xa9, //
    0x0d, 0x38, 0x34, 0x1b, 0xab, 0x33, 0xff, 0xb0, 0xbb, 0x48, 0x0c, 0x5f, 0xb9, 0xb1, 0xcd, 0x2e, //
    0xc5, 0xf3, 0xdb, 0x47, 0xe5, 0xa5, 0x9c, 0x77, 0x0a, 0xa6, 0x20, 0x68, 0xfe, 0x7f, 0xc1, 0xad,
};
constexpr int TURNS[] = {1, 2, 3, 5};
// After these rounds the key is mashed in once more.
constexpr bool IsMashed(int round) { return round == 4 || round == 10; }
}

Rc2::Rc2(std::string_view key, int effectiveBits)
{
    if (key.empty() || key.size() > 128)
        throw std::invalid_argument("a key has 1 to 128 bytes");
    // 0 stands for the full key: 16 bytes give 128 bits.
    const auto bits = std::size_t(effectiveBits ? effectiveBits : int(key.size()) * 8);
    std::array<std::uint8_t, 128> bytes{};
    // Behind the key, each byte comes from the one before it and the one a key's length back.
    // Their sum wraps at 256 to stay inside the table.
    for (std::size_t i = 0; i < bytes.size(); ++i)
        bytes[i] = i < key.size() ? std::uint8_t(key[i]) : PI[std::uint8_t(bytes[i - 1] + bytes[i - key.size()])];
    // With 63 bits, length is 8 and the mask is 255 >> 1 = 127, so one bit of byte 120 is dropped.
    // The loop then rewrites all bytes below from these last 8 alone, which is what limits the
    // effect of a longer key.
    const std::size_t length = (bits + 7) / 8;
    bytes[128 - length] = PI[bytes[128 - length] & (255 >> (8 * length - bits))];
    for (std::size_t i = 128 - length; i-- > 0;)
        bytes[i] = PI[bytes[i + 1] ^ bytes[i + length]];
    for (std::size_t i = 0; i < m_Key.size(); ++i)
        m_Key[i] = std::uint16_t(bytes[2 * i] | bytes[2 * i + 1] << 8);
}

void Rc2::Encrypt(Words& w) const
{
    for (std::size_t round = 0, next = 0; round < 16; ++round)
    {
        for (std::size_t i = 0; i < 4; ++i)
        {
            const auto last = w[(i + 3) % 4];
            // Bit by bit, the word before chooses between the other two: where it has a 1, the
            // word two back counts, elsewhere the one three back.
            const auto sum = std::uint16_t(w[i] + m_Key[next++] + (last & w[(i + 2) % 4]) + (~last & w[(i + 1) % 4]));
            w[i] = std::rotl(sum, TURNS[i]);
        }
        if (IsMashed(int(round)))
            for (std::size_t i = 0; i < 4; ++i)
                w[i] = std::uint16_t(w[i] + m_Key[w[(i + 3) % 4] & 63]);
    }
}

// Undoes the other overload from its last step to its first, so the key words are taken from 63
// down to 0. When a word's turn comes, the other three hold just what they held when it was
// encrypted.
void Rc2::Decrypt(Words& w) const
{
    for (std::size_t round = 16, next = 64; round-- > 0;)
    {
        if (IsMashed(int(round)))
            for (std::size_t i = 4; i-- > 0;)
                w[i] = std::uint16_t(w[i] - m_Key[w[(i + 3) % 4] & 63]);
        for (std::size_t i = 4; i-- > 0;)
        {
            const auto last = w[(i + 3) % 4];
            const auto sum = std::rotr(w[i], TURNS[i]);
            w[i] = std::uint16_t(sum - m_Key[--next] - (last & w[(i + 2) % 4]) - (~last & w[(i + 1) % 4]));
        }
    }
}

namespace
{
std::array<std::uint16_t, 4> ToWords(std::string_view block)
{
    std::array<std::uint16_t, 4> words;
    // Low byte first: 0x34 0x12 becomes 0x1234. Without the inner cast, a char above 0x7F could be
    // negative and set the upper bits too.
    for (std::size_t i = 0; i < 4; ++i)
        words[i] = std::uint16_t(std::uint8_t(block[2 * i]) | std::uint8_t(block[2 * i + 1]) << 8);
    return words;
}

void AppendWords(std::string& text, const std::array<std::uint16_t, 4>& words)
{
    for (const std::uint16_t word : words)
        text += {char(word), char(word >> 8)};
}

void Mix(std::array<std::uint16_t, 4>& words, const std::array<std::uint16_t, 4>& others)
{
    for (std::size_t i = 0; i < 4; ++i)
        words[i] ^= others[i];
}

void MustBeBlock(std::string_view start)
{
    if (start.size() != Rc2::BLOCK)
        throw std::invalid_argument("the start is a block of 8 bytes");
}
}

std::string Rc2::Encrypt(std::string_view plain, std::string_view start) const
{
    MustBeBlock(start);
    std::string filled(plain), data;
    // From 1 to 8, never 0: 5 bytes get three of value 3, and 8 bytes get a whole block of 8s, so
    // that the last byte can be read as a count.
    const std::size_t missing = BLOCK - plain.size() % BLOCK;
    filled.append(missing, char(missing));
    Words before = ToWords(start);
    for (std::size_t i = 0; i < filled.size(); i += BLOCK)
    {
        Words words = ToWords(std::string_view(filled).substr(i));
        Mix(words, before);
        Encrypt(words);
        AppendWords(data, words);
        before = words;
    }
    return data;
}

std::optional<std::string> Rc2::Decrypt(std::string_view data, std::string_view start) const
{
    MustBeBlock(start);
    if (data.empty() || data.size() % BLOCK)
        return {};
    std::string plain;
    Words before = ToWords(start);
    for (std::size_t i = 0; i < data.size(); i += BLOCK)
    {
        const Words block = ToWords(data.substr(i));
        // The encrypted block is kept, as the next one was mixed with it and not with its plain
        // words.
        Words words = block;
        Decrypt(words);
        Mix(words, before);
        AppendWords(plain, words);
        before = block;
    }
    const auto missing = std::uint8_t(plain.back());
    // All the filling must have the same value. With 16 bytes and a count of 3, the last other
    // byte may be at index 12 at most, as 12 + 1 = 16 - 3. If all bytes are alike, npos + 1 wraps
    // to 0 and passes.
    if (missing == 0 || missing > BLOCK || plain.find_last_not_of(char(missing)) + 1 > plain.size() - missing)
        return {};
    plain.resize(plain.size() - missing);
    return plain;
}
}
