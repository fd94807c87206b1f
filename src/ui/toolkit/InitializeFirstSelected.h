#pragma once

#include "engine/Engine.h"

namespace game
{
// Beside the events of a screen: nothing is chosen on it until somebody uses keys.
class InitializeFirstSelected : public Component
{
    ENGINE_CLASS(InitializeFirstSelected, Component)

protected:
    void OnCreate() override;
};
}
