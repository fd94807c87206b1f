/*
 * Keeps the pause event outside the component, so listening makes no instance.
 */
#include "core/time/ComponentHelper.h"

namespace game
{
ENGINE_FIELDS(ComponentHelper)

namespace
{
PerRun<Event<bool>> s_OnApplicationPaused;
}

Event<bool>& ComponentHelper::OnApplicationPaused() { return *s_OnApplicationPaused; }
}
