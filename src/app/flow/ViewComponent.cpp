/*
 * Drops the reference to its view after the base class has handled the destruction.
 */
#include "app/flow/ViewComponent.h"

#include "app/flow/View.h"

namespace game
{
ENGINE_FIELDS(ViewComponent)

void ViewComponent::OnDestroy()
{
    Super::OnDestroy();
    m_View = nullptr;
}
}
