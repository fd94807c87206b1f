/*
 * Keeps one Weather for each type and passes grounds, starts and stops on to it. A change of
 * grounds ends in PlayParticulesEffect while m_CanPlayParticles is set, because a Weather takes up
 * its changed grounds only when it plays. Disable clears that flag, while StopWeatherEffects
 * leaves it, so the next change can start the weather again.
 */
#include "game/grid/weather/WeatherController.h"

#include "core/extensions/EnumExtensions.h"
#include "game/grid/board/Board.h"
#include "game/grid/weather/Weather.h"
#include "ui/loading/Loader.h"

namespace game
{
ENGINE_FIELDS(WeatherController, m_WeatherLoader)

void WeatherController::AddToWeather(eWeatherType type, Ref<MeshRenderer> ground)
{
    if (!ground)
        return;
    // The lookup creates an empty entry. If loading fails it stays null, the loops skip it, and
    // the next ground of that type tries again.
    Ref<Weather>& weather = m_Weathers[type];
    if (!weather)
        weather = MakeWeather(type);
    if (weather)
        weather->AddToWeather(ground);
    if (m_CanPlayParticles)
        PlayParticulesEffect();
}

Ref<Weather> WeatherController::MakeWeather(eWeatherType type) const
{
    const std::string key = EnumToAssetName(NameOf(type));
    const Ref<SceneObject> effect = m_WeatherLoader->LoadAndAssignAssetAsChildren(key, Owner(), sAssignment::ToParent(true));
    if (!effect)
        LogError("There is no weather \"" + key + "\"");
    return effect ? effect->Get<Weather>() : nullptr;
}

void WeatherController::RemoveToWeather(eWeatherType type, Ref<MeshRenderer> ground)
{
    if (!ground)
        return;
    if (const auto weather = m_Weathers.find(type); weather != m_Weathers.end() && weather->second)
        weather->second->RemoveToWeather(ground);
    if (m_CanPlayParticles)
        PlayParticulesEffect();
}

void WeatherController::Enable(bool playParticles)
{
    m_CanPlayParticles = true;
    if (playParticles)
        PlayParticulesEffect();
}

void WeatherController::Disable(bool clearParticles)
{
    m_CanPlayParticles = false;
    StopWeatherEffects(clearParticles);
}

void WeatherController::StopWeatherEffects(bool clearParticles)
{
    for (const auto& [type, weather] : m_Weathers)
        if (weather)
            weather->Stop(clearParticles);
}

void WeatherController::PlayParticulesEffect()
{
    // Over an unfinished blueprint the particles already in the air are cleared too. Without a
    // board the weather plays.
    if (const Ref<Board> board = Board::Current(); board && board->IsUnfinishedBlueprint())
        return StopWeatherEffects(true);
    for (const auto& [type, weather] : m_Weathers)
        if (weather)
            weather->Play();
}
}
