#pragma once

#include "core/notifications/Subject.h"
#include "core/touch/SecondTap.h"
#include "core/touch/TouchableComponent.h"

namespace game
{
// Takes every touch while the layout is shown, and tells the camera, which ends the show. It stays a little longer: the second finger of a
// pinch, or a second tap, would take a piece off the board.
class TouchShowCaseBlocker : public Subject, public ITouchable
{
    ENGINE_CLASS(TouchShowCaseBlocker, Subject)

public:
    void SetShowing(bool isShowing);
    // Off while a photo is taken: touches do nothing then.
    void SetSendEvent(bool isSendingEvent) { m_IsSendingEvent = isSendingEvent; }

    bool OnTouchBegan(const TouchEvent& event) override;
    void OnTouchMoved(const TouchEvent&) override {}
    void OnTouchEnded(const TouchEvent& event) override;

protected:
    void OnStart() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    TouchableComponent m_TouchableComponent{this, true};
    SecondTap m_SecondTap;
    // The one that has ended the show, until it is lifted.
    std::optional<int> m_EndingFinger;
    bool m_IsShowing = false, m_IsSendingEvent = true;
};
}
