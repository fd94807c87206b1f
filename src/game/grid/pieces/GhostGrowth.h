#pragma once

#include "engine/tween/Tween.h"
#include "game/catalogue/GameEnums.h"

#include <functional>

namespace game
{
class GridObject;

// The parts of a ghost that shrink away or grow in, by what they are: its track, its toy, its ground.
class GhostGrowth
{
public:
    using Types = std::vector<eGridObjectType>;

    explicit GhostGrowth(const GridObject& ghost) : m_Ghost(ghost) {}

    // After a delay. Each part calls back.
    void Hide(float delay, const std::function<void()>& callback, const Types& types);
    void Show(float delay, const std::function<void()>& callback, const Types& types);
    // Those that still move get this scale at once.
    void Stop(Vector3 scale) { Stop(scale, nullptr); }

private:
    struct sPart
    {
        Tween m_Tween;
        eGridObjectType m_Type;
    };

    void Stop(Vector3 scale, const Types* types);
    std::vector<Ref<SceneObject>> PartsOf(eGridObjectType type, bool isShowing) const;
    // What stands in its place shows such a component already.
    bool IsThere(const Class& type) const;

    const GridObject& m_Ghost;
    std::vector<sPart> m_Parts;
};
}
