/*
 * Names both addresses of CloudSettings to the engine as fields.
 */
#include "persistence/cloud/CloudSettings.h"

namespace game
{
ENGINE_FIELDS(CloudSettings, m_Url, m_StagingUrl)
}
