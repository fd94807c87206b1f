#pragma once

#include "game/collection/showcases/CollectionPreset.h"

namespace game
{
// A stunt alone, with a straight piece of track at each of its ends.
class CollectionStuntPreset : public CollectionPreset
{
    ENGINE_CLASS(CollectionStuntPreset, CollectionPreset)

public:
    void CreateTrack(const std::string& piecePath, eTerrainType terrain, eEngineArcheType engine) override;
};
}
