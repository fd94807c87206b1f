#pragma once

#include "game/grid/pieces/ToyGridObject.h"

namespace game
{
class Carousel;
class DolphinDuo;
class FerrisWheel;

// A toy with parts that move by themselves, as soon as they can be seen.
template <class Parts>
class MovingToy : public ToyGridObject
{
protected:
    void OnAllObjectsLoaded() override;
};

class CarouselGridObject : public MovingToy<Carousel>
{
    ENGINE_CLASS(CarouselGridObject, MovingToy<Carousel>)
};

class DolphinDuoGridObject : public MovingToy<DolphinDuo>
{
    ENGINE_CLASS(DolphinDuoGridObject, MovingToy<DolphinDuo>)
};

class FerrisWheelGridObject : public MovingToy<FerrisWheel>
{
    ENGINE_CLASS(FerrisWheelGridObject, MovingToy<FerrisWheel>)
};
}
