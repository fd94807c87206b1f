/*
 * Gives a showcase an object of its own, which is destroyed whether the base routine runs to its
 * end or is stopped before.
 */
#include "game/collection/showcases/CollectionObjectShowcase.h"

#include "engine/tween/Motions.h"

namespace game
{
ENGINE_FIELDS(CollectionObjectShowcase)

Routine CollectionObjectShowcase::Showcase(Ref<SceneObject> spawnedObject)
{
    co_yield Super::Showcase(spawnedObject);
    DestroySpawnedObject();
}

void CollectionObjectShowcase::StopShowcaseRoutine()
{
    Super::StopShowcaseRoutine();
    DestroySpawnedObject();
}

void CollectionObjectShowcase::DestroySpawnedObject()
{
    // The member is empty before the object goes, so a later call does not meet it again.
    Destroy(std::exchange(m_SpawnedObject, {}));
    Super::DestroySpawnedObject();
}

void CollectionObjectShowcase::JumpOut()
{
    constexpr float FIRST_SIZE = 0.1f;
    const Vector3 scale = m_SpawnedObject->LocalScale(), place = m_SpawnedObject->Position();
    // Starts at a tenth of size and height: an object meant for height 200 rises from 20, while x
    // and z stay.
    m_SpawnedObject->SetLocalScale(scale * FIRST_SIZE);
    m_SpawnedObject->SetPosition({place.x, place.y * FIRST_SIZE, place.z});
    ScaleTo(m_SpawnedObject, scale, JUMP_DURATION).Ease(eEase::OUT_BACK);
    MoveTo(m_SpawnedObject, place, JUMP_DURATION).Ease(eEase::OUT_BACK);
}

void CollectionObjectShowcase::RotateShowcasedObject(float angle)
{
    if (m_SpawnedObject)
        m_SpawnedObject->Turn({0, angle, 0});
}
}
