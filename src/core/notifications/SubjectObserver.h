#pragma once

#include "core/notifications/Subject.h"

namespace game
{
// A component that has news for others, and hears theirs.
class SubjectObserver : public Subject, public IObserver
{
    ENGINE_CLASS(SubjectObserver, Subject)

public:
    void OnNotify(Ref<ISubject>, const Value&) override {}

protected:
    void OnStart() override;
    void OnDestroy() override;
    // With all of m_SubjectsList. Before its first frame.
    virtual void RegisterSubjectsList();

    std::vector<Ref<Subject>> m_SubjectsList;
};
}
