/*
 * Lists the four signing and naming texts as engine fields.
 */
#include "persistence/saving/SaveManagerSettings.h"

namespace game
{
ENGINE_FIELDS(SaveManagerSettings, m_SignaturePrefix, m_SignatureSuffix, m_NamePrefix, m_NameSuffix)
}
