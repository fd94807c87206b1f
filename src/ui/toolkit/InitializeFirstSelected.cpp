/*
 * Clears the selection once, when the component is made beside an event system.
 */
#include "ui/toolkit/InitializeFirstSelected.h"

#include "engine/canvas/EventSystem.h"

namespace game
{
ENGINE_FIELDS(InitializeFirstSelected)

void InitializeFirstSelected::OnCreate()
{
    if (const Ref<EventSystem> events = Get<EventSystem>())
        events->SetSelected({});
}
}
