/*
 * Reads a configuration from its cached file and then raises Updated; without caching or a path it
 * does neither.
 */
#include "persistence/DynamicConfiguration.h"

namespace game
{
ENGINE_FIELDS(DynamicConfiguration)

void DynamicConfiguration::Load()
{
    const auto path = IsCacheEnabled() ? JSONFile::DefaultPathWithKey(Key()) : std::nullopt;
    if (!path)
        return;
    JSONFile document;
    document.Initialize(*path);
    LoadFromJsonFile(document);
    Updated.Raise(this);
}
}
