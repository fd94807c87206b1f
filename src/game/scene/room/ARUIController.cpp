/*
 * Decides which controls of the room are visible and turns touches into calls on ARController. The
 * way in leads from the invitation through camera permission and a warning to the activation. From
 * then on the search's callbacks show or hide the lock button, which both lays the layout down and
 * lifts it. Once it lies, a timer hides the panels until the screen is touched; m_IsUIVanished and
 * that timer have to change together with the panels. Init() needs an owner whose tools already
 * exist, since it hangs the callbacks on them.
 */
#include "game/scene/room/ARUIController.h"

#include "ads/AdvertisementHelper.h"
#include "audio/AudioManager.h"
#include "audio/PlaySound.h"
#include "engine/tween/Motions.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/effects/ColorRampBlendHandler.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/PlayState.h"
#include "game/catalogue/VOController.h"
#include "game/grid/pieces/Surroundings.h"
#include "game/scene/gears/GearController.h"
#include "game/scene/room/ARController.h"
#include "game/scene/room/ARHitController.h"
#include "game/scene/room/ARToolsController.h"
#include "game/scene/room/controls/ARCoreTableUI.h"
#include "game/scene/room/controls/ARReminder.h"
#include "game/scene/room/controls/ARZoomPinchController.h"
#include "game/scene/room/controls/UIARZoomScroller.h"
#include "game/scene/room/hunt/ARTreasureHuntProgressionUI.h"
#include "game/scene/room/hunt/Treasure.h"
#include "game/scene/room/hunt/TreasurePayoff.h"
#include "persistence/configuration/ConfigurationManager.h"
#include "persistence/saving/SaveManager.h"
#include "platform/Permissions.h"
#include "settings/gates/PermissionsAgeGateBuilder.h"
#include "ui/dialogs/DialogBuilder.h"
#include "ui/flow/FlowManager.h"
#include "ui/widgets/buttons/UIButton.h"

namespace game
{
// OnCameraPermissionsComplete is listed among the fields because RequestCamera() hands it over as
// text. When the method is renamed, both places have to follow.
ENGINE_FIELDS(ARUIController, m_Invitation, m_ARReturnUIPanel, m_ARLockUIPanel, m_ARPictureUIPanel, m_ARReturnButton, m_ARLockButton,
              m_ARPictureButton, m_ARLockCollider, m_UIARZoomScroller, m_ARZoomPinchController, m_Reminder, m_ARTreasureHuntProgressionUI,
              m_LockImpossibleSprite, m_IpadLockImpossibleRenderer, m_IphoneLockImpossibleRenderer, m_InitializingSpriteTransform,
              m_LiftAudioSource, m_ARCorePanels, m_ARCoreTableUI, m_PlayMat, m_UIColorRampHandlers,
              &ARUIController::OnCameraPermissionsComplete)

namespace
{
// While the layout is in the hand, the big size lets a tap nearly anywhere press the lock button;
// once it lies, only the button's own area does.
constexpr Vector3 AR_LOCK_COLLIDER_SMALL_SIZE{110, 110, 0.1f}, AR_LOCK_COLLIDER_BIG_SIZE{10000, 10000, 0.1f};
constexpr const char *AR_WARNING_TITLE_KEY = "AR_SECURITY_WARNING_TITLE", *AR_WARNING_MESSAGE_KEY = "AR_SECURITY_WARNING_MESSAGE";
constexpr float SPINNER_TURN_SECONDS = 0.5f;

bool HasCameraPermissions()
{
    // Read from the device on each call, so a permission changed between two presses counts at
    // once.
    const Permissions::eStatusType status = Permissions::GetDeviceStatus(Permissions::eMediaType::CAMERA);
    return status == Permissions::eStatusType::GRANTED || status == Permissions::eStatusType::UNRESTRICTED;
}

void ShowCameraPermissionsRequiredPopup()
{
    DialogBuilder dialog;
    dialog.m_IsLocalized = true;
    dialog.m_MessageText = "CAMERA_PERMISSION_POST_PROMPT";
    dialog.m_ConfirmButtonText = "CONFIRM_BUTTON_MSG";
    dialog.Confirmed().Add(FlowManager::Instance(), GenericFunctions::TriggerCloseFlowAction);
    dialog.ShowDialog();
}
}

void ARUIController::Init(Ref<ARController> owner)
{
    if (m_ARController)
        return;
    m_ARController = owner;
    // Before the first of them is asked whether it is hidden.
    for (const Ref<UIPanel>& panel : Owner()->GetAllBelow<UIPanel>(true))
        panel->Initialize();
    ListenToButtons();
    m_UIARZoomScroller->Init(this);
    m_ARTreasureHuntProgressionUI->Init();
    m_ARZoomPinchController->Init(this);
    ListenToTools();
    // The two signs are exclusive: one renderer is on for phones, the other for everything else.
    // ShowSign() then switches their common parent sprite without having to know the device.
    const bool isPhone = Global::Device::BuilderTrayLayoutMode() == eBuilderTrayLayoutMode::IPHONE_MODE;
    m_IphoneLockImpossibleRenderer->SetEnabled(isPhone);
    m_IpadLockImpossibleRenderer->SetEnabled(!isPhone);
    ShowSign(false);
    ShowSpinner(false);
    m_Reminder->Init();
    m_Invitation->Init();
    m_VanishButtonsTimer.m_IsHandlingPauseManager = true;
    m_VanishButtonsTimer.m_OnDone = [this] { VanishUI(); };
}

void ARUIController::ListenToButtons()
{
    m_Invitation->GetButton()->ButtonFiredResponse.Add(this, &ARUIController::OnActivationButton);
    m_ARReturnButton->ButtonFiredResponse.Add(this, &ARUIController::OnReturnButton);
    m_ARLockButton->ButtonFiredResponse.Add(this, &ARUIController::OnLockButton);
    m_ARPictureButton->ButtonFiredResponse.Add(this, &ARUIController::OnPictureButton);
    m_Reminder->GetButton()->ButtonFiredResponse.Add(this, &ARUIController::OnReminderButton);
}

void ARUIController::ListenToTools()
{
    const Ref<ARToolsController> tools = m_ARController->GetARToolsController();
    tools->m_OnPictureTaken.Add(this, &ARUIController::OnPhotoTaken);
    tools->m_OnPictureCanceled.Add(this, &ARUIController::OnPhotoTaken);
    const Ref<ARHitController> search = tools->GetARHitController();
    // These are single slots, not events: setting them replaces whoever listened before. The photo
    // events above can have several listeners.
    search->m_OnLockPossible = Bind(this, &ARUIController::OnLockPossible);
    search->m_OnLockImpossible = Bind(this, &ARUIController::OnLockImpossible);
    search->m_OnLocked = Bind(this, &ARUIController::OnLocked);
    search->m_OnUnlocked = Bind(this, &ARUIController::OnUnlocked);
}

// The timer runs only through this call; without it the panels would never vanish by themselves.
void ARUIController::OnFrame() { m_VanishButtonsTimer.Update(); }

void ARUIController::OnDestroy()
{
    // The spinner's turning has no end of its own, so it has to be stopped before its target goes
    // away.
    m_InitializationTween.Kill();
    Super::OnDestroy();
}

// What is shown when

void ARUIController::HideAllARUI()
{
    // The invitation belongs to the way in, not to the room, but it is hidden here too.
    // OnARDeactivation() therefore shows it again afterwards.
    m_Invitation->StopTreasure();
    m_Invitation->Hide();
    m_ARReturnUIPanel->Hide();
    HideLockedPanels();
    m_Reminder->Hide();
    ShowSign(false);
    ShowSpinner(false);
}

// Sets up the searching state: the way back and the surface hints, but neither sizes nor photos,
// as nothing lies on the table yet. The lock button isn't shown here; it waits for
// OnLockPossible().
void ARUIController::OnARActivation()
{
    m_Invitation->StopTreasure();
    m_Invitation->Hide();
    m_ARReturnUIPanel->Show();
    ShowSizes(false);
    m_ARPictureUIPanel->Hide();
    m_Reminder->Hide();
    // VanishUI() may have moved it out on an earlier visit. It is brought back in while hidden, so
    // the next Show() finds it in place.
    m_Reminder->MoveIn();
    ShowSurfaceHints(true);
    SetLockArea(true);
}

void ARUIController::OnARDeactivation()
{
    HideAllARUI();
    ShowSurfaceHints(false);
    // Below it lies the board.
    SetLockArea(false);
    m_ARTreasureHuntProgressionUI->Deactivate();
    m_Invitation->Show();
}

void ARUIController::ShowAllARInLockedModeUI()
{
    ShowLockedPanels();
    m_Reminder->Show();
}

// Used both to show the panels and to bring them back after they vanished. It starts the waiting
// time anew, so they stay for a full period.
void ARUIController::ShowLockedPanels()
{
    m_IsUIVanished = false;
    m_VanishButtonsTimer.Restart();
    m_ARReturnUIPanel->Show();
    m_ARLockUIPanel->Show();
    ShowSizes(true);
    m_ARPictureUIPanel->Show();
    m_Reminder->MoveIn();
}

void ARUIController::HideLockedPanels()
{
    m_IsUIVanished = false;
    // A timer left running would call VanishUI() later and mark panels as vanished that were
    // hidden on purpose; the next touch would then bring them all back.
    m_VanishButtonsTimer.Stop();
    m_ARLockUIPanel->Hide();
    ShowSizes(false);
    m_ARPictureUIPanel->Hide();
}

void ARUIController::OnPayoffStart()
{
    m_ARReturnUIPanel->Hide();
    HideLockedPanels();
    m_Reminder->Hide();
}

// Slider and pinch go together here. Activate() can reach a pinch control that is already active,
// since VanishUI() hides only the slider.
void ARUIController::ShowSizes(bool areShown)
{
    m_UIARZoomScroller->Toggle(areShown);
    areShown ? m_ARZoomPinchController->Activate() : m_ARZoomPinchController->Deactivate();
}

void ARUIController::ShowSurfaceHints(bool areShown)
{
    for (const Ref<UIPanel>& panel : m_ARCorePanels)
        panel->Toggle(areShown);
}

void ARUIController::ShowSign(bool isShown) { m_LockImpossibleSprite->SetActive(isShown); }

void ARUIController::ShowSpinner(bool isShown)
{
    // Stopped first in either case: a second call with true would otherwise leave two endless
    // turnings on the same sprite.
    m_InitializationTween.Kill();
    m_InitializingSpriteTransform->SetActive(isShown);
    if (isShown)
        m_InitializationTween = TurnBy(m_InitializingSpriteTransform, {0, 0, -360}, SPINNER_TURN_SECONDS).Ease(eEase::LINEAR).Forever();
}

// Hides the panels but leaves pinching active, so the layout can still be resized with a clear
// view. The flag tells OnScreenTouch() that there is something to bring back.
void ARUIController::VanishUI()
{
    m_IsUIVanished = true;
    m_ARReturnUIPanel->Hide();
    m_ARLockUIPanel->Hide();
    m_UIARZoomScroller->Hide();
    m_ARPictureUIPanel->Hide();
    m_Reminder->MoveOut();
}

void ARUIController::OnScreenTouch()
{
    if (m_IsUIVanished)
        ShowLockedPanels();
    // Each touch starts the wait again, even while the panels are visible, so they don't vanish
    // under a busy finger.
    m_VanishButtonsTimer.Restart();
}

// The way in

void ARUIController::ShowTreasureIconPanel()
{
    // Inside the room the invitation is hidden, and a chest must not bring it back there.
    if (!m_ARController->IsActive())
        m_Invitation->ShowTreasure();
}

void ARUIController::OnActivationButton()
{
    // Without the game's controls, or while the camera is flying, the press is dropped and not
    // remembered; the child has to press again.
    if (!ToolProvider::GetGameUIController() || PlayState::Now().m_IsCameraFlying)
        return;
    if (HasCameraPermissions())
        ShowARSecurityWarning();
    else
        PermissionsAgeGateBuilder(Bind(this, &ARUIController::RequestCamera), {}, Permissions::eMediaType::CAMERA).TryGetPermissions();
}

void ARUIController::RequestCamera()
{
    // The answer comes back by name, to this object's method, and not through a bound function as
    // elsewhere here.
    Permissions::RequestPermission(Permissions::eMediaType::CAMERA, Owner()->Name(), "OnCameraPermissionsComplete");
}

// The status is asked again instead of being handed in. Without permission the way in ends with a
// message, and the next press starts from the beginning.
void ARUIController::OnCameraPermissionsComplete()
{
    if (HasCameraPermissions())
        ShowARSecurityWarning();
    else
        ShowCameraPermissionsRequiredPopup();
}

void ARUIController::ShowARSecurityWarning()
{
    const Ref<SaveManager> saves = SaveManager::Instance();
    const bool isAlwaysShown = ConfigurationManager::Instance()->GetBoolValue(GameConstants::ALWAYS_SHOW_AR_SECURITY_WARNING, false);
    // Three cases: seen before and not forced, it goes straight in; never seen, the warning comes
    // first; forced by the configuration, it comes every time. Missing values count as false, so a
    // new player gets the warning.
    if (!isAlwaysShown && saves->Load(GameConstants::HAS_SEEN_AR_SECURITY_WARNING, false))
        return m_ARController->OnARActivationButtonFired();
    // Saved when the warning is shown, not when it is read: if the app is closed with the box
    // still open, it counts as seen.
    saves->Save(GameConstants::HAS_SEEN_AR_SECURITY_WARNING, true);
    GenericFunctions::ShowMessageBox(AR_WARNING_TITLE_KEY, AR_WARNING_MESSAGE_KEY, true, true, Bind(this, &ARUIController::OnWarningRead));
}

void ARUIController::OnWarningRead() { StartStoppableRoutine(this, EnterWhenDialogIsClosed()); }

// The game's screen takes its ears back first. An engine may have found a gear meanwhile, and what is shown after that would take the
// keys of the room away. The last gear leads on to its prize, and nowhere else.
Routine ARUIController::EnterWhenDialogIsClosed()
{
    // There may be no gears at all; the condition below then leaves them out and waits only for
    // the screen and the flow.
    const Ref<GearController> gears = ToolProvider::GetCurrentBuilderMode()->GetGearController();
    co_yield Until([=] { return IsGameSceneOpen() && !FlowManager::Instance()->IsBusy() && !(gears && gears->IsCollecting()); });
    m_ARController->OnARActivationButtonFired();
}

void ARUIController::OnReturnButton()
{
    AdvertisementHelper::PreloadAdvertisement("ActivityMode");
    // Stopped before leaving, so VanishUI() can't run when the room's panels are already gone.
    m_VanishButtonsTimer.Stop();
    m_ARController->OnARReturnButtonFired();
}

// The layout on its table, and in the hand

void ARUIController::OnLockButton()
{
    const Ref<ARHitController> search = m_ARController->GetARToolsController()->GetARHitController();
    // A second tap that follows too soon is dropped. As the same button locks and unlocks, a
    // double tap would otherwise lay the layout down and lift it again at once.
    if (!m_ARController->IsActive() || m_SecondTapOnLock.IsExpected())
        return;
    m_SecondTapOnLock.Expect();
    // The lying layout is asked about first: IsLockable() still holds the search's last result
    // while locked, so checked the other way round the layout would be locked again instead of
    // lifted.
    if (search->IsLocked())
        OnUnlock();
    else if (search->IsLockable())
        OnLock();
    else
        VOController::PlayVoiceOver("AR_SURFACE_NOT_VALID");
}

bool ARUIController::IsHuntActive() const
{
    return m_ARController->GetARToolsController()->GetTreasureHuntController()->IsTreasureActive();
}

// The lock area shrinks back to the button here, or any tap on the lying layout would lift it
// again. The button's face and the vanishing timer follow in OnLocked(), which the search calls
// from Lock().
void ARUIController::OnLock()
{
    ShowSizes(true);
    m_ARPictureUIPanel->Show();
    SetLockArea(false);
    if (IsHuntActive())
        OnTreasureChestSpawned();
    // A chest that waits hides everything again for its intro.
    m_ARController->OnLockButtonFired();
    PlaySound("QVBX_AR_LayoutDown");
    ShowSurfaceHints(false);
}

void ARUIController::OnTreasureChestSpawned()
{
    // Other lines are cut off first, so the call to find the chest isn't spoken over them.
    VOController::StopAllVoiceOvers();
    VOController::PlayVoiceOver("AR_HUNT_FIND_RANDOM");
    m_Reminder->Show();
}

void ARUIController::OnUnlock()
{
    // This plays on its own audio source instead of through PlaySound(), so the mute setting has
    // to be checked by hand.
    if (const Ref<AudioManager> sounds = AudioManager::Instance(); sounds && !sounds->IsSFXMuted())
        m_LiftAudioSource->PlayOneShot(AudioManager::GetSFXClip("QVBX_AR_LayoutUp"));
    m_ARController->OnUnlockButtonFired();
    ShowSizes(false);
    m_ARPictureUIPanel->Hide();
    SetLockArea(true);
    m_Reminder->Hide();
    m_ARTreasureHuntProgressionUI->Hide();
    // The panels may have vanished while the layout lay there. OnUnlocked() clears m_IsUIVanished
    // without showing anything, so a later touch wouldn't bring the way back; it is shown here.
    if (m_ARReturnUIPanel->IsHidden())
        m_ARReturnUIPanel->Show();
    ShowSurfaceHints(true);
}

void ARUIController::ForceUnlock()
{
    // Nothing may disturb a chest that is being opened.
    if (m_ARController->GetARToolsController()->GetTreasureHuntController()->GetTreasurePayoff()->IsPlayingPayoff())
        return;
    OnUnlock();
    // The search remembers its status from before the lock and reports only changes, so over the
    // same good surface it would stay silent and a vanished lock button would stay hidden. If the
    // surface is gone, the next searching frame reports that and OnLockImpossible() hides the
    // button again.
    OnLockPossible();
}

void ARUIController::OnLockPossible()
{
    ShowSign(false);
    ShowSpinner(false);
    m_ARLockUIPanel->Show();
    m_ARCoreTableUI->StopAnimation();
    m_PlayMat->SetActive(false);
    SetLockFace("GridGeen_Button", "GridGeenPress_Button");
}

void ARUIController::OnLockImpossible()
{
    m_ARLockUIPanel->Hide();
    m_ARCoreTableUI->StartAnimation();
    m_PlayMat->SetActive(Surroundings::NeedsMat());
    // Sign and spinner exclude each other: INITIALIZING gives the spinner, any other reason the
    // sign. NONE gives the sign as well, for example when there is merely too little light.
    const bool isWakingUp =
        m_ARController->GetARToolsController()->GetARHitController()->ARTrackingStateReason() == eARTrackingStateReason::INITIALIZING;
    ShowSign(!isWakingUp);
    ShowSpinner(isWakingUp);
}

void ARUIController::OnLocked()
{
    SetLockFace("Grid_Button", "GridPress_Button");
    m_VanishButtonsTimer.Restart();
}

// Also called from the search's Activate(), on each entry into the room, so it mustn't count on a
// lock having come before.
void ARUIController::OnUnlocked()
{
    SetLockFace("GridGeen_Button", "GridGeenPress_Button");
    m_VanishButtonsTimer.Stop();
    m_IsUIVanished = false;
    m_Reminder->MoveIn();
}

void ARUIController::SetLockArea(bool isWholeScreen)
{
    m_ARLockCollider->SetSize(isWholeScreen ? AR_LOCK_COLLIDER_BIG_SIZE : AR_LOCK_COLLIDER_SMALL_SIZE);
}

void ARUIController::SetLockFace(const char* up, const char* down)
{
    // The disabled face equals the normal one, so the button doesn't change its look when it is
    // switched off.
    m_ARLockButton->m_ButtonUpSpriteName = m_ARLockButton->m_ButtonDisableSpriteName = up;
    m_ARLockButton->m_ButtonDownSpriteName = down;
    m_ARLockButton->SwitchSprite(up);
}

void ARUIController::ResetGridScale() { m_UIARZoomScroller->ResetGridScale(); }

void ARUIController::OnZoomSliderMoved(float ratio)
{
    m_ARController->OnZoomSliderMoved(ratio);
    // Resizing counts as a touch: the slider doesn't vanish while it is being moved.
    m_VanishButtonsTimer.Restart();
}

// Photos, and the chest's hint

void ARUIController::OnPictureButton()
{
    // Another finger may have pressed the way back.
    if (!m_ARController->IsActive())
        return;
    // Has to be read before the next line switches it off; OnPhotoTaken() restores the hunt's
    // display only if it was active.
    m_IsTreasureHuntUIActiveBeforePhoto = m_ARTreasureHuntProgressionUI->IsUIActive();
    m_ARTreasureHuntProgressionUI->Deactivate();
    m_ARPictureButton->SetEnabled(false);
    // The panels would otherwise vanish behind the popup while the photo is looked at.
    m_VanishButtonsTimer.Stop();
    m_ARController->OnPictureButtonFired();
}

// Runs for kept and for dropped photos alike, as both events lead here. Otherwise a dropped photo
// would leave the picture button switched off.
void ARUIController::OnPhotoTaken()
{
    if (m_IsTreasureHuntUIActiveBeforePhoto)
        m_ARTreasureHuntProgressionUI->Activate();
    m_ARPictureButton->SetEnabled(true);
    // The app may have been left meanwhile, and the layout lifted.
    if (m_ARController->GetARToolsController()->GetARHitController()->IsLocked())
        m_VanishButtonsTimer.Restart();
}

void ARUIController::OnReminderButton()
{
    const Ref<Treasure> chest = m_ARController->GetARToolsController()->GetTreasureHuntController()->RandomActivatedChest();
    // Without an activated chest the reminder gets nullptr, so ShowWhere() has to cope with having
    // no target.
    m_Reminder->ShowWhere(chest ? chest->Owner() : nullptr);
}
}
