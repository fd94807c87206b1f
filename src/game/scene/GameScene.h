#pragma once

#include "engine/Engine.h"

namespace game
{
// As long as this screen is there, the layout's own camera shows the world in place of the app's.
class GameScene : public Component
{
    ENGINE_CLASS(GameScene, Component)

protected:
    void OnCreate() override { ShowMainCamera(false); }
    void OnDestroy() override { ShowMainCamera(true); }

private:
    static void ShowMainCamera(bool isShown);
};
}
