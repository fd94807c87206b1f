#pragma once

#include <array>
#include <compare>
#include <optional>
#include <string>
#include <string_view>

namespace engine
{
// Two to four numbers with points between them. One that is absent ranks below 0, so 10.0 comes before 10.0.0.
class Version
{
public:
    Version() : Version(0, 0) {}
    Version(int major, int minor, int build = -1, int revision = -1) : m_Numbers{major, minor, build, revision} {}
    // None for any other text.
    static std::optional<Version> Parse(std::string_view text);

    int Major() const { return m_Numbers[0]; }
    int Minor() const { return m_Numbers[1]; }
    std::string Text() const;

    auto operator<=>(const Version&) const = default;

private:
    std::array<int, 4> m_Numbers;
};
}
