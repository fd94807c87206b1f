#pragma once

#include "app/flow/View.h"

namespace game
{
// Asks for something that only parents know.
class AgeGateView : public View
{
    ENGINE_CLASS(AgeGateView, View)
};
}
