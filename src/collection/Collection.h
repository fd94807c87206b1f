#pragma once

#include "app/flow/View.h"

namespace game
{
// The shelves with all that was won.
class Collection : public View
{
    ENGINE_CLASS(Collection, View)
};
}
