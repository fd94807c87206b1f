/*
 * Builds each blueprint that has no picture yet, photographs it, and marks it as done. Opening the
 * view checks the disk space first: with too little, only a warning is shown, and regaining the
 * focus leads on to the next screen. Otherwise a routine goes through the blueprints one by one,
 * so that only one of its layouts stands at a time, and fades to white at the end. The saved marks
 * are what lets an interrupted run go on where it stopped.
 */
#include "game/menu/launch/FirstInstallView.h"

#include "core/extensions/SceneObjectExtensions.h"
#include "core/files/ImageManager.h"
#include "core/time/StoppableRoutine.h"
#include "device/Utils.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "game/builder/BuilderMode.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/Global.h"
#include "game/menu/launch/LoadingBar.h"
#include "persistence/saving/SaveManager.h"
#include "ui/flow/FlowManager.h"
#include "ui/loading/AutoLoader.h"
#include "ui/widgets/sprites/LocalizedAppTitle.h"

namespace game
{
ENGINE_FIELDS(FirstInstallView, m_BuildeModeAnchor, m_TitleAnchor, m_BuilderModeIpadCamera, m_BuilderModeIPhoneCamera, m_WhiteRenderer,
              m_LoadingBar)

namespace
{
constexpr std::int64_t MINIMUM_DISK_SPACE_MB = 25;
}

bool FirstInstallView::IsPictureTaken(const std::string& blueprintId)
{
    // The false is the answer for a blueprint that has no mark yet.
    return SaveManager::Instance()->Load(blueprintId + BLUEPRINT_SCREENSHOT_SAVED, false);
}

std::filesystem::path FirstInstallView::GetSavePath() { return DataFolder() / Global::Blueprints::BLUEPRINT_SCREENSHOT_SAVE_PATH; }
// The limit is 25 * 1024 * 1024 = 26214400 bytes, and exactly that much is not enough.
bool FirstInstallView::HasSufficientDiskSpace() { return Utils::GetAvailableFreeSpace() > MINIMUM_DISK_SPACE_MB * 1024 * 1024; }

int FirstInstallView::GetImageSize(LODManager::eDeviceStrength strength)
{
    using enum LODManager::eDeviceStrength;
    return strength == HIGH_END ? 1024 : strength == MID_END ? 512 : 256;
}

// Not sooner: whatever is shown over a screen that is not open yet never gives it back its focus.
void FirstInstallView::OnViewOpened()
{
    Super::OnViewOpened();
    if (!HasSufficientDiskSpace())
        return GenericFunctions::ShowMessageBox("MEMORY_WARNING_TITLE", "MEMORY_WARNING_MESSAGE", true);
    m_WhiteRenderer->Go(1.5f);
    Instantiate(Load<LocalizedAppTitle>(LocalizedAppTitle::GetTitleTemplateLocation()), m_TitleAnchor)->Show();
    Start(TakeBlueprintPictures());
}

void FirstInstallView::OnFocusGain()
{
    Super::OnFocusGain();
    FadeInWhiteScreen();
}

// The pictures

Routine FirstInstallView::TakeBlueprintPictures()
{
    // Whatever is loaded later would be missing in the picture.
    AutoLoader::SetCanAutoLoadAsync(false);
    const std::vector<std::string>& ids = Global::Blueprints::BlueprintIds();
    for (std::size_t i = 0; i < ids.size(); ++i)
    {
        // Skipped ones don't move the bar. With four blueprints of which two are done, its first
        // step is to 3/4.
        if (IsPictureTaken(ids[i]))
            continue;
        const Ref<BuilderMode> layout = BuildLayout(ids[i]);
        for (int frame = 0; frame < 3; ++frame)
            co_yield WaitIfPaused(true);
        TakePicture(ids[i]);
        co_yield WaitIfPaused(true);
        m_LoadingBar->SetProgress(float(i + 1) / float(ids.size()));
        layout->ClearGrid(false);
        Destroy(layout->Owner());
        co_yield WaitIfPaused(true);
    }
    // Allowed again only after the last picture, since it must stay off for the whole loop and its
    // waits.
    AutoLoader::SetCanAutoLoadAsync(true);
    co_yield WaitIfPaused(true);
    // Goes on even if a picture failed; that one keeps no mark.
    FadeInWhiteScreen();
}

// As it should become, without board and camera.
Ref<BuilderMode> FirstInstallView::BuildLayout(const std::string& blueprintId) const
{
    const Ref<BuilderMode> layout = BuilderMode::GetEmptyBuilderMode();
    layout->Owner()->AttachKeepingLocal(m_BuildeModeAnchor);
    // The layout takes the anchor's place exactly, which puts every blueprint at the same spot
    // before the camera.
    ResetLocalValues(layout->Owner());
    layout->Initialize(blueprintId, true, false);
    layout->LoadGrid(true, true, false);
    layout->ShowBoard(false);
    return layout;
}

void FirstInstallView::TakePicture(const std::string& blueprintId)
{
    const bool isTablet = Global::Device::HasTabletLayout();
    const Ref<Camera> camera = isTablet ? m_BuilderModeIpadCamera : m_BuilderModeIPhoneCamera;
    const int size = GetImageSize(LODManager::Instance()->Level());
    // The picture is square, whichever camera takes it.
    const Held<Texture> picture = ImageManager::RenderToTexture(camera, size, size);
    if (!picture)
        return;
    // One that could not be written is taken again at the next start.
    try
    {
        ImageManager::SaveTextureToDisk(GetSavePath(), blueprintId, picture);
        // The mark is set only after the file is written. A FileError skips this line, so
        // IsPictureTaken stays false and the blueprint comes up again.
        SaveManager::Instance()->Save(blueprintId + BLUEPRINT_SCREENSHOT_SAVED, true);
    }
    catch (const FileError& error)
    {
        LogWarning("The booklet " + blueprintId + " has no picture yet: " + error.what());
    }
}

// Over everything, and on to the next screen.
void FirstInstallView::FadeInWhiteScreen()
{
    const Ref<SceneObject> screen = m_WhiteRenderer->Owner();
    // The shift starts from the present position, so each call moves the screen another 130 along
    // z.
    screen->SetPosition(screen->Position() - Vector3{0, 0, 130});
    // The action waits until the screen has come, so the change of screens happens behind the
    // white.
    m_WhiteRenderer->Come(1.5f, [] { FlowManager::Instance()->TriggerAction("GO_TO_ADVERTISEMENT_WARNING"); });
}
}
