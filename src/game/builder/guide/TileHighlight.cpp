/*
 * Puts one marker on every tile anchor of a large piece, as a child of its own object, then
 * stretches that object up and down without end until StopHighlight kills the tween.
 */
#include "game/builder/guide/TileHighlight.h"

#include "engine/tween/Motions.h"
#include "game/grid/pieces/MultiGridObject.h"

namespace game
{
ENGINE_FIELDS(TileHighlight, m_HighlightRenderer)

void TileHighlight::InitiliazeHighlight(Ref<GridObject> gridObject, Vector3 position)
{
    // Above the ground of the tile that it covers.
    constexpr Vector3 ABOVE_GROUND{0, 0.075f, 0};

    Owner()->SetPosition(position);
    if (const auto large = Cast<MultiGridObject>(gridObject))
        for (const Ref<SceneObject>& tile : large->TileAnchors())
        {
            const Ref<MeshRenderer> marker = Instantiate(m_HighlightRenderer, Owner());
            marker->Owner()->SetPosition(position + tile->LocalPosition() + ABOVE_GROUND);
        }
    // Only now, as a flattened owner would change the local height that the markers get from their
    // world position.
    Owner()->SetLocalScale(INITIAL_SCALE);
    m_AnimationTween = ScaleTo(Owner(), FINAL_SCALE, 1).Ease(eEase::LINEAR).Forever(eLoop::YOYO);
}
}
