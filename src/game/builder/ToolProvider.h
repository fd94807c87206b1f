#pragma once

#include "engine/Engine.h"
#include "game/catalogue/GameEnums.h"

namespace game
{
class StaticUIController;

// Hands the tools of the game scene to each other: who is there at the moment registers here.
class ToolProvider
{
public:
    static Ref<StaticUIController> GetStaticUIController();
    static void SetStaticUIController(Ref<StaticUIController> controller);

    // The ears of a camera. Only those of the current kind hear.
    static void RegisterAudioListener(eAudioListenerType type, Ref<Component> listener);
    // None when no such camera is there.
    static Ref<Component> GetAudioListener(eAudioListenerType type);
    static void SetAudioListener(eAudioListenerType type);
    static eAudioListenerType CurrentAudioListenerType();
};
}
