#pragma once

#include "engine/render/MeshRenderer.h"
#include "engine/render/Texture.h"
#include "engine/tween/Tween.h"
#include "platform/NativeImageManager.h"
#include "ui/flow/View.h"

namespace game
{
class PhotoframeContainer;
class UIButton;

// Shows the picture that the child has taken. It can be kept with the family's pictures, or thrown away.
class PhotoframeView : public View
{
    ENGINE_CLASS(PhotoframeView, View)

public:
    // What opens it gives the picture and a std::function<void(bool)>, which hears once whether the picture was kept.
    static constexpr const char *PHOTO_FRAME_TEXTURE_KEY = "PHOTOFRAME_TEXTURE", *PHOTOFRAME_CALLBACK_KEY = "PHOTOFRAME_CALLBACK";
    using Callback = std::function<void(bool)>;

    void OnViewLoaded(const Parameters& parameters) override;

protected:
    void OnCreate() override;
    void OnDestroy() override;
    // A message about the picture has been read.
    void OnFocusGain() override;

private:
    void OnPhotoframeAccept();
    void OnPhotoframeCancel();
    // True for the first press of all.
    bool TakePress();
    void AnimateIn();
    void AnimateOut();
    void TrySavePhoto();
    static std::string ScreenShotName();
    void OnImageSaveResult(NativeImageManager::eImageSaveResult result);
    void OnPhotosAuthorization(Permissions::eStatusType status);
    void ProcessPhotoSaved(bool isPhotoSaved);
    void OnPhotoframeFinish(bool isPhotoSaved);

    Ref<PhotoframeContainer> m_PhotoframeContainer;
    Ref<UIButton> m_AcceptButton, m_CloseButton;
    // Sets the frame off from what it shows.
    Ref<MeshRenderer> m_Dim;

    Callback m_OnPhotoframeFinished;
    Held<Texture> m_PhotoTexture;
    Tween m_PhotoFrameTweener;
    bool m_ShowingMemoryWarningPopup = false;
};
}
