#pragma once

#include "core/notifications/Observing.h"

namespace game
{
// A component that has news for others, and hears theirs.
class SubjectObserver : public Observing<Subject>
{
    ENGINE_CLASS(SubjectObserver, Observing<Subject>)
};
}
