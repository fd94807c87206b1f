#pragma once

#include "game/track/TrackHandlerButton.h"

namespace game
{
class TrackPath;

// A button on a piece of track, and the path that it switches.
struct TrackHandlerLinker
{
    Ref<TrackHandlerButton> m_Button;
    Ref<TrackPath> m_Path;

    ENGINE_RECORD(m_Button, m_Path)
};

// Lets the child decide where trains go on: buttons on the piece switch its paths off and on.
class TrackPieceConfigurationHandler : public Component
{
    ENGINE_CLASS(TrackPieceConfigurationHandler, Component)

public:
    void SetVisible(bool isVisible);

protected:
    void OnCreate() override;

private:
    void OnTrackButtonPressed(Ref<TrackHandlerButton> sender);

    std::vector<TrackHandlerLinker> m_Links;
};
}
