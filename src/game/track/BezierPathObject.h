#pragma once

#include "game/track/TrackPath.h"

namespace game
{
// Runs along a path by itself and looks ahead, such as a bird around a tower. At the end it stays.
class BezierPathObject : public Component
{
    ENGINE_CLASS(BezierPathObject, Component)

protected:
    void OnFrame() override;

private:
    // In units a second.
    float m_Velocity = 0.5f;
    // Without a distance it never turns.
    float m_LookAtDistance = 0;
    Ref<TrackPath> m_Path;

    float m_CurrentDistance = 0;
};
}
