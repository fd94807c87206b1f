#pragma once

#include "engine/Engine.h"

namespace game
{
// Where the free camera goes, and what it looks at there.
struct CameraTarget
{
    Ref<SceneObject> m_TargetPosition, m_TargetLookAt;

    ENGINE_RECORD(m_TargetPosition, m_TargetLookAt)
};
}
