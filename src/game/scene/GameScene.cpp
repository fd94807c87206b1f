#include "game/scene/GameScene.h"

#include "app/cameras/CameraManager.h"

namespace game
{
ENGINE_FIELDS(GameScene)

void GameScene::ShowMainCamera(bool isShown)
{
    if (!CameraManager::IsInstanceNull())
        CameraManager::Instance()->MainCamera()->SetEnabled(isShown);
}
}
