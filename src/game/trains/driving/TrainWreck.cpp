#include "game/trains/driving/TrainWreck.h"

#include "core/time/StoppableRoutine.h"
#include "game/catalogue/PausableWaitForSeconds.h"
#include "game/trains/looks/TrainVFXController.h"

namespace game
{
namespace
{
Routine PlaySelfDestroy(Ref<GridObject> car, Ref<TrainVFXController> effects)
{
    // The puff hides how it goes.
    constexpr float DISAPPEAR_DURATION = 0.65f;
    if (effects && effects->ContainsVFX(eTrainVFXType::DISAPPEAR))
    {
        effects->ActivateVFX(eTrainVFXType::DISAPPEAR);
        co_yield PausableWaitForSeconds(DISAPPEAR_DURATION);
    }
    co_yield NextFrame();
    car->StartDeletionProcess(true, false);
}
}

void TrainWreck::DisappearSoon(Ref<GridObject> car, Ref<TrainVFXController> effects)
{
    m_Car = car;
    m_DespawnTimer.m_IsHandlingPauseManager = true;
    m_DespawnTimer.m_OnDone = [car, effects]
    {
        if (!car)
            return;
        car->ActivateTouchCollider(false);
        StartStoppableRoutine(car, PlaySelfDestroy(car, effects));
    };
    m_DespawnTimer.Start();
}

void TrainWreck::OnFrame()
{
    if (m_Car && m_Car->IsDragged())
        m_DespawnTimer.Stop();
    m_DespawnTimer.Update();
}
}
