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
        // Events start, stop and destroy others.
        for (const Ref<Animated>& one : std::vector(m_All))
            if (one && one->IsActiveAndEnabled())
                Guarded(&*one, "animation", [&] { one->Animate(FrameTime()); });
    }

    std::vector<Ref<Animated>> m_All;
};

namespace
{
PerRun<sAnimatedList> s_List;
}

void Animated::OnEnable() { s_List->m_All.push_back(this); }
void Animated::OnDisable() { std::erase(s_List->m_All, Ref<Animated>(this)); }
}
