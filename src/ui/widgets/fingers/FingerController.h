#pragma once

#include "engine/Engine.h"

namespace game
{
class FingerComponent;

// Gives each finger on the screen a marker, up to five, and lends these to whoever needs them.
class FingerController : public Component
{
    ENGINE_CLASS(FingerController, Component)

public:
    // Whether there is a marker of a finger that nobody has taken; the latest of them, and that of one finger. None without.
    bool FingerIsAvailable() const { return !m_AvailableFingers.empty(); }
    Ref<FingerComponent> GetAvailableFinger();
    Ref<FingerComponent> GetFinger(int fingerId);
    // Gives one back.
    void SetFingerAvailable(Ref<FingerComponent> finger);
    // Sees fingers that have come and gone. Each frame, by itself.
    void UpdateFingers();

protected:
    void OnCreate() override;
    void OnFrame() override { UpdateFingers(); }

private:
    static constexpr int MAX_FINGER_COUNT = 5;
    Ref<FingerComponent> Find(int fingerId) const;
    Ref<FingerComponent> Take(std::size_t place);

    std::vector<Ref<FingerComponent>> m_Fingers;
    // Those that have a finger and nobody has taken.
    std::vector<Ref<FingerComponent>> m_AvailableFingers;
};
}
