#pragma once

#include "engine/render/ParticleSystem.h"
#include "game/grid/pieces/MultiGridObject.h"

namespace game
{
class AutoLoader;

// A burning hoop that trains jump through. As a ghost it doesn't burn.
class FireHoopGridObject : public MultiGridObject
{
    ENGINE_CLASS(FireHoopGridObject, MultiGridObject)

public:
    void SetToGhostState() override;
    void RemoveGhostState() override;

protected:
    void OnAllObjectsLoaded() override;

private:
    // None before it is loaded.
    Ref<ParticleSystem> Fire();
    void PutOut();

    Ref<AutoLoader> m_VisualLoader;
    Ref<ParticleSystem> m_FireParticleSystem;
};
}
