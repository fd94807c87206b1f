#pragma once

#include "engine/render/MeshRenderer.h"
#include "game/catalogue/GameEnums.h"

namespace game
{
class Loader;
class Weather;

// Lets it snow where there is snow: one effect for each kind of weather, over all grounds that bring it.
class WeatherController : public Component
{
    ENGINE_CLASS(WeatherController, Component)

public:
    void AddToWeather(eWeatherType type, Ref<MeshRenderer> ground);
    void RemoveToWeather(eWeatherType type, Ref<MeshRenderer> ground);

    void Enable(bool playParticles);
    void Disable(bool clearParticles);
    // For a while.
    void StopWeatherEffects(bool clearParticles);
    // Lets it fall, but not over a blueprint that still lacks something.
    void PlayParticulesEffect();

private:
    Ref<Weather> MakeWeather(eWeatherType type) const;

    // By the asset names of the kinds, such as "DeadLeaves".
    Ref<Loader> m_WeatherLoader;

    std::map<eWeatherType, Ref<Weather>> m_Weathers;
    bool m_CanPlayParticles = true;
};
}
