/*
 * Names the fields of DataServerClientSettings to the engine's field macro.
 */
#include "persistence/dataserver/DataServerClientSettings.h"

namespace game
{
ENGINE_FIELDS(DataServerClientSettings, m_BrandName, m_AppName, m_ProductionURL, m_DevelopmentURL, m_PublicKey)
}
