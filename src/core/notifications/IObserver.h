#pragma once

#include "core/notifications/ISubject.h"

namespace game
{
// Hears the news of the subjects that it has registered with. Which of them it was: `subject == m_Lever`, or
// `Cast<Lever>(subject)`.
class IObserver
{
public:
    virtual void OnNotify(Ref<ISubject> subject, const Value& arguments) = 0;

protected:
    ~IObserver() = default;
};
}
