#pragma once

#include "game/freedrive/CameraTarget.h"

namespace game
{
class AutoPilotZone;
class TrackPath;

enum class ePointOfInterestType
{
    Default,
};

// A place on the track that vehicles can be sent to. It is named like its object, which is tagged "PointOfInterest".
class PointOfInterest : public Component
{
    ENGINE_CLASS(PointOfInterest, Component)

public:
    static constexpr const char* TAG = "PointOfInterest";

    // How it looks best.
    const CameraTarget& GetCameraTarget() const { return m_CameraTarget; }
    // Brings vehicles to a stop here. Not every place has one.
    Ref<AutoPilotZone> GetAutoPilotZone() const { return m_AutoPilotZone; }
    Ref<TrackPath> Path() const { return m_Path; }
    ePointOfInterestType PointOfInterestType() const { return m_PointOfInterestType; }

private:
    CameraTarget m_CameraTarget;
    Ref<AutoPilotZone> m_AutoPilotZone;
    Ref<TrackPath> m_Path;
    ePointOfInterestType m_PointOfInterestType = ePointOfInterestType::Default;
};
}
