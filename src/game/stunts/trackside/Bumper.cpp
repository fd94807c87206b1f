/*
 * Pushes the cushion in and out when a car hits it, and tells that car about the hit. Apart from
 * hits, each frame looks up the piece on the tile just behind, and hides the posts while one of
 * that piece's track ends lies close to the bumper.
 */
#include "game/stunts/trackside/Bumper.h"

#include "engine/tween/Motions.h"
#include "game/catalogue/Global.h"
#include "game/grid/board/Board.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/Tile.h"
#include "game/grid/pieces/GridObject.h"
#include "game/track/TrackPieceComponent.h"

#include <algorithm>

namespace game
{
ENGINE_FIELDS(Bumper, m_TrackEvent, m_Posts, m_BumperCushion, m_EndPosition)

void Bumper::Initialize() { CallOnEachCar({m_TrackEvent}, &Bumper::OnTrainHitBumper); }

void Bumper::OnStart()
{
    Super::OnStart();
    // The rest place is read once, before a hit has moved the cushion, since each animation starts
    // from it.
    m_InitialCushionPosition = m_BumperCushion->LocalPosition();
}

// Its posts would stick out of a ramp that ends right behind it, and the cushion hangs on that.
void Bumper::OnFrame()
{
    const Ref<GridObject> piece = FindPieceBehind();
    // The exchange stores the new piece and hands back the old one, so the track ends are measured
    // only when the neighbour changes, not each frame.
    if (std::exchange(m_PieceBehind, piece) != piece)
        m_Posts->SetActive(!HasLipBehind());
}

// Beside a ramp there is room for them.
bool Bumper::HasLipBehind() const
{
    constexpr float NEAR = 0.3f;
    const Ref<TrackPieceComponent> track = m_PieceBehind ? m_PieceBehind->GetGridComponent<TrackPieceComponent>() : nullptr;
    const auto isAbove = [this](const Ref<TrackAnchor>& end)
    {
        // Measured in the bumper's own space with height left out: an end at (0.1, 2, 0.2) is
        // about 0.22 away and counts as near.
        const Vector3 place = Owner()->ToLocal(end->AnchorPosition()->Position());
        return Vector2{place.x, place.z}.Length() < NEAR;
    };
    return track && std::ranges::any_of(track->GetTrackPiece()->AnchorPoints(), isAbove);
}

Ref<GridObject> Bumper::FindPieceBehind() const
{
    constexpr float BEHIND = 0.3f;
    const Ref<GridObject> closed = Owner()->GetAbove<GridObject>();
    const Ref<Board> board = closed ? closed->GetBoard() : nullptr;
    // The point lies on the bumper's own z axis, so it turns with the piece. Without a grid object
    // above or a board there is no tile, and the posts stay shown.
    const Ref<Tile> tile = board ? board->GetGridHandler()->GetTileFromWorldPosition(Owner()->ToWorld({0, 0, BEHIND})) : nullptr;
    return tile ? tile->SnappedObject() : nullptr;
}

void Bumper::OnDestroy()
{
    Super::OnDestroy();
    m_BumperAnimation.Kill();
}

void Bumper::OnTrainHitBumper(Ref<BasicTrain> train)
{
    Tell(train, Events::BUMPER_TRIGGER, Ref<Bumper>(this));
    PlayBumperAnimation();
    Global::SFXData::PlayTrainHitBumperSFX(this);
}

void Bumper::PlayBumperAnimation()
{
    m_BumperAnimation.Kill();
    // A hit may come in mid-swing. If the cushion did not go back first, the new swing would start
    // and end at that halfway place.
    m_BumperCushion->SetLocalPosition(m_InitialCushionPosition);
    // Two loops with YOYO are one way in and one way back, 0.2 seconds each.
    m_BumperAnimation = MoveLocalTo(m_BumperCushion, m_EndPosition->LocalPosition(), 0.2f).Ease(eEase::IN_OUT_QUAD).Loops(2, eLoop::YOYO);
}
}
