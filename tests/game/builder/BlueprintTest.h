/*
 * Builds what a blueprint asks for, the way a player does it: ghosts on the grid say what belongs
 * where, and each is matched by a ground or piece from the tray. Grounds are painted in one stroke
 * per kind, other things are built one after another. PaintAll waits for the refresh itself, while
 * BuildAll leaves that to its caller.
 */
#pragma once

#include "core/extensions/EnumExtensions.h"
#include "game/builder/blueprints/BlueprintController.h"
#include "game/builder/painter/GridPainter.h"
#include "game/grid/terrains/MultiTerrainComponent.h"
#include "tests/support/PlayTest.h"

namespace game
{
// A child that builds what a booklet shows.
class BlueprintTest : public PlayTest
{
protected:
    static Ref<BlueprintController> Blueprint() { return BlueprintController::Instance(); }

    // All grounds of one kind, with the brush.
    void Paint(const std::string& ground)
    {
        Tap(Find(ground));
        Run(30);
        ASSERT_EQ(Items()->GetSelectedComponent()->ItemId(), ground);
        // In one stroke. The brush is held aside, so for the first row the finger is over the tray.
        Press(OnScreen(TileAt(4, 3)->Owner()->Position()));
        for (const Ref<Tile>& tile : Layout()->GetGridHandler()->GridTiles())
        {
            // A ghost ground may cover several tiles. Then the tile's index picks the part that
            // belongs here, as its parts can differ in kind.
            Ref<TerrainComponent> wanted = tile->GhostObject() ? tile->GhostObject()->GetTerrainComponent() : nullptr;
            if (const auto large = Cast<MultiTerrainComponent>(wanted))
                wanted = large->GetTerrainFromTileIndex(tile->TileIndex());
            if (!wanted || EnumToAssetName(NameOf(wanted->TerrainType())) != ground || tile->SnappedObject())
                continue;
            // The brush is at the finger plus the offset, so the offset is taken off to bring the
            // brush over the tile.
            Move(OnScreen(tile->Owner()->Position()) - GridPainter::BrushOffset());
        }
        Lift();
    }
    void PaintAll()
    {
        const std::vector<std::string> grounds = Blueprint()->SortedGridItems(eTray::TERRAIN);
        for (const std::string& ground : grounds)
            Paint(ground);
        WaitForRefresh();
    }
    void WaitForRefresh()
    {
        Run(40);
        WaitForTray();
    }
    // Everything that this tray has, where its ghosts are.
    void BuildAll(eTray tray)
    {
        struct sMissing
        {
            std::string m_Id;
            Vector3 m_Place;
        };
        // Ids and places are copied before anything is built, so the list doesn't depend on ghosts
        // that building may take away.
        std::vector<sMissing> missing;
        std::vector<Ref<GridObject>> ghosts;
        // A ghost that covers several tiles turns up at each of them, but must be built once.
        for (const Ref<Tile>& tile : Layout()->GetGridHandler()->GridTiles())
            if (const Ref<GridObject> ghost = tile->GhostObject(); ghost && std::ranges::find(ghosts, ghost) == ghosts.end())
                ghosts.push_back(ghost);
        for (const Ref<GridObject>& toy : Layout()->FreeGridObjects())
            if (toy && toy->IsInGhostState())
                ghosts.push_back(toy);
        for (const Ref<GridObject>& ghost : ghosts)
            if (ghost->GridObjectType() == tray)
                missing.push_back({ghost->ObjectID(), ghost->Owner()->Position()});
        for (const auto& [id, place] : missing)
        {
            Build(id, place);
            Run(10);
        }
    }
    static std::string MissingThings()
    {
        std::string names;
        // Without a value the result is "? ", which can't be mistaken for "nothing remains".
        for (const std::string& id : Blueprint()->GetRemainingUnplacedObjects().value_or(std::vector<std::string>{"?"}))
            names += id + " ";
        return names;
    }
};
}
