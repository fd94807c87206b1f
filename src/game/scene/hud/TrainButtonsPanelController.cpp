/*
 * Fills a row of buttons with the engines it is given, passes taps on to observers and points at a
 * button when a wait runs out. UpdateTrainPanels links each button in use to OnTrainButtonClicked,
 * which sends the notification. Hints from outside and from the timer both go through
 * PlayButtonHint to PlayTapHint, which starts the next wait. Initialize makes the tap hint and
 * readies the buttons before it opens the row.
 */
#include "game/scene/hud/TrainButtonsPanelController.h"

#include "core/notifications/Notification.h"
#include "device/HardwareManager.h"
#include "engine/base/Random.h"
#include "engine/tween/Motions.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/hints/TapHint.h"
#include "game/catalogue/PlayState.h"
#include "game/grid/pieces/Surroundings.h"
#include "game/scene/hud/TrainButtonsPanel.h"
#include "game/scene/hud/TrainProjectionController.h"
#include "game/trains/driving/TrainController.h"
#include "ui/flow/FlowManager.h"
#include "ui/widgets/buttons/UIPanel.h"

namespace game
{
ENGINE_FIELDS(TrainButtonsPanelController, m_PanelController, m_TrainButtonPanels, m_BigHint)

namespace
{
// Before the button.
constexpr Vector3 HINT_OFFSET{0, 0, -15};
}

void TrainButtonsPanelController::OnStart()
{
    Super::OnStart();
    m_BigHint->SetActive(false);
    m_TapHintWaitTimer.m_OnDone = [this] { OnTapHintWaitTimerDone(); };
    ReadyPanelForBuilderMode();
}

void TrainButtonsPanelController::OnDestroy()
{
    m_BigHintTweener.Kill();
    Super::OnDestroy();
}

void TrainButtonsPanelController::Initialize()
{
    m_TapHint = TapHint::MakeFor(Owner());
    for (const Ref<TrainButtonsPanel>& button : m_TrainButtonPanels)
        button->Initialize();
    OpenPanel();
}

void TrainButtonsPanelController::OpenPanel()
{
    m_PanelController->Show();
    m_TapHintWaitTimer.Start(OTHER_HINT_WAIT_TIME);
}

void TrainButtonsPanelController::ClosePanel()
{
    m_PanelController->Hide(PANEL_HIDE_ANIMATION_DURATION, true, true, false);
    StopHint();
    m_TapHintWaitTimer.Reset();
}

float TrainButtonsPanelController::AnimationDuration() const { return m_PanelController->IsHidden() ? 0 : PANEL_HIDE_ANIMATION_DURATION; }

void TrainButtonsPanelController::PlaceRow(float offset)
{
    const Vector3 place = Owner()->LocalPosition();
    // The first height is remembered once and each offset is counted from it, so changing modes
    // back and forth does not add up. From a height of 200, building on a wide screen gives 88
    // each time, and driving gives 200 again.
    if (!m_InitialLocalY)
        m_InitialLocalY = place.y;
    Owner()->SetLocalPosition({place.x, *m_InitialLocalY + offset, place.z});
}

void TrainButtonsPanelController::ReadyPanelForBuilderMode()
{
    PlaceRow(HardwareManager::Instance()->ScreenRatio() >= WIDE_SCREEN_RATIO ? Y_OffsetBuilderModeIPad : 0);
}
void TrainButtonsPanelController::ReadyPanelForDriverMode() { PlaceRow(0); }

// The buttons

void TrainButtonsPanelController::UpdateTrainPanels(const std::vector<eEngineId>& engines, const TrainProjectionController& portraits)
{
    for (std::size_t i = 0; i < m_TrainButtonPanels.size(); ++i)
    {
        const Ref<TrainButtonsPanel> button = m_TrainButtonPanels[i];
        // With two engines and three buttons, the first two open and the third closes. Engines
        // beyond the last button get none.
        if (i < engines.size())
        {
            button->SetTrainId(engines[i], portraits.GetRenderTexture(engines[i]));
            button->OpenPanel();
            // The row may be filled again while a button is open, so the listener is added only if
            // it is not there yet.
            button->m_OnTrainButtonClicked.AddOnce(this, &TrainButtonsPanelController::OnTrainButtonClicked);
        }
        else
        {
            button->ClosePanel();
            button->m_OnTrainButtonClicked.Remove(this, &TrainButtonsPanelController::OnTrainButtonClicked);
        }
    }
    // The shorter wait replaces the one that is running; an empty list leaves that one as it is.
    if (!engines.empty())
        m_TapHintWaitTimer.Start(FIRST_HINT_WAIT_TIME);
}

void TrainButtonsPanelController::SetSelectedButton(eEngineId engine)
{
    // A button that was never given an engine has the id NONE too, so without the first test,
    // choosing none would select it.
    for (const Ref<TrainButtonsPanel>& button : m_TrainButtonPanels)
        button->SetSelectedStatus(engine != eEngineId::NONE && button->TrainId() == engine);
}

void TrainButtonsPanelController::OnTrainButtonClicked(eEngineId engine)
{
    // Taps are dropped, not kept for later, while the flow is busy. Whether there is an instance
    // is asked before it is used.
    if (!FlowManager::IsInstanceNull() && FlowManager::Instance()->IsBusy())
        return;
    NotifyObservers(sNotification(BUTTON_PRESSED_KEY, engine));
}

// Hints

void TrainButtonsPanelController::StopHint()
{
    // Killed first, as a running tween would go on scaling the mark and end in StartTapHint after
    // the hint was called off.
    m_BigHintTweener.Kill();
    m_BigHint->SetLocalScale({});
    m_BigHint->SetActive(false);
    if (m_TapHint)
        m_TapHint->StopHint();
}

void TrainButtonsPanelController::PlayButtonHint(eEngineId engine)
{
    const auto found = std::ranges::find(m_TrainButtonPanels, engine, [](const auto& button) { return button->TrainId(); });
    if (found != m_TrainButtonPanels.end())
        PlayTapHint(**found);
}

void TrainButtonsPanelController::PlayTapHint(const TrainButtonsPanel& button)
{
    StopHint();
    // Started before the checks, so that the next wait runs even if no hint can be shown now.
    m_TapHintWaitTimer.Start(OTHER_HINT_WAIT_TIME);
    const eGameMode mode = PlayState::Now().m_Mode;
    if (!m_TapHint || m_PanelController->IsHidden() || (mode != eGameMode::BUILD_MODE && mode != eGameMode::NAVIGATION_MODE))
        return;
    const Vector3 place = button.ButtonTransform()->Position() + HINT_OFFSET;
    m_BigHint->SetPosition(place);
    m_TapHint->Owner()->SetPosition(place);
    if (!IsTutorialStepActive())
        return m_TapHint->StartHint();
    // In the tutorial the big mark comes first and shrinks from 12 to nothing in 1.5 seconds; only
    // then does the tap hint start at the same place.
    m_BigHint->SetActive(true);
    m_BigHint->SetLocalScale(BIG_HINT_MAX_SIZE);
    m_BigHintTweener = ScaleTo(m_BigHint, 0, BIG_HINT_DURATION).OnComplete(this, &TrainButtonsPanelController::StartTapHint);
}

void TrainButtonsPanelController::StartTapHint()
{
    m_BigHint->SetActive(false);
    m_TapHint->StartHint();
}

void TrainButtonsPanelController::OnTapHintWaitTimerDone()
{
    const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode();
    // The timer gives hints only while building and outside the tutorial, though PlayTapHint
    // itself also allows driving and tutorial steps for its other callers.
    if (!builderMode || PlayState::Now().m_Mode != eGameMode::BUILD_MODE || IsTutorialStepActive() ||
        builderMode->GetTrainController()->EnginesOnTrackIds().empty())
        return;
    // There must be an engine on the track for a hint to come, but the one pointed at is drawn
    // from those on the grid.
    const std::vector<eEngineId> engines = builderMode->GetTrainController()->EnginesOnGridIds();
    if (!engines.empty())
        PlayButtonHint(engines[std::size_t(GlobalRandom().Int(0, int(engines.size())))]);
}
}
