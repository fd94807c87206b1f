/*
 * Names m_Fonts as the field of these settings.
 */
#include "localization/LocalizationSettings.h"

namespace game
{
ENGINE_FIELDS(LocalizationSettings, m_Fonts)
}
