/*
 * Gives the tagged object back to its pool, or does nothing when it has none.
 */
#include "core/SceneObjectPoolTag.h"

#include "core/SceneObjectPool.h"

namespace game
{
ENGINE_FIELDS(SceneObjectPoolTag)

void SceneObjectPoolTag::Release()
{
    if (m_Pool)
        m_Pool->Release(Owner());
}
}
