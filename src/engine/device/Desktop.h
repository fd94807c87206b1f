#pragma once

#include <functional>
#include <string>
#include <vector>

namespace engine
{
// What the desktop around the game does for it. The window fills in what needs one; a run without a window does without.
struct sDesktop
{
    // Shows a question and waits for the answer: the number of the button, the first when it is closed without one.
    std::function<int(const std::string& title, const std::string& message, const std::vector<std::string>& buttons)> m_Ask;
    // Hands an address to the program that the user has chosen for it.
    std::function<void(const std::string& address)> m_Open;
};
sDesktop& Desktop();

// Opens a page, or a letter to be written. Addresses come from outside: everything but http, https and mailto is refused with
// a warning and false.
bool OpenAddress(const std::string& address);
}
