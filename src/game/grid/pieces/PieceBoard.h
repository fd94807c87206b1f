#pragma once

#include "engine/render/ParticleSystem.h"
#include "game/grid/board/Board.h"

namespace game
{
// Keeps the pieces on a board: lists them, sees to those that can't stay, and knows from which worlds they come.
class PieceBoard : public Board
{
    ENGINE_CLASS(PieceBoard, Board)

public:
    bool CheckGridObjectCount(eGridObjectType type, int objectNumber) const override;
    void OnGridObjectAttachedToGrid(Ref<GridObject> gridObject) override;
    void RemoveGridObjectFromList(Ref<GridObject> gridObject, bool updateCamera) override;
    void OnGridObjectOutsideOfGrid(Ref<GridObject> gridObject) override;
    bool CheckToyPlacement(Ref<GridObject> toy, bool playPlacementParticles) override;
    void PlayPlacementParticles(const GridObject& piece) override;
    // Shown where a piece of a blueprint has found its place. In between it waits out of sight.
    Ref<ParticleSystem> BlueprintGridObjectPlacementParticleSystem();
    void UpdateStorePackDatas() override;

private:
    void GridObjectFall(Ref<GridObject> gridObject);
    // A piece where the blueprint doesn't have it.
    void GridObjectJiggle(Ref<GridObject> gridObject);
    static bool IsOverShownGround(Ref<Tile> tile);

    Ref<ParticleSystem> m_BlueprintPayoffParticleSystem;
};
}
