/*
 * Swallows touches as long as its object is active, and sends SHOW_CASE_TOUCHED for the one that
 * ends the show. SetShowing switches the object on; OnFrame switches it off once the show is over
 * and m_SecondTap expects nothing more.
 */
#include "game/builder/camera/TouchShowCaseBlocker.h"

#include "core/notifications/Notification.h"
#include "game/catalogue/tables/EventData.h"

namespace game
{
ENGINE_FIELDS(TouchShowCaseBlocker)

void TouchShowCaseBlocker::OnStart()
{
    m_TouchableComponent.GetTouchHandler().m_HandleMultipleTouch = true;
    m_TouchableComponent.RegisterTouchComponent(eTouchPriority::MEDIUM);
}

void TouchShowCaseBlocker::SetShowing(bool isShowing)
{
    m_IsShowing = isShowing;
    // Expected on showing as well, so a tap that follows at once doesn't end the show that has
    // just begun.
    m_SecondTap.Expect();
    if (isShowing)
        Owner()->SetActive(true);
}

void TouchShowCaseBlocker::OnFrame()
{
    if (!m_IsShowing && !m_SecondTap.IsExpected())
        Owner()->SetActive(false);
}

void TouchShowCaseBlocker::OnDestroy()
{
    Super::OnDestroy();
    m_TouchableComponent.UnregisterTouchComponent();
}

bool TouchShowCaseBlocker::OnTouchBegan(const TouchEvent& event)
{
    if (m_IsShowing && m_IsSendingEvent && !m_SecondTap.IsExpected())
    {
        m_EndingFinger = event.m_Finger;
        NotifyObservers(sNotification(Global::EventData::TouchEvents::SHOW_CASE_TOUCHED, Ref(this)));
    }
    return true;
}

// However long that finger has stayed, only now it can come down again.
void TouchShowCaseBlocker::OnTouchEnded(const TouchEvent& event)
{
    if (m_EndingFinger != event.m_Finger)
        return;
    m_EndingFinger.reset();
    m_SecondTap.Expect();
    // A long press may outlast the wait, and OnFrame has then switched the object off.
    Owner()->SetActive(true);
}
}
