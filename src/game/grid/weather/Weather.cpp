#include "game/grid/weather/Weather.h"

#include "core/extensions/ListExtensions.h"
#include "engine/render/MeshRenderer.h"
#include "game/grid/weather/WeatherComponent.h"

namespace game
{
ENGINE_FIELDS(Weather, m_ParticuleSystem, m_BaseEmissionRate, m_AlwaysPlay)

void Weather::OnStart()
{
    m_DurationTimer.m_IsHandlingPauseManager = true;
    m_DurationTimer.m_OnDone = [this] { OnDurationTimerDone(); };
}

void Weather::AddToWeather(Ref<WeatherComponent> terrain)
{
    AddIfNewAndValid(m_WeatherComponents, terrain);
    m_NeedInit = m_ForcePlay = true;
}

void Weather::RemoveToWeather(Ref<WeatherComponent> terrain)
{
    if (std::erase(m_WeatherComponents, terrain) == 0)
        return;
    m_NeedInit = true;
    m_ForcePlay = false;
}

void Weather::Play()
{
    std::erase(m_WeatherComponents, nullptr);
    if (std::exchange(m_NeedInit, false))
        CoverGrounds();
    if (m_WeatherComponents.empty())
        return Stop(false);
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
    for (const Ref<WeatherComponent>& terrain : m_WeatherComponents)
        // When a whole layout goes, some lose theirs before they leave.
        if (const Ref<MeshRenderer> area = terrain->ParticuleEmitterMesh(); area && area->SharedMesh())
            parts.emplace_back(area->SharedMesh(), toHere * area->Owner()->ToWorldMatrix());
    m_ParticuleSystem->SetEmitter(Mesh::Combine(parts));
    m_ParticuleSystem->SetRate(m_BaseEmissionRate * float(m_WeatherComponents.size()));
}

void Weather::RestartDurationTimer()
{
    m_DurationTimer.Start(GlobalRandom().Float(DURATION - DURATION_RANDOMNESS, DURATION + DURATION_RANDOMNESS));
}

void Weather::OnDurationTimerDone()
{
    m_ParticuleSystem->IsPlaying() ? m_ParticuleSystem->Stop() : m_ParticuleSystem->Play();
    RestartDurationTimer();
}
}
