#pragma once

#include "engine/Engine.h"

namespace game
{
// Marks a help for whoever builds a scene. It takes its object out of the running game.
class EditorOnly : public Component
{
    ENGINE_CLASS(EditorOnly, Component)

protected:
    void OnCreate() override { DestroyNow(Owner()); }
};
}
