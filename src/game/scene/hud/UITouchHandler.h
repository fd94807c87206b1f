#pragma once

#include "core/touch/TouchableComponent.h"

namespace game
{
// Takes the fingers that nothing else on the screen wants, and tells whether they tap or draw.
class UITouchHandler : public Component, public ITouchable
{
    ENGINE_CLASS(UITouchHandler, Component)

public:
    // With a place on the screen, in pixels. A drag gives how far the finger has come since its last move.
    Event<Vector2> m_ScreenTouchDownDelegate, m_ScreenClickeDelegate, m_ScreenDraggedDelegate, m_ScreenReleaseDelegate;

    void Initialize();

    bool OnTouchBegan(const TouchEvent& event) override;
    void OnTouchMoved(const TouchEvent& event) override;
    void OnTouchEnded(const TouchEvent& event) override;

protected:
    void OnDestroy() override { m_TouchableComponent.UnregisterTouchComponent(); }

private:
    bool IsDragging() const;

    // How much of the screen's width a finger crosses until it draws.
    float m_DragThresholdAsScreenWidthRatio = 0.05f;

    TouchableComponent m_TouchableComponent{this, true};
    bool m_IsTouching = false;
    float m_DraggedDistance = 0;
};
}
