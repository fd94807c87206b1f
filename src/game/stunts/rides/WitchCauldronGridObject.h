#pragma once

#include "engine/render/ParticleSystem.h"
#include "game/grid/pieces/ToyGridObject.h"

namespace game
{
// A cauldron that bubbles, unless it is a ghost.
class WitchCauldronGridObject : public ToyGridObject
{
    ENGINE_CLASS(WitchCauldronGridObject, ToyGridObject)

public:
    void RemoveGhostState() override;
    void Play();
    void Stop();

protected:
    // Once it can be seen: a layout that was hidden in the menu comes back without its bubbles.
    void OnEnable() override;
    void OnAllObjectsLoaded() override;

private:
    std::vector<Ref<ParticleSystem>> m_ParticlesSystems;
};
}
