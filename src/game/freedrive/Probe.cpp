#include "game/freedrive/Probe.h"

namespace game
{
ENGINE_FIELDS(Probe)

void Probe::StartFrom(const VehicleBase& vehicle)
{
    Owner()->SetRotation(vehicle.Owner()->Rotation());
    PlaceOn(vehicle.CurrentTrackPath(), vehicle.CurrentDistance(), vehicle.IsTowardEnd());
}

// In a search that takes one frame the manager moves it.
void Probe::OnFrame()
{
    if (!m_IsMovedByOthers && !UpdateProbe(FrameTime()))
        SetEnabled(false);
}
}
