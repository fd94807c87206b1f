#pragma once

#include "ui/toolkit/PUIStyleResource.h"

namespace game
{
// A widget that takes the style of its screen.
class IPUIStylable
{
public:
    virtual ~IPUIStylable() = default;
    virtual void SetStyle(Ref<PUIStyleResource> style) = 0;
};
}
