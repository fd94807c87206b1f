/*
 * Drops the reference to its screen when it is destroyed.
 */
#include "ui/flow/ViewComponent.h"

#include "ui/flow/View.h"

namespace game
{
ENGINE_FIELDS(ViewComponent)

void ViewComponent::OnDestroy()
{
    Super::OnDestroy();
    m_View = nullptr;
}
}
