#pragma once

#include "core/notifications/SubjectObserver.h"

namespace game
{
class UIButton;
class UIPanel;

// Lets a child that begins anew, and knows the game already, leave the tutorial at once.
class SkipFtuxPanel : public SubjectObserver
{
    ENGINE_CLASS(SkipFtuxPanel, SubjectObserver)

public:
    Event<> m_OnPressed;

    void Initialize();
    void Close();
    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;

private:
    Ref<UIPanel> m_Panel;
    Ref<UIButton> m_Button;
};
}
