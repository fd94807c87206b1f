/*
 * Builds the stunt at the first tile's anchor, a straight piece at each of its connecting ends,
 * and then the train. Other tiles are not used, but the list needs that first entry.
 */
#include "game/collection/showcases/CollectionStuntPreset.h"

#include "game/catalogue/CollectionData.h"
#include "game/grid/pieces/GridObject.h"
#include "game/track/TrackPieceComponent.h"

namespace game
{
ENGINE_FIELDS(CollectionStuntPreset)

void CollectionStuntPreset::CreateTrack(const std::string& piecePath, eTerrainType terrain, eEngineArcheType engine)
{
    const Ref<SceneObject> anchor = m_Tiles.front().m_TileAnchor;
    const Ref<GridObject> stunt = Build(piecePath, anchor->Position(), anchor->Forward());
    const Ref<TrackPieceComponent> track = stunt ? stunt->GetGridComponent<TrackPieceComponent>() : Ref<TrackPieceComponent>();
    if (!track)
        return;
    bool isFirst = true;
    for (const ConnectingAnchors& end : track->ConnectingAnchorList())
    {
        const TrackConnectionDirection direction = end.Direction();
        const bool isVertical = direction == TrackConnectionDirection::UP || direction == TrackConnectionDirection::DOWN;
        const std::string straight = isVertical ? "StraightVertical" : "StraightHorizontal";
        const Vector3 place = end.m_GridConnector->Position();
        // No direction is given, so the straight keeps that of its template; this is why a
        // vertical and a horizontal one are told apart.
        if (const Ref<GridObject> piece = Build(CollectionData::GetTemplatePathForItem(straight) + straight, place))
            LayGround(*piece, terrain);
        if (std::exchange(isFirst, false))
        {
            // The train anchor is moved to the first end and faces against that end's anchor,
            // before InstantiateTrain reads it.
            m_TrainAnchor->SetPosition(place);
            m_TrainAnchor->SetForward(-end.m_TrackAnchor->AnchorPosition()->Forward());
        }
    }
    InstantiateTrain(engine);
}
}
