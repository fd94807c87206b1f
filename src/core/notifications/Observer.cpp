#include "core/notifications/Observer.h"

namespace game
{
ENGINE_FIELDS(Observer, m_SubjectsList)

void Observer::OnStart() { RegisterSubjectsList(); }
void Observer::OnDestroy() { m_SubjectsList.clear(); }

void Observer::RegisterSubjectsList()
{
    for (const Ref<Subject>& subject : m_SubjectsList)
        if (subject)
            subject->RegisterObserver(this);
}
}
