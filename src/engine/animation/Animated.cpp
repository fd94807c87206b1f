/*
 * Keeps the enabled animations in one list and moves them in the ANIMATIONS phase.
 */
#include "engine/animation/Animated.h"

namespace engine
{
ENGINE_FIELDS(Animated)

struct sAnimatedList
{
    sAnimatedList()
    {
        World::Current().At(ePhase::ANIMATIONS, [this] { Run(); });
    }
    void Run()
    {
        // A copy, since events start, stop and destroy others.
        m_Moving = m_All;
        // Checked at each turn, since an earlier one may have destroyed or disabled this one. One
        // enabled meanwhile waits for the next run.
        for (const Ref<Animated>& one : m_Moving)
            if (one && one->IsActiveAndEnabled())
                Guarded(&*one, "animation", [&] { one->Animate(FrameTime()); });
    }

    std::vector<Ref<Animated>> m_All, m_Moving;
};

namespace
{
PerRun<sAnimatedList> s_List;
}

void Animated::OnEnable() { s_List->m_All.push_back(this); }
void Animated::OnDisable() { std::erase(s_List->m_All, Ref<Animated>(this)); }
}
