/*
 * Builds a small layout from a list of anchors, puts a train on it and takes both away again.
 * CreateTrack goes through the tiles in order, and Build copies each template, snaps the copy to
 * the grid and remembers it. ClearTrack needs the same board to be current, since it takes the
 * engine off through that board's controller.
 */
#include "game/collection/showcases/CollectionPreset.h"

#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/Tile.h"
#include "game/grid/terrains/TerrainComponent.h"
#include "game/grid/terrains/TerrainHelper.h"
#include "game/trains/driving/Engine.h"
#include "game/trains/driving/GridObjectVehicle.h"
#include "game/trains/driving/TrainController.h"

namespace game
{
ENGINE_FIELDS(CollectionPreset, m_PresetID, m_Tiles, m_GridObjectContainer, m_TrainAnchor, m_ZoomValue)

void LayGround(GridObject& piece, eTerrainType terrain)
{
    if (const Ref<TerrainComponent> ground = TerrainHelper::GetTerrainTemplate(terrain))
        piece.UpdateTerrain(ground, false);
}

void CollectionPreset::CreateTrack(const std::string& piecePath, eTerrainType terrain, eEngineArcheType engine)
{
    const Ref<GridHandler> board = ToolProvider::GetCurrentBuilderMode()->GetGridHandler();
    for (const TileInfo& info : m_Tiles)
    {
        const Vector3 place = info.m_TileAnchor->Position(), forward = info.m_TileAnchor->Forward();
        if (info.m_IsActionPiece)
        {
            Build(piecePath, place, forward);
            continue;
        }
        // The piece that is shown may cover it.
        const Ref<Tile> tile = board->GetTileFromWorldPosition(place);
        // A tile that the shown piece has already taken is left out, as is a place without a tile.
        // This works only if the shown piece stands in the list before the tiles it covers.
        if (tile && !tile->SnappedObject())
            if (const Ref<GridObject> piece = Build(info.m_TilePath, place, forward))
                LayGround(*piece, terrain);
    }
    InstantiateTrain(engine);
}

Ref<GridObject> CollectionPreset::Build(const std::string& path, Vector3 position, std::optional<Vector3> forward)
{
    if (path.empty())
        return {};
    const Ref<GridObject> original = Load<GridObject>(path);
    if (!original)
    {
        LogError("There is no piece \"" + path + "\" for the collection's showcase");
        return {};
    }
    const Ref<GridObject> piece = Instantiate(original, m_GridObjectContainer);
    piece->Owner()->SetName(original->Owner()->Name());
    piece->Owner()->SetPosition(position);
    if (forward)
        piece->Owner()->SetForward(*forward);
    piece->ForceInit();
    piece->SnapToGrid(false, false);
    m_PresetGridObjects.push_back(piece);
    return piece;
}

void CollectionPreset::InstantiateTrain(eEngineArcheType engine)
{
    m_Train = Instantiate(Load<GridObjectVehicle>(TRAIN_PATH));
    m_Train->ForceInit();
    m_Train->InitializeTrain(std::string(NameOf(engine)) + "_CLASSIC");
    // Without an anchor the train exists but is not put on the grid.
    if (!m_TrainAnchor)
        return;
    m_Train->Owner()->SetPosition(m_TrainAnchor->Position());
    m_Train->Owner()->SetForward(m_TrainAnchor->Forward());
    m_Train->SnapToGrid(true, false);
}

void CollectionPreset::ClearTrack()
{
    if (m_Train)
    {
        // The engine leaves the controller before the train is destroyed, because its id is read
        // from the train.
        const Ref<BuilderMode> layout = ToolProvider::GetCurrentBuilderMode();
        if (const Ref<Engine> engine = Cast<Engine>(m_Train->Train()); engine && layout && layout->GetTrainController())
            layout->GetTrainController()->RemoveEngineFromGrid(engine->EngineId());
        // Asked again, in case the removal has already done away with the train.
        if (m_Train)
            Destroy(m_Train->Owner());
    }
    m_Train = {};
    // The list is emptied first, so the loop goes over a copy of its own that the deletions cannot
    // change.
    for (const Ref<GridObject>& piece : std::exchange(m_PresetGridObjects, {}))
        if (piece)
            piece->StartDeletionProcess(true, false);
}
}
