/*
 * Has the child put stunts onto the track, each of them once. Attached pieces go to CountAttached,
 * and after each one that counts, the tray is compared with the board again. The stunts left over
 * are kept in the tray's shake hints, where the demonstration finds its next item.
 */
#include "game/scene/tutorial/PlaceStuntsFtuxBehaviour.h"

#include "engine/base/Random.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/tray/BuilderScrollItemController.h"
#include "game/grid/board/Tile.h"
#include "game/grid/pieces/GridObject.h"

namespace game
{
ENGINE_FIELDS(PlaceStuntsFtuxBehaviour)

void PlaceStuntsFtuxBehaviour::Initialize()
{
    Super::Initialize();
    Layout()->m_OnGridObjectAttached.AddOnce(this, &PlaceStuntsFtuxBehaviour::OnGridObjectAttached);
    // Brings the tray in line with a restored layout first. The loop below then counts what stands
    // there, over a copy of the list, so that the handlers may change the original.
    CheckItemAvailabilities();
    // The layout is written a moment before the step that comes next. Those that stand there can't be placed again.
    for (const Ref<GridObject>& piece : std::vector(Layout()->SnapGridObjects()))
        OnGridObjectAttached(piece);
}

void PlaceStuntsFtuxBehaviour::EndFtuxBehaviour()
{
    Layout()->m_OnGridObjectAttached.Remove(this, &PlaceStuntsFtuxBehaviour::OnGridObjectAttached);
    Super::EndFtuxBehaviour();
}

void PlaceStuntsFtuxBehaviour::OnGridObjectAttached(Ref<GridObject> gridObject)
{
    if (CountAttached(gridObject, eGridObjectType::STUNT))
        CheckItemAvailabilities();
}

void PlaceStuntsFtuxBehaviour::CheckItemAvailabilities()
{
    const auto stunts = Global::FTUXData::FTUX_TRAY_ITEMS(eGridObjectType::STUNT);
    std::vector<std::string> left(stunts.begin(), stunts.end());
    // erase tells how many names it took out, so other pieces and a second copy of a stunt give 0
    // and are passed over. With A, B and C in the tray and B on the board, A and C are left.
    for (const Ref<GridObject>& piece : Layout()->SnapGridObjects())
        if (piece && std::erase(left, piece->ObjectID()) > 0)
            TrayItems()->SetTrayItemAvailability(piece->ObjectID(), false);
    TrayItems()->ShakeHintItemPerTrayType()[eGridObjectType::STUNT] = left;
}

void PlaceStuntsFtuxBehaviour::PlayTrayItemHint() { TrayItems()->PlayShakeHints(); }

// One that is still there, onto any straight track. Without one there is nothing to show.
void PlaceStuntsFtuxBehaviour::PlayDemonstration()
{
    std::vector<int> straight;
    for (const Ref<GridObject>& piece : Layout()->SnapGridObjects())
        if (piece && piece->AssociatedTile() && piece->ObjectID().find("Straight") != std::string::npos)
            straight.push_back(piece->AssociatedTile()->TileIndex());
    if (straight.empty())
        return;
    // May be empty when all stunts are placed, hence the check before front().
    const std::vector<std::string>& left = TrayItems()->ShakeHintItemPerTrayType()[eGridObjectType::STUNT];
    const int tile = straight[std::size_t(GlobalRandom().Int(0, int(straight.size())))];
    TrayItems()->PlayDragHint(left.empty() ? "" : left.front(), tile, ActivateTouch);
}
}
