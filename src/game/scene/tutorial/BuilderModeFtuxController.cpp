/*
 * Runs the builder mode's tutorial as a chain of steps, with one behaviour object for each and
 * m_CurrentBehaviour for the step going on. Initialize picks the saved step, StartFtuxBehaviour
 * activates it, and a step that ends names the next one through m_OnBehaviourEnded, until NONE
 * leads to CompleteFtux. Skip takes a shorter way to the same end, from the button or from
 * OnFrame. Meanwhile the layout's placements are put to the current step, which may refuse them.
 * Initialize has to come first, as StartFtuxBehaviour goes on with the step found there.
 */
#include "game/scene/tutorial/BuilderModeFtuxController.h"

#include "audio/AudioManager.h"
#include "core/extensions/EnumExtensions.h"
#include "core/touch/TouchManager.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/tray/BuilderScrollDataItem.h"
#include "game/builder/tray/BuilderScrollItemController.h"
#include "game/builder/tray/TrayController.h"
#include "game/builder/tray/TrayTabsController.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/PlayState.h"
#include "game/catalogue/VOController.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "game/collection/rewards/Bag.h"
#include "game/grid/board/Tile.h"
#include "game/grid/pieces/BuilderItemLoader.h"
#include "game/grid/pieces/GridObject.h"
#include "game/grid/pieces/Surroundings.h"
#include "game/reports/FTUXTelemetry.h"
#include "game/scene/hud/GameUIController.h"
#include "game/scene/hud/GearPanel.h"
#include "game/scene/hud/SkipFtuxPanel.h"
#include "game/scene/hud/TrainSpeedControlPanel.h"
#include "game/scene/tutorial/BaseTrackDragFtuxBehaviour.h"
#include "game/scene/tutorial/FtuxProgressionPanel.h"
#include "game/track/TrackPieceComponent.h"
#include "game/trains/driving/GridObjectVehicle.h"
#include "game/trains/driving/TrainController.h"
#include "persistence/configuration/PackDefinition.h"
#include "persistence/saving/SaveManager.h"

namespace game
{
ENGINE_FIELDS(BuilderModeFtuxController, m_FtuxBehaviours, m_FtuxProgressionPanel)

namespace
{
using eStep = eBuilderModeFTUXType;

constexpr eEngineId FIRST_ENGINE = eEngineId::CHUFFO_CLASSIC;
constexpr const char* STARTER_PACK = "DEFAULT_TERRAINS_AND_TRACKS";
}

void BuilderModeFtuxController::Initialize()
{
    const eStep step = Global::FTUXData::SavedStep();
    // A child that comes back to a later step has been reported as started before, so only the
    // first step sends the event.
    if (step == eStep::PLACE_ENGINE)
        FTUXTelemetry::SendOnboardingStartEvent();
    if (const Ref<AudioManager> sounds = AudioManager::Instance())
        sounds->StopMusic(true);
    // All of them get the panel now, since a later step is activated without coming through here
    // again.
    for (const Ref<BaseBuilderModeFtuxBehaviour>& behaviour : m_FtuxBehaviours)
        behaviour->SetProgressionPanel(m_FtuxProgressionPanel);
    // The step is only chosen here, so that InitialTrayType and OpenTrayOnStart have something to
    // ask. Its own Initialize runs in ActivateFtuxBehaviour.
    SetBehaviour(FindBehaviour(step));
    MarkStarterItemsAsTried();
    const Ref<BuilderMode> layout = ToolProvider::GetCurrentBuilderMode();
    layout->m_OnPlacement.AddOnce(this, &BuilderModeFtuxController::OnPlacement);
    layout->m_OnGridObjectRemoved.AddOnce(this, &BuilderModeFtuxController::OnGridObjectRemoved);
    layout->m_OnGoalsHighlighted.AddOnce(this, &BuilderModeFtuxController::OnGoalsHighlighted);
}

// Sets the step in PlayState back to NONE. The tutorial isn't marked as completed by this, so the
// saved step still counts the next time.
void BuilderModeFtuxController::OnDestroy() { SetBehaviour({}); }

void BuilderModeFtuxController::SetBehaviour(Ref<BaseBuilderModeFtuxBehaviour> behaviour)
{
    // The one place where m_CurrentBehaviour changes. Go through here, or PlayState keeps the step
    // from before.
    m_CurrentBehaviour = behaviour;
    PlayState::Now().m_TutorialStep = CurrentFtuxType();
}

// Nothing in the first trays is new.
void BuilderModeFtuxController::MarkStarterItemsAsTried()
{
    // The key is the item's asset name with this suffix. Enum names go through EnumToAssetName
    // first, while the names from WinnableObjectManager are used as they are.
    constexpr const char* TRIED_KEY = BuilderScrollDataItem::BUILDER_ITEM_TRIED_KEY;
    const Ref<SaveManager> saved = SaveManager::Instance();
    saved->Save(EnumToAssetName(NameOf(FIRST_ENGINE)) + TRIED_KEY, true);
    for (const std::string& item : WinnableObjectManager::Instance()->FreeAndUnlockedItems())
        saved->Save(item + TRIED_KEY, true);
    if (const auto pack = PackDefinition::Instance()->GetPackForItem(STARTER_PACK))
        for (const auto& item : pack->Items)
            saved->Save(EnumToAssetName(item) + TRIED_KEY, true);
}

// Gives the first behaviour of that type, or null if the list has none. ActivateFtuxBehaviour uses
// the result unchecked, so each step that can be saved or named as the next needs its entry in
// m_FtuxBehaviours.
Ref<BaseBuilderModeFtuxBehaviour> BuilderModeFtuxController::FindBehaviour(eStep type) const
{
    const auto found = std::ranges::find(m_FtuxBehaviours, type, [](const auto& behaviour) { return behaviour->FtuxType(); });
    return found == m_FtuxBehaviours.end() ? nullptr : *found;
}

eStep BuilderModeFtuxController::CurrentFtuxType() const { return m_CurrentBehaviour ? m_CurrentBehaviour->FtuxType() : eStep::NONE; }
// Needs a current step, as does OpenTrayOnStart: ask between Initialize and CompleteFtux.
// CurrentFtuxType can be asked at any time and gives NONE without one.
eGridObjectType BuilderModeFtuxController::InitialTrayType() const { return m_CurrentBehaviour->InitialTrayType(); }
bool BuilderModeFtuxController::OpenTrayOnStart() const { return m_CurrentBehaviour->OpenTrayOnStart(); }

// From step to step

void BuilderModeFtuxController::StartFtuxBehaviour(Ref<GameUIController> hud)
{
    const Ref<SaveManager> saved = SaveManager::Instance();
    if (!saved->Load(GameConstants::FTUX_STARTED_KEY, false))
        saved->Save(GameConstants::FTUX_STARTED_KEY, true);
    // Kept before the step is activated. OnFrame and OnGridObjectRemoved do nothing until it is
    // set.
    m_GameUIController = hud;
    hud->GetSkipFtuxPanel()->m_OnPressed.AddOnce(this, &BuilderModeFtuxController::Skip);
    const eStep step = CurrentFtuxType();
    ActivateFtuxBehaviour(step);

    const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode();
    // The touch handler and the speed control stay off for the whole tutorial. CompleteFtux turns
    // both on again, so a change to this pair belongs there too.
    builderMode->SetActiveTouchHandler(false);
    hud->GetTrainSpeedControlPanel()->SetDisableState(true);
    const std::vector<eEngineId> engines = builderMode->GetTrainController()->EnginesOnTrackIds();
    // In PLACE_ENGINE the child brings the engine itself. A later step begins with it on the
    // track, so it is put there if the restored layout has none.
    if (step != eStep::PLACE_ENGINE && std::ranges::find(engines, FIRST_ENGINE) == engines.end())
        BaseBuilderModeFtuxBehaviour::SpawnNewTrainOnGrid(std::string(NameOf(FIRST_ENGINE)));
    hud->GetGearPanel()->GetBag()->PlayBagGlowAnimation(false, true);
}

void BuilderModeFtuxController::ActivateFtuxBehaviour(eStep type)
{
    SetBehaviour(FindBehaviour(type));
    // False for the step that the screen opens with and true for those after it, because
    // m_HasStepEnded is set at the first end and never cleared here.
    m_CurrentBehaviour->SetFollowsAnother(m_HasStepEnded);
    m_CurrentBehaviour->Initialize();
    m_CurrentBehaviour->m_OnBehaviourEnded = [this](eStep next) { OnCurrentFtuxBehaviourEnded(next); };
}

void BuilderModeFtuxController::OnCurrentFtuxBehaviourEnded(eStep nextFtuxType)
{
    // Cleared first, so that a step that is over can't move the tutorial on a second time.
    m_CurrentBehaviour->m_OnBehaviourEnded = {};
    m_HasStepEnded = true;
    // NONE is no step to go on with, so it leaves before the name is saved.
    if (nextFtuxType == eStep::NONE)
        return CompleteFtux();
    // Saved by name and not by number. The name is that of the step to come, so a child that
    // leaves now goes on with that one and doesn't repeat the one just done.
    SaveManager::Instance()->Save(GameConstants::LAST_SAVED_FTUX_BEHAVIOUR_TYPE, std::string(NameOf(nextFtuxType)));
    if (const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode())
        builderMode->SaveGrid(false, true);
    // As soon as the layout: an engine or a stunt that is there already can't be placed again.
    SaveManager::Instance()->Save();
    ActivateFtuxBehaviour(nextFtuxType);
}

// Reached from the last step's end and from Skip. It undoes what StartFtuxBehaviour locked, so it
// needs the hud that was handed over there.
void BuilderModeFtuxController::CompleteFtux()
{
    FTUXTelemetry::SendOnboardingCompleted();
    // From here on FtuxActivated is false: OnFrame doesn't skip again, and OnPlacement lets pieces
    // through without asking a step.
    SetBehaviour({});
    const Ref<SaveManager> saved = SaveManager::Instance();
    saved->Save(GameConstants::FTUX_COMPLETED_KEY, true);
    saved->SetFirstLoopComplete(true);
    *Global::FTUXData::FTUX_FINISHED_THIS_GAME_SESSION = true;

    ToolProvider::GetCurrentBuilderMode()->SetActiveTouchHandler(true);
    m_GameUIController->GetTrainSpeedControlPanel()->SetDisableState(false);
    const Ref<TrayTabsController> tabs = m_GameUIController->GetTrayTabsController();
    tabs->UnlockTabPanel(eGridObjectType::NONE);
    tabs->AddAllInteractableTabs();
    m_GameUIController->GetGearPanel()->GetBag()->HideBagGlow();
    // A copy is called, so the listener may replace or clear m_OnFtuxCompleted while it runs.
    if (const auto tell = m_OnFtuxCompleted)
        tell();
}

// For the steps, and the pieces

bool BuilderModeFtuxController::ValidateDroppedGridObject(Ref<GridObject> droppedGridObject, bool preValidate) const
{
    // Without a step there is nothing to ask, and a piece whose tile is in ghost state is let
    // through before the step sees it.
    const Ref<Tile> tile = droppedGridObject->AssociatedTile();
    if (!m_CurrentBehaviour || (tile && tile->IsInGhostState()))
        return true;
    return m_CurrentBehaviour->ValidateDroppedGridObject(droppedGridObject, preValidate);
}

void BuilderModeFtuxController::OnPlacement(sPlacement& placement)
{
    // The step can only take a permission away. A placement that is already refused doesn't reach
    // it, and m_IsCarried becomes preValidate, so a piece still in the hand has no side effects.
    placement.m_IsAllowed = placement.m_IsAllowed && ValidateDroppedGridObject(placement.m_Piece, placement.m_IsCarried);
}

// A stunt that is lifted leaves plain track behind.
void BuilderModeFtuxController::OnGridObjectRemoved(Ref<GridObject> piece)
{
    // Only a stunt from the tray that is being dragged during the tutorial counts, and its track
    // needs an anchor point to tell the direction from. Anything else leaves no track behind.
    const Ref<TrackPieceComponent> track = piece->GetGridComponent<TrackPieceComponent>();
    const Ref<TrayController> tray = m_GameUIController ? m_GameUIController->GetTrayController() : nullptr;
    if (!FtuxActivated() || !piece->IsDragged() || !tray || !track ||
        !tray->ObjectIsInThatTray(piece->ObjectID(), eGridObjectType::STUNT) || !track->GetTrackPiece() ||
        track->GetTrackPiece()->AnchorPoints().empty())
        return;
    const Vector3 direction = track->GetTrackPiece()->AnchorPoints().front()->AnchorPosition()->Forward();
    // The first anchor's direction is compared with the x axis. (0, 0, 1) gives 0 and so a
    // vertical piece; (1, 0, 0) and (-1, 0, 0) both give 1 after abs, and so a horizontal one.
    const bool isVertical = std::abs(Vector3::Dot(direction, {1, 0, 0})) < 0.001f;
    const Ref<GridObject> plain =
        BuilderItemLoader::LoadGridObject(isVertical ? "StraightVertical" : "StraightHorizontal",
                                          Global::TrayItemData::TRAY_ITEM_PATHS.at(eGridObjectType::TRACK).TemplateFolderPath());
    if (!plain)
        return;
    // The position comes first, because the parent check and the snapping that follow work from
    // where the piece stands.
    plain->Owner()->SetPosition(piece->Owner()->Position());
    plain->SetBoard(piece->GetBoard());
    plain->Initialize();
    plain->CheckCurrentParent();
    plain->SnapToGrid(false, false);
    plain->UpdateTerrain(piece->GetTerrainComponent(), true);
}

void BuilderModeFtuxController::OnGoalsHighlighted(Ref<GridObject> piece, bool isHighlighted)
{
    // Only steps in which track is dragged have ghost tiles. In the others the cast gives null and
    // the highlight is ignored.
    if (const Ref<BaseTrackDragFtuxBehaviour> tracks = Cast<BaseTrackDragFtuxBehaviour>(m_CurrentBehaviour))
        tracks->SetGhostTilesHighlight(piece->ObjectID(), isHighlighted);
}

// The child knows the game already

// What it had before the game was installed anew may come from the cloud while it is in a step. Everything else takes the tutorial for
// over then, and the step would wait for ever.
void BuilderModeFtuxController::OnFrame()
{
    if (FtuxActivated() && m_GameUIController && GenericFunctions::IsTutorialOver() && IsGameSceneOpen() &&
        TouchManager::IsHandlingTouches())
        Skip();
}

// What the tutorial would have given.
void BuilderModeFtuxController::Skip()
{
    // Two fingers can press it in one frame.
    if (!FtuxActivated())
        return;
    // Given before anything is torn down. The step is then read once into a local, since
    // CompleteFtux clears m_CurrentBehaviour.
    WinnableObjectManager::Instance()->GiveTutorialPrize();
    const Ref<BaseBuilderModeFtuxBehaviour> step = m_CurrentBehaviour;
    if (const Ref<BaseTrackDragFtuxBehaviour> tracks = Cast<BaseTrackDragFtuxBehaviour>(step))
        tracks->DestroyAllFtuxGhostTracks();
    ToolProvider::GetCurrentBuilderMode()->SetHasBuilderModeChanged(true);
    step->ForceEndBehaviour();
    // Also the praise that the step ends with.
    VOController::StopAllVoiceOvers();
    // Comes after the step's own end, so that whatever the step still did to the hud is followed
    // by the general unlocking.
    CompleteFtux();
    m_GameUIController->HideAllPanels();
}
}
