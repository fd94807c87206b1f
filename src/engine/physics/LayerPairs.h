#pragma once

#include "engine/resources/Asset.h"

#include <array>

namespace engine
{
struct sLayerPair
{
    std::string m_One, m_Other;
    ENGINE_RECORD(m_One, m_Other)
};

// Which layers meet. One that stands in a pair meets only those that it is paired with; all others meet each other.
class LayerPairs : public Asset
{
    ENGINE_CLASS(LayerPairs, Asset)

public:
    // For each layer a mask of those that it meets.
    std::array<unsigned, 32> Masks() const;

private:
    std::vector<sLayerPair> m_Pairs;
};
}
