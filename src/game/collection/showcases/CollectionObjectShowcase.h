#pragma once

#include "game/collection/showcases/CollectionShowcase.h"

namespace game
{
// Shows one thing by itself. It is made for the showcase and goes with it.
class CollectionObjectShowcase : public CollectionShowcase
{
    ENGINE_CLASS(CollectionObjectShowcase, CollectionShowcase)

protected:
    void DestroySpawnedObject() override;
    Routine Showcase(Ref<SceneObject> spawnedObject) override;
    void RotateShowcasedObject(float angle) override;
    void StopShowcaseRoutine() override;
    // From the middle of the picture to where it stands.
    void JumpOut();

    // None while nothing is shown.
    Ref<SceneObject> m_SpawnedObject;
};
}
