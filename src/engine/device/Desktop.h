#pragma once

#include <functional>
#include <string>
#include <vector>

namespace engine
{
// What the desktop around the game does for it. The window fills in what needs one; a run without a window does without.
struct sDesktop
{
    // Shows a question. The answer is the number of the button, and comes later, once.
    std::function<void(const std::string& title, const std::string& message, const std::vector<std::string>& buttons,
                       std::function<void(int)> answer)>
        m_Ask;
    // The game's words in the player's language, by their key; the second in a run without any.
    std::function<std::string(const std::string& key, const std::string& otherwise)> m_Text;
    // Hands an address to the program that the user has chosen for it; to a letter, a file may be attached.
    std::function<void(const std::string& address)> m_Open;
    std::function<void(const std::string& letter, const std::string& file)> m_Attach;
    // The link by which the game was opened, until the game has asked for it.
    std::string m_Link;
};
sDesktop& Desktop();

// Opens a page, or a letter to be written. Addresses come from outside: everything but http, https and mailto is refused with
// a warning and false.
bool OpenAddress(const std::string& address);
}
