#pragma once

#include "game/track/TrackPiece.h"

namespace game
{
// A piece of a track that builds its own looks.
class DynamicTrackPiece : public TrackPiece
{
    ENGINE_CLASS(DynamicTrackPiece, TrackPiece)
};

// A whole railway of such pieces, which is built when it is first seen.
class DynamicTrack : public Component
{
    ENGINE_CLASS(DynamicTrack, Component)

public:
    const std::vector<Ref<DynamicTrackPiece>>& TrackPieces() const { return m_TrackPieces; }
    // Finds all pieces below it.
    void Populate();

protected:
    void OnStart() override;

private:
    std::vector<Ref<DynamicTrackPiece>> m_TrackPieces;
};
}
