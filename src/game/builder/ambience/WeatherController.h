#pragma once

#include "engine/Engine.h"

namespace game
{
class Weather;
class WeatherComponent;
enum class eWeatherType;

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
    void PlayParticulesEffect();

protected:
    void OnDestroy() override;

private:
    std::map<eWeatherType, Ref<Weather>> m_Weathers;
};
}
