#pragma once

#include "core/notifications/Observer.h"
#include "core/touch/SecondTap.h"
#include "engine/audio/AudioSource.h"
#include "engine/physics/Collider.h"
#include "engine/render/MeshRenderer.h"
#include "game/scene/room/controls/ARInvitation.h"

namespace game
{
class ARController;
class ARCoreTableUI;
class ARReminder;
class ARTreasureHuntProgressionUI;
class ARZoomPinchController;
class ColorRampBlendHandler;
class UIARZoomScroller;

// The controls of the layout in the room. Each stage has one thing to do: look for a table, lay the layout down, play with it.
class ARUIController : public Observer
{
    ENGINE_CLASS(ARUIController, Observer)

public:
    void Init(Ref<ARController> owner);

    void HideAllARUI();
    void OnARActivation();
    void OnARDeactivation();
    void ShowAllARInLockedModeUI();
    // The chest has been found, and is opened now.
    void OnPayoffStart();
    void OnPayoffDone() { ShowLockedPanels(); }
    void OnTreasureChestSpawned();
    void ResetGridScale();
    // Without the child's doing.
    void ForceUnlock();

    // The key that leads into the room, and the chest on it.
    void ShowARActivationPanel() { m_Invitation->Show(); }
    void HideUIActivationPanel() { m_Invitation->Hide(); }
    bool IsActivationPanelShown() const { return m_Invitation->IsShown(); }
    float ARActivationAnimationDuration() const { return m_Invitation->AnimationDuration(); }
    // Not in the room.
    void ShowTreasureIconPanel();
    void HideTreasureIconPanel() { m_Invitation->HideTreasure(); }
    bool IsTeasurePanelShown() const { return m_Invitation->IsTreasureShown(); }

    // The size has changed; a finger is somewhere on the screen.
    void OnZoomSliderMoved(float ratio);
    void OnScreenTouch();
    // A grown-up was asked for the camera.
    void OnCameraPermissionsComplete();

    Ref<ARTreasureHuntProgressionUI> GetARTreasureHuntProgressionUI() const { return m_ARTreasureHuntProgressionUI; }
    // Its parts in the colours of the world.
    const std::vector<Ref<ColorRampBlendHandler>>& UIColorRampHandlers() const { return m_UIColorRampHandlers; }

protected:
    void OnFrame() override;
    void OnDestroy() override;

private:
    // Seconds without a finger after which the controls leave the layout to itself.
    static constexpr float VANISH_UI_DELAY = 5;

    void ListenToButtons();
    void ListenToTools();

    // Those of the layout on its table.
    void ShowLockedPanels();
    void HideLockedPanels();
    void ShowSizes(bool areShown);
    void ShowSurfaceHints(bool areShown);
    void ShowSign(bool isShown);
    void ShowSpinner(bool isShown);
    void VanishUI();

    void OnActivationButton();
    void RequestCamera();
    void ShowARSecurityWarning();
    void OnWarningRead();
    Routine EnterWhenDialogIsClosed();
    void OnReturnButton();
    void OnLockButton();
    void OnPictureButton();
    void OnPhotoTaken();
    void OnReminderButton();

    void OnLock();
    void OnUnlock();
    void OnLockPossible();
    void OnLockImpossible();
    void OnLocked();
    void OnUnlocked();
    // The whole screen while a table is looked for.
    void SetLockArea(bool isWholeScreen);
    void SetLockFace(const char* up, const char* down);
    bool IsHuntActive() const;

    Ref<ARInvitation> m_Invitation;
    Ref<UIPanel> m_ARReturnUIPanel, m_ARLockUIPanel, m_ARPictureUIPanel;
    Ref<UIButton> m_ARReturnButton, m_ARLockButton, m_ARPictureButton;
    Ref<BoxCollider> m_ARLockCollider;
    Ref<UIARZoomScroller> m_UIARZoomScroller;
    Ref<ARZoomPinchController> m_ARZoomPinchController;
    Ref<ARReminder> m_Reminder;
    Ref<ARTreasureHuntProgressionUI> m_ARTreasureHuntProgressionUI;
    // There is no table: one looks like a tablet, the other like a phone.
    Ref<SceneObject> m_LockImpossibleSprite;
    Ref<MeshRenderer> m_IpadLockImpossibleRenderer, m_IphoneLockImpossibleRenderer;
    // The eye is still waking up.
    Ref<SceneObject> m_InitializingSpriteTransform;
    // Heard while everything else has just been silenced.
    Ref<AudioSource> m_LiftAudioSource;
    // What helps to find a table.
    std::vector<Ref<UIPanel>> m_ARCorePanels;
    Ref<ARCoreTableUI> m_ARCoreTableUI;
    // What has to lie on the table, where the device needs that.
    Ref<SceneObject> m_PlayMat;
    std::vector<Ref<ColorRampBlendHandler>> m_UIColorRampHandlers;

    Ref<ARController> m_ARController;
    // It puts the layout down, and lifts it.
    SecondTap m_SecondTapOnLock;
    Timer m_VanishButtonsTimer{VANISH_UI_DELAY};
    bool m_IsUIVanished = false;
    bool m_IsTreasureHuntUIActiveBeforePhoto = false;
    Tween m_InitializationTween;
};
}
