#pragma once

#include "engine/Engine.h"
#include "engine/base/Colour.h"
#include "engine/render/Material.h"

namespace game
{
class BoardPiece;
class GridObjectHighlight;

// Lends frames to pieces that are carried over the board, which show whether they can stay where they are.
class GridObjectHighlightManager : public Component
{
    ENGINE_CLASS(GridObjectHighlightManager, Component)

public:
    static constexpr const char* HIGHLIGHT_TEMPLATE_PATH = "Prefabs/GridObjectHighlight/GridObjectHighlight";
    static constexpr int HIGHLIGHT_COUNT = 10;

    // None where nothing is carried.
    static Ref<GridObjectHighlightManager> Current();
    static void SetCurrent(Ref<GridObjectHighlightManager> manager);

    Ref<Material> RedMaterial() const { return m_RedMaterial; }
    Ref<Material> TerrainRedMaterial() const { return m_TerrainRedMaterial; }

    // None when all are in use.
    Ref<GridObjectHighlight> StartHighlight(Ref<BoardPiece> gridObject);
    void StopHighlight(Ref<BoardPiece> gridObject);

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    Colour m_CorrectColor = WHITE, m_WrongColor{1, 0, 0, 1};
    Held<Material> m_RedMaterial, m_TerrainRedMaterial;
    std::vector<Ref<GridObjectHighlight>> m_GridObjectsHighLight;
};
}
