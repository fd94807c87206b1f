#pragma once

#include "audio/AudioSourceData.h"

namespace game
{
// A noise that goes with a car through a stunt.
struct sStuntLoop
{
    void Play(Ref<SceneObject> car, Ref<Component> owner) const;
    void Stop(Ref<Component> owner) const;

    // To stop it by.
    const char* m_Tag;
    // Its clips end in _START, _LOOP and _END.
    const char* m_Stem;
    AudioSourceData m_Settings;
};
extern const sStuntLoop RAIL_GRIND, ICE_GRIND, WATER_GRIND, DINO_GRIND, UNDER_WATER;
}
