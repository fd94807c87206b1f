#pragma once

#include "game/track/CustomTrackPath.h"
#include "game/track/TrackController.h"
#include "game/track/TrackPieceComponent.h"
#include "tests/support/GameTest.h"

namespace game
{
// Track that lies in the world without a board.
class TrackTest : public GameTest
{
protected:
    // The ways of a piece, with its first tile here.
    Ref<TrackPiece> Place(const std::string& id, Vector3 position)
    {
        return InstantiateAt(Load<SceneObject>("Prefabs/Track/" + id), position)->Get<TrackPiece>();
    }
    // Joins all ends that lie at one place, as pieces on a board do by themselves.
    void JoinAll()
    {
        const std::vector<Ref<TrackAnchor>> anchors = FindAll<TrackAnchor>();
        for (const Ref<TrackAnchor>& one : anchors)
            for (const Ref<TrackAnchor>& other : anchors)
                if (one->Owner()->Parent() != other->Owner()->Parent() && one->Owner()->Position() == other->Owner()->Position())
                    for (const Ref<TrackPath>& path : one->Paths())
                        for (const Ref<TrackPath>& next : other->Paths())
                            path->AddConnectingPath(next->Id());
    }
    static Ref<TrackPath> PathOf(Ref<TrackPiece> piece, std::string_view name = "Track")
    {
        return piece->Owner()->Child(name)->Get<TrackPath>();
    }
    static Ref<TrackAnchor> EndOf(Ref<TrackPiece> piece, std::string_view edge) { return piece->Owner()->Child(edge)->Get<TrackAnchor>(); }

    // Every way that there is, by its template.
    static std::vector<std::string> AllPieces()
    {
        std::vector<std::string> ids;
        for (const Ref<TrackPiece>& piece : LoadAll<TrackPiece>("Prefabs/Track/"))
            ids.push_back(piece->Owner()->Name());
        return ids;
    }
};
}
