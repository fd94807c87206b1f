/*
 * Runs a step in which pieces are pulled from the tray, with two loops of hints beside it.
 * Initialize resets the counters and starts both timers: one speaks and shows the drag, the other
 * shakes tray items, and both set themselves going again when they run out. A drag by the child
 * puts the first one off. Pieces that CountAttached accepts tick marks on the panel, and the last
 * one stops both loops and starts a routine that speaks, waits, hides the panel and hands over to
 * the base class.
 */
#include "game/scene/tutorial/BaseDragItemFtuxBehaviour.h"

#include "audio/AudioManager.h"
#include "core/extensions/FixedMap.h"
#include "core/touch/TouchManager.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/tray/BuilderScrollItemController.h"
#include "game/builder/tray/TrayTabsController.h"
#include "game/catalogue/CollectionData.h"
#include "game/catalogue/VOController.h"
#include "game/grid/pieces/GridObject.h"
#include "game/scene/hud/GameUIController.h"
#include "game/scene/tutorial/FtuxProgressionPanel.h"
#include "ui/widgets/buttons/UIPanel.h"

namespace game
{
ENGINE_FIELDS(BaseDragItemFtuxBehaviour)

namespace
{
using eTray = eGridObjectType;
using eStep = eBuilderModeFTUXType;

constexpr auto TRAY_ID_TO_FIRST_VO_HINT = MakeFixedMap<eTray, const char*>({
    {eTray::TRACK, "FTUX_GREENTAB_OPEN_B"},
    {eTray::STUNT, "FTUX_YELLOWTAB_OPEN_B"},
});
constexpr auto TRAY_ID_TO_INACTIVITY_VO_HINT = MakeFixedMap<eTray, const char*>({
    {eTray::TRAIN, "FTUX_ENGINE_TRAY_B"},
    {eTray::TRACK, "FTUX_GREENTAB_OPEN_B"},
    {eTray::STUNT, "FTUX_YELLOWTAB_INACTIVE"},
    {eTray::TOY, "FTUX_ORANGETAB_INACTIVE"},
    {eTray::TERRAIN, "FTUX_REDTAB_HINT_PAINT"},
});
constexpr auto FTUX_TYPE_TO_COMPLETION_VO = MakeFixedMap<eStep, const char*>({
    {eStep::PLACE_ENGINE, "FTUX_ENGINE_TRAY_COMPLETE"},
    {eStep::PLACE_STUNTS_TRAY, "FTUX_YELLOWTAB_COMPLETE"},
    {eStep::PLACE_DECORATIONS, "FTUX_ORANGETAB_COMPLETE"},
    {eStep::PLACE_TERRAINS, "FTUX_REDTAB_COMPLETE"},
});
}

void BaseDragItemFtuxBehaviour::OnCreate()
{
    Super::OnCreate();
    m_TrayItemShakeHintTimer.m_IsHandlingPauseManager = true;
}

void BaseDragItemFtuxBehaviour::OnFrame()
{
    Super::OnFrame();
    // This timer is moved on here, so an override of OnFrame has to call Super to keep the shaking
    // alive.
    m_TrayItemShakeHintTimer.Update();
}

void BaseDragItemFtuxBehaviour::Initialize()
{
    Hud()->GetTrayTabsController()->RemoveAllInteractableTabs();
    // The flags are reset before StartDragHint, which reads m_FirstHintPlayed to choose the first
    // wait.
    m_VoHintTimeCounter = 0;
    m_FirstHintPlayed = false;
    m_ShouldPlayFirstHint = true;
    m_CurrentProgressionIndex = 0;
    ActivateTouch();
    Layout()->m_OnGridObjectDragged.AddOnce(this, &BaseDragItemFtuxBehaviour::OnGridObjectDragged);
    TryOpenFtuxProgressionPanel();
    StartDragHint();
    StartShakeHints(SHAKE_HINT_WAIT_TIME);
}

// The hand and the voice

void BaseDragItemFtuxBehaviour::StartDragHint()
{
    CallAfter(m_DragHintWaitTimer, m_FirstHintPlayed ? DRAG_HINT_WAIT_DURATION : FIRST_TIME_HINT_START_DELAY,
              [this] { OnDragHintTimerDone(); });
}

void BaseDragItemFtuxBehaviour::OnDragHintTimerDone()
{
    // SayHint adds the timer's StartTime to its count, so it has to run before Start puts the next
    // wait of 10 seconds there.
    SayHint();
    m_DragHintWaitTimer.Start(DRAG_HINT_WAIT_AFTER_HINT_DURATION);
    PlayDemonstration();
}

// The first turn tries the tray's first line at once; after that the summed waits decide. With
// waits of 5, 10 and 10 seconds and no drag between, the count goes 5, 15, 25, so the inactivity
// line is due on the third turn.
void BaseDragItemFtuxBehaviour::SayHint()
{
    const eTray tray = Hud()->CurrentTrayID();
    const auto first = TRAY_ID_TO_FIRST_VO_HINT.find(tray);
    const bool hasFirst = first != TRAY_ID_TO_FIRST_VO_HINT.end();
    // The flag flips on the first turn even if nothing can be said. If another voice was playing
    // then, m_ShouldPlayFirstHint is left alone and the first line may still come on a later turn.
    if (!std::exchange(m_FirstHintPlayed, true) && hasFirst && !VOController::IsPlaying())
    {
        VOController::PlayVoiceOver(first->second);
        m_ShouldPlayFirstHint = false;
    }

    m_VoHintTimeCounter += m_DragHintWaitTimer.StartTime();
    const bool isFirstDue = m_ShouldPlayFirstHint && hasFirst && m_VoHintTimeCounter >= FIRST_HINT_TIME;
    const auto later = TRAY_ID_TO_INACTIVITY_VO_HINT.find(tray);
    const bool isLaterDue = later != TRAY_ID_TO_INACTIVITY_VO_HINT.end() && m_VoHintTimeCounter >= OTHER_HINT_TIME;
    // A due line that meets another voice isn't lost: the count is kept and tried again next turn.
    if (VOController::IsPlaying() || (!isFirstDue && !isLaterDue))
        return;
    const char* const line = isFirstDue ? first->second : later->second;
    if (isFirstDue)
        m_ShouldPlayFirstHint = false;
    VOController::PlayVoiceOver(line);
    // Starts below zero by the length of the line, so the silence is counted from its end: after a
    // clip of 3 seconds it takes 23 seconds of waits to reach 20.
    m_VoHintTimeCounter = -VOController::GetClipLength(line);
}

// Whoever carries something needs no hand.
void BaseDragItemFtuxBehaviour::OnGridObjectDragged(Ref<GridObject> gridObject)
{
    // The demonstration drags a piece of its own, which must not count as the child's.
    if (gridObject == TrayItems()->HintGridObject())
        return;
    if (m_DragHintWaitTimer.IsStarted())
        m_DragHintWaitTimer.Start(DRAG_HINT_WAIT_DURATION);
    if (m_FirstHintPlayed && TouchManager::IsHandlingTouches())
        TrayItems()->StopHint(false);
    m_VoHintTimeCounter = 0;
}

// The things in the tray

void BaseDragItemFtuxBehaviour::StartShakeHints(float delay)
{
    CallAfter(m_TrayItemShakeHintTimer, delay, [this] { OnShakeTimerDone(); });
}

void BaseDragItemFtuxBehaviour::OnShakeTimerDone()
{
    PlayTrayItemHint();
    StartShakeHints(SHAKE_HINT_WAIT_TIME);
}

void BaseDragItemFtuxBehaviour::PlayTrayItemHint()
{
    const eTray tray = Hud()->CurrentTrayID();
    const auto items = Global::FTUXData::FTUX_TRAY_ITEMS(tray);
    auto& lists = TrayItems()->ShakeHintItemPerTrayType();
    // No items or no list for this tray means no shaking this time; the timer goes on all the
    // same.
    if (items.empty() || !lists.contains(tray))
        return;
    lists[tray].assign(items.begin(), items.end());
    TrayItems()->PlayShakeHints();
}

// Progress

void BaseDragItemFtuxBehaviour::TryOpenFtuxProgressionPanel() { m_ProgressionPanel->ShowPanel(); }

void BaseDragItemFtuxBehaviour::OnNewStepCompleted()
{
    // Passes the old index and then counts up: marks 0, 1 and 2, and at 3 the step ends.
    m_ProgressionPanel->TurnOnCheckMark(m_CurrentProgressionIndex++);
    m_ShouldPlayFirstHint = false;
    if (m_CurrentProgressionIndex == PROGRESSION_TOTAL_COUNT)
        EndFtuxBehaviour();
}

bool BaseDragItemFtuxBehaviour::CountAttached(Ref<GridObject> gridObject, eTray tray)
{
    if (std::ranges::find(m_AttachedGridObjects, gridObject) != m_AttachedGridObjects.end() ||
        CollectionData::GetTrayFromItem(gridObject->ObjectID()) != tray)
        return false;
    // Stored before the count goes up, since the third piece ends the step and clears this list;
    // the other way round that piece would stay in it.
    m_AttachedGridObjects.push_back(gridObject);
    OnNewStepCompleted();
    return true;
}

// The end

void BaseDragItemFtuxBehaviour::EndFtuxBehaviour()
{
    StopDragHint();
    StopShakeHints();
    m_AttachedGridObjects.clear();
    // A second call while the routine runs starts no second one, so the step isn't ended twice.
    if (!m_EndFtuxBehaviourRoutine || m_EndFtuxBehaviourRoutine->IsOver())
        m_EndFtuxBehaviourRoutine = StartStoppableRoutine(this, EndFtuxBehaviourSequence());
}

Routine BaseDragItemFtuxBehaviour::EndFtuxBehaviourSequence()
{
    Layout()->m_OnGridObjectDragged.Remove(this, &BaseDragItemFtuxBehaviour::OnGridObjectDragged);
    if (const float wait = PlayFtuxBehaviourCompletionVO(); wait > 0)
    {
        co_yield Seconds(wait);
        // A cheer has gone before it, and what the next step says would be lost or cut it off.
        co_yield Until([] { return !VOController::IsBusy(); });
    }
    StartStoppableRoutine(this, HideProgressionPanel());
    Super::EndFtuxBehaviour();
}

// In how many seconds the step is over at the earliest.
float BaseDragItemFtuxBehaviour::PlayFtuxBehaviourCompletionVO() const
{
    constexpr float SILENT_END = 0.5f;
    if (AudioManager::IsInstanceNull() || !AudioManager::Instance()->IsVOEnabled())
        return SILENT_END;
    const auto line = FTUX_TYPE_TO_COMPLETION_VO.find(FtuxType());
    if (line == FTUX_TYPE_TO_COMPLETION_VO.end())
        return 0;
    // Queued behind what is being said, so the length returned is a lower bound and the caller
    // waits on for silence.
    VOController::PlayVoiceOverQueuedOnce(line->second);
    return VOController::GetClipLength(line->second);
}

Routine BaseDragItemFtuxBehaviour::HideProgressionPanel()
{
    const Ref<FtuxProgressionPanel> progress = m_ProgressionPanel;
    if (progress->Panel()->IsHidden())
        co_return;
    progress->HidePanel();
    // The marks go once the panel has had time to hide: an animation of 0.4 seconds gives a wait
    // of 0.46.
    co_yield Seconds(progress->Panel()->m_AnimationDuration * 1.15f);
    progress->ResetProgress();
}
}
