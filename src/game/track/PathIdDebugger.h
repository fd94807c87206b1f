#pragma once

#include "engine/text/TextMesh.h"
#include "game/track/TrackPiece.h"

namespace game
{
// Writes the beginnings of the ids of its paths above a piece of track, for whoever looks for a wrong joint.
class PathIdDebugger : public Component
{
    ENGINE_CLASS(PathIdDebugger, Component)

public:
    static constexpr const char* PATH_ID_TEMPLATE_PATH = "Prefabs/EditorOnly/PathNames";

    void SetTrackPiece(Ref<TrackPiece> piece);

private:
    Ref<TextMesh> m_TextMesh;
};
}
