/*
 * Looks for the dolphins below the toy once its objects are loaded, and starts their first round.
 */
#include "game/grid/pieces/toys/DolphinDuoGridObject.h"

#include "game/grid/pieces/toys/DolphinDuo.h"

namespace game
{
ENGINE_FIELDS(DolphinDuoGridObject)

void DolphinDuoGridObject::OnAllObjectsLoaded()
{
    Super::OnAllObjectsLoaded();
    m_DolphinDuo = Owner()->GetBelow<DolphinDuo>(true);
    if (m_DolphinDuo)
        m_DolphinDuo->Init();
}
}
