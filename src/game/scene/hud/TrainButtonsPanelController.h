#pragma once

#include "core/notifications/SubjectObserver.h"
#include "core/time/Timer.h"
#include "engine/tween/Tween.h"
#include "game/catalogue/GameEnums.h"

namespace game
{
class TapHint;
class TrainButtonsPanel;
class TrainProjectionController;
class UIPanel;

// The faces of the engines on the board, one above the other. Observers hear which one is tapped.
class TrainButtonsPanelController : public SubjectObserver
{
    ENGINE_CLASS(TrainButtonsPanelController, SubjectObserver)

public:
    // News, with the engine's id.
    static constexpr const char* BUTTON_PRESSED_KEY = "ButtonPressed";

    void Initialize();
    void OpenPanel();
    void ClosePanel();
    // 0 while it is hidden.
    float AnimationDuration() const;

    // A face for each of them, as far as there is room.
    void UpdateTrainPanels(const std::vector<eEngineId>& engines, const TrainProjectionController& portraits);
    // NONE for none.
    void SetSelectedButton(eEngineId engine);
    // While the child builds, another key stands above the row, but for the narrowest screens.
    void ReadyPanelForBuilderMode();
    void ReadyPanelForDriverMode();

    void PlayButtonHint(eEngineId engine);
    void StopHint();

protected:
    void OnStart() override;
    void OnFrame() override { m_TapHintWaitTimer.Update(); }
    void OnDestroy() override;

private:
    // Seconds until a hint comes: after the row is filled, and after it was opened or the last hint.
    static constexpr float FIRST_HINT_WAIT_TIME = 5, OTHER_HINT_WAIT_TIME = 60;
    static constexpr float PANEL_HIDE_ANIMATION_DURATION = 1;
    // The mark that draws the eye in the tutorial, and how long it shrinks.
    static constexpr Vector3 BIG_HINT_MAX_SIZE{12, 12, 1};
    static constexpr float BIG_HINT_DURATION = 1.5f;
    static constexpr float Y_OffsetBuilderModeIPad = -112, WIDE_SCREEN_RATIO = 1.5f;

    void PlaceRow(float offset);
    void OnTrainButtonClicked(eEngineId engine);
    void PlayTapHint(const TrainButtonsPanel& button);
    void StartTapHint();
    void OnTapHintWaitTimerDone();

    Ref<UIPanel> m_PanelController;
    std::vector<Ref<TrainButtonsPanel>> m_TrainButtonPanels;
    Ref<SceneObject> m_BigHint;

    Ref<TapHint> m_TapHint;
    Timer m_TapHintWaitTimer;
    Tween m_BigHintTweener;
    std::optional<float> m_InitialLocalY;
};
}
