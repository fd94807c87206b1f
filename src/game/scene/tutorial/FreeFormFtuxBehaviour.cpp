/*
 * Takes the child through its first ride in two halves: pressing the engine's face, then pressing
 * the way back. Initialize opens the panel with the faces and starts a spoken line, and a hint
 * repeats until the press arrives through OnNotify. That press leads, after a pause, to the return
 * panel with a repeating hint of its own, and the return button ends the step. m_WaitTimer carries
 * the single delays and m_TapHintWaitTimer the repeating hints, while both halves share
 * m_VoHintTimeCounter.
 */
#include "game/scene/tutorial/FreeFormFtuxBehaviour.h"

#include "core/notifications/Notification.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ambience/AmbienceController.h"
#include "game/builder/tray/TrayController.h"
#include "game/builder/tray/TrayTabsController.h"
#include "game/catalogue/VOController.h"
#include "game/scene/hud/GameUIController.h"
#include "game/scene/hud/ReturnPanel.h"
#include "game/scene/hud/TrainButtonsPanelController.h"
#include "game/trains/driving/TrainController.h"

namespace game
{
ENGINE_FIELDS(FreeFormFtuxBehaviour)

void FreeFormFtuxBehaviour::Initialize()
{
    constexpr const char* LINE = "FTUX_DRIVER_APPEARS";
    const Ref<TrayTabsController> tabs = Hud()->GetTrayTabsController();
    tabs->RemoveAllInteractableTabs();
    // Both presses come back through OnNotify. EndFtuxBehaviour takes the two registrations away
    // again.
    Hud()->GetTrainButtonsPanelController()->RegisterObserver(this);
    Hud()->GetReturnPanel()->RegisterObserver(this);
    Hud()->GetTrainButtonsPanelController()->OpenPanel();
    VOController::StopAllVoiceOvers();
    VOController::PlayVoiceOver(LINE);
    tabs->LockTabPanels(eGridObjectType::NONE);
    tabs->RefreshTabPanels();
    Hud()->GetTrayController()->CloseTray();
    // The hint starts while the line is still being said: for a clip of 4 seconds it comes after 4
    // * 0.625 = 2.5 seconds.
    CallAfter(m_WaitTimer, VOController::GetClipLength(LINE) * DRIVERMODE_TAP_HINT_DELAY_RATIO, [this] { OnTrainButtonHintTimerEnd(); });
}

void FreeFormFtuxBehaviour::EndFtuxBehaviour()
{
    if (const Ref<AmbienceController> ambience = Layout()->GetAmbienceController())
        ambience->ForceStopWaves();
    Hud()->GetTrainButtonsPanelController()->UnregisterObserver(this);
    Hud()->GetReturnPanel()->UnregisterObserver(this);
    Super::EndFtuxBehaviour();
}

void FreeFormFtuxBehaviour::OnNotify(Ref<ISubject> subject, const Value& arguments)
{
    Super::OnNotify(subject, arguments);
    // The arguments may hold something other than a notification, and then there is no key to
    // compare.
    const auto news = arguments.Get<sNotification>();
    if (!news)
        return;
    if (news->Key == TrainButtonsPanelController::BUTTON_PRESSED_KEY)
        OnTrainButtonPressed();
    else if (news->Key == ReturnPanel::RETURN_BUTTON_PRESSED_KEY)
        OnReturnButtonPressed();
}

// The engine's face

void FreeFormFtuxBehaviour::OnTrainButtonHintTimerEnd()
{
    // Another engine will do if the first one has crashed.
    const std::vector<eEngineId> engines = Layout()->GetTrainController()->EnginesOnTrackIds();
    // An empty list counts as having the first engine, which also keeps front() below from being
    // called on nothing.
    const bool hasFirst = engines.empty() || std::ranges::find(engines, eEngineId::CHUFFO_CLASSIC) != engines.end();
    Hud()->GetTrainButtonsPanelController()->PlayButtonHint(hasFirst ? eEngineId::CHUFFO_CLASSIC : engines.front());
    m_VoHintTimeCounter += m_TapHintWaitTimer.StartTime();
    if (m_VoHintTimeCounter >= TRAIN_BUTTON_HINT_TIME && !VOController::IsPlaying())
    {
        VOController::PlayVoiceOver("FTUX_DRIVER_INACTIVE");
        // Starts below 0 by the clip's length, so the time spent speaking doesn't count as
        // waiting. Were each call to add 15, a clip of 3 seconds would give -3, 12, 27, and the
        // line would return with the second hint.
        m_VoHintTimeCounter = -VOController::GetClipLength("FTUX_DRIVER_INACTIVE");
    }
    // Starts itself again and again. Only stopping m_TapHintWaitTimer, as OnTrainButtonPressed
    // does, ends the round.
    CallAfter(m_TapHintWaitTimer, TRAIN_BUTTON_HINT_TIME, [this] { OnTrainButtonHintTimerEnd(); });
}

void FreeFormFtuxBehaviour::OnTrainButtonPressed()
{
    // Only when the ride has begun: an engine that has just crashed takes nobody along.
    if (m_TrainButtonPressed || Hud()->CurrentNavigationModeEngineId() == eEngineId::NONE)
        return;
    // Set only once a press has counted. One that was turned down leaves the hints running, and
    // the next can still begin the ride.
    m_TrainButtonPressed = true;
    StopTimer(m_TapHintWaitTimer);
    Hud()->GetTrainButtonsPanelController()->StopHint();
    VOController::StopAllVoiceOvers();
    VOController::PlayVoiceOver("FTUX_DRIVER_TRANSITION");
    CallAfter(m_WaitTimer, RETURN_PANEL_OPEN_DELAY, [this] { OpenReturnPanel(); });
}

// The way back

void FreeFormFtuxBehaviour::OpenReturnPanel()
{
    Hud()->GetReturnPanel()->Open();
    VOController::PlayVoiceOver("FTUX_DRIVER_COMPLETE");
    CallAfter(m_WaitTimer, 1, [this] { PlayReturnPanelHint(); });
}

void FreeFormFtuxBehaviour::PlayReturnPanelHint()
{
    Hud()->GetReturnPanel()->PlayTapHint();
    // Goes on from what the face's hints left in the counter. If another voice is playing when the
    // time is up, the counter isn't reset, so the line gets its chance at the next hint.
    m_VoHintTimeCounter += m_TapHintWaitTimer.StartTime();
    if (m_VoHintTimeCounter >= RETURN_PANEL_VO_HINT_TIME && !VOController::IsPlaying())
    {
        VOController::PlayVoiceOver("FTUX_DRIVER_COMPLETE");
        m_VoHintTimeCounter = 0;
    }
    CallAfter(m_TapHintWaitTimer, RETURN_PANEL_TAP_HINT_TIME, [this] { PlayReturnPanelHint(); });
}

void FreeFormFtuxBehaviour::OnReturnButtonPressed()
{
    // The hint would otherwise start itself again after the step is over.
    StopTimer(m_TapHintWaitTimer);
    Hud()->GetReturnPanel()->StopTapHint();
    VOController::StopAllVoiceOvers();
    // Played after the others are stopped, or it would be cut off with them.
    VOController::PlayVoiceOver("FTUX_COMPLETE_A");
    EndFtuxBehaviour();
}
}
