/*
 * Looks for the wheel below the toy once its objects are loaded, and starts its first ride.
 */
#include "game/grid/pieces/toys/FerrisWheelGridObject.h"

#include "game/grid/pieces/toys/FerrisWheel.h"

namespace game
{
ENGINE_FIELDS(FerrisWheelGridObject)

void FerrisWheelGridObject::OnAllObjectsLoaded()
{
    Super::OnAllObjectsLoaded();
    m_FerrisWheel = Owner()->GetBelow<FerrisWheel>(true);
    if (m_FerrisWheel)
        m_FerrisWheel->Init();
}
}
