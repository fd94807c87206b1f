/*
 * Sums up, frame by frame, how long an engine stands although nothing excuses it, and gives up on
 * it after three seconds. HasTrainMoved keeps the sum in m_Seconds, and AreCrashRequirementsMet
 * tells whether the engine ought to be running in this frame. The caller acts on the false that
 * comes back.
 */
#include "game/trains/driving/StuckCheck.h"

#include "core/time/PauseManager.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/PlayState.h"
#include "game/grid/pieces/Surroundings.h"
#include "game/trains/driving/Engine.h"
#include "game/trains/driving/TrainController.h"
#include "persistence/saving/UserPreferences.h"
#include "telemetry/PemboTelemetry.h"
#include "ui/flow/FlowManager.h"

namespace game
{
bool StuckCheck::HasTrainMoved(BasicTrain& train, float seconds)
{
    constexpr float PATIENCE = 3;
    // One frame with movement or an excuse wipes the sum: after 2.9 seconds of standing and a
    // single moved frame it starts from 0 again.
    m_Seconds = !train.HasTrainPhysicallyMoved() && AreCrashRequirementsMet(train) ? m_Seconds + seconds : 0;
    if (m_Seconds < PATIENCE)
        return true;
    // The sum stays as it is here, so an engine that goes on standing is logged and answered with
    // false in each further call.
    PemboTelemetry::LogEvent("CrashTrainFallback", {{"Train State", std::string(NameOf(train.CurrentState()))},
                                                    {"Current Train Action Type", std::string(NameOf(train.CurrentActionType()))},
                                                    {"HardwareManager Level",
                                                     std::to_string(UserPreferences::Load<int>(GameConstants::ANDROID_QUALITY_KEY, 0))}});
    return false;
}

bool StuckCheck::AreCrashRequirementsMet(BasicTrain& train)
{
    const eTrainState state = train.CurrentState();
    const bool isOnItsWay = state == eTrainState::DRIVING || state == eTrainState::ACTION || state == eTrainState::TURN;
    // The ACTION state alone doesn't count as being on its way: while an action type is set,
    // standing is taken for part of the stunt.
    if (!Cast<Engine>(Ref(&train)) || !isOnItsWay || train.CurrentActionType() != eActionType::NONE)
        return false;

    // Without a flow manager or a view there is no game scene to judge by, and the sum starts
    // anew.
    const Ref<FlowManager> flow = FlowManager::IsInstanceNull() ? nullptr : FlowManager::Instance();
    const Ref<View> view = flow ? flow->CurrentView() : nullptr;
    if (!view || view->Key() != GameConstants::GAME_SCENE_KEY || flow->IsBusy())
        return false;
    const PlayState& play = PlayState::Now();
    if (!IsPlaying() || IsTutorialStepActive() || play.m_Mode == eGameMode::NAVIGATION_MODE || play.m_IsCameraFlying ||
        Global::GearPayoffHelper::IsPlayingGearCollectionSequence())
        return false;
    // One that was parked by the lever, or is held up by toys, is where it should be.
    const Ref<TrainController> controller = train.GetController();
    return controller && !controller->Frozen() && !PauseManager::IsPaused() && controller->CurrentSpeed() > 0 && !train.IsHeld() &&
           train.GetFrontTrain()->CurrentSpeedFactor() > 0;
}
}
