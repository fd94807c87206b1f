#pragma once

#include "engine/Engine.h"

namespace game
{
class BasicTrain;

// The hook at one end of a car. On a car's rear hook hangs the front hook of the next; both know each other.
class TrainCoupler : public Component
{
    ENGINE_CLASS(TrainCoupler, Component)

public:
    // Further apart two hooks have lost each other.
    static constexpr float MAX_DISTANCE_TOLERANCE = 1;

    bool HasAttachedTrain() const { return bool(m_AttachedCoupler); }
    Ref<BasicTrain> GetAttachedTrain() const;

    // Hangs the other car behind this one, which pulls it close. By force it is put there at once.
    bool AttachTrain(Ref<BasicTrain> other, bool force);
    // Nothing but the link, on this side only.
    void AttachCoupler(Ref<TrainCoupler> coupler) { m_AttachedCoupler = coupler; }
    void DetachTrain();

    // Draws the two together, softly, or gives up when they are far apart. Once in each frame.
    void CheckAndReposition();
    // Puts the car behind, and all behind that, right where they belong.
    void RefreshAndReposition();
    // A link that only one side knows of is given up.
    void Validate();

protected:
    void OnFrame() override;

private:
    // So fast, in tiles a second, is a gap closed. It is noticed from so much on.
    static constexpr float CLOSING_SPEED = 0.8f;
    static constexpr float SMALLEST_GAP = 0.0005f;

    bool Refuses(Ref<BasicTrain> other) const;
    // From the middle of one car to that of the other.
    float Spacing() const;

    Ref<BasicTrain> m_ParentTrain;
    Ref<TrainCoupler> m_AttachedCoupler;
};
}
