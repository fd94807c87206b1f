/*
 * Turns pairs of layer names into one mask for each of 32 layers, skipping pairs with a negative
 * layer number.
 */
#include "engine/physics/LayerPairs.h"

#include "engine/scene/Layers.h"

namespace engine
{
ENGINE_FIELDS(LayerPairs, m_Pairs)

std::array<unsigned, 32> LayerPairs::Masks() const
{
    std::array<unsigned, 32> masks{};
    unsigned paired = 0;
    for (const auto& [one, other] : m_Pairs)
    {
        const int a = LayerNumber(one), b = LayerNumber(other);
        if (a < 0 || b < 0)
            continue;
        masks[std::size_t(a)] |= 1u << b;
        masks[std::size_t(b)] |= 1u << a;
        paired |= 1u << a | 1u << b;
    }
    // With 3 and 5 as the only pair, layer 0 meets all but those two.
    for (std::size_t i = 0; i < masks.size(); ++i)
        if (!(paired >> i & 1))
            masks[i] = ~paired;
    return masks;
}
}
