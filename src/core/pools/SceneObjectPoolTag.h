#pragma once

#include "engine/Engine.h"

namespace game
{
class SceneObjectPool;

// Knows which pool an object belongs to.
class SceneObjectPoolTag : public Component
{
    ENGINE_CLASS(SceneObjectPoolTag, Component)

public:
    Ref<SceneObjectPool> Pool() const { return m_Pool; }
    void SetPool(Ref<SceneObjectPool> pool) { m_Pool = pool; }
    // Gives its object back.
    void Release();

private:
    Ref<SceneObjectPool> m_Pool;
};
}
