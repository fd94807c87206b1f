#include "game/stunts/trackside/Bumper.h"

#include "engine/tween/Motions.h"
#include "game/catalogue/Global.h"
#include "game/grid/board/Board.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/Tile.h"
#include "game/grid/pieces/GridObject.h"
#include "game/track/TrackPieceCatalogue.h"

namespace game
{
ENGINE_FIELDS(Bumper, m_TrackEvent, m_Posts, m_BumperCushion, m_EndPosition)

void Bumper::Initialize() { CallOnEachCar({m_TrackEvent}, &Bumper::OnTrainHitBumper); }

void Bumper::OnStart()
{
    Super::OnStart();
    m_InitialCushionPosition = m_BumperCushion->LocalPosition();
    if (const Ref<Board> board = Board::Current())
    {
        board->m_OnGridObjectAttached.AddOnce(this, &Bumper::HideInRamp);
        board->m_OnRailsRemoved.AddOnce(this, &Bumper::OnRailsRemoved);
        HideInRamp({});
    }
}

void Bumper::OnRailsRemoved(Ref<RailsComponent>)
{
    // All of them go with their board.
    if (Owner()->IsActive())
        Start(LookAgain());
}

// They lie on the board until the frame is over.
Routine Bumper::LookAgain()
{
    co_yield NextFrame();
    HideInRamp({});
}

void Bumper::HideInRamp(Ref<GridObject>)
{
    constexpr float BEHIND = 0.3f;
    const Ref<Board> board = Board::Current();
    const Ref<Tile> tile =
        board ? board->GetGridHandler()->GetTileFromWorldPosition(Owner()->Position() + Owner()->Forward() * BEHIND) : nullptr;
    m_Posts->SetActive(!tile || !tile->SnappedObject() || !TrackPieceCatalogue::IsRamp(tile->SnappedObject()));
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
    m_BumperCushion->SetLocalPosition(m_InitialCushionPosition);
    m_BumperAnimation = MoveLocalTo(m_BumperCushion, m_EndPosition->LocalPosition(), 0.2f).Ease(eEase::IN_OUT_QUAD).Loops(2, eLoop::YOYO);
}
}
