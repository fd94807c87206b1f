/*
 * Reads this game's identifier from a packaged asset, whose path is fixed here.
 */
#include "core/json/UniqueProjectIdentifier.h"

namespace game
{
ENGINE_FIELDS(UniqueProjectIdentifier, m_UniqueIdentifier)

std::string UniqueProjectIdentifier::GlobalIdentifier()
{
    const auto asset = Load<UniqueProjectIdentifier>("ProjectNaming/UniqueProjectIdentifier");
    return asset ? asset->Identifier() : "";
}
}
