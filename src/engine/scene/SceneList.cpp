/*
 * Lists the scene paths as a field of their asset class.
 */
#include "engine/scene/SceneList.h"

namespace engine
{
ENGINE_FIELDS(SceneList, m_Scenes)
}
