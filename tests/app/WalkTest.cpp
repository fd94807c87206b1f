#include "audio/AudioManager.h"
#include "core/touch/TouchManager.h"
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
#include "tests/app/Eyes.h"
#include "tests/engine/render/DrawingTest.h"
#include "ui/flow/FlowManager.h"
#include "ui/loading/ScreenBufferLoadingScreen.h"
#include "window/Sight.h"

#include <thread>

namespace game
{
namespace
{
// In frames. So long a new screen is looked at.
constexpr int CHANGE = 12;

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

using WalkTest = DrawingTest;

TEST_F(WalkTest, AChildWalksThroughTheWholeAppAndBack)
{
    const auto root = ResourceFolders().front().parent_path();
    TouchScript walk(ReadText(root / "tests/app/Walk.txt"));
    walk.m_Find = FindOnScreen;
    walk.m_Resize = [](int width, int height) { Screen::SetShape(float(width) / float(height)); };
    std::set<std::string> seen, tunes;
    walk.m_TakePicture = [&](const std::string& name)
    {
        EXPECT_EQ(ShownScreen(), name);
        const std::string tune = AudioManager::Instance()->PlayingMusicClipName();
        tunes.insert(tune.substr(0, tune.find_last_not_of("_0123456789") + 1));
        if (!seen.insert(name).second)
            return;
        Screen::SetPictureSize(Screen::Width(), Screen::HEIGHT);
        Screen::Draw();
        const Picture picture = Screen::Picture()->ToPicture();
        EXPECT_TRUE(ShowsSomething(picture)) << name;
        WriteFile(root / "build/check/screens" / (name + ".png"), EncodePng(picture));
    };

    ReplaceResource("Configs/AgeGate.json", R"({"DefaultAgeGateChallengeType": "ACCESS_CODE"})");
    const Ref<SaveManager> saves = SaveManager::Instance();
    saves->Save(GameConstants::FTUX_COMPLETED_KEY, true);
    saves->Save(IntroBuilderShowCaseView::SKIP_SAVE_KEY, true);
    WriteFile(DataFolder() / "4711.json", ReadText(root / "resources/Configs/ShowcaseMaps/IphoneMode/Showcase1.json"));
    GridLoader::SaveBuilderModeIds({"4711"});
    Screen::SetFramesPerPicture(1 << 20);
    m_World->Launch(m_World->ScenePath(0));
    std::int64_t picture = -1;
    Eyes eyes;
    int change = 0;
    for (double time = 0; !walk.IsOver();)
    {
        // What this screen does goes by frames, and would seem slower than it is.
        const bool isTakingPictures = ShownScreen() == "FIRST_INSTALL";
        const float frame = isTakingPictures ? 1 / 60.0f : 0.05f;
        // The walk waits for whatever is loaded. The film of the start is decoded in real time, whatever the clock of the test says: each
        // of its pictures is waited for.
        const bool isBusy = FlowManager::IsInstanceNull() || FlowManager::Instance()->IsBusy();
        bool isSamePicture = false;
        for (const Ref<VideoPlayer>& film : FindAll<VideoPlayer>())
            isSamePicture = (isBusy || ShownScreen() == "VIDEO_PLAYER") && film->Frame() == std::exchange(picture, film->Frame());
        if (isSamePicture)
            std::this_thread::sleep_for(std::chrono::milliseconds(20));
        else if (!isBusy)
            walk.Play(frame);
        Run(1, frame);
        time += frame;
        // Touches rest while one screen becomes another.
        change = TouchManager::IsHandlingTouches() && !isTakingPictures ? change - 1 : CHANGE;
        if (change > 0 && !isSamePicture)
            eyes.Look(time, ShownScreen());
        // While an engine catches a gear, the keys are hidden.
        if (const Ref<BuilderMode> layout = ToolProvider::GetCurrentBuilderMode())
            layout->GetGearSpawner()->StopAllGearTimer();
    }
    EXPECT_EQ(eyes.Complaints(), std::set<std::string>());
    Screen::SetShape(1280.0f / 720);
    Screen::SetPictureSize(1280, 720);
    EXPECT_GE(seen.size(), 10u);
    // Before the menu there is none.
    EXPECT_EQ(tunes, (std::set<std::string>{"", "RT_Driver_Mode", "RT_Main_Menu"}));
}
}
