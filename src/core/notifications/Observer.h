#pragma once

#include "core/notifications/Observing.h"

namespace game
{
// A component that hears the news of others.
class Observer : public Observing<Component>
{
    ENGINE_CLASS(Observer, Observing<Component>)
};
}
