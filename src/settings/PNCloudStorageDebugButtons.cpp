/*
 * Runs a debug button that empties the cloud store and then shows a message box. Whether the
 * button is seen is decided anew on each frame, from its own setting and DisplayDebugButtons.
 */
#include "settings/PNCloudStorageDebugButtons.h"

#include "core/log/DisplayDebugButtons.h"
#include "engine/canvas/Text.h"
#include "persistence/saving/SaveManager.h"
#include "ui/dialogs/DialogBuilder.h"
#include "ui/flow/FlowManager.h"

namespace game
{
ENGINE_FIELDS(PNCloudStorageDebugButtons, m_ShowOnProdBuild, m_Button)

namespace
{
// For testers, and so in one language.
constexpr const char* BUTTON_LABEL = "Reset Cloud Account";
constexpr const char* CONFIRM_LABEL = "OK";
}

void PNCloudStorageDebugButtons::OnCreate()
{
    m_Button->Owner()->GetBelow<Text>(true)->SetText(BUTTON_LABEL);
    m_Button->Clicked.AddOnce(this, &PNCloudStorageDebugButtons::OnPressed);
    // Sets the button's visibility at once instead of leaving it to the next frame.
    OnFrame();
}

void PNCloudStorageDebugButtons::OnFrame() { m_Button->Owner()->SetActive(m_ShowOnProdBuild && DisplayDebugButtons::DisplayDebugButton()); }

void PNCloudStorageDebugButtons::OnPressed()
{
    // The store is emptied by the press itself; the box only tells of it afterwards.
    SaveManager::Instance()->DebugClearCloudStorage();
    ShowMessageBox("Please close the application Immediately", "Cloud Account Reset");
}

void PNCloudStorageDebugButtons::ShowMessageBox(const std::string& message, const std::string& title, bool isLocalized)
{
    DialogBuilder dialog;
    dialog.m_IsLocalized = isLocalized;
    dialog.m_ConfirmButtonText = CONFIRM_LABEL;
    dialog.m_TitleText = title;
    dialog.m_MessageText = message;
    const Ref<FlowManager> flow = FlowManager::Instance();
    // Holds flow by copy, as it runs after this method has returned. Both answers share it, so
    // either one closes the box.
    const auto close = [flow] { flow->TriggerAction(FlowManager::FLOW_ACTION_CLOSE); };
    dialog.Confirmed().Add(flow, close);
    dialog.Cancelled().Add(flow, close);
    dialog.ShowDialog();
}
}
