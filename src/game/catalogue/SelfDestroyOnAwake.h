#pragma once

#include "engine/Engine.h"

namespace game
{
// Marks what stands in a template for whoever edits it, and is not wanted in the game. No template has such a thing at present.
class SelfDestroyOnAwake : public Component
{
    ENGINE_CLASS(SelfDestroyOnAwake, Component)

protected:
    void OnCreate() override { Destroy(Owner()); }
};
}
