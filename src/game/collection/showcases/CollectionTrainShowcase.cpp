/*
 * Spawns an engine as a child of the showcase, scales and turns it, then lets it jump out and
 * starts the base showcase with it. Setting up can happen ahead of time; the engine then waits in
 * m_SpawnedObject until ShowcaseTrain takes it.
 */
#include "game/collection/showcases/CollectionTrainShowcase.h"

#include "core/touch/TouchManager.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/VOController.h"
#include "game/trains/driving/GridObjectVehicle.h"

namespace game
{
ENGINE_FIELDS(CollectionTrainShowcase)

namespace
{
constexpr float ENGINE_SCALE = 800;
// It looks a little past the child.
constexpr Vector3 ENGINE_ANGLES{0, 147, 0};
}

void CollectionTrainShowcase::SetupShowcaseTrain(const std::string& engineId)
{
    // The reference is emptied along with the old engine, so if the new one can't be spawned,
    // ShowcaseTrain finds none and leaves out the jump.
    Destroy(std::exchange(m_SpawnedObject, {}));
    if (const Ref<GridObjectVehicle> engine = GridObjectVehicle::SpawnTrain(engineId))
    {
        m_SpawnedObject = engine->Owner();
        m_SpawnedObject->AttachKeepingLocal(Owner());
        m_SpawnedObject->SetLocalPosition({});
        m_SpawnedObject->SetLocalScale({ENGINE_SCALE, ENGINE_SCALE, ENGINE_SCALE});
        m_SpawnedObject->SetAngles(ENGINE_ANGLES);
    }
    // The game scene has a sun of its own.
    if (!GenericFunctions::IsTutorialOver())
        m_ShowcaseLight->SetEnabled(false);
}

void CollectionTrainShowcase::ShowcaseTrain(const std::string& engineId, bool isPreloaded, bool isPayoff)
{
    // A preloaded call shows whatever the last setup spawned; engineId then matters only for the
    // voice.
    if (!isPreloaded)
        SetupShowcaseTrain(engineId);
    if (!isPayoff && GenericFunctions::IsTutorialOver())
        PlayShowcaseVO(engineId);
    TouchManager::CancelAllTouches();
    PlayParticleSystem();
    if (m_SpawnedObject)
        JumpOut();
    StartShowcase(m_SpawnedObject);
}

void CollectionTrainShowcase::PlayShowcaseVO(const std::string& engineId)
{
    // A voice that is already speaking is not interrupted; this engine's line is then dropped, not
    // queued.
    if (!VOController::IsPlaying())
        VOController::PlayTrainOnGridVO(engineId);
}
}
