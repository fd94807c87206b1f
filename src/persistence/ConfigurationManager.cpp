/*
 * Loads the document of configurations if a default path for it is found.
 */
#include "persistence/ConfigurationManager.h"

namespace game
{
void ConfigurationManager::Initialize()
{
    if (const auto path = JSONFile::DefaultPathWithKey("Configurations"))
        m_Document.Initialize(*path);
}
}
