#pragma once

namespace game
{
struct LocaleUpdateInitializer
{
    // Older versions of the game kept the player's language as a number. Takes it over, once. False when there is none.
    static bool SetLocaleUponVersionUpdate();
};
}
