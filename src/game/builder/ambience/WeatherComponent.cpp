/*
 * Adds a piece to the weather of the current builder mode when it is placed on the grid and takes
 * it out again when it is removed.
 */
#include "game/builder/ambience/WeatherComponent.h"

#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/ambience/WeatherController.h"

namespace game
{
ENGINE_FIELDS(WeatherComponent, m_WeatherType, m_ParticleEmitterMesh)

namespace
{
Ref<WeatherController> Weathers()
{
    // Without a builder mode this is null, and placing or removing a piece then leaves the weather
    // alone.
    const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode();
    return builderMode ? builderMode->GetWeatherController() : nullptr;
}
}

void WeatherComponent::OnGridObjectPlaced(Ref<GridHandler> gridHandler)
{
    Super::OnGridObjectPlaced(gridHandler);
    if (const Ref<WeatherController> weathers = Weathers())
        weathers->AddToWeather(this);
}

void WeatherComponent::OnGridObjectRemoved(Ref<GridHandler> gridHandler)
{
    Super::OnGridObjectRemoved(gridHandler);
    if (const Ref<WeatherController> weathers = Weathers())
        weathers->RemoveToWeather(this);
}
}
