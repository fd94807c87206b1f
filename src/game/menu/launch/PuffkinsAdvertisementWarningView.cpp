/*
 * Brings the advertisement warning in behind a white fade, then decides where the game goes on.
 * Once the tutorial is over, that is the next action of the flow; before, it is the tutorial's own
 * scene. For that one the layout is built, registered and saved here, ahead of the change of
 * scene.
 */
#include "game/menu/launch/PuffkinsAdvertisementWarningView.h"

#include "ads/AdvertisementHelper.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/layout/GridLoader.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/VOController.h"
#include "persistence/saving/UserPreferences.h"
#include "ui/flow/FlowManager.h"
#include "ui/flow/HeldPicture.h"

namespace game
{
ENGINE_FIELDS(PuffkinsAdvertisementWarningView, m_WhiteScreen, m_World)

void PuffkinsAdvertisementWarningView::OnViewOpened()
{
    // With no white screen or no warning to show there is nothing to wait for, so the base view
    // opens at once.
    if (!m_WhiteScreen || !AdvertisementHelper::ShouldShowAdvertisementWarning())
        return Super::OnViewOpened();
    // The warning comes when it can be seen.
    m_WhiteScreen->Go(1, [this] { AdvertisementWarningView::OnViewOpened(); });
}

void PuffkinsAdvertisementWarningView::TriggerNextSceneFlowAction()
{
    if (!GenericFunctions::IsTutorialOver())
        return TransitionToFTUXGameScene();
    m_World->SetActive(true);
    FlowManager::Instance()->TriggerAction(m_NextSceneActionKey, {}, {}, m_SceneLoadingMode);
}

void PuffkinsAdvertisementWarningView::TransitionToFTUXGameScene()
{
    VOController::StopAllVoiceOvers();
    const std::string id = Global::FTUXData::FtuxMapName();
    // Later steps go on with what the child has built.
    const bool isBeginning = Global::FTUXData::SavedStep() == Global::FTUXData::INITIAL_FTUX_TYPE;

    const Ref<BuilderMode> layout = BuilderMode::GetEmptyBuilderMode();
    layout->Initialize(id, true, true);
    layout->LoadGrid(true, true, true, isBeginning ? Global::FTUXData::FtuxMapOriginalName() : "");
    ToolProvider::AddBuilderMode(id, layout, true);
    // The next scene needs the layout, so it hangs under the FlowManager and not under this view.
    layout->Owner()->AttachKeepingWorld(FlowManager::Instance()->Owner());

    // Beside what the child has built before.
    std::vector<std::string> ids = GridLoader::LoadSavedBuilderModeIds();
    // Whoever comes through here again has the id in the list already, and it must not stand there
    // twice. A new one goes to the front: a, b becomes id, a, b.
    if (std::ranges::find(ids, id) == ids.end())
        ids.insert(ids.begin(), id);
    GridLoader::SaveBuilderModeIds(ids);

    // All is white here and there, and stays so between.
    HoldPictureWhileLoading();
    // Nothing saved counts as 0 and takes the way through the loading scene.
    const bool isSeamless = UserPreferences::Load(GameConstants::ANDROID_QUALITY_KEY, 0) != 0;
    FlowManager::Instance()->TriggerAction(isSeamless ? GameConstants::GO_TO_GAME_SCENE_FTUX
                                                      : GameConstants::GO_TO_GAME_SCENE_FTUX_LOADING);
}
}
