/*
 * Sees to it that the shown object is destroyed whether the showcase runs to its end or is stopped
 * early. Both ways lead through DestroySpawnedObject.
 */
#include "collection/showcases/CollectionObjectShowcase.h"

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
    // The field is emptied before the object goes, so a second call finds nothing left to destroy
    // and RotateShowcasedObject turns nothing.
    Destroy(std::exchange(m_SpawnedObject, {}));
    Super::DestroySpawnedObject();
}

void CollectionObjectShowcase::RotateShowcasedObject(float angle)
{
    if (m_SpawnedObject)
        m_SpawnedObject->Turn({0, angle, 0});
}
}
