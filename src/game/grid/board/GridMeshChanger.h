#pragma once

#include "engine/Engine.h"
#include "engine/render/MeshRenderer.h"

namespace game
{
// Shows and hides the dotted lines between the tiles. The board's surface has two sets of texture coordinates: one leads to the
// part of its picture with lines, the other to that without.
class GridMeshChanger : public Component
{
    ENGINE_CLASS(GridMeshChanger, Component)

public:
    // With the surface. Only the first call counts.
    void Initialized(Ref<Renderer> gridVisual);
    void SetShowWhiteLines(bool showWhiteDottedLines);

private:
    Ref<MeshRenderer> m_Surface;
    bool m_IsShowingLines = true;
};
}
