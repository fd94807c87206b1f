/*
 * Hands registration and news on to a BaseSubject, which Observers() makes on first use and
 * OnDestroy() drops. It is built with this component as its subject, so observers are told of the
 * component and not of the helper.
 */
#include "core/notifications/Subject.h"

#include "core/notifications/BaseSubject.h"

namespace game
{
ENGINE_FIELDS(Subject)

const std::shared_ptr<BaseSubject>& Subject::Observers()
{
    if (!m_BaseSubject)
        m_BaseSubject = std::make_shared<BaseSubject>(this);
    return m_BaseSubject;
}

void Subject::RegisterObserver(Ref<IObserver> observer) { Observers()->RegisterObserver(observer); }
void Subject::UnregisterObserver(Ref<IObserver> observer) { Observers()->UnregisterObserver(observer); }

void Subject::NotifyObservers(const Value& arguments)
{
    // An observer may destroy this subject; the others still hear of it.
    const std::shared_ptr<BaseSubject> observers = Observers();
    observers->NotifyObservers(arguments);
}

void Subject::OnDestroy() { m_BaseSubject.reset(); }
}
