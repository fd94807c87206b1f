/*
 * Drops its view after the base class has handled the destruction.
 */
#include "app/ViewComponent.h"

#include "app/View.h"

namespace game
{
ENGINE_FIELDS(ViewComponent)

void ViewComponent::OnDestroy()
{
    Super::OnDestroy();
    m_View = nullptr;
}
}
