#pragma once

#include "engine/Engine.h"
#include "engine/render/ParticleSystem.h"

namespace game
{
// A few copies of one effect that are used again and again.
class VFXPool
{
public:
    // With so many it begins.
    static constexpr int INITIAL_POOL_SIZE = 3;

    // Once; nothing more happens later.
    void Initialize(std::string resourcePath, Ref<SceneObject> parent);
    // One that has nothing to show at the moment; the caller plays it. It makes more when all are busy.
    Ref<ParticleSystem> GetNext();

private:
    Ref<ParticleSystem> CreateNewParticle() const;

    std::string m_ResourcePath;
    Ref<SceneObject> m_ParentTransform;
    std::vector<Ref<ParticleSystem>> m_ParticleSystemPool;
    std::size_t m_NextAvailableIndex = 0;
};
}
