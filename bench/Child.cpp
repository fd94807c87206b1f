/*
 * Sets up a saved game, launches it and plays it with scripted touches, frame by frame. The
 * constructor writes the layouts and settings first and launches last, since the game starts from
 * what is saved. After that Go feeds the script and lets Step run and time the frames, until the
 * script is over and the wanted screen stands.
 */
#include "bench/Child.h"

#include "bench/Measure.h"
#include "bench/Memory.h"
#include "core/json/JSONFile.h"
#include "engine/input/TouchScript.h"
#include "game/builder/layout/GridLoader.h"
#include "game/catalogue/GameConstants.h"
#include "persistence/saving/SaveManager.h"
#include "persistence/saving/UserPreferences.h"
#include "ui/flow/FlowManager.h"
#include "window/Sight.h"

#include <thread>

namespace game
{
using namespace bench;

namespace
{
// With three engines on their way.
void WriteLayout(std::string_view showcase, const std::string& id)
{
    JSONFile layout;
    layout.Initialize("Configs/ShowcaseMaps/IphoneMode/" + std::string(showcase));
    layout.Values()["TrainIndex2"] = Hashtable{{"TrainObjectType", "WendleClassic"},
                                               {"TrainId", "WENDLE_CLASSIC"},
                                               {"ObjectType", eGridObjectType::TRAIN},
                                               {"TrainPosY", 0.1f},
                                               {"TrainPosZ", 2},
                                               {"TrainRotationY", 180}};
    // Goes with the index 2 above: the indices count from 0.
    layout.Values()["TrainCount"] = 3;
    layout.WriteFile(GridLoader::GetCustomFilePath(id));
}

// False as well before there is a FlowManager, and while the flow is busy, even if the view
// already has the right key.
bool IsAt(std::string_view screen)
{
    const auto flow = FlowManager::IsInstanceNull() ? Ref<FlowManager>() : FlowManager::Instance();
    return flow && !flow->IsBusy() && flow->CurrentView() && flow->CurrentView()->Key() == screen;
}
}

Child::Child(World& world, std::string_view showcase, int layouts) : m_World(world)
{
    SaveManager::Instance()->Save(GameConstants::FTUX_COMPLETED_KEY, true);
    SaveManager::Instance()->Save(GameConstants::HAS_SEEN_AR_SECURITY_WARNING, true);
    // Or the first start would measure the device.
    UserPreferences::Save(GameConstants::ANDROID_QUALITY_KEY, 1);
    // The ids start at 101: five layouts are "101" to "105".
    std::vector<std::string> ids;
    for (int i = 1; i <= layouts; ++i)
        WriteLayout(showcase, ids.emplace_back(std::to_string(100 + i)));
    GridLoader::SaveBuilderModeIds(ids);
    FlowManager::SetFirstScreen("MAIN_MENU");
    world.Launch(world.ScenePath(0));
}

double Child::Go(std::string_view hands, std::string_view screen)
{
    TouchScript script(hands);
    script.m_Find = FindOnScreen;
    double longest = 0;
    // Both must hold, as a script can end before its screen has come. 1200 frames are 20 seconds
    // of the game, after which even an unfinished script is given up.
    for (int frame = 0; frame < 1200 && (!script.IsOver() || !IsAt(screen)); ++frame)
    {
        script.Play(FRAME);
        longest = std::max(longest, Step());
    }
    // 1 against a limit of 0.5 always counts as over, so the whole run is marked as failed, though
    // the play goes on.
    if (!IsAt(screen))
        Report("but the child never comes to " + std::string(screen), 1, "", 0.5);
    return longest;
}

double Child::Step()
{
    // The game still advances by a full FRAME; just the wait shrinks. In a hurry of 8 a frame gets
    // about 2.1 ms instead of 16.7. A frame that takes longer is followed at once by the next.
    const auto next = std::chrono::steady_clock::now() + std::chrono::duration<double>(FRAME / m_Hurry);
    const double start = TimeWithWaiting();
    m_World.Step(FRAME);
    // Taken before the sleep, which is no work of the frame.
    const double time = TimeWithWaiting() - start;
    std::this_thread::sleep_until(next);
    return time;
}
}
