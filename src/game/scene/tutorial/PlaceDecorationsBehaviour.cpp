/*
 * Lays ground on the board piece by piece, then lets the child put toys on it. Initialize only
 * starts the routine; once the routine is through, LateInitialize runs the base set-up, listens
 * for attached pieces and opens the toy tray. Each attached toy goes to CountAttached, and the
 * demonstration follows the progress made so far.
 */
#include "game/scene/tutorial/PlaceDecorationsBehaviour.h"

#include "game/builder/BuilderMode.h"
#include "game/builder/tray/BuilderScrollItemController.h"
#include "game/builder/tray/TrayController.h"
#include "game/builder/tray/TrayTabsController.h"
#include "game/catalogue/CollectionData.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/Tile.h"
#include "game/grid/pieces/GridObject.h"
#include "game/scene/hud/GameUIController.h"

namespace game
{
ENGINE_FIELDS(PlaceDecorationsBehaviour)

void PlaceDecorationsBehaviour::Initialize()
{
    Hud()->GetTrayTabsController()->CloseTabsPanel();
    // The base Initialize waits for LateInitialize, so the step proper doesn't begin before the
    // ground is there.
    StartStoppableRoutine(this, GenerateGroundGridObjects());
}

Routine PlaceDecorationsBehaviour::GenerateGroundGridObjects()
{
    constexpr float PAUSE = 0.15f;
    for (const auto& ground : Global::FTUXData::GetFtuxTileDataByFtuxType(FtuxType()))
    {
        // Of a step that was broken off.
        if (const Ref<Tile> tile = Layout()->GetTileByIndex(ground.m_Index); tile && !tile->SnappedObject())
        {
            SpawnGridObject(ground.m_GridObjectName, CollectionData::GetTemplatePathForItem(ground.m_GridObjectName),
                            tile->Owner()->Position());
            co_yield Seconds(PAUSE);
        }
    }
    LateInitialize();
}

void PlaceDecorationsBehaviour::LateInitialize()
{
    Super::Initialize();
    Layout()->m_OnGridObjectAttached.AddOnce(this, &PlaceDecorationsBehaviour::OnGridObjectAttached);
    const bool hasChanged = Hud()->GetTrayController()->ChangeTray(eGridObjectType::TOY, false, false);
    Hud()->GetTrayTabsController()->OpenTabsPanel();
    // ChangeTray opens nothing when it reports no change, so the tray is opened directly.
    if (!hasChanged)
        Hud()->GetTrayController()->OpenTray();
}

void PlaceDecorationsBehaviour::EndFtuxBehaviour()
{
    Layout()->m_OnGridObjectAttached.Remove(this, &PlaceDecorationsBehaviour::OnGridObjectAttached);
    Hud()->GetTrayController()->CloseTray();
    Hud()->GetTrayTabsController()->CloseTabsPanel();
    Super::EndFtuxBehaviour();
}

// Toys need ground under them.
bool PlaceDecorationsBehaviour::ValidateDroppedGridObject(Ref<GridObject> droppedGridObject, bool preValidate)
{
    if (droppedGridObject->GridObjectType() != eGridObjectType::TOY)
        return Super::ValidateDroppedGridObject(droppedGridObject, preValidate);
    const Ref<Tile> tile = Layout()->GetGridHandler()->GetTileFromWorldPosition(droppedGridObject->Owner()->Position());
    // Refuse is only reached without ground, and its result is then the answer.
    return (tile && tile->SnappedObject()) || Refuse(preValidate);
}

// A house, then trees, each onto ground of its own.
void PlaceDecorationsBehaviour::PlayDemonstration()
{
    const auto toys = Global::FTUXData::FTUX_TRAY_ITEMS(eGridObjectType::TOY);
    const auto ground = Global::FTUXData::GetFtuxTileDataByFtuxType(FtuxType());
    const std::size_t done = std::size_t(m_CurrentProgressionIndex);
    // Spreads the toys over the ground. With 9 tiles and a total of 3, progress 0, 1 and 2 picks
    // tiles 0, 3 and 6. Multiplying first matters, as 1 / 3 would be 0. The progress must stay
    // below the total.
    TrayItems()->PlayDragHint(std::string(toys[done]), ground[done * ground.size() / PROGRESSION_TOTAL_COUNT].m_Index, ActivateTouch);
}
}
