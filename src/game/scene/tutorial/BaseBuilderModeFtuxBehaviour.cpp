/*
 * Holds what the steps of the builder tutorial share: their order, their timers, the rule for
 * dropped pieces and the ways to put pieces on the board. A derived step names itself through
 * FtuxType, which picks its row in the table of steps. When it ends, EndFtuxBehaviour stops the
 * timers and passes the next step to m_OnBehaviourEnded; ForceEndBehaviour does the same without
 * telling anyone. A drop goes through ValidateDroppedGridObject, and a refused one may lead to a
 * spoken message.
 */
#include "game/scene/tutorial/BaseBuilderModeFtuxBehaviour.h"

#include "core/extensions/EnumExtensions.h"
#include "core/extensions/FixedMap.h"
#include "core/touch/TouchManager.h"
#include "engine/tween/Motions.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/camera/BuilderCamera.h"
#include "game/builder/tray/BuilderScrollItemController.h"
#include "game/catalogue/CollectionData.h"
#include "game/catalogue/VOController.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/Tile.h"
#include "game/grid/pieces/BuilderItemLoader.h"
#include "game/scene/hud/GameUIController.h"
#include "game/stunts/gears/GearSpawner.h"
#include "game/trains/driving/GridObjectVehicle.h"

namespace game
{
ENGINE_FIELDS(BaseBuilderModeFtuxBehaviour)

namespace
{
using eStep = eBuilderModeFTUXType;
using eTray = eGridObjectType;

// The steps in their order, with what follows, and the tray at the opening of the screen.
struct sStep
{
    eStep m_Next;
    eTray m_Tray;
    bool m_IsTrayOpen;
};
// A screen opened at SECOND_PLACE_TRACKS, for example, has the TRACK tray open, and the end of
// that step leads to THIRD_PLACE_TRACKS. NONE has no row, though it is what the base class gives
// as its FtuxType, so a step has to override that before its tray or its end is asked for.
constexpr auto STEPS = MakeFixedMap<eStep, sStep>({
    {eStep::PLACE_ENGINE, {eStep::TAP_TRACKS_TRAY, eTray::TRAIN, true}},
    {eStep::TAP_TRACKS_TRAY, {eStep::FIRST_PLACE_TRACKS, eTray::TRAIN, false}},
    {eStep::FIRST_PLACE_TRACKS, {eStep::SECOND_PLACE_TRACKS, eTray::TRACK, true}},
    {eStep::SECOND_PLACE_TRACKS, {eStep::THIRD_PLACE_TRACKS, eTray::TRACK, true}},
    {eStep::THIRD_PLACE_TRACKS, {eStep::TAP_STUNTS_TRAY, eTray::TRACK, true}},
    {eStep::TAP_STUNTS_TRAY, {eStep::PLACE_STUNTS_TRAY, eTray::TRACK, false}},
    {eStep::PLACE_STUNTS_TRAY, {eStep::TAP_DECORATION_TRAY, eTray::STUNT, true}},
    {eStep::TAP_DECORATION_TRAY, {eStep::PLACE_DECORATIONS, eTray::STUNT, false}},
    {eStep::PLACE_DECORATIONS, {eStep::TAP_TERRAIN_TRAY, eTray::TOY, false}},
    {eStep::TAP_TERRAIN_TRAY, {eStep::PLACE_TERRAINS, eTray::TOY, false}},
    {eStep::PLACE_TERRAINS, {eStep::FREE_FORM, eTray::TERRAIN, true}},
    {eStep::FREE_FORM, {eStep::NONE, eTray::TERRAIN, true}},
});

// TERRAIN has no line of its own; PlayFailMessage then leaves out the second half.
constexpr auto TRAY_TYPE_TO_FAIL_VO_NAME = MakeFixedMap<eTray, const char*>({
    {eTray::TRAIN, "FTUX_ENGINE_FAIL"},
    {eTray::TRACK, "FTUX_GREENTAB_FAIL"},
    {eTray::STUNT, "FTUX_YELLOWTAB_FAIL"},
    {eTray::TOY, "FTUX_ORANGETAB_FAIL"},
});
}

eTray BaseBuilderModeFtuxBehaviour::InitialTrayType() const { return STEPS.at(FtuxType()).m_Tray; }
bool BaseBuilderModeFtuxBehaviour::OpenTrayOnStart() const { return STEPS.at(FtuxType()).m_IsTrayOpen; }

Ref<BuilderMode> BaseBuilderModeFtuxBehaviour::Layout() { return ToolProvider::GetCurrentBuilderMode(); }
Ref<GameUIController> BaseBuilderModeFtuxBehaviour::Hud() { return ToolProvider::GetGameUIController(); }
Ref<BuilderScrollItemController> BaseBuilderModeFtuxBehaviour::TrayItems() { return ToolProvider::GetTrayItems(); }
void BaseBuilderModeFtuxBehaviour::ActivateTouch() { TouchManager::Release("tutorial"); }
// Shares its key with ActivateTouch. Both are static, so one step can take the hold and another
// release it; with no step object at hand, the HUD is passed along instead.
void BaseBuilderModeFtuxBehaviour::RestTouch() { TouchManager::Hold("tutorial", Hud()); }

// Time

void BaseBuilderModeFtuxBehaviour::OnCreate()
{
    for (Timer* timer : {&m_DragHintWaitTimer, &m_TapHintWaitTimer, &m_WaitTimer})
        timer->m_IsHandlingPauseManager = true;
}

// The timers advance only through these updates, so a step that overrides OnFrame has to call this
// one as well, or its hints never come.
void BaseBuilderModeFtuxBehaviour::OnFrame()
{
    m_DragHintWaitTimer.Update();
    m_WaitTimer.Update();
    m_TapHintWaitTimer.Update();
}

void BaseBuilderModeFtuxBehaviour::CallAfter(Timer& timer, float seconds, std::function<void()> call)
{
    // A timer keeps one call, so this replaces the previous one. It is put in before the start, so
    // that the timer never runs with an old call.
    timer.m_OnDone = std::move(call);
    timer.Start(seconds);
}

void BaseBuilderModeFtuxBehaviour::StopTimer(Timer& timer)
{
    timer.Stop();
    // Drops the call too, along with whatever it captured.
    timer.m_OnDone = {};
}

// The end

void BaseBuilderModeFtuxBehaviour::EndFtuxBehaviour()
{
    // Stopped before the next step is announced, so that no hint of this one comes up in the
    // middle of it.
    for (Timer* timer : {&m_DragHintWaitTimer, &m_TapHintWaitTimer, &m_WaitTimer})
        StopTimer(*timer);
    // Works on a copy, because the listener may replace m_OnBehaviourEnded while it is being
    // called.
    if (const auto tell = m_OnBehaviourEnded)
        tell(STEPS.at(FtuxType()).m_Next);
}

void BaseBuilderModeFtuxBehaviour::ForceEndBehaviour()
{
    // Emptied first, so that EndFtuxBehaviour, with whatever a derived step adds to it, still
    // cleans up but announces no next step.
    m_OnBehaviourEnded = {};
    StopRoutines();
    EndFtuxBehaviour();
}

// What may stay on the board

bool BaseBuilderModeFtuxBehaviour::ApplyDropRule(GridObject& droppedGridObject)
{
    // Vehicles, toys and terrain may stay anywhere as far as this rule goes. Stunts need straight
    // track below, and other pieces, such as track, are refused, so a step that wants those must
    // override ValidateDroppedGridObject.
    const eTray tray = CollectionData::GetTrayFromItem(droppedGridObject.ObjectID());
    if (Cast<GridObjectVehicle>(Ref(&droppedGridObject)) || droppedGridObject.GridObjectType() == eTray::TOY || tray == eTray::TERRAIN)
        return true;
    // Stunts take the place of straight track.
    const Ref<Tile> tile = Layout()->GetGridHandler()->GetTileFromWorldPosition(droppedGridObject.Owner()->Position());
    // Beside the board or over an empty tile there is no track to replace, so a stunt is refused
    // there as well.
    const std::string below = tile && tile->SnappedObject() ? tile->SnappedObject()->ObjectID() : "";
    return tray == eTray::STUNT && (below == "StraightHorizontal" || below == "StraightVertical");
}

// Gives false in either case, so that a rule can end in "|| Refuse(preValidate)" and speak only
// for a real drop.
bool BaseBuilderModeFtuxBehaviour::Refuse(bool preValidate)
{
    if (!preValidate)
        OnDroppedGridObjectValidationFailed();
    return false;
}

bool BaseBuilderModeFtuxBehaviour::ValidateDroppedGridObject(Ref<GridObject> droppedGridObject, bool preValidate)
{
    return ApplyDropRule(*droppedGridObject) || Refuse(preValidate);
}

void BaseBuilderModeFtuxBehaviour::OnDroppedGridObjectValidationFailed()
{
    // After a message at 20 seconds, a wrong drop at 27 stays silent and one at 30 speaks again,
    // provided no other voice is playing. A silent refusal doesn't prolong the wait, since the
    // time is noted only below.
    if (GameTime() - m_LastTimeFailMessagePlayed < FAIL_MESSAGE_VO_REPEAT_DELAY || VOController::IsPlaying())
        return;
    m_LastTimeFailMessagePlayed = GameTime();
    // Stops the older message, so that its second half can't follow the new first one.
    m_FailMessageRoutine.Stop();
    m_FailMessageRoutine = StartStoppableRoutine(this, PlayFailMessage());
}

Routine BaseBuilderModeFtuxBehaviour::PlayFailMessage()
{
    VOController::PlayVoiceOver("FTUX_FAIL_RANDOM");
    co_yield Seconds(SECOND_FAIL_MESSAGE_DELAY);
    // The tray is looked up after the pause, so the line fits the tray that is current by then,
    // not the one at the time of the drop.
    const auto line = TRAY_TYPE_TO_FAIL_VO_NAME.find(Hud()->CurrentTrayID());
    if (line != TRAY_TYPE_TO_FAIL_VO_NAME.end())
        VOController::PlayVoiceOver(line->second);
}

// What the tutorial puts there itself

void BaseBuilderModeFtuxBehaviour::SpawnNewTrainOnGrid(const std::string& trainId)
{
    // Needs its class name, or this method would call itself. The tray's items may be absent; the
    // train is then placed without being marked as tried.
    GridObjectVehicle::SpawnNewTrainOnGrid(trainId);
    if (const Ref<BuilderScrollItemController> items = TrayItems())
        items->SetItemTriedValue(EnumToAssetName(trainId), true);
}

Ref<GridObject> BaseBuilderModeFtuxBehaviour::SpawnGridObject(const std::string& gridObjectName, const std::string& templatePath,
                                                              Vector3 spawnPosition)
{
    const Ref<GridObject> made = BuilderItemLoader::LoadGridObject(gridObjectName, templatePath);
    // A piece that can't be loaded gives an empty Ref, which the caller has to check.
    if (!made)
        return {};
    made->SetBoard(Layout());
    made->ForceInit();
    made->Owner()->SetPosition(spawnPosition);
    // The piece is made to look carried and then released at the screen point that matches its
    // place in the world, so it goes through its own drop handling.
    made->SetIsDragged(true);
    const Vector3 point = Layout()->GetBuilderCamera()->GetCamera()->WorldToScreen(spawnPosition);
    TouchEvent release;
    release.m_Position = {point.x, point.y};
    release.m_Phase = eTouchPhase::ENDED;
    made->OnTouchEnded(release);

    // Shrunk only after the drop, which therefore works on the piece at full size. It grows back
    // in 0.3 seconds and wobbles for 0.6, still going when the piece is returned.
    made->Owner()->SetLocalScale({});
    Sequence().Append(ScaleTo(made->Owner(), 1, 0.3f)).Append(PunchScale(made->Owner(), {0.35f, 0.35f, 0.35f}, 0.6f, 3, 0.1f));
    return made;
}

void BaseBuilderModeFtuxBehaviour::SpawnGearAtTile(const std::vector<Global::FTUXData::FtuxTileData>& tileDatas)
{
    // Only the first marked tile gets a gear, even if more are marked; with none marked, nothing
    // happens.
    const auto tile = std::ranges::find_if(tileDatas, &Global::FTUXData::FtuxTileData::m_SpawnGearAtTile);
    if (tile != tileDatas.end())
        Layout()->GetGearSpawner()->SpawnGearAtTile(tile->m_Index);
}
}
