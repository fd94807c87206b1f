#pragma once

#include "engine/Engine.h"

namespace game
{
// The camera through whose place in the world the child hears.
enum class eAudioListenerType
{
    NONE,
    GUI_CAMERA,
    BUILDER_CAMERA,
    NAVIGATION_CAMERA,
    AR_CAMERA,
};

// The ears of all cameras. Only those of the current kind hear.
class AudioListeners
{
public:
    static void Register(eAudioListenerType type, Ref<Component> listener);
    // None when no such camera is there.
    static Ref<Component> Get(eAudioListenerType type);
    static void SetCurrent(eAudioListenerType type);
    static eAudioListenerType Current();
};
}
