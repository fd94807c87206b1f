/*
 * Lists m_PanelShakeAnchor as the one field that Bag gives to the engine.
 */
#include "collection/Bag.h"

namespace game
{
ENGINE_FIELDS(Bag, m_PanelShakeAnchor)
}
