/*
 * Names the file and the volume, not the play count, as a sound's engine fields.
 */
#include "tests/engine/sample/Sound.h"

namespace game
{
ENGINE_FIELDS(Sound, m_File, m_Volume)
}
