#pragma once

#include "core/notifications/SubjectObserver.h"

namespace game
{
class UIToggleButton;

// Toggles of which one is on. Observers are told the id of the one that was tapped.
class ToggleButtonGroup : public SubjectObserver
{
    ENGINE_CLASS(ToggleButtonGroup, SubjectObserver)

public:
    virtual void SetActiveButton(int buttonId);
    // Hears the toggles of the list. At the start, by itself.
    void RegisterToggleBtnList();

    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;

protected:
    void OnStart() override;

    std::vector<Ref<UIToggleButton>> m_ToggleBtnList;
};
}
