#pragma once

#include "game/track/TrackPath.h"

namespace game
{
class TrackPieceComponent;

// A path of a piece that the child places on the board.
class CustomTrackPath : public TrackPath
{
    ENGINE_CLASS(CustomTrackPath, TrackPath)

public:
    Ref<TrackPieceComponent> GetTrackPieceComponent() const { return m_TrackPieceComponent; }
    void SetTrackPieceComponent(Ref<TrackPieceComponent> component) { m_TrackPieceComponent = component; }

private:
    Ref<TrackPieceComponent> m_TrackPieceComponent;
};
}
