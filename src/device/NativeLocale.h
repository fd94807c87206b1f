#pragma once

#include <string>

namespace game
{
// Where the device believes to be.
class NativeLocale
{
public:
    // Of the user's country, or of the language when no country is known. Two letters.
    static std::string GetCountryCode();
};
}
