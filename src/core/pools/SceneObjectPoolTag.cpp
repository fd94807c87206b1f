/*
 * Hands its own object back to the pool, if it has one.
 */
#include "core/pools/SceneObjectPoolTag.h"

#include "core/pools/SceneObjectPool.h"

namespace game
{
ENGINE_FIELDS(SceneObjectPoolTag)

void SceneObjectPoolTag::Release()
{
    if (m_Pool)
        m_Pool->Release(Owner());
}
}
