/*
 * Reads a version from text and writes it back, with -1 in each place that is absent: "10.0"
 * becomes 10, 0, -1, -1.
 */
#include "engine/data/Version.h"

#include "engine/data/NumberText.h"

namespace engine
{
std::optional<Version> Version::Parse(std::string_view text)
{
    Version version(-1, -1);
    for (int& number : version.m_Numbers)
    {
        const auto point = std::min(text.find('.'), text.size());
        const auto parsed = ParseWhole(text.substr(0, point));
        if (!parsed || *parsed < 0)
            return {};
        number = *parsed;
        if (point == text.size())
            return version.Minor() < 0 ? std::nullopt : std::optional(version);
        text.remove_prefix(point + 1);
    }
    // Reached when a point follows the fourth number, so five numbers are no version.
    return {};
}

std::string Version::Text() const
{
    std::string text = std::to_string(Major());
    for (std::size_t i = 1; i < m_Numbers.size() && m_Numbers[i] >= 0; ++i)
        text += "." + std::to_string(m_Numbers[i]);
    return text;
}
}
