/*
 * Reports the mesh of a ground to the weather controller of the current board when its piece is
 * placed, and withdraws it when the piece is removed.
 */
#include "game/grid/weather/WeatherComponent.h"

#include "game/grid/board/Board.h"
#include "game/grid/weather/WeatherController.h"

namespace game
{
ENGINE_FIELDS(WeatherComponent, m_WeatherType, m_ParticleEmitterMesh)

namespace
{
// Asked for at each call. Without a controller the ground is simply not reported.
Ref<WeatherController> Weathers() { return Board::PartOf<WeatherController>(Board::Current()); }
}

void WeatherComponent::OnGridObjectPlaced(Ref<GridHandler> gridHandler)
{
    Super::OnGridObjectPlaced(gridHandler);
    if (const Ref<WeatherController> weathers = Weathers())
        weathers->AddToWeather(m_WeatherType, m_ParticleEmitterMesh);
}

void WeatherComponent::OnGridObjectRemoved(Ref<GridHandler> gridHandler)
{
    Super::OnGridObjectRemoved(gridHandler);
    if (const Ref<WeatherController> weathers = Weathers())
        weathers->RemoveToWeather(m_WeatherType, m_ParticleEmitterMesh);
}
}
