#pragma once

#include "core/notifications/Subject.h"

namespace game
{
// A component that hears the news of others.
class Observer : public Component, public IObserver
{
    ENGINE_CLASS(Observer, Component)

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
