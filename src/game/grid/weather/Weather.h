#pragma once

#include "core/time/Timer.h"
#include "engine/Engine.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/ParticleSystem.h"

namespace game
{
// One kind of weather over a layout. It comes and goes: each spell and each pause lasts a while.
class Weather : public Component
{
    ENGINE_CLASS(Weather, Component)

public:
    void AddToWeather(Ref<MeshRenderer> ground);
    void RemoveToWeather(Ref<MeshRenderer> ground);
    // Begins a spell, unless one goes on or a pause is due. With new grounds it begins in any case.
    void Play();
    void Stop(bool clearParticles);

protected:
    void OnStart() override;
    void OnFrame() override { m_DurationTimer.Update(); }

private:
    // Seconds, more or less.
    static constexpr float DURATION = 15, DURATION_RANDOMNESS = 5;

    void CoverGrounds();
    void RestartDurationTimer();
    void OnDurationTimerDone();

    Ref<ParticleSystem> m_ParticuleSystem;
    // Particles a second, over each tile.
    float m_BaseEmissionRate = 10;
    bool m_AlwaysPlay = false;

    std::vector<Ref<MeshRenderer>> m_Grounds;
    // The grounds have changed since it last began.
    bool m_NeedInit = true;
    bool m_ForcePlay = false;
    Timer m_DurationTimer;
};
}
