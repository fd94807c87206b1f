#pragma once

#include <string>

namespace game
{
// Whether parents have to see the notice: once for each version of the game and each notice, in languages that have its text.
class LegalRequirementsManager
{
public:
    static constexpr const char *LAST_SHOWN_APP_VERSION = "LastShownAppVersion", *LAST_SHOWN_CONFIG_KEY = "LastShownConfigKey";

    static bool ShouldShowPopup();
    // Parents have said that they have seen it.
    static void SaveLastShown();

private:
    static bool HasLocalizedString(const std::string& key);
    static bool ShouldShowCurrentPopup();
};
}
