#pragma once

#include "engine/render/Renderer.h"

namespace engine
{
// All renderers that are switched on, in the order in which they were.
class RendererList
{
public:
    static void Add(Renderer& renderer);
    static void Remove(Renderer& renderer);
    static const std::vector<Renderer*>& All();
    // Those that were switched on since the last call, and still are. Good until another is switched on.
    static std::span<Renderer* const> TakeNew();
};
}
