#include "platform/NativePopupProxy.h"

#include "core/extensions/DelegateExtensions.h"
#include "device/Utils.h"
#include "engine/data/NumberText.h"

namespace game
{
ENGINE_FIELDS(NativePopupProxy, &NativePopupProxy::OnNativePopupCancel, &NativePopupProxy::OnNativePopupOtherButton)

namespace
{
void CheckIndex(int index)
{
    if (index < 0)
        throw std::invalid_argument("index");
}
}

void NativePopupProxy::SetButton(int index, const std::string& text, std::function<void()> action)
{
    CheckIndex(index);
    m_ButtonsByIndex[index] = {text, std::move(action)};
}

void NativePopupProxy::Show()
{
    if (!m_ButtonsByIndex.contains(0))
        return;
    std::vector<std::string> others;
    for (const auto& [index, button] : m_ButtonsByIndex)
        if (index > 0)
            others.push_back(button.m_Text);
    Utils::ShowNativePopup(Title, Message, m_ButtonsByIndex[0].m_Text, others, Owner(), IsCancellable);
}

void NativePopupProxy::OnButtonPressed(const std::string& index)
{
    if (const auto number = ParseWhole(index))
        OnButtonPressed(*number);
}

void NativePopupProxy::OnButtonPressed(int index)
{
    CheckIndex(index);
    const auto found = m_ButtonsByIndex.find(index);
    if (found == m_ButtonsByIndex.end())
        return;
    // Whatever the action does.
    Destroy(Owner());
    const auto action = found->second.m_Action;
    SafeInvoke(action);
}
}
