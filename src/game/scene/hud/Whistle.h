#pragma once

#include "core/time/Timer.h"
#include "core/touch/TouchableComponent.h"
#include "engine/tween/Tween.h"

namespace game
{
class PemboSprite;

// A cord that the child pulls down. At the bottom the engine that it drives whistles.
class Whistle : public Component, public ITouchable
{
    ENGINE_CLASS(Whistle, Component)

public:
    // True for who has blown it once.
    static constexpr const char* WHISTLE_ACTIVATED_KEY = "WhistleActivated";

    // The engine is to whistle.
    Event<> m_OnBlown;
    // After each blow.
    std::function<void()> m_OnTargetReached;

    void ActivateWhistle(bool resetPosition);
    void DeactivateWhistle() { m_TouchableComponent.UnregisterTouchComponent(); }

    bool OnTouchBegan(const TouchEvent& event) override;
    void OnTouchMoved(const TouchEvent& event) override;
    void OnTouchEnded(const TouchEvent& event) override;

protected:
    void OnCreate() override;
    void OnFrame() override { m_CooldownTimer.Update(); }
    void OnDestroy() override;

private:
    // Seconds until it can blow again.
    static constexpr float COOLDOWN_DURATION = 2;
    // So near to the bottom it counts as being there, and so far above it the cord can reach it anew.
    static constexpr float REACH = 10, REARM_DISTANCE = 20;
    static constexpr float RETRACT_SPEED = 500;

    void OnTargetReached();
    void Blow() const;
    void Retract();
    void PlaceAt(float y);
    void ShowKey(bool isPressed);

    float m_MaxYOffset = -200;
    bool m_PlaySFX = true, m_RetractOnTouchEnded = true;
    // The key at its end.
    Ref<PemboSprite> m_KeySprite;

    TouchableComponent m_TouchableComponent{this, true};
    float m_InitialYPosition = 0, m_MaxYPosition = 0;
    Vector2 m_PreviousTouch;
    bool m_HasReachedMaxSinceLastTouch = false;
    bool m_ReadyToPlay = true;
    Timer m_CooldownTimer{COOLDOWN_DURATION};
    Tween m_RetractTweener;
};
}
