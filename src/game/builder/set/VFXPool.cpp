/*
 * Hands out particle systems in turn and grows when none is free. Initialize has to come first,
 * since GetNext looks into the pool without asking whether it is empty.
 */
#include "game/builder/set/VFXPool.h"

namespace game
{
void VFXPool::Initialize(std::string resourcePath, Ref<SceneObject> parent)
{
    if (!m_ParticleSystemPool.empty())
        return;
    m_ResourcePath = std::move(resourcePath);
    m_ParentTransform = parent;
    for (int i = 0; i < INITIAL_POOL_SIZE; ++i)
        m_ParticleSystemPool.push_back(CreateNewParticle());
}

Ref<ParticleSystem> VFXPool::GetNext()
{
    const auto isFree = [this](std::size_t index) { return m_ParticleSystemPool[index] && !m_ParticleSystemPool[index]->IsAlive(); };
    std::size_t next = m_NextAvailableIndex;
    // Tries the expected slot first, then all from the end down to 0. With three busy ones and 1
    // expected it looks at 1, 2, 1, 0 and then adds a fourth. A slot whose effect is gone counts
    // as busy.
    for (std::size_t index = m_ParticleSystemPool.size(); !isFree(next); next = --index)
        if (index == 0)
        {
            m_NextAvailableIndex = 0;
            m_ParticleSystemPool.push_back(CreateNewParticle());
            return m_ParticleSystemPool.back();
        }
    m_NextAvailableIndex = (next + 1) % m_ParticleSystemPool.size();
    return m_ParticleSystemPool[next];
}

Ref<ParticleSystem> VFXPool::CreateNewParticle() const
{
    const Ref<ParticleSystem> particles = Instantiate(Load<ParticleSystem>(m_ResourcePath), m_ParentTransform);
    particles->Owner()->SetLocalPosition({});
    return particles;
}
}
