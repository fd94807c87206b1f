#include "game/scene/hud/GameUIController.h"

#include "app/flow/FlowManager.h"
#include "core/touch/TouchManager.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/effects/ColorRampBlendHandler.h"
#include "game/catalogue/GameConstants.h"
#include "game/scene/hud/GearPanel.h"
#include "game/trains/camera/NavigationHandler.h"

namespace game
{
ENGINE_FIELDS(GameUIController, m_NavigationHandler, m_GearPanel, m_ColorThemedUIElements)

void GameUIController::Initialize(eGridObjectType, bool)
{
    ToolProvider::SetGameUIController(this);
    m_GameMode = eGameMode::BUILD_MODE;
    m_OnInitializationDone.Raise();
}

void GameUIController::SwitchTo(eGameMode mode)
{
    m_GameMode = mode;
    m_OnModeSwitch.Raise(mode);
    TouchManager::SetHandlingTouches(true);
}

void GameUIController::StartTransitionToMainMenu(const Parameters& parameters)
{
    FlowManager::Instance()->TriggerAction(GameConstants::GO_TO_MAIN_MENU_LOADING, parameters);
}
}
