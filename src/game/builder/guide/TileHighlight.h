#pragma once

#include "engine/Engine.h"
#include "engine/render/MeshRenderer.h"
#include "engine/tween/Tween.h"

namespace game
{
class GridObject;

// Marks a tile on which the piece in the child's hand would join the track. It rises and falls.
class TileHighlight : public Component
{
    ENGINE_CLASS(TileHighlight, Component)

public:
    // At the place of the piece's first tile; its other tiles are marked too.
    void InitiliazeHighlight(Ref<GridObject> gridObject, Vector3 position);
    void StopHighlight() { m_AnimationTween.Kill(); }

protected:
    void OnDestroy() override { StopHighlight(); }

private:
    static constexpr Vector3 INITIAL_SCALE{1, 0.1f, 1}, FINAL_SCALE{1, 1.5f, 1};

    // Flat, as large as a tile.
    Ref<MeshRenderer> m_HighlightRenderer;

    Tween m_AnimationTween;
};
}
