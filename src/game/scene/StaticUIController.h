#pragma once

#include "engine/Engine.h"

namespace game
{
// Stands on the controls that stay while screens change.
class StaticUIController : public Component
{
    ENGINE_CLASS(StaticUIController, Component)

protected:
    void OnCreate() override;
};
}
