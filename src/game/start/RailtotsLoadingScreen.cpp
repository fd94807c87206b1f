#include "game/start/RailtotsLoadingScreen.h"

#include "device/LODManager.h"
#include "engine/render/Screen.h"
#include "engine/tween/Motions.h"

namespace game
{
ENGINE_FIELDS(RailtotsLoadingScreen, m_LoadingPlanetTransform, m_LoadingTrainTransform, m_TrainSmokeSprites, m_TrainSmokeStartAnchor,
              m_TrainSmokeTargetAnchor)

namespace
{
constexpr float PLANET_TURN = 15, TRAIN_TURN = 5;
constexpr float SMOKE_INTERVAL = 0.3f, SMOKE_FLIGHT = 0.5f;
constexpr Vector3 SMOKE_SCALE{48, 37, 1};
constexpr float LEAST_TIME_ON_WEAK_DEVICES = 1.5f;
}

void RailtotsLoadingScreen::OnCreate()
{
    Super::OnCreate();
    m_CallBaseOnShownTimer.m_OnDone = [this] { LoadingScreen::OnShown(); };
    m_CallBaseOnShownTimer.m_IsHandlingPauseManager = m_TrainSmokeTimer.m_IsHandlingPauseManager = true;
    StopLoadingSequences();
}

void RailtotsLoadingScreen::OnDestroy()
{
    Super::OnDestroy();
    StopLoadingSequences();
}

void RailtotsLoadingScreen::OnFrame()
{
    m_TrainSmokeTimer.Update();
    m_CallBaseOnShownTimer.Update();
    Screen::Clear(BLACK);
}

void RailtotsLoadingScreen::OnShowSequenceStarted()
{
    Super::OnShowSequenceStarted();
    StopLoadingSequences();
    m_LoadingSequences = {TurnBy(m_LoadingPlanetTransform, {0, 0, 360}, PLANET_TURN).Ease(eEase::LINEAR).Forever(eLoop::INCREMENTAL),
                          TurnBy(m_LoadingTrainTransform, {0, 0, -360}, TRAIN_TURN).Ease(eEase::LINEAR).Forever(eLoop::INCREMENTAL)};
    m_TrainSmokeTimer.m_OnDone = [this] { Puff(); };
    m_TrainSmokeTimer.Start(SMOKE_INTERVAL);
}

void RailtotsLoadingScreen::OnShown()
{
    const Ref<LODManager> detail = LODManager::Instance();
    if (detail && detail->Level() == LODManager::eDeviceStrength::LOW_END)
        m_CallBaseOnShownTimer.Start(LEAST_TIME_ON_WEAK_DEVICES);
    else
        Super::OnShown();
}

void RailtotsLoadingScreen::OnHidingSequenceStarted()
{
    Super::OnHidingSequenceStarted();
    StopLoadingSequences();
}

void RailtotsLoadingScreen::StopLoadingSequences()
{
    for (const Tween& tween : std::exchange(m_LoadingSequences, {}))
        tween.Kill();
    for (const Ref<SceneObject>& puff : m_TrainSmokeSprites)
        if (puff)
            puff->SetActive(false);
    m_TrainSmokeTimer.Stop();
    m_TrainSmokeTimer.m_OnDone = {};
}

// One that is still in flight is waited for.
void RailtotsLoadingScreen::Puff()
{
    m_TrainSmokeTimer.Restart();
    if (m_TrainSmokeSprites.empty())
        return;
    m_CurrentSmokeIndex %= m_TrainSmokeSprites.size();
    const Ref<SceneObject> puff = m_TrainSmokeSprites[m_CurrentSmokeIndex];
    if (puff->IsActiveSelf())
        return;
    puff->SetActive(true);
    puff->SetLocalScale({0, 0, 1});
    puff->SetPosition(m_TrainSmokeStartAnchor->Position());
    m_LoadingSequences.push_back(Sequence()
                                     .Append(ScaleTo(puff, SMOKE_SCALE, SMOKE_FLIGHT))
                                     .Join(MoveTo(puff, m_TrainSmokeTargetAnchor->Position(), SMOKE_FLIGHT))
                                     .Join(TurnTo(puff, m_TrainSmokeTargetAnchor->Angles(), SMOKE_FLIGHT))
                                     .OnComplete([puff] { puff->SetActive(false); }));
    ++m_CurrentSmokeIndex;
}
}
