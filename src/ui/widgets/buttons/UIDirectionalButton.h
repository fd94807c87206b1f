#pragma once

#include "core/touch/BaseTouchable.h"
#include "core/touch/TouchableComponent.h"

namespace game
{
class UIButton;

// One area over two buttons: the finger holds down whichever half it is on, and may slide from one to the other. Observers are
// told each new direction.
class UIDirectionalButton : public BaseTouchable, public ITouchable
{
    ENGINE_CLASS(UIDirectionalButton, BaseTouchable)

public:
    enum class eDirection
    {
        NONE,
        LEFT,
        RIGHT,
    };
    eDirection Direction() const { return m_CurrentDirection; }

    bool OnTouchBegan(const TouchEvent& event) override;
    void OnTouchMoved(const TouchEvent& event) override { UpdateDirection(event); }
    void OnTouchEnded(const TouchEvent& event) override;

protected:
    void OnStart() override;
    void OnDestroy() override;

private:
    void UpdateDirection(const TouchEvent& event);
    void SetDirection(eDirection direction);

    Ref<UIButton> m_ButtonLeft, m_ButtonRight;
    eTouchPriority m_TouchPriority = eTouchPriority::CRITICAL;
    bool m_SwallowsTouches = true, m_UseMultiTouches = true;

    TouchableComponent m_Touch{this, true};
    eDirection m_CurrentDirection = eDirection::NONE;
};
}
