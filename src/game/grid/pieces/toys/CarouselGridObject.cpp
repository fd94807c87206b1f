/*
 * Looks for the carousel below the toy once its objects are loaded, and starts it.
 */
#include "game/grid/pieces/toys/CarouselGridObject.h"

#include "game/grid/pieces/toys/Carousel.h"

namespace game
{
ENGINE_FIELDS(CarouselGridObject)

void CarouselGridObject::OnAllObjectsLoaded()
{
    Super::OnAllObjectsLoaded();
    m_Carousel = Owner()->GetBelow<Carousel>(true);
    if (m_Carousel)
        m_Carousel->Init();
}
}
