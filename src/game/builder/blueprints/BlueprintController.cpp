/*
 * Runs a blueprint from its start to the prize. Reset prepares the layout, then
 * OnBluePrintModeStarted sets up the hint timers and listens for pieces and tries. CheckCompletion
 * follows each try and lets UpdateBlueprintTrays lock what is complete and open what comes next.
 * Once only the trains are left and no reward was given, the touches are held and a routine
 * celebrates, waits and announces the prize. The rewarded mark, set only at the end of that
 * routine, decides whether there is another celebration.
 */
#include "game/builder/blueprints/BlueprintController.h"

#include "audio/AudioManager.h"
#include "core/time/StoppableRoutine.h"
#include "core/touch/TouchManager.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/ambience/AmbienceController.h"
#include "game/builder/blueprints/BluePrintCompletionCheckMark.h"
#include "game/builder/camera/BuilderCamera.h"
#include "game/builder/painter/GridPainter.h"
#include "game/builder/tray/BuilderScrollItemController.h"
#include "game/builder/tray/CustomToggleButtonGroup.h"
#include "game/builder/tray/TrayController.h"
#include "game/builder/tray/TrayState.h"
#include "game/builder/tray/TrayTabsController.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/PausableWaitForSeconds.h"
#include "game/catalogue/VOController.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "game/grid/pieces/GridObject.h"
#include "game/grid/pieces/Surroundings.h"
#include "game/reports/CollectionTelemetry.h"
#include "game/reports/InGameTelemetry.h"
#include "game/stunts/gears/GearSpawner.h"
#include "persistence/saving/SaveManager.h"
#include "ui/flow/FlowManager.h"

namespace game
{
ENGINE_FIELDS(BlueprintController, m_WorldA_Ghost, m_WorldA_Ghost_Highlight, m_WorldB_Ghost, m_WorldB_Ghost_Highlight, m_LiquidGhost,
              m_LiquidGhostHighlight)

namespace
{
using eTray = eGridObjectType;

// Seconds until the child is told what to do, and what all this is for.
constexpr float FIRST_PLACE_VO_HINT_WAIT_TIME = 7, PLACE_VO_HINT_WAIT_TIME = 30;
constexpr float OBJECTIVE_HINT_WAIT_TIME = 60, OBJECTIVE_HINT_RETRY_TIME = 15;
// From the beginning of the celebration until the prize may come.
constexpr float PAYOFF_SECONDS = 7;

// Null also when the current layout is not a blueprint, so one check covers both cases.
Ref<BuilderMode> CurrentBlueprint()
{
    const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode();
    return builderMode && builderMode->IsBlueprint() ? builderMode : nullptr;
}

// The layout goes along into the menu, the tabs don't.
void RestTouches() { TouchManager::Hold("blueprint", ToolProvider::GetTrayTabsController()); }
}

void BlueprintController::Initialize()
{
    SingletonComponent::Initialize();
    // They change, and the packaged ones must not.
    for (Held<Material>* const looks : {&m_WorldA_Ghost, &m_WorldB_Ghost})
        if (*looks)
            *looks = (*looks)->Copy();
    // Made current only after the copying, so that the looks offered to others are already the
    // copies.
    GhostLooks::SetCurrent(this);
}

void BlueprintController::OnFrame()
{
    m_PlaceItemHintTimer.Update();
    m_ObjectiveHintTimer.Update();
}

// The beginning

void BlueprintController::Reset()
{
    const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode();
    if (!builderMode)
        return;
    Gather();
    if (const Ref<BuilderScrollItemController> items = ToolProvider::GetTrayItems())
        items->UpdateTrayForBlueprintMode();
    // The callbacks go as well as the running time. OnBluePrintModeStarted sets both again, so no
    // hint comes between the two calls.
    ResetHintTimers();
    m_HasTerrainVOPlayed = false;
    builderMode->m_OnGridObjectAttached.Remove(this, &BlueprintController::OnGridObjectAttached);
}

void BlueprintController::ResetHintTimers()
{
    for (Timer* const timer : {&m_PlaceItemHintTimer, &m_ObjectiveHintTimer})
    {
        timer->Stop();
        timer->m_OnDone = nullptr;
    }
}

void BlueprintController::OnBluePrintModeStarted(Ref<GameUIController>)
{
    const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode();
    // The hints are only for a layout with something missing. One that is complete but not yet
    // rewarded, because the child left during the celebration, goes straight to the payoff.
    if (!AreAllObjectsPlaced())
    {
        m_PlaceItemHintTimer.m_IsHandlingPauseManager = m_ObjectiveHintTimer.m_IsHandlingPauseManager = true;
        m_PlaceItemHintTimer.m_OnDone = [this] { OnPlaceHintTimerDone(); };
        m_ObjectiveHintTimer.m_OnDone = [this] { OnObjectiveHintTimerDone(); };
        m_PlaceItemHintTimer.Start(FIRST_PLACE_VO_HINT_WAIT_TIME);
        m_ObjectiveHintTimer.Start(OBJECTIVE_HINT_WAIT_TIME);
    }
    else if (!Global::Blueprints::IsRewarded(builderMode->ID()))
        StartPayoff();

    // A layout may already have track or stunts when it is opened, and then no piece needs to be
    // attached for the gears to start. Otherwise OnGridObjectAttached starts them later.
    const Ref<GearSpawner> gears = builderMode->GetGearSpawner();
    if (builderMode->CheckGridObjectCount(eTray::TRACK, 1) || builderMode->CheckGridObjectCount(eTray::STUNT, 1))
        gears->StartTimer();
    else
        gears->StopAllGearTimer();
    builderMode->m_OnGridObjectAttached.AddOnce(this, &BlueprintController::OnGridObjectAttached);
    builderMode->m_OnBlueprintTried.AddOnce(this, &BlueprintController::CheckCompletion);
}

// Gears come once there is something to drive on.
void BlueprintController::OnGridObjectAttached(Ref<GridObject> gridObject)
{
    const bool isTrack = gridObject->GridObjectType() == eTray::TRACK || gridObject->GridObjectType() == eTray::STUNT;
    const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode();
    // Ghosts don't count as something to drive on. A spawner that is already active is left alone,
    // or each further piece of track would start its timer anew.
    if (!gridObject->IsInGhostState() && isTrack && builderMode && !builderMode->GetGearSpawner()->IsGearSpawnerActive())
        builderMode->GetGearSpawner()->StartTimer();
}

// Tray by tray

void BlueprintController::CheckCompletion()
{
    const Ref<BuilderMode> builderMode = CurrentBlueprint();
    const Ref<BuilderScrollItemController> items = ToolProvider::GetTrayItems();
    if (!builderMode || !items)
        return;
    if (items->UpdateTrayForBlueprintMode())
    {
        // Painting ends before the trays change, because the update may lock the tray of the
        // ground that is being painted.
        if (const Ref<GridPainter> painter = ToolProvider::GetGridPainter(); painter && painter->IsPainterActive())
            painter->StopPainting();
        UpdateBlueprintTrays(true, false);
    }
    else
        // What was placed has ended the hints, but there is more to do.
        items->StartHintTimer();
    // Each try gives the child the full wait again. Timers that aren't started stay so, or hints
    // would begin in a layout that was complete from the start.
    for (Timer* const timer : {&m_PlaceItemHintTimer, &m_ObjectiveHintTimer})
        if (timer->IsStarted())
            timer->Restart();
    InGameTelemetry::CheckForBlueprintCompletion(builderMode->ID(), CalculateCompletionRatio());
}

// The list keeps the order of the loop, and its first entry is the tray to go on with.
// CompleteTrays never names TRAIN, so the list is never empty and always ends with it. With ground
// and track done, it is STUNT, TOY, TRAIN.
BlueprintController::Trays BlueprintController::LockCompleteTrays(TrayTabsController& tabs)
{
    const std::set<eTray> complete = CompleteTrays();
    Trays open;
    for (const eTray tray : {eTray::TERRAIN, eTray::TRACK, eTray::STUNT, eTray::TOY, eTray::TRAIN})
        if (complete.contains(tray))
        {
            tabs.LockTabPanels(tray);
            // It shines for a moment before it goes, which invites fingers.
            tabs.RemoveInteractableTabs(tray);
        }
        else
        {
            tabs.UnlockTabPanel(tray);
            tabs.AddInteractableTabs(tray);
            open.push_back(tray);
        }
    return open;
}

void BlueprintController::UpdateBlueprintTrays(bool openNextTray, bool isInit)
{
    const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode();
    const Ref<TrayTabsController> tabs = ToolProvider::GetTrayTabsController();
    if (!builderMode || !tabs)
        return;
    // Read before any tab is switched. Further down it tells which tab the child came from.
    const int pressedTab = tabs->ToggleButtonGroup()->PressedButtonId();
    const Trays open = LockCompleteTrays(*tabs);
    // There is always a first entry, since TRAIN stays open.
    const eTray next = open.front();
    // TRAIN comes last, so if it is first in the list, ground, track, stunts and toys are all
    // complete. A blueprint that was already rewarded goes on as a normal layout with trains.
    const bool isPayoff = next == eTray::TRAIN && !Global::Blueprints::IsRewarded(builderMode->ID());
    if (isPayoff)
        PrepareForPayoff(*builderMode);

    if (next == eTray::TERRAIN)
    {
        // Nothing else can be done before the ground is there.
        if (!std::exchange(m_HasTerrainVOPlayed, true))
            VOController::PlayVoiceOver("BLUEPRINT_TERRAIN");
        // LockCompleteTrays has just unlocked these because they are incomplete. They are locked
        // again until the ground is done, and the next update then opens them.
        for (const eTray tray : open)
            if (tray != eTray::TERRAIN)
                tabs->LockTabPanels(tray);
        tabs->RefreshTabPanels();
    }
    else if (isInit)
        tabs->RefreshTabPanels();
    else
        tabs->ShowTabBackLight(isPayoff, Bind(this, &BlueprintController::StartPayoff));
    // The celebration takes over, so no tab is switched, no hint is spoken and m_OnTraysUpdated
    // isn't raised.
    if (isPayoff)
        return;

    if (openNextTray)
    {
        tabs->SwitchToTab(next, false, true);
        if (!isInit)
            tabs->ToggleButtonGroup()->ShowHighlight(pressedTab, true);
    }
    // With only one tray open, just the trains are left and there is nothing more to explain.
    if (open.size() > 1 && !isInit)
    {
        // True only when the step from the ground to another tray happens now. If the child was on
        // the track tab and goes on to stunts, the general hint is spoken instead.
        const bool wasGround = pressedTab == TrayTabsController::TRAY_ID_TO_BUTTON_ID.at(eTray::TERRAIN) && next != eTray::TERRAIN;
        VOController::StopCurrentVoiceOver();
        VOController::PlayVoiceOver(wasGround ? "BLUEPRINT_TERRAIN_COMPLETE_SEQUENCE" : "BLUEPRINT_MODE_HINT_TAB_1");
    }
    m_OnTraysUpdated.Raise();
    if (const Ref<BuilderScrollItemController> items = ToolProvider::GetTrayItems())
        items->StartHintTimer();
}

// Complete

void BlueprintController::PrepareForPayoff(const BuilderMode& builderMode) const
{
    const Ref<SaveManager> saves = SaveManager::Instance();
    // The finished state is saved before the celebration, so it remains even if the child leaves
    // before the prize.
    saves->Save(builderMode.ID(), true);
    saves->Save(builderMode.ID() + BluePrintCompletionCheckMark::BACK_BUTTON_PULSE_KEY, true);
    const Ref<GearSpawner> gears = builderMode.GetGearSpawner();
    // The spawner is switched off first, then the gears that already lie on the grid are hidden.
    gears->SetEnabled(false);
    for (const Ref<Gear>& gear : gears->GearsOnGrid())
        gear->Owner()->SetActive(false);
    RestTouches();
}

void BlueprintController::StartPayoff()
{
    // Two of these routines side by side would celebrate twice and could give two prizes.
    m_Payoff.Stop();
    m_Payoff = StartStoppableRoutine(this, StartBlueprintCompletion());
}

Routine BlueprintController::StartBlueprintCompletion()
{
    co_yield PausableWaitForSeconds(0.01f);
    const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode();
    if (!builderMode)
        co_return;
    // IsInBlueprintPayoff answers from this flag. It has to be cleared on every way out after this
    // point.
    PlayState::Now().m_IsBlueprintCelebrated = true;
    Celebrate();
    const Ref<TrayTabsController> tabs = ToolProvider::GetTrayTabsController();
    co_yield PausableWaitForSeconds(PAYOFF_SECONDS);
    // The prize waits until a card above has gone, which wants to be touched.
    if (!IsGameSceneOpen())
        TouchManager::Release("blueprint");
    // An empty tabs also ends the wait. Without that, the routine would wait for a game scene that
    // is gone.
    co_yield Until([&] { return !tabs || IsGameSceneOpen(); });
    // Cleared before the check below, so that leaving early doesn't keep the flag set.
    PlayState::Now().m_IsBlueprintCelebrated = false;
    // The child has left. It is celebrated again next time.
    if (!tabs || !builderMode || ToolProvider::GetCurrentBuilderMode() != builderMode)
        co_return;
    // Needed a second time, since the touches may have been released above for a card.
    RestTouches();
    const Ref<WinnableObjectManager> items = WinnableObjectManager::Instance();
    // The order matters: the reward is looked for first, because WinnableItem is read below to
    // save it. Listeners hear of the prize only when it is marked and saved.
    items->FindNextBlueprintReward(builderMode->ID());
    Global::Blueprints::SetRewarded(builderMode->ID(), true);
    GenericFunctions::SaveUnlockedItem(items->WinnableItem());
    m_OnPrizeDue.Raise();
}

void BlueprintController::Celebrate()
{
    const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode();
    const bool isBlueprint = builderMode->ID().find(GameConstants::BLUEPRINT_MODE_KEY) != std::string::npos;
    RestTouches();
    CollectionTelemetry::SetCollectionEntry(isBlueprint ? "blueprint" : "grid", builderMode->ID());
    m_OnCelebrated.Raise();
    // Silence comes first, and the hint timers are stopped too, so that neither an old voice nor a
    // new hint talks into the final one.
    VOController::StopAllVoiceOvers();
    ResetHintTimers();
    VOController::PlayVoiceOver("BLUEPRINT_MODE_COMPLETE");
    builderMode->GetBuilderCamera()->Owner()->SetActive(true);
    // The sky follows the camera, whose change of modes would take the sea away again.
    builderMode->GetBuilderCamera()->GoToPayoffMode();
    if (const Ref<AmbienceController> ambience = builderMode->GetAmbienceController())
        ambience->SetInPayoffMode();
    AudioManager::Instance()->PlayMusicClipOnce("RT_Gear_Collection_Payoff");
}

// Voices

void BlueprintController::OnPlaceHintTimerDone()
{
    const eTray tray = TrayState::Now().m_Shown;
    // While another voice speaks or no tray is shown, the hint is put off, not dropped.
    if (VOController::IsPlaying() || tray == eTray::NONE)
        return m_PlaceItemHintTimer.Restart();
    // On the tray of the trains nothing is said, but the timer goes on, as the child may change to
    // another tray. The first hint is due after 7 seconds, the later ones after 30.
    if (tray != eTray::TRAIN)
        VOController::PlayVoiceOver(tray == eTray::TERRAIN ? "BLUEPRINT_MODE_HINT_PAINT" : "BLUEPRINT_MODE_HINT_PLACE");
    m_PlaceItemHintTimer.Start(PLACE_VO_HINT_WAIT_TIME);
}

// If it falls due at 60 seconds while a voice is speaking, it stays silent and tries again at 75.
// Once it was heard there, the next one is due at 135.
void BlueprintController::OnObjectiveHintTimerDone()
{
    const bool isHeard = !VOController::IsPlaying() && IsGameSceneOpen();
    if (isHeard)
        VOController::PlayVoiceOver("BLUEPRINT_MODE_OBJECTIVE");
    m_ObjectiveHintTimer.Start(isHeard ? OBJECTIVE_HINT_WAIT_TIME : OBJECTIVE_HINT_RETRY_TIME);
}
}
