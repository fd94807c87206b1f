/*
 * Moves one part of a wall by a chain of tweens: PlayProjection throws and spins it, Vanish
 * shrinks it, and PutBack returns it to its place, where it stays at scale zero until Respawn lets
 * it grow.
 */
#include "game/stunts/trackside/CrashWallObject.h"

#include "engine/base/Random.h"
#include "engine/tween/Motions.h"

namespace game
{
ENGINE_FIELDS(CrashWallObject, InitialPos, m_Duration, m_MinFoword, m_MaxFoword, m_MinUp, m_MaxUp, m_MinRotation, m_MaxRotation)

void CrashWallObject::OnCreate()
{
    Owner()->SetLocalPosition(InitialPos);
    m_RotationInitial = Owner()->LocalAngles();
}

void CrashWallObject::PlayProjection(Vector3 direction)
{
    Random& random = GlobalRandom();
    m_Flight.Kill();
    m_Animation.Kill();
    const Vector3 way = direction * random.Float(m_MinFoword, m_MaxFoword) + Owner()->Up() * random.Float(m_MinUp, m_MaxUp);
    const Vector3 spin{random.Float(m_MinRotation.x, m_MaxRotation.x), random.Float(m_MinRotation.y, m_MaxRotation.y),
                       random.Float(m_MinRotation.z, m_MaxRotation.z)};
    m_Flight = MoveTo(Owner(), Owner()->Position() + way, m_Duration);
    // With a duration of 0.5, the spin ends at 0.25 seconds and the shrinking at 0.75, while the
    // flight ends at 0.5. The part thus shrinks while still flying, and PutBack comes after the
    // flight, which would otherwise pull it away again.
    m_Animation = TurnTo(Owner(), spin, m_Duration * 0.5f).OnComplete(this, &CrashWallObject::Vanish);
}

void CrashWallObject::Vanish() { m_Animation = ScaleTo(Owner(), 0, m_Duration).OnComplete(this, &CrashWallObject::PutBack); }

void CrashWallObject::PutBack()
{
    Owner()->SetLocalPosition(InitialPos);
    Owner()->SetLocalAngles(m_RotationInitial);
}

void CrashWallObject::Respawn()
{
    // Respawn may come in mid-flight. A flight left running would drag the part off, and a spin
    // left running would lead on to Vanish.
    m_Flight.Kill();
    m_Animation.Kill();
    PutBack();
    m_Animation = ScaleTo(Owner(), 1, m_Duration * 0.5f)
                      .OnComplete([this] { m_Animation = PunchScale(Owner(), {1, 1, 1}, m_Duration * 0.5f, 10, 1); });
}
}
