#pragma once

#include "engine/Engine.h"
#include "engine/canvas/Button.h"

namespace game
{
// A menu for testers of the maker's network. It begins closed; a key beside it brings the key to the advertisements' console back.
class PNWDebug : public Component
{
    ENGINE_CLASS(PNWDebug, Component)

protected:
    void OnCreate() override;

private:
    Ref<SceneObject> m_DebugMenu;
    Ref<Button> m_ToggleAdvertisementHelperConsole;
};
}
