#include "game/track/TrackPiece.h"

#include "game/track/TrackPath.h"

#include <algorithm>

namespace game
{
ENGINE_FIELDS(TrackPiece, m_AnchorPoints)

const std::vector<std::string>& TrackPiece::PathIDs() const
{
    std::vector<std::string>& ids = m_CachedAllPathIDs;
    ids.clear();
    for (const Ref<TrackAnchor>& anchor : m_AnchorPoints)
        if (anchor)
            for (const Ref<TrackPath>& path : anchor->Paths())
                if (std::find(ids.begin(), ids.end(), path->Id()) == ids.end())
                    ids.push_back(path->Id());
    return ids;
}
}
