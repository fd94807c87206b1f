/*
 * Joins the first nine characters of each path id into one text, a line for each; shorter ids
 * appear whole.
 */
#include "game/track/PathIdDebugger.h"

namespace game
{
ENGINE_FIELDS(PathIdDebugger, m_TextMesh)

void PathIdDebugger::SetTrackPiece(Ref<TrackPiece> piece)
{
    constexpr std::size_t SHOWN_LETTERS = 9;
    std::string names;
    for (const std::string& id : piece->PathIDs())
        names += id.substr(0, SHOWN_LETTERS) + "\n";
    m_TextMesh->SetText(names);
}
}
