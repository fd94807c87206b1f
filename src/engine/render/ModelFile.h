#pragma once

#include "engine/render/Mesh.h"

#include <filesystem>

namespace engine
{
// Reads a model, .glb or .gltf, as one mesh: all its parts where they stand, in the colours of their corners and materials.
// Throws std::runtime_error with the reason when it can't.
Held<Mesh> ReadModel(const std::filesystem::path& file);
}
