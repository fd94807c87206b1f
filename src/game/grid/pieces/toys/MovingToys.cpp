/*
 * Starts the moving parts below a toy after loading, with one template for three kinds of toy.
 */
#include "game/grid/pieces/toys/MovingToys.h"

#include "game/grid/pieces/toys/Carousel.h"
#include "game/grid/pieces/toys/DolphinDuo.h"
#include "game/grid/pieces/toys/FerrisWheel.h"

namespace game
{
// Defined here because calling Init needs the parts as complete types.
template <class Parts>
void MovingToy<Parts>::OnAllObjectsLoaded()
{
    ToyGridObject::OnAllObjectsLoaded();
    if (const Ref<Parts> parts = Owner()->template GetBelow<Parts>(true))
        parts->Init();
}

ENGINE_FIELDS(CarouselGridObject)
ENGINE_FIELDS(DolphinDuoGridObject)
ENGINE_FIELDS(FerrisWheelGridObject)
}
