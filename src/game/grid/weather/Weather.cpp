/*
 * Lets one particle effect fall over a set of grounds, in spells with pauses between them.
 * AddToWeather and RemoveToWeather only change the set and its flags, and the next Play rebuilds
 * the emitter and decides whether to start. After that the timer turns the particles on and off
 * until Stop.
 */
#include "game/grid/weather/Weather.h"

#include "core/extensions/ListExtensions.h"
#include "engine/render/MeshRenderer.h"

namespace game
{
ENGINE_FIELDS(Weather, m_ParticuleSystem, m_BaseEmissionRate, m_AlwaysPlay)

void Weather::OnStart()
{
    m_DurationTimer.m_IsHandlingPauseManager = true;
    m_DurationTimer.m_OnDone = [this] { OnDurationTimerDone(); };
}

void Weather::AddToWeather(Ref<MeshRenderer> ground)
{
    AddIfNewAndValid(m_Grounds, ground);
    m_NeedInit = m_ForcePlay = true;
}

void Weather::RemoveToWeather(Ref<MeshRenderer> ground)
{
    if (std::erase(m_Grounds, ground) == 0)
        return;
    m_NeedInit = true;
    // Losing a ground doesn't cut a pause short, and it takes back a start that an earlier
    // addition asked for.
    m_ForcePlay = false;
}

void Weather::Play()
{
    std::erase(m_Grounds, nullptr);
    if (std::exchange(m_NeedInit, false))
        CoverGrounds();
    if (m_Grounds.empty())
        return Stop(false);
    // The timer runs during pauses too, so a pause counts as going on.
    const bool isGoingOn = m_DurationTimer.IsStarted() || m_ParticuleSystem->IsPlaying();
    if (!std::exchange(m_ForcePlay, false) && isGoingOn)
        return;
    m_ParticuleSystem->Play();
    if (!m_AlwaysPlay)
        RestartDurationTimer();
}

void Weather::Stop(bool clearParticles)
{
    m_DurationTimer.Stop();
    clearParticles ? m_ParticuleSystem->StopAndClear() : m_ParticuleSystem->Stop();
}

// It falls from all of them as one, however many there are.
void Weather::CoverGrounds()
{
    const Matrix toHere = Owner()->ToWorldMatrix().Inverse();
    std::vector<std::pair<Ref<Mesh>, Matrix>> parts;
    for (const Ref<MeshRenderer>& ground : m_Grounds)
        // When a whole layout goes, some lose theirs before they leave.
        if (ground && ground->SharedMesh())
            parts.emplace_back(ground->SharedMesh(), toHere * ground->Owner()->ToWorldMatrix());
    m_ParticuleSystem->SetEmitter(Mesh::Combine(parts));
    // The rate grows with the area: three grounds at a base rate of 10 give 30 particles a second.
    m_ParticuleSystem->SetRate(m_BaseEmissionRate * float(m_Grounds.size()));
}

void Weather::RestartDurationTimer()
{
    // Between 10 and 20 seconds, drawn anew for each spell and each pause.
    m_DurationTimer.Start(GlobalRandom().Float(DURATION - DURATION_RANDOMNESS, DURATION + DURATION_RANDOMNESS));
}

void Weather::OnDurationTimerDone()
{
    m_ParticuleSystem->IsPlaying() ? m_ParticuleSystem->Stop() : m_ParticuleSystem->Play();
    RestartDurationTimer();
}
}
