#pragma once

#include "core/notifications/SubjectObserver.h"

namespace game
{
// Shows what came out of the bag.
class Payoff : public SubjectObserver
{
    ENGINE_CLASS(Payoff, SubjectObserver)

public:
    void Initialize() {}
    void ActivatePayoffSequence() { Start(Complete()); }
    virtual Ref<SceneObject> ShowcasedObject() const { return {}; }

    // With the id of what was won. Set after the start.
    std::function<void(const std::string&)> m_OnShowcaseCompleted;

private:
    Routine Complete();
};
}
