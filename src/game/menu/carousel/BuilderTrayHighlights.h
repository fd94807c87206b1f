#pragma once

#include "core/time/Timer.h"
#include "engine/Engine.h"
#include "engine/render/ParticleSystem.h"

namespace game
{
// Stars that jump up at both ends of the table in the middle.
class BuilderTrayHighlights : public Component
{
    ENGINE_CLASS(BuilderTrayHighlights, Component)

public:
    void Init();
    bool IsInitialized() const { return m_IsInitialized; }
    // In a moment; on a booklet later, when it has opened.
    void Activate(bool isBooklet);
    void Play();
    void Stop();

protected:
    void OnFrame() override { m_Timer.Update(); }

private:
    static constexpr float BOOKLET_DELAY = 2.5f, NORMAL_DELAY = 0.3f;

    void SetAnchors(bool isBooklet);

    Ref<ParticleSystem> m_LeftStars, m_RightStars;

    Timer m_Timer;
    bool m_IsInitialized = false;
};
}
