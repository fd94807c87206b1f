#pragma once

#include "engine/Engine.h"

namespace game
{
// The room around the table. It travels with a layout from the main menu into the game scene and back.
class RoomEnvironmentHandler : public Component
{
    ENGINE_CLASS(RoomEnvironmentHandler, Component)

public:
    void SetDecorationVisibility(bool isVisible) { m_RoomDecorationContainer->SetActive(isVisible); }

private:
    Ref<SceneObject> m_RoomDecorationContainer;
};
}
