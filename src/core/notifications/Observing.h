#pragma once

#include "core/notifications/Subject.h"

namespace game
{
// What observers share, whatever else they are: the subjects that a template lists for them.
template <class Base>
class Observing : public Base, public IObserver
{
public:
    void OnNotify(Ref<ISubject>, const Value&) override {}

protected:
    void OnStart() override { RegisterSubjectsList(); }
    void OnDestroy() override
    {
        Base::OnDestroy();
        m_SubjectsList.clear();
    }
    // With all of m_SubjectsList. Before its first frame.
    virtual void RegisterSubjectsList()
    {
        for (const Ref<Subject>& subject : m_SubjectsList)
            if (subject)
                subject->RegisterObserver(this);
    }

    std::vector<Ref<Subject>> m_SubjectsList;
};
}
