#include "game/stunts/trackside/Bumper.h"

#include "engine/tween/Motions.h"
#include "game/catalogue/Global.h"

namespace game
{
ENGINE_FIELDS(Bumper, m_TrackEvent, m_BumperCushion, m_EndPosition)

void Bumper::Initialize() { CallOnEachCar({m_TrackEvent}, &Bumper::OnTrainHitBumper); }

void Bumper::OnStart()
{
    Super::OnStart();
    m_InitialCushionPosition = m_BumperCushion->LocalPosition();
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
