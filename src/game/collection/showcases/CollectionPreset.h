#pragma once

#include "game/catalogue/GameEnums.h"
#include "game/collection/showcases/CollectionBuilderModePresets.h"

namespace game
{
class GridObject;
class GridObjectVehicle;

// A little layout around the piece that is shown. It is built on the current board, with an engine of the piece's world.
class CollectionPreset : public Component
{
    ENGINE_CLASS(CollectionPreset, Component)

public:
    static constexpr const char* TRAIN_PATH = "Prefabs/GridObjects/Trains/BaseTrain";

    CollectionBuilderModePresets::ePreset PresetID() const { return m_PresetID; }
    // How far away the camera is.
    float ZoomValue() const { return m_ZoomValue; }

    // The piece is the template at this path. The others stand on this ground.
    virtual void CreateTrack(const std::string& piecePath, eTerrainType terrain, eEngineArcheType engine);
    void ClearTrack();

protected:
    struct TileInfo
    {
        // Here is the piece that is shown.
        bool m_IsActionPiece = false;
        // What is built here otherwise.
        std::string m_TilePath = "Prefabs/GridObjects/Tracks/";
        // Where it stands, and where it looks.
        Ref<SceneObject> m_TileAnchor;
        ENGINE_RECORD(m_IsActionPiece, m_TilePath, m_TileAnchor)
    };

    void OnDestroy() override { m_PresetGridObjects.clear(); }

    // None, and an error in the log, without its template. Where it looks is up to its template, unless it is said.
    Ref<GridObject> Build(const std::string& path, Vector3 position, std::optional<Vector3> forward = {});
    virtual void InstantiateTrain(eEngineArcheType engine);

    std::vector<TileInfo> m_Tiles;
    Ref<SceneObject> m_TrainAnchor;

private:
    CollectionBuilderModePresets::ePreset m_PresetID = CollectionBuilderModePresets::ePreset::SIX_TILE_LOOP;
    Ref<SceneObject> m_GridObjectContainer;
    float m_ZoomValue = 7.5f;

    std::vector<Ref<GridObject>> m_PresetGridObjects;
    Ref<GridObjectVehicle> m_Train;
};

// Gives a piece that stands already other ground.
void LayGround(GridObject& piece, eTerrainType terrain);
}
