#pragma once

#include <string_view>

namespace game
{
// What the gate says, before the game has read a language of its own.
struct sPermissionTexts
{
    std::string_view m_Language;
    std::string_view m_Title, m_Button;
    // That the device's settings are the only way left, and why the game asks at all.
    std::string_view m_GoToSettings, m_Justification;
};

// For a locale such as "pt-BR"; English for languages that the gate doesn't speak.
const sPermissionTexts& PermissionTexts(std::string_view locale);
}
