// The tables of a child that has built all it can.
#include "ads/AdvertisementHelper.h"
#include "bench/Measure.h"
#include "core/extensions/EnumExtensions.h"
#include "core/touch/TouchManager.h"
#include "engine/data/Files.h"
#include "engine/input/Input.h"
#include "engine/net/Network.h"
#include "engine/render/Painter.h"
#include "engine/render/Screen.h"
#include "engine/resources/ResourceFolders.h"
#include "game/builder/layout/GridLoader.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "game/menu/carousel/BuilderModeTrayController.h"
#include "game/menu/view/MainMenuView.h"
#include "modules/ModuleInitializer.h"
#include "news/button/PemboNetworkHubButtonManager.h"
#include "persistence/dataserver/DataServerClient.h"
#include "persistence/dataserver/DataServerClientSettings.h"
#include "persistence/saving/SaveManager.h"
#include "ui/flow/FlowManager.h"
#include "window/Window.h"

namespace game
{
using namespace bench;

MEASURE(MainMenu)
{
    World world;
    Window window({.m_Width = 1280, .m_Height = 720, .m_IsOffscreen = true});
    // One picture in about a million frames, so the steps timed below do not draw.
    Screen::SetFramesPerPicture(1 << 20);
    TouchManager::PrewarmInstance();
    SaveManager::Instance()->Save(GameConstants::FTUX_COMPLETED_KEY, true);
    const std::vector<std::string> ids{"101", "102", "103", "104", "105"};
    const std::string full = ReadText(ResourceFolders().front() / "Configs/ShowcaseMaps/IphoneMode/Showcase1.json");
    // All five tables get the same full layout. The files are there before their ids are saved.
    for (const std::string& id : ids)
        WriteFile(GridLoader::GetCustomFilePath(id), full);
    GridLoader::SaveBuilderModeIds(ids);
    for (const std::string& booklet : Global::Blueprints::BlueprintIds())
        for (const auto& item : Global::Blueprints::BlueprintsRequirements(booklet))
            GenericFunctions::SaveUnlockedItem(EnumToAssetName(item));
    // After the loop above, so that it finds the unlocked items saved.
    WinnableObjectManager::Instance()->LoadWinnableItems();

    // Gives null while another view stands, which the check below relies on.
    const auto menu = [] { return Cast<MainMenuView>(FlowManager::Instance()->CurrentView()); };
    const auto step = [&] { return Time([&] { world.Step(1 / 60.0); }); };
    FlowManager::Instance()->Launch("XML/Flow", "MAIN_MENU");
    // Ten seconds of the game for the menu to open and come to rest.
    for (int i = 0; i < 600; ++i)
        step();
    // Without the menu all later figures would measure something else, so the rest is left out.
    if (!menu())
        return Report("but it does not open", 1, "", 0.5);
    Report("a frame of the main menu at rest, not drawn", Median(101, step), "ms", 0.2);
    // Now every frame has its picture. The first step draws one, and its count is taken and
    // dropped. What is counted after the second step therefore belongs to a single picture.
    Screen::SetFramesPerPicture(1);
    step();
    Painter::TakeTriangles();
    step();
    Report("triangles in its picture, shadows included", double(Painter::TakeTriangles()), "", 700000);
    // Back to frames without pictures, to compare with the first figure.
    Screen::SetFramesPerPicture(1 << 20);

    // The maker's other games: the button in the corner, and the drawer, which waits unseen.
    Network::SetConnection(eNetwork::LOCAL);
    DataServerClient::Instance()->Initialize(*DataServerClientSettings::Get(), "", DataServerClient::eDataServerCallbackMode::Additive);
    step();
    for (const char* const module : {"PemboNetwork", "CrossPromo", "PemboNetworkHub", "PemboNetworkCrossPromotion"})
        Load<ModuleInitializer>("Initialization/Modules/" + std::string(module))->Initialize();
    // As packaged there is none. The package answers within a second, and then an owner says more.
    for (int i = 0; i < 120; ++i)
        step();
    AdvertisementHelper::Configuration()->LoadFromJsonString(R"({"Enabled": true, "ListOfAdServices": ["PEMBONETWORKHUB"]})");
    PemboNetworkHubButtonManager::Instance()->ShowHubButton("MainMenu", {});
    // Fifteen seconds for the button to appear and settle.
    for (int i = 0; i < 900; ++i)
        step();
    // Marks the run as failed but goes on, since the tables can be swiped without the button.
    if (!PemboNetworkHubButtonManager::Instance()->IsPemboNetworkHubButtonVisible())
        Report("but there is no button to other games", 1, "", 0.5);
    Report("the same with the button to other games", Median(101, step), "ms", 0.2);

    const Vector2 middle = Vector2{float(Screen::Width()), float(Screen::HEIGHT)} / 2;
    double sum = 0, longest = 0;
    int frames = 0;
    // Four swipes of 90 frames, 1.5 seconds each. The finger moves 40 to the left per frame for 12
    // frames, 480 in all, and is lifted in the 13th. The remaining frames show the tables running
    // on and coming to rest.
    for (int swipe = 0; swipe < 4; ++swipe)
    {
        Input::PressFinger(0, middle);
        for (int i = 1; i <= 90; ++i)
        {
            if (i <= 12)
                Input::MoveFinger(0, middle - Vector2{40.0f * float(i), 0});
            if (i == 13)
                Input::LiftFinger(0);
            // The touch is given before the step, so the frame that is timed already answers to
            // it.
            const double time = step();
            sum += time;
            longest = std::max(longest, time);
            ++frames;
        }
    }
    // The mean, not the median: quick frames at rest and slow ones in motion both belong to a
    // swipe, and a median would hide the slow ones. The longest is shown without a limit, as one
    // busy moment of the machine can spoil it.
    Report("a frame in which the tables pass", sum / frames, "ms", 1);
    Report("the longest of them", longest, "ms");
}
}
