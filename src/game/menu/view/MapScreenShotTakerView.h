#pragma once

#include "engine/canvas/Button.h"
#include "game/menu/view/MainMenuView.h"

namespace game
{
class TouchBlocker;

// For whoever makes pictures of the game's own layouts: the main menu, with two keys that photograph what stands on its tables. No screen
// leads here but one of a flow file that was written for it.
class MapScreenShotTakerView : public MainMenuView
{
    ENGINE_CLASS(MapScreenShotTakerView, MainMenuView)

public:
    static constexpr const char *TEXTURE_PATH_IPAD = "Resources/Configs/ShowcaseMaps/IpadShowcaseShots/",
                                *TEXTURE_PATH_IPHONE = "Resources/Configs/ShowcaseMaps/IphoneShowcaseShots/",
                                *TEXTURE_NAME_SUFFIX = "_IMG.png";
    // In the data folder. It depends on the shape of the screen.
    static const char* TexturePath();

    // Of the table in the middle, kept under its id.
    void TakePicture();
    // Of each showcase in its turn, and of the empty table.
    void TakeAllPictures();

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;

private:
    Routine Capture();
    Routine CaptureTable(std::string id);

    Ref<Camera> m_SnapShotCamera;
    Ref<TouchBlocker> m_TouchBlocker;
    Ref<Button> m_TakePictureButton, m_TakeAllPicturesButton;
    int m_ImageWidth = 1024, m_ImageHeight = 1024;

    bool m_IsCapturing = false;
};
}
