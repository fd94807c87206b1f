/*
 * Takes the state's id from its enum name, such as "DRAG_STATE".
 */
#include "game/freedrive/CameraState.h"

#include "engine/base/Enum.h"

namespace game
{
ENGINE_FIELDS(CameraState, m_CameraStateId)

void CameraState::OnCreate() { SetStateId(std::string(NameOf(m_CameraStateId))); }
}
