#pragma once

#include "core/touch/TouchableComponent.h"
#include "engine/physics/Collider.h"

namespace game
{
class PemboSprite;
class TrainController;

// The lever that starts and stops all trains: up is go, down is stop. A tap turns it over, a finger pulls it there.
class SpeedLever : public Component, public ITouchable
{
    ENGINE_CLASS(SpeedLever, Component)

public:
    static constexpr const char* SPEED_LEVER_UP_SPRITE_NAME = "PlayButton_Go";
    static constexpr const char* SPEED_LEVER_DOWN_SPRITE_NAME = "PlayButton_Stop";

    void Init();
    // Only an active lever drives the trains.
    void Activate(bool playVO);
    void Deactivate(bool deactivateRenderer);
    bool IsSpeedLeverUp() const { return m_SpeedLeverUp; }
    void SetSpeedLever(bool up, bool playVO);
    // The speed was changed elsewhere.
    void UpdateVisualOnly(bool up);

    bool OnTouchBegan(const TouchEvent& event) override;
    void OnTouchMoved(const TouchEvent& event) override;
    void OnTouchEnded(const TouchEvent& event) override;

protected:
    void OnFrame() override;
    void OnDestroy() override { m_TouchComponent.UnregisterTouchComponent(); }

private:
    // Pixels after which it follows a finger.
    static constexpr float MOVEMENT_THRESHOLD = 10;
    // Seconds of driving until it is explained.
    static constexpr float HINT_DELAY = 5;

    static Ref<TrainController> Trains();
    void UpdateVisual(bool playVO);
    void ShowPosition();
    void PlaySound() const;
    bool IsTouchInsideCollider(Vector2 touchPosition) const;
    void Follow(Vector2 finger);

    Ref<PemboSprite> m_SpeedLeverSprite;
    Ref<Collider> m_TouchCollider;

    TouchableComponent m_TouchComponent{this, true};
    bool m_IsActive = false, m_SpeedLeverUp = false;
    // Where the finger was when it last turned back or moved the lever.
    Vector2 m_LastTouchPosition;
    bool m_IsTouching = false, m_DraggingUp = true, m_Dragging = false;
    float m_NavigationModeDriverHandleIdleTimeCounter = 0;
};
}
