#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine
{
// The cipher of old saved values (RFC 2268), in blocks that depend on each other and are filled up with the count of missing
// bytes. It protects nothing today.
class Rc2
{
public:
    static constexpr std::size_t BLOCK = 8;

    // Of 1 to 128 bytes. Of a longer key only so many bits have an effect.
    explicit Rc2(std::string_view key, int effectiveBits = 0);

    // The start is one block.
    std::string Encrypt(std::string_view plain, std::string_view start) const;
    // None when it was not made with this key, or is damaged, as far as that can be seen.
    std::optional<std::string> Decrypt(std::string_view data, std::string_view start) const;

private:
    using Words = std::array<std::uint16_t, 4>;

    void Encrypt(Words& words) const;
    void Decrypt(Words& words) const;

    std::array<std::uint16_t, 64> m_Key;
};
}
