#pragma once

#include "persistence/configuration/UrlMap.h"

namespace game
{
// By the player's language, such as "fr-CA". A language stands for none of its regions.
class LocalizedUrl : public UrlMap
{
public:
    using UrlMap::UrlMap;

protected:
    std::string GetKey() const override;
};
}
