#pragma once

#include "engine/Engine.h"
#include "game/catalogue/GameEnums.h"

namespace game
{
class Loader;
class Weather;
class WeatherComponent;

// Lets it snow where there is snow: one effect for each kind of weather, over all grounds that bring it.
class WeatherController : public Component
{
    ENGINE_CLASS(WeatherController, Component)

public:
    void AddToWeather(Ref<WeatherComponent> terrain);
    void RemoveToWeather(Ref<WeatherComponent> terrain);

    void Enable(bool playParticles);
    void Disable(bool clearParticles);
    // For a while.
    void StopWeatherEffects(bool clearParticles);
    // But none over a blueprint that lacks something.
    void PlayParticulesEffect();

private:
    Ref<Weather> MakeWeather(eWeatherType type) const;

    // By the asset names of the kinds, such as "DeadLeaves".
    Ref<Loader> m_WeatherLoader;

    std::map<eWeatherType, Ref<Weather>> m_Weathers;
    bool m_CanPlayParticles = true;
};
}
