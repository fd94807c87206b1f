/*
 * Turns the main menu into a photo studio: a table is brought to the middle, rendered by
 * m_SnapShotCamera and saved as an image under the table's id. One button takes the current table,
 * the other starts a routine that goes through the showcases and ends with the empty table. While
 * that routine runs, m_IsCapturing hides both buttons and stops a second run, and the touch
 * blocker is active.
 */
#include "game/menu/view/MapScreenShotTakerView.h"

#include "core/files/ImageManager.h"
#include "core/log/DisplayDebugButtons.h"
#include "core/touch/TouchBlocker.h"
#include "engine/data/DataFolder.h"
#include "engine/render/Renderer.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/Global.h"
#include "game/grid/board/Grid.h"
#include "game/menu/carousel/BuilderModeTrayController.h"
#include "game/menu/view/MainMenuUIController.h"
#include "persistence/saving/SaveManager.h"

namespace game
{
ENGINE_FIELDS(MapScreenShotTakerView, m_SnapShotCamera, m_TouchBlocker, m_TakePictureButton, m_TakeAllPicturesButton, m_ImageWidth,
              m_ImageHeight)

const char* MapScreenShotTakerView::TexturePath() { return Global::Device::HasTabletLayout() ? TEXTURE_PATH_IPAD : TEXTURE_PATH_IPHONE; }

void MapScreenShotTakerView::OnCreate()
{
    Super::OnCreate();
    // Or it would lead into the tutorial.
    SaveManager::Instance()->Save(GameConstants::FTUX_COMPLETED_KEY, true);
    m_TakePictureButton->Clicked.Add(this, &MapScreenShotTakerView::TakePicture);
    m_TakeAllPicturesButton->Clicked.Add(this, &MapScreenShotTakerView::TakeAllPictures);
}

void MapScreenShotTakerView::OnStart()
{
    Super::OnStart();
    Owner()->GetBelow<MainMenuUIController>(true)->Owner()->SetActive(false);
    m_TouchBlocker->Owner()->SetActive(false);
    // Light and shade come from the game that shows the pictures.
    for (const Ref<Grid>& grid : World::Current().FindAll<Grid>())
        grid->GridVisual()->OwnMaterial()->SetShader("Unlit/Texture");
}

void MapScreenShotTakerView::OnFrame()
{
    Super::OnFrame();
    // Decided anew in each frame, so the buttons go when a run begins and come back after it,
    // provided that debug buttons are shown.
    for (const Ref<Button>& button : {m_TakePictureButton, m_TakeAllPicturesButton})
        button->Owner()->SetActive(DisplayDebugButtons::DisplayDebugButton() && !m_IsCapturing);
}

void MapScreenShotTakerView::TakePicture()
{
    const Held<Texture> picture = ImageManager::RenderToTexture(m_SnapShotCamera, m_ImageWidth, m_ImageHeight);
    // The name comes from the table selected at this moment, so the right one must have been
    // snapped to before.
    ImageManager::SaveTextureToDisk(DataFolder() / TexturePath(), GetBuilderModeTrayController()->SelectedItemId() + TEXTURE_NAME_SUFFIX,
                                    picture);
}

void MapScreenShotTakerView::TakeAllPictures()
{
    if (!std::exchange(m_IsCapturing, true))
        Start(Capture());
}

Routine MapScreenShotTakerView::Capture()
{
    m_TouchBlocker->Owner()->SetActive(true);
    for (const std::string_view id : Global::BuilderModeSaveData::SHOWCASE_BUILDER_MODE_IDS)
        co_yield Start(CaptureTable(std::string(id)));
    co_yield Start(CaptureTable(GameConstants::EMPTY_BUILDER_ID));
    m_TouchBlocker->Owner()->SetActive(false);
    m_IsCapturing = false;
}

// The id is taken by value because the routine keeps its own copy across the waits, where a
// reference could dangle.
Routine MapScreenShotTakerView::CaptureTable(std::string id)
{
    GetBuilderModeTrayController()->SnapToItem(id);
    // Gives the scroll a second to come to rest. With the second after the picture, five tables
    // take a little over ten seconds.
    co_yield Seconds(1);
    co_yield NextFrame();
    TakePicture();
    co_yield Seconds(1);
    co_yield NextFrame();
}
}
