/*
 * Switches the app's main camera on or off, and does nothing without a camera manager.
 */
#include "game/scene/GameScene.h"

#include "ui/cameras/CameraManager.h"

namespace game
{
ENGINE_FIELDS(GameScene)

void GameScene::ShowMainCamera(bool isShown)
{
    if (!CameraManager::IsInstanceNull())
        CameraManager::Instance()->MainCamera()->SetEnabled(isShown);
}
}
