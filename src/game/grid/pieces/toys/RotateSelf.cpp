/*
 * Adds a small turn about a local axis each frame, scaled by the frame time, unless switched off
 * or paused.
 */
#include "game/grid/pieces/toys/RotateSelf.h"

#include "core/time/PauseManager.h"

namespace game
{
ENGINE_FIELDS(RotateSelf, m_Speed, m_LocalRotationAxis, m_Rotate)

void RotateSelf::OnFrame()
{
    if (m_Rotate && !PauseManager::IsPaused())
        Owner()->SetLocalRotation(Owner()->LocalRotation() * Quaternion::Around(m_LocalRotationAxis, m_Speed * FrameTime()));
}
}
