/*
 * Clears away a wrecked car in two steps, one timer after the other. When the first ends, the car
 * can no longer be touched and its puff starts, if it has one; when the second ends, its deletion
 * begins. Both advance in OnFrame() alone, so that has to be called in each frame.
 */
#include "game/trains/driving/TrainWreck.h"

#include "game/trains/driving/GridObjectVehicle.h"
#include "game/trains/looks/TrainBuilder.h"
#include "game/trains/looks/TrainVFXController.h"

namespace game
{
void TrainWreck::DisappearSoon(Ref<GridObjectVehicle> car, Ref<TrainVFXController> effects)
{
    m_Car = car;
    m_DespawnTimer.m_IsHandlingPauseManager = m_PuffTimer.m_IsHandlingPauseManager = true;
    m_DespawnTimer.m_OnDone = [this, effects]
    {
        if (!m_Car)
            return;
        // Its body goes behind the thick of the puff, the rest when that has thinned out.
        constexpr float DISAPPEAR_DURATION = 0.65f;
        const bool hasPuff = effects && effects->ContainsVFX(eTrainVFXType::DISAPPEAR);
        if (hasPuff)
        {
            effects->ActivateVFX(eTrainVFXType::DISAPPEAR);
            m_Car->Owner()->GetBelow<TrainBuilder>(true)->HideRenderers();
        }
        m_Car->ActivateTouchCollider(false);
        m_PuffTimer.Start(hasPuff ? DISAPPEAR_DURATION : 0);
    };
    m_PuffTimer.m_OnDone = [car] { car->StartDeletionProcess(true, false); };
    m_DespawnTimer.Start();
}

void TrainWreck::OnFrame()
{
    // Looked at before the timers advance, so that a car taken in this very frame is not deleted.
    // Exists() holds during the puff too, hence collider and renderers are switched on again.
    if (Exists() && m_Car && m_Car->IsDragged())
    {
        m_DespawnTimer.Stop();
        m_PuffTimer.Stop();
        m_Car->ActivateTouchCollider(true);
        m_Car->Owner()->GetBelow<TrainBuilder>(true)->ShowRenderers();
    }
    m_DespawnTimer.Update();
    m_PuffTimer.Update();
}
}
