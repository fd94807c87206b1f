#pragma once

#include "engine/Engine.h"

namespace game
{
// Names the project among those that share the framework. Some packaged documents exist once for each.
class UniqueProjectIdentifier : public Asset
{
    ENGINE_CLASS(UniqueProjectIdentifier, Asset)

public:
    const std::string& Identifier() const { return m_UniqueIdentifier; }
    // That of this game, empty when it has none.
    static std::string GlobalIdentifier();

private:
    std::string m_UniqueIdentifier;
};
}
