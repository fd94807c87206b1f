/*
 * Registers the bundle settings as a field of the voice settings.
 */
#include "audio/VoiceOverSettings.h"

namespace game
{
ENGINE_FIELDS(VoiceOverSettings, m_AssetBundleSettings)
}
