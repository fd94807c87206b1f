#pragma once

#include "device/INativePopupListener.h"
#include "engine/Engine.h"
#include "platform/Permissions.h"

namespace game
{
struct sPermissionTexts;

// The gate in the first scene. It lets the app begin once the device allows what the game can't do without: it explains, asks, asks again,
// and then ends the game. Where everything is allowed nobody sees it.
class OBBDownloaderView : public Component, public INativePopupListener
{
    ENGINE_CLASS(OBBDownloaderView, Component)

public:
    // Whether the explanation is still to be shown on this device.
    static constexpr const char* INITIAL_EXPLANATION_KEY = "INITIAL_EXPLANATION_KEY";

    void OnNativePopupCancel(const std::string& buttonIndex) override;
    // Its pop-ups have only one button.
    void OnNativePopupOtherButton(const std::string&) override {}

protected:
    void OnCreate() override;
    void OnLateFrame() override;

private:
    Routine RequestPermissions();
    // From the device. What it says is asked for again.
    void OnRequestPermissionsResult() { m_Processing = false; }
    void CheckPermissions();
    void ContinueToTargetedView();
    void LoadTargetedView();
    void ShowPopup(std::string_view message, bool isCancelable = false) const;

    static constexpr Permissions::eMediaType REQUIRED_PERMISSIONS[]{Permissions::eMediaType::STORAGE};

    // A scene below "Scenes/".
    std::string m_TargetedView = "AppLauncher";
    // Looks before it explains or asks.
    bool m_UseAPKExpansionFiles = false;

    const sPermissionTexts* m_Texts = nullptr;
    Ref<Scene> m_Scene;
    // A request waits for its answer.
    bool m_Processing = false;
    // A refusal has been answered with a pop-up.
    bool m_ConfirmationPopup = false;
    // The next refusal leads to the device's settings, and then out of the game.
    bool m_AskedPermissionsTwice = false;
    // From now on each frame looks whether the way is free.
    bool m_AllPermissionPromptsAsked = false;
};
}
