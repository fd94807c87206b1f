#pragma once

#include "engine/scene/Component.h"

namespace engine
{
// The ears of the game, usually on a camera. The one that was enabled last hears what is placed in the world; without any,
// only such sound is silent.
class AudioListener : public Component
{
    ENGINE_CLASS(AudioListener, Component)

public:
    // None when all are disabled.
    static Ref<AudioListener> Current();

protected:
    void OnEnable() override;
    void OnDisable() override;
};
}
