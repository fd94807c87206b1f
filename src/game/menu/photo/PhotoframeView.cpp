/*
 * Shows a photo in a frame and either has it saved or drops it. Accepting shrinks the frame and,
 * once that animation is over, checks the disk space and hands the picture to NativeImageManager,
 * whose answer arrives in a callback that shows a message and reports the outcome. Cancelling
 * closes the flow and reports false. All these paths end in OnPhotoframeFinish, which empties the
 * opener's callback as it uses it, so the first to get there reports and the others stay silent.
 */
#include "game/menu/photo/PhotoframeView.h"

#include "engine/data/Dates.h"
#include "engine/render/Screen.h"
#include "engine/tween/Motions.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/menu/launch/FirstInstallView.h"
#include "game/menu/photo/PhotoframeContainer.h"
#include "localization/GetLocalizedText.h"
#include "ui/flow/FlowManager.h"
#include "ui/widgets/buttons/UIButton.h"

namespace game
{
ENGINE_FIELDS(PhotoframeView, m_PhotoframeContainer, m_AcceptButton, m_CloseButton, m_Dim)

void PhotoframeView::OnCreate()
{
    Super::OnCreate();
    m_AcceptButton->ButtonFiredResponse.Add(this, &PhotoframeView::OnPhotoframeAccept);
    m_CloseButton->ButtonFiredResponse.Add(this, &PhotoframeView::OnPhotoframeCancel);
    const Ref<NativeImageManager> gallery = NativeImageManager::Instance();
    // Assigned rather than added, so these take the place of what an earlier user of the manager
    // has set.
    gallery->ImageSaveResultCallback = Bind(this, &PhotoframeView::OnImageSaveResult);
    gallery->OnPhotosAuthorization = Bind(this, &PhotoframeView::OnPhotosAuthorization);
}

void PhotoframeView::OnViewLoaded(const Parameters& parameters)
{
    Super::OnViewLoaded(parameters);
    // Both parameters may be missing: without a callback nobody is told, and without a picture the
    // frame is left as it is.
    m_OnPhotoframeFinished = parameters.Get(PHOTOFRAME_CALLBACK_KEY, Callback());
    m_PhotoTexture = parameters.Get(PHOTO_FRAME_TEXTURE_KEY, Ref<Texture>());
    if (m_PhotoTexture)
        m_PhotoframeContainer->SetPhoto(m_PhotoTexture);
    // Has to come before AnimateIn sets the frame's scale to 0, since a child can't keep its size
    // in the world under a parent of scale 0. From here on the buttons grow and shrink with the
    // frame.
    for (const Ref<UIButton>& button : {m_AcceptButton, m_CloseButton})
        button->Owner()->AttachKeepingWorld(m_PhotoframeContainer->Owner());
    AnimateIn();
}

void PhotoframeView::OnDestroy()
{
    // The closing animation calls TrySavePhoto on this object when it completes, so it is stopped
    // before the view goes.
    m_PhotoFrameTweener.Kill();
    // A view that goes without a decision still owes its opener an answer. If one was given, this
    // does nothing.
    OnPhotoframeFinish(false);
    m_PhotoTexture = {};
    Super::OnDestroy();
}

// The frame

void PhotoframeView::AnimateIn()
{
    const Ref<SceneObject> frame = m_PhotoframeContainer->Owner();
    frame->SetLocalScale({});
    m_PhotoFrameTweener = ScaleTo(frame, 1, 1).Ease(eEase::OUT_BOUNCE);
    FadeTo(m_Dim->OwnMaterial(), 0.55f, 0.3f);
}

void PhotoframeView::AnimateOut()
{
    // A press during the opening bounce would otherwise leave two tweens working on the same
    // scale.
    m_PhotoFrameTweener.Kill();
    FadeTo(m_Dim->OwnMaterial(), 0, 0.5f);
    m_PhotoFrameTweener =
        ScaleTo(m_PhotoframeContainer->Owner(), 0, 0.5f).Ease(eEase::OUT_CIRC).OnComplete(this, &PhotoframeView::TrySavePhoto);
}

bool PhotoframeView::TakePress()
{
    // Read before both buttons are hidden. A second press, on whichever button, finds this one
    // inactive and gets false.
    const bool isFirst = m_AcceptButton->IsActive();
    m_AcceptButton->SetActive(false);
    m_CloseButton->SetActive(false);
    return isFirst;
}

void PhotoframeView::OnPhotoframeAccept()
{
    if (!TakePress())
        return;
    // Until the picture is saved there is no way back.
    FlowManager::HoldBackKey("photo", this, [] {});
    AnimateOut();
}

void PhotoframeView::OnPhotoframeCancel()
{
    if (!TakePress())
        return;
    FlowManager::Instance()->TriggerAction(GameConstants::CLOSE_FLOW_ACTION_KEY);
    OnPhotoframeFinish(false);
}

// Keeping the picture

void PhotoframeView::TrySavePhoto()
{
    // Undoes the hold of OnPhotoframeAccept ahead of both branches, so the back key works again
    // however the saving turns out.
    FlowManager::ReleaseBackKey("photo");
    if (FirstInstallView::HasSufficientDiskSpace())
        return NativeImageManager::Instance()->SaveImageToLibrary(m_PhotoTexture, ScreenShotName());
    // Nothing is being saved here, so no result will arrive. The flag leaves the report to
    // OnFocusGain, after the message is closed.
    m_ShowingMemoryWarningPopup = true;
    GenericFunctions::ShowMessageBox("MEMORY_WARNING_TITLE", "MEMORY_WARNING_MESSAGE", true);
}

std::string PhotoframeView::ScreenShotName()
{
    // The time to the second keeps names apart unless two are made within the same second. The
    // pattern has no colons, which some file systems refuse in a name.
    return "screen_" + std::to_string(Screen::Width()) + "x" + std::to_string(Screen::HEIGHT) + "_" +
           DateText(ToLocal(UtcNow()), "yyyy-MM-dd_HH-mm-ss") + ".png";
}

void PhotoframeView::OnImageSaveResult(NativeImageManager::eImageSaveResult result)
{
    ProcessPhotoSaved(result == NativeImageManager::eImageSaveResult::SUCCESS);
}

// Asked in the middle of saving.
void PhotoframeView::OnPhotosAuthorization(Permissions::eStatusType status)
{
    // Saving is asked for again from the beginning, under a new name. Any status other than
    // GRANTED counts as a failed save.
    if (status == Permissions::eStatusType::GRANTED)
        NativeImageManager::Instance()->SaveImageToLibrary(m_PhotoTexture, ScreenShotName());
    else
        ProcessPhotoSaved(false);
}

void PhotoframeView::ProcessPhotoSaved(bool isPhotoSaved)
{
    GenericFunctions::ShowMessageBox(isPhotoSaved ? GetLocalizedText("SAVED_TO_PHOTO_LIBRARY", "Your picture is saved!")
                                                  : GetLocalizedText("PHOTOS_RESTRICTION_TEXT_ANDROID", "The picture could not be saved."),
                                     false, false);
    OnPhotoframeFinish(isPhotoSaved);
}

void PhotoframeView::OnPhotoframeFinish(bool isPhotoSaved)
{
    // Taken out before the call, so a callback that leads back here, for instance by closing the
    // view, finds nothing left to call.
    if (const Callback finished = std::exchange(m_OnPhotoframeFinished, {}))
        finished(isPhotoSaved);
}

void PhotoframeView::OnFocusGain()
{
    Super::OnFocusGain();
    // ProcessPhotoSaved has reported before its message is read, so only the memory warning leaves
    // a report to be made here.
    if (std::exchange(m_ShowingMemoryWarningPopup, false))
        OnPhotoframeFinish(false);
    FlowManager::Instance()->TriggerAction(GameConstants::CLOSE_FLOW_ACTION_KEY);
}
}
