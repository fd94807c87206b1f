#pragma once

#include "engine/Engine.h"
#include "engine/tween/Tween.h"

namespace game
{
// A part of a crash wall that flies ahead of the train: a block of ice, a parcel, a heap of leaves.
class CrashWallObject : public Component
{
    ENGINE_CLASS(CrashWallObject, Component)

public:
    // With a spin, and gone in the end.
    void PlayProjection(Vector3 direction);
    // Grows where it was.
    void Respawn();

protected:
    void OnCreate() override;
    void OnDestroy() override { m_Animation.Kill(); }

private:
    void Vanish();
    void PutBack();

    // Its place in the wall.
    Vector3 InitialPos;
    float m_Duration = 0.5f;
    // How far it flies, at random between these.
    float m_MinFoword = 1, m_MaxFoword = 2;
    float m_MinUp = 0, m_MaxUp = 1.5f;
    Vector3 m_MinRotation, m_MaxRotation{360, 360, 360};

    Vector3 m_RotationInitial;
    Tween m_Flight, m_Animation;
};
}
