#pragma once

#include "device/INativePopupListener.h"
#include "engine/Engine.h"

namespace game
{
// A pop-up of the device, with an action for each button:
//
//     const auto popup = World::Current().Create("NativePopupProxy")->AddComponent<NativePopupProxy>();
//     popup->Message = "There is no room left.";
//     popup->SetButton(0, "OK", Bind(this, &Storage::GiveUp));
//     popup->Show();
//
// It serves once: its object goes with the first answer.
class NativePopupProxy : public Component, public INativePopupListener
{
    ENGINE_CLASS(NativePopupProxy, Component)

public:
    std::string Title, Message;
    // Also by the back key, which counts as button 0.
    bool IsCancellable = false;

    // Button 0 cancels and must be there, the others follow from 1 on. In place of an earlier one of this number. Without an action
    // it closes the pop-up all the same.
    void SetButton(int index, const std::string& text, std::function<void()> action = {});
    void Show();

    void OnNativePopupCancel(const std::string& buttonIndex) override { OnButtonPressed(buttonIndex); }
    void OnNativePopupOtherButton(const std::string& buttonIndex) override { OnButtonPressed(buttonIndex); }
    // What is no number is no answer.
    void OnButtonPressed(const std::string& index);
    void OnButtonPressed(int index);

protected:
    void OnDestroy() override { m_ButtonsByIndex.clear(); }

private:
    struct Button
    {
        std::string m_Text;
        std::function<void()> m_Action;
    };
    std::map<int, Button> m_ButtonsByIndex;
};
}
