/*
 * Names the fields of ToyRoom that the engine's field macro is given.
 */
#include "engine/ar/ToyRoom.h"

namespace engine
{
ENGINE_FIELDS(ToyRoom, m_Camera, m_Table, m_TableSize)
}
