// Track: what a full board of it costs when it is laid, and each time that a train asks for its way.
#include "bench/Measure.h"
#include "game/track/PathFinding.h"
#include "game/track/TrackController.h"
#include "game/track/TrackPath.h"
#include "game/track/TrackPiece.h"

namespace game
{
using namespace bench;

// Lays one crossing on each tile of a board, then times the search for a ring and the question for
// the next path. The last board laid serves both later figures. Its paths are joined in between,
// outside any timer, because both need ways that lead from piece to piece.
MEASURE(Track)
{
    World world;
    const Ref<SceneObject> crossing = Load<SceneObject>("Prefabs/Track/CurvedCrossing");
    std::vector<Ref<TrackPiece>> pieces;
    // The piece with most ways, on each of 9 × 6 tiles.
    const auto lay = [&]
    {
        // From the second pass on, removing the old board is part of the time.
        for (const Ref<TrackPiece>& piece : pieces)
            DestroyNow(piece->Owner());
        pieces.clear();
        for (int i = 0; i < 54; ++i)
            pieces.push_back(InstantiateAt(crossing, {float(i % 9), 0, float(i / 9)})->Get<TrackPiece>());
    };
    Report("track of a full board, 324 ways", Median(11, [&] { return Time(lay); }), "ms", 8);

    // Where ends of two different pieces share a place, each path of one learns the ids of the
    // paths of the other. Each pair comes up in both orders, so the joins lead both ways.
    for (const Ref<TrackPiece>& piece : pieces)
        for (const Ref<TrackPiece>& other : pieces)
            for (const Ref<TrackAnchor>& end : piece->AnchorPoints())
                for (const Ref<TrackAnchor>& next : other->AnchorPoints())
                    if (piece != other && end->Owner()->Position() == next->Owner()->Position())
                        for (const Ref<TrackPath>& path : end->Paths())
                            for (const Ref<TrackPath>& following : next->Paths())
                                path->AddConnectingPath(following->Id());
    // Piece 30 lies in column 3 and row 3, with neighbours on all sides.
    Report("search for a ring on it", Median(21, [&] { return Time([&] { PathFinding::FindLoop(pieces[30]); }); }), "ms", 1);

    const Ref<TrackPath> path = pieces[30]->AnchorPoints()[0]->Paths()[0];
    const auto ask = [&]
    {
        for (int i = 0; i < 1000; ++i)
            TrackController::Instance()->GetNextTrackPath(path->EndAnchor()->Owner()->Position(), path);
    };
    Report("1,000 questions for the way on", Median(21, [&] { return Time(ask); }), "ms", 1);
}
}
