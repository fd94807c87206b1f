#pragma once

#include "game/freedrive/CameraTarget.h"

namespace game
{
class TrackPath;

// A place on the track that vehicles can be sent to. It is named like its object, which is tagged "PointOfInterest".
class PointOfInterest : public Component
{
    ENGINE_CLASS(PointOfInterest, Component)

public:
    static constexpr const char* TAG = "PointOfInterest";

    // How it looks best.
    const CameraTarget& GetCameraTarget() const { return m_CameraTarget; }
    // Brings vehicles to a stop here.
    Ref<TrackPath> Path() const { return m_Path; }

private:
    CameraTarget m_CameraTarget;
    Ref<TrackPath> m_Path;
};
}
