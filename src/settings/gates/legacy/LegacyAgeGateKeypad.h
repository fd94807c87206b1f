#pragma once

#include "core/notifications/SubjectObserver.h"
#include "settings/gates/IAgeGateKeypad.h"
#include "ui/widgets/buttons/UIButton.h"

namespace game
{
// Keys that stand in the world. Each types its id; two others end the number or clear it, and are shown where somebody asks for them.
class LegacyAgeGateKeypad : public SubjectObserver, public IAgeGateKeypad
{
    ENGINE_CLASS(LegacyAgeGateKeypad, SubjectObserver)

public:
    // The last two may be none.
    void SetButtons(std::vector<Ref<UIButton>> buttons, Ref<UIButton> ok, Ref<UIButton> reset);

    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;
    void SetInteractable(bool isInteractable) override;
    void SetEnableOkButton(bool isEnabled) override;
    void SetEnableResetInputButton(bool isEnabled) override;
    void PressButton(int index) override;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    std::vector<Ref<UIButton>> AllButtons() const;

    std::vector<Ref<UIButton>> m_Buttons;
    Ref<UIButton> m_OKButton, m_ResetInputButton;
};
}
