#pragma once

#include <string>

namespace game
{
// These open a page of the net, or one that is packaged with the game ("packaged:Pages/Help.html"). Addresses may come from outside: what
// is none of these opens nothing and is reported, and so does an empty one, without a word.

// In the browser.
void ShowPage(const std::string& url);
// Over the game. The script runs on each page.
void ShowPageInGame(const std::string& url, const std::string& script = {});
// It comes with the game: it needs no net, and leads nowhere else.
bool IsPackagedPage(const std::string& url);
// Whether the device has a window for that.
bool CanShowPages();
}
