#pragma once

#include "game/grid/pieces/ToyGridObject.h"

namespace game
{
class Carousel;

// A merry-go-round as a toy on the board. It moves as soon as it can be seen.
class CarouselGridObject : public ToyGridObject
{
    ENGINE_CLASS(CarouselGridObject, ToyGridObject)

protected:
    void OnAllObjectsLoaded() override;

private:
    Ref<Carousel> m_Carousel;
};
}
