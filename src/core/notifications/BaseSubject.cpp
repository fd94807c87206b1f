/*
 * Keeps one entry for each registered observer and passes news on to them in the name of
 * m_Subject, which may be another object than this one.
 */
#include "core/notifications/BaseSubject.h"

namespace game
{
void BaseSubject::RegisterObserver(Ref<IObserver> observer)
{
    if (!m_ObserverList.Has(observer))
        m_ObserverList.Add(observer);
}

void BaseSubject::UnregisterObserver(Ref<IObserver> observer) { m_ObserverList.Remove(observer); }

void BaseSubject::NotifyObservers(const Value& arguments)
{
    m_ObserverList.Walk([&](IObserver& observer) { observer.OnNotify(m_Subject, arguments); });
}
}
