#include "audio/AudioManager.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "engine/input/TouchScript.h"
#include "engine/resources/ResourceFolders.h"
#include "engine/video/VideoPlayer.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/layout/GridLoader.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/Global.h"
#include "game/menu/launch/FirstInstallView.h"
#include "game/menu/launch/IntroBuilderShowCaseView.h"
#include "game/stunts/gears/GearSpawner.h"
#include "persistence/saving/SaveManager.h"
#include "tests/engine/render/DrawingTest.h"
#include "ui/flow/FlowManager.h"
#include "ui/loading/ScreenBufferLoadingScreen.h"
#include "window/Sight.h"

#include <thread>

namespace game
{
namespace
{
// However a screen is made, it shows more than its background.
bool ShowsSomething(const Picture& picture)
{
    std::set<std::uint32_t> colours;
    for (const Colour32& pixel : picture.m_Pixels)
        if (colours.insert(std::uint32_t(pixel.r) << 16 | std::uint32_t(pixel.g) << 8 | pixel.b).second && colours.size() > 200)
            return true;
    return false;
}

std::string ShownScreen()
{
    const Ref<LoadingScreen> loading = FlowManager::Instance()->GetLoadingScreen();
    // One that holds a picture stays there, unseen, for the next time.
    if (loading && loading->Owner()->IsActive() && !Cast<ScreenBufferLoadingScreen>(loading))
        return "LOADING";
    const Ref<View> view = FlowManager::Instance()->CurrentView();
    return view ? view->Key() : "none";
}
}

TEST_F(DrawingTest, AChildWalksThroughTheWholeAppAndBack)
{
    const auto root = ResourceFolders().front().parent_path();
    TouchScript walk(ReadText(root / "tests/app/Walk.txt"));
    walk.m_Find = FindOnScreen;
    std::set<std::string> seen, tunes;
    walk.m_TakePicture = [&](const std::string& name)
    {
        EXPECT_EQ(ShownScreen(), name);
        const std::string tune = AudioManager::Instance()->PlayingMusicClipName();
        tunes.insert(tune.substr(0, tune.find_last_not_of("_0123456789") + 1));
        if (!seen.insert(name).second)
            return;
        Screen::Draw();
        const Picture picture = Screen::Picture()->ToPicture();
        EXPECT_TRUE(ShowsSomething(picture)) << name;
        WriteFile(root / "build/check/screens" / (name + ".png"), EncodePng(picture));
    };

    ReplaceResource("Configs/AgeGate.json", R"({"DefaultAgeGateChallengeType": "ACCESS_CODE"})");
    const Ref<SaveManager> saves = SaveManager::Instance();
    saves->Save(GameConstants::FTUX_COMPLETED_KEY, true);
    saves->Save(IntroBuilderShowCaseView::SKIP_SAVE_KEY, true);
    for (const std::string& id : Global::Blueprints::BlueprintIds())
        saves->Save(id + FirstInstallView::BLUEPRINT_SCREENSHOT_SAVED, id != "SPOOKY_FOREST_Blueprint2");
    WriteFile(DataFolder() / "4711.json", ReadText(root / "resources/Configs/ShowcaseMaps/IphoneMode/Showcase1.json"));
    GridLoader::SaveBuilderModeIds({"4711"});
    Screen::SetFramesPerPicture(1 << 20);
    m_World->Launch(m_World->ScenePath(0));
    std::int64_t picture = -1;
    while (!walk.IsOver())
    {
        // The film of the start is decoded in real time, whatever the clock of the test says. The walk waits for each of its pictures.
        std::int64_t now = picture;
        for (const Ref<VideoPlayer>& film : FindAll<VideoPlayer>())
            now = film->Frame();
        if (ShownScreen() == "VIDEO_PLAYER" && now == std::exchange(picture, now))
            std::this_thread::sleep_for(std::chrono::milliseconds(20));
        else
            walk.Play(0.05);
        Run(1);
        // While an engine catches a gear, the keys are hidden.
        if (const Ref<BuilderMode> layout = ToolProvider::GetCurrentBuilderMode())
            layout->GetGearSpawner()->StopAllGearTimer();
    }
    EXPECT_EQ(seen.size(), 10u);
    // Before the menu there is none.
    EXPECT_EQ(tunes, (std::set<std::string>{"", "RT_Driver_Mode", "RT_Main_Menu"}));
}
}
