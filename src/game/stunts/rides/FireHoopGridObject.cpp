/*
 * Keeps the fire in step with the ghost state: out for a ghost, burning once that state is
 * removed. The particle system is looked up when first needed, because it belongs to a visual that
 * is loaded later, and OnAllObjectsLoaded catches up on a ghost state set before that.
 */
#include "game/stunts/rides/FireHoopGridObject.h"

#include "ui/loading/AutoLoader.h"

namespace game
{
ENGINE_FIELDS(FireHoopGridObject, m_VisualLoader)

Ref<ParticleSystem> FireHoopGridObject::Fire()
{
    // A search that found nothing is repeated at the next call.
    if (!m_FireParticleSystem && m_VisualLoader)
        m_FireParticleSystem = m_VisualLoader->Owner()->GetBelow<ParticleSystem>(true);
    return m_FireParticleSystem;
}

void FireHoopGridObject::SetToGhostState()
{
    Super::SetToGhostState();
    PutOut();
}

// It burns as soon as it can be seen.
void FireHoopGridObject::OnAllObjectsLoaded()
{
    Super::OnAllObjectsLoaded();
    if (m_InGhostState)
        PutOut();
}

void FireHoopGridObject::PutOut()
{
    if (const Ref<ParticleSystem> fire = Fire())
    {
        fire->Owner()->SetActive(false);
        fire->Stop();
    }
}

void FireHoopGridObject::RemoveGhostState()
{
    Super::RemoveGhostState();
    if (const Ref<ParticleSystem> fire = Fire())
    {
        fire->Owner()->SetActive(true);
        fire->Play();
    }
}
}
