#pragma once

#include "engine/Engine.h"

namespace game
{
class Locale;

// Has the card's headline in the player's language ready.
class LocalizedHeaderRequest : public Object
{
public:
    void Init();
    // Empty before that.
    static const std::string& HeaderRemoteURL();

private:
    void OnLocaleUpdated(const Locale&) { CacheHeader(); }
    static void CacheHeader();
};
}
