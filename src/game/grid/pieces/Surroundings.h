#pragma once

#include "engine/Engine.h"

namespace game
{
// What pieces want to know of the screen around them.

// There is a screen to play on. Elsewhere layouts are only looked at.
bool IsPlaying();
// The tutorial waits for something.
bool IsTutorialStepActive();
// Fingers paint the ground, and pieces are not to be touched.
bool IsPainterActive();
// The child plays, rather than looking at layouts elsewhere.
bool IsInGameScene();
// The same, and nothing lies above the layout any more, such as a loading screen.
bool IsGameSceneOpen();

// Without what copying adds to it.
std::string WithoutCloneSuffix(std::string name);
inline void DropCloneSuffix(SceneObject& object) { object.SetName(WithoutCloneSuffix(object.Name())); }
}
