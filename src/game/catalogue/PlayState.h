#pragma once

#include "engine/base/Event.h"
#include "engine/base/PerRun.h"
#include "game/catalogue/GameEnums.h"

namespace engine
{
class Camera;
}

namespace game
{
// What the child is doing at the moment. The game's screen, its tutorial and its brush write it here; whoever looks, sounds or behaves
// differently then reads it, and needn't know them.
struct PlayState
{
    static PlayState& Now();

    // INTRO_MODE as long as there is no screen to play on.
    eGameMode m_Mode = eGameMode::INTRO_MODE;
    // With the new mode: when the way there has begun, but when the camera has arrived on the way back from an engine. Nobody hears of
    // INTRO_MODE and OUTRO_MODE.
    Event<eGameMode> m_OnModeSwitch;
    // Between the board and an engine, or on the way to a show.
    bool m_IsCameraFlying = false;
    // What the child looks through while the layout stands in its own room; none elsewhere. And whether it is on the way there.
    Ref<engine::Camera> m_RoomCamera;
    bool m_IsGoingToRoom = false;
    // The engine that the child drives; NONE while it builds.
    eEngineId m_DrivenEngine = eEngineId::NONE;
    // The step of the tutorial that is going on; NONE without.
    eBuilderModeFTUXType m_TutorialStep = eBuilderModeFTUXType::NONE;
    // A finished blueprint is shown with fireworks.
    bool m_IsBlueprintCelebrated = false;
    // Fingers paint the ground, and pieces are not to be touched.
    bool m_IsPainting = false;
    // In GameTime(). The grounds come until then, and a finger that is quicker than the brush takes no piece in its place.
    double m_BrushIsDue = 0;
};

inline PlayState& PlayState::Now()
{
    static PerRun<PlayState> s_Now;
    return *s_Now;
}
}
