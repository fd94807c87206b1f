/*
 * Shows on the car or its convoy what boosters and warp gates do, and has the speed factor worked
 * out anew when a booster is added. Take reads the track's news and passes each booster to
 * AddBooster.
 */
#include "game/trains/driving/TrainBoosts.h"

#include "game/trains/driving/BasicTrain.h"
#include "game/trains/looks/TrainBuilder.h"

namespace game
{
using Effect = eTrainVFXType;

void TrainBoosts::AddBooster(eTrainVFXType effect)
{
    // Effects go on only if Boost() accepts the booster; the factor is updated either way.
    if (m_Car.m_Speed.Boost())
        m_Car.SwitchInConvoy({effect}, true);
    m_Car.UpdateSpeedFactor();
}

void TrainBoosts::Take(const sNotification& news)
{
    // News without a count gives 0, so nothing is added.
    for (int count = news.Get<int>(0).value_or(0); count > 0; --count)
        AddBooster(news.Get<eTrainVFXType>(1).value_or(eTrainVFXType::NONE));
}

void TrainBoosts::ClearSpeedBoosts()
{
    if (m_Car.m_Speed.ClearBoosts())
        HideInConvoy();
}

void TrainBoosts::HideInConvoy()
{
    m_Car.SwitchInConvoy({Effect::BOOST, Effect::BOOST_CAPE, Effect::LIGHTNING, Effect::WARPSPACE_TRAILS}, false);
}

// Warp gates

void TrainBoosts::ActivateWarpspaceMode()
{
    m_IsInWarpspaceMode = true;
    m_Car.Switch({Effect::BOOST_CAPE}, false);
    m_Car.Switch({Effect::WARPSPACE}, true);
    if (m_Car.m_TrainBuilder)
        m_Car.m_TrainBuilder->HideRenderers();
}

void TrainBoosts::DeactivateWarpspaceMode()
{
    m_IsInWarpspaceMode = false;
    m_Car.Switch({Effect::WARPSPACE}, false);
    if (m_Car.m_TrainBuilder)
        m_Car.m_TrainBuilder->ShowRenderers();
}

void TrainBoosts::LeaveWarpspace()
{
    // The exchange clears the flag first, so a second call does nothing.
    if (std::exchange(m_IsInWarpspaceMode, false) && m_Car.m_TrainBuilder)
        m_Car.m_TrainBuilder->ShowRenderers();
}
}
