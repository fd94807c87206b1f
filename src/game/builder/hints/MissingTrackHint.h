#pragma once

#include "engine/Engine.h"

namespace game
{
class GlowHint;
class PathHint;

// Shows where track is missing: the next gap glows, and a star flies the way that the train will take.
class MissingTrackHint : public Component
{
    ENGINE_CLASS(MissingTrackHint, Component)

public:
    // In the order in which a train comes to them. Without any it is over.
    void Show(const std::vector<Vector3>& gaps);

private:
    Ref<GlowHint> m_NextGap;
    Ref<PathHint> m_Way;
};
}
