/*
 * Keeps a pool of markers and matches them with the touches. A marker with the id -1 is free; once
 * it has a touch it is available, until a caller takes it. Taken ones are still in m_Fingers, so
 * they end with their touch all the same. UpdateFingers can run more than once in a frame, as a
 * touch that has a marker gets no second one.
 */
#include "ui/widgets/fingers/FingerController.h"

#include "engine/input/Input.h"
#include "ui/widgets/fingers/FingerComponent.h"

namespace game
{
ENGINE_FIELDS(FingerController)

void FingerController::OnCreate()
{
    for (int i = 0; i < MAX_FINGER_COUNT; ++i)
        m_Fingers.push_back(World::Current().Create("Finger" + std::to_string(i), Owner())->AddComponent<FingerComponent>());
}

// Those without a finger have the id -1.
Ref<FingerComponent> FingerController::Find(int fingerId) const
{
    const auto found = std::ranges::find_if(m_Fingers, [&](const auto& finger) { return finger->FingerId() == fingerId; });
    return found == m_Fingers.end() ? Ref<FingerComponent>() : *found;
}

void FingerController::UpdateFingers()
{
    for (const sTouch& touch : Input::Touches())
    {
        const Ref<FingerComponent> finger = Find(touch.m_Finger);
        // Counts the touches, not the free markers: with six on the screen a new one gets none,
        // even if a marker is free.
        if (touch.m_Phase == eTouchPhase::BEGAN && !finger && int(Input::Touches().size()) <= MAX_FINGER_COUNT)
        {
            if (const Ref<FingerComponent> unused = Find(-1))
            {
                unused->SetFingerId(touch.m_Finger);
                m_AvailableFingers.push_back(unused);
            }
        }
        else if ((touch.m_Phase == eTouchPhase::ENDED || touch.m_Phase == eTouchPhase::CANCELED) && finger)
        {
            // Leaves the list first, so the callback in EndFinger can't be handed this marker
            // again.
            std::erase(m_AvailableFingers, finger);
            finger->EndFinger();
        }
    }
}

Ref<FingerComponent> FingerController::Take(std::size_t place)
{
    const Ref<FingerComponent> finger = m_AvailableFingers[place];
    m_AvailableFingers.erase(m_AvailableFingers.begin() + std::ptrdiff_t(place));
    // Whoever had it before may have turned or scaled it. Its position is not reset here;
    // InitPosition sets that.
    finger->Owner()->SetLocalAngles({});
    finger->Owner()->SetLocalScale({1, 1, 1});
    return finger;
}

Ref<FingerComponent> FingerController::GetAvailableFinger()
{
    return m_AvailableFingers.empty() ? Ref<FingerComponent>() : Take(m_AvailableFingers.size() - 1);
}

Ref<FingerComponent> FingerController::GetFinger(int fingerId)
{
    for (std::size_t i = 0; i < m_AvailableFingers.size(); ++i)
        if (m_AvailableFingers[i]->FingerId() == fingerId)
            return Take(i);
    return {};
}

void FingerController::SetFingerAvailable(Ref<FingerComponent> finger)
{
    // A marker whose finger has gone is free again and must not get into the list.
    if (!finger || !finger->IsActive())
        return;
    m_AvailableFingers.push_back(finger);
    // The former holder must not be called when this finger is lifted later.
    finger->SetOnFingerEnded({});
}
}
