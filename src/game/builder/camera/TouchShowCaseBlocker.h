#pragma once

#include "core/notifications/Subject.h"
#include "core/touch/SecondTap.h"
#include "core/touch/TouchableComponent.h"

namespace game
{
// Takes every touch while the layout is shown, and tells the camera, which ends the show.
class TouchShowCaseBlocker : public Subject, public ITouchable
{
    ENGINE_CLASS(TouchShowCaseBlocker, Subject)

public:
    // Off while a photo is taken: touches do nothing then.
    void SetSendEvent(bool isSendingEvent) { m_IsSendingEvent = isSendingEvent; }

    bool OnTouchBegan(const TouchEvent& event) override;
    void OnTouchMoved(const TouchEvent&) override {}
    void OnTouchEnded(const TouchEvent&) override {}

protected:
    void OnEnable() override { m_SecondTap.Expect(); }
    void OnStart() override;
    void OnDestroy() override;

private:
    TouchableComponent m_TouchableComponent{this, true};
    SecondTap m_SecondTap;
    bool m_IsSendingEvent = true;
};
}
