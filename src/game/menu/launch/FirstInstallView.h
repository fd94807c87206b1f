#pragma once

#include "device/LODManager.h"
#include "engine/render/Camera.h"
#include "ui/flow/View.h"
#include "ui/widgets/layout/WhiteScreen.h"

namespace game
{
class BuilderMode;
class LoadingBar;

// After the first start: builds the little world of each booklet once and takes a picture of it for the cover. What is interrupted
// goes on at the next start.
class FirstInstallView : public View
{
    ENGINE_CLASS(FirstInstallView, View)

public:
    // Behind the id of a blueprint: whether it has its picture.
    static constexpr const char* BLUEPRINT_SCREENSHOT_SAVED = "_BlueprintScreenshotSaved";

    static bool IsPictureTaken(const std::string& blueprintId);
    // Where the pictures lie, each under the id of its blueprint.
    static std::filesystem::path GetSavePath();
    // Pictures take some room.
    static bool HasSufficientDiskSpace();
    // Pixels along an edge of a picture.
    static int GetImageSize(LODManager::eDeviceStrength strength);

protected:
    void OnViewOpened() override;
    // The warning has been read.
    void OnFocusGain() override;

private:
    Routine TakeBlueprintPictures();
    Ref<BuilderMode> BuildLayout(const std::string& blueprintId) const;
    void TakePicture(const std::string& blueprintId);
    void FadeInWhiteScreen();

    // Carries the layout that is pictured, and the title.
    Ref<SceneObject> m_BuildeModeAnchor, m_TitleAnchor;
    Ref<Camera> m_BuilderModeIpadCamera, m_BuilderModeIPhoneCamera;
    Ref<WhiteScreen> m_WhiteRenderer;
    Ref<LoadingBar> m_LoadingBar;
};
}
