#pragma once

#include "game/scene/tutorial/BaseBuilderModeFtuxBehaviour.h"

namespace game
{
// The child sits on its engine for the first time, and finds the way back.
class FreeFormFtuxBehaviour : public BaseBuilderModeFtuxBehaviour
{
    ENGINE_CLASS(FreeFormFtuxBehaviour, BaseBuilderModeFtuxBehaviour)

public:
    eBuilderModeFTUXType FtuxType() const override { return eBuilderModeFTUXType::FREE_FORM; }
    void Initialize() override;
    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;

protected:
    void EndFtuxBehaviour() override;

private:
    // Seconds between two calls of the engine's face, and of the way back; and until each is explained again.
    static constexpr float TRAIN_BUTTON_HINT_TIME = 15, RETURN_PANEL_TAP_HINT_TIME = 8, RETURN_PANEL_VO_HINT_TIME = 30;
    static constexpr float RETURN_PANEL_OPEN_DELAY = 2.5f;
    // The part of its line after which the face calls.
    static constexpr float DRIVERMODE_TAP_HINT_DELAY_RATIO = 0.625f;

    void OnTrainButtonHintTimerEnd();
    void OnTrainButtonPressed();
    void OpenReturnPanel();
    void PlayReturnPanelHint();
    void OnReturnButtonPressed();

    // Below 0 while a hint is being said.
    float m_VoHintTimeCounter = 0;
    bool m_TrainButtonPressed = false;
};
}
