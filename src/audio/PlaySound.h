#pragma once

#include "engine/Engine.h"

namespace engine
{
class AudioClip;
}

namespace game
{
// A sound by its name, or a clip, if there is somebody to play it. Tests, tools and an app that ends have nobody.
void PlaySound(std::string_view name);
void PlaySound(Ref<AudioClip> clip);
// From where its object stands in the world.
void PlaySoundAt(Ref<Component> source, std::string_view name);
void PlaySoundAt(Ref<Component> source, Ref<AudioClip> clip);
}
