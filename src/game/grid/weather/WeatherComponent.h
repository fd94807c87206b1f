/*
 * Ties a ground to one kind of weather and to the mesh over which it falls, and reacts when its
 * piece is placed or removed.
 */
#pragma once

#include "engine/render/MeshRenderer.h"
#include "game/catalogue/GameEnums.h"
#include "game/grid/pieces/GridObjectComponent.h"

namespace game
{
// A ground that brings its weather along, such as snow.
class WeatherComponent : public GridObjectComponent
{
    ENGINE_CLASS(WeatherComponent, GridObjectComponent)

public:
    eWeatherType WeatherType() const { return m_WeatherType; }

    void OnGridObjectPlaced(Ref<GridHandler> gridHandler) override;
    void OnGridObjectRemoved(Ref<GridHandler> gridHandler) override;

private:
    eWeatherType m_WeatherType = eWeatherType::NONE;
    // May be null: WeatherController then ignores the ground.
    Ref<MeshRenderer> m_ParticleEmitterMesh;
};
}
