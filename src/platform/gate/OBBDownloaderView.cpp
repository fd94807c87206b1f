#include "platform/gate/OBBDownloaderView.h"

#include "device/Utils.h"
#include "engine/data/Locale.h"
#include "persistence/saving/SaveManager.h"
#include "platform/gate/PermissionTexts.h"

namespace game
{
ENGINE_FIELDS(OBBDownloaderView, m_TargetedView, m_UseAPKExpansionFiles, &OBBDownloaderView::OnNativePopupCancel,
              &OBBDownloaderView::OnNativePopupOtherButton, &OBBDownloaderView::OnRequestPermissionsResult)

void OBBDownloaderView::OnCreate()
{
    m_Scene = Owner()->GetScene();
    Owner()->KeepAcrossScenes();
    m_Texts = &PermissionTexts(SystemLocale());
    if (m_UseAPKExpansionFiles)
        return CheckPermissions();
    if (!Permissions::AreRequiredPermissionsGranted() && SaveManager::Instance()->Load(INITIAL_EXPLANATION_KEY, true))
        return ShowPopup(m_Texts->m_Justification);
    m_AskedPermissionsTwice = true;
    Start(RequestPermissions());
}

Routine OBBDownloaderView::RequestPermissions()
{
    if (!Permissions::AreRequiredPermissionsGranted())
        for (const Permissions::eMediaType permission : REQUIRED_PERMISSIONS)
        {
            m_Processing = true;
            Permissions::RequestPermission(permission, Owner()->Name(), "OnRequestPermissionsResult");
            while (m_Processing)
                co_yield PhysicsStep();
        }
    CheckPermissions();
}

void OBBDownloaderView::CheckPermissions()
{
    m_AllPermissionPromptsAsked = true;
    if (Permissions::AreRequiredPermissionsGranted())
        return ContinueToTargetedView();
    if (!m_ConfirmationPopup)
        ShowPopup(m_AskedPermissionsTwice ? m_Texts->m_GoToSettings : m_Texts->m_Justification);
    else if (m_AskedPermissionsTwice)
        ShowPopup(m_Texts->m_GoToSettings);
    m_ConfirmationPopup = true;
}

// Also when the user has gone to the device's settings while a pop-up waited.
void OBBDownloaderView::OnLateFrame()
{
    if (m_AllPermissionPromptsAsked)
        ContinueToTargetedView();
}

void OBBDownloaderView::ContinueToTargetedView()
{
    if (Permissions::AreRequiredPermissionsGranted())
        return LoadTargetedView();
    if (std::exchange(m_ConfirmationPopup, true))
        return;
    ShowPopup(m_Texts->m_GoToSettings, true);
}

void OBBDownloaderView::LoadTargetedView()
{
    World& world = World::Current();
    // Somebody may have started the app in another scene, which stays then.
    const bool isAlone = world.Scenes().size() == 1;
    world.LoadScene("Scenes/" + m_TargetedView, isAlone ? eSceneMode::SINGLE : eSceneMode::ADDITIVE);
    if (!isAlone)
        world.UnloadScene(m_Scene);
    // Its object stays until the end of the frame, and would lead on once more.
    m_AllPermissionPromptsAsked = false;
    Destroy(Owner());
}

void OBBDownloaderView::OnNativePopupCancel(const std::string&)
{
    const Ref<SaveManager> saves = SaveManager::Instance();
    if (saves->Load(INITIAL_EXPLANATION_KEY, true))
        saves->Save(INITIAL_EXPLANATION_KEY, false);
    else if (std::exchange(m_AskedPermissionsTwice, true))
        return World::Current().Quit();
    Start(RequestPermissions());
}

void OBBDownloaderView::ShowPopup(std::string_view message, bool isCancelable) const
{
    Utils::ShowNativePopup(std::string(m_Texts->m_Title), std::string(message), std::string(m_Texts->m_Button), {}, Owner(), isCancelable);
}
}
