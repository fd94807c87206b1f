#include "core/notifications/SubjectObserver.h"

namespace game
{
ENGINE_FIELDS(SubjectObserver, m_SubjectsList)

void SubjectObserver::OnStart() { RegisterSubjectsList(); }

void SubjectObserver::OnDestroy()
{
    Super::OnDestroy();
    m_SubjectsList.clear();
}

void SubjectObserver::RegisterSubjectsList()
{
    for (const Ref<Subject>& subject : m_SubjectsList)
        if (subject)
            subject->RegisterObserver(this);
}
}
