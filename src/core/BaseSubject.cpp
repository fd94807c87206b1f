/*
 * Keeps a list of observers and tells them of events, while they may come and go in the middle of
 * a round. Leaving only blanks an entry, and DropGaps removes the blanks once no round is running.
 */
#include "core/BaseSubject.h"

#include <algorithm>

namespace game
{
void BaseSubject::RegisterObserver(Ref<IObserver> observer)
{
    DropGaps();
    if (observer && std::find(m_ObserverList.begin(), m_ObserverList.end(), observer) == m_ObserverList.end())
        m_ObserverList.push_back(observer);
}

void BaseSubject::UnregisterObserver(Ref<IObserver> observer)
{
    // Erasing here would shift the others during a round: if the first of three left while being
    // told, the second would be skipped.
    std::replace(m_ObserverList.begin(), m_ObserverList.end(), observer, Ref<IObserver>());
    DropGaps();
}

void BaseSubject::NotifyObservers(const Value& arguments)
{
    struct sPass
    {
        // Counted, not flagged, because an observer may start another round from within. The
        // destructor counts down even when an observer throws.
        explicit sPass(int& count) : m_Count(++count) {}
        ~sPass() { --m_Count; }
        int& m_Count;
    };
    const sPass pass(m_PassCount);
    // By index: the list may grow.
    for (std::size_t i = 0; i < m_ObserverList.size(); ++i)
        if (const Ref<IObserver> observer = m_ObserverList[i])
            observer->OnNotify(m_Subject, arguments);
}

void BaseSubject::DropGaps()
{
    if (m_PassCount == 0)
        std::erase_if(m_ObserverList, [](const Ref<IObserver>& observer) { return !observer; });
}
}
