#include "game/grid/pieces/ToyGridObject.h"

#include "engine/physics/RigidBody.h"
#include "engine/tween/Motions.h"
#include "game/grid/board/Board.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/Tile.h"
#include "game/reports/InGameTelemetry.h"

namespace game
{
ENGINE_FIELDS(ToyGridObject)

void ToyGridObject::OnDestroy()
{
    if (const Ref<Board> board = BoardOrCurrent())
        board->RemoveFreeGridObjectFromList(this);
    Super::OnDestroy();
}

// Tapped

void ToyGridObject::OnGridObjectClicked()
{
    if (!m_Turn.IsOver() || m_InGhostState)
        return;
    InGameTelemetry::OnPieceRotated();
    constexpr Vector3 TURN{0, 45, 0};
    m_TurnedAngles = (Quaternion::FromAngles(TURN) * Owner()->Rotation()).ToAngles();
    m_Turn = TurnWorldBy(Owner(), TURN, ROTATION_TIME).Ease(eEase::LINEAR);
    Super::OnGridObjectClicked();
}

// Pushed

void ToyGridObject::OnFrame()
{
    Super::OnFrame();
    const Ref<RigidBody> body = Get<RigidBody>();
    // One that falls already has no components any more.
    if (!body || body->IsKinematic() || !GetGridHandler() || GridObjectComponents().empty())
        return;
    const Ref<Tile> tile = GetGridHandler()->GetTileFromWorldPosition(Owner()->Position());
    if (!tile || !tile->SnappedObject())
        return StartDeletionProcess(false, false);
    // A train that comes down on it, as out of a tower, may press it through the ground.
    constexpr float PRESSED = 0.15f;
    if (const Vector3 place = Owner()->Position(), ground = tile->Owner()->Position(); place.y < ground.y - PRESSED)
        Owner()->SetPosition({place.x, ground.y, place.z});
    // From now on it falls with what it has come to stand on.
    if (tile == m_AssociatedTile)
        return;
    if (m_AssociatedTile)
        m_AssociatedTile->RemoveFromAssociatedObjects(this);
    tile->AddToAssociatedObjects(this);
    m_AssociatedTile = tile;
}
}
