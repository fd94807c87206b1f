// The fullest board that a child can build.
#include "bench/Measure.h"
#include "core/json/JSONFile.h"
#include "engine/data/Files.h"
#include "engine/render/Screen.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/layout/GridLoader.h"
#include "game/catalogue/CollectionData.h"
#include "game/catalogue/tables/TrainData.h"
#include "game/trains/contacts/PhysicsController.h"
#include "game/trains/driving/BasicTrain.h"
#include "game/trains/driving/TrainController.h"
#include "game/trains/driving/TrainCoupler.h"
#include "game/trains/driving/WagonSpawner.h"

namespace game
{
using namespace bench;

namespace
{
constexpr const char* BOARD = "FullBoard";
constexpr int TOYS = 100;

// A packaged layout of 9 × 6 tiles with track for three trains, and toys on every meadow.
void WriteFullBoard()
{
    JSONFile map;
    map.Initialize("Configs/ShowcaseMaps/IpadMode/Showcase2");
    Hashtable& layout = map.Values();
    constexpr const char* KINDS[] = {"Cottage1", "RoundTree", "FerrisWheel", "Carousel", "RockFormation1", "Factory"};
    // Rows of 14 by whole-number division. Toy 20 has column 6 and row 1, so it stands at 3.6 and
    // 0.7, and 20 % 6 = 2 makes it a FerrisWheel. The last, toy 99, is in row 7, at 4.9.
    for (int i = 0; i < TOYS; ++i)
        layout["RoamingIndex" + std::to_string(i)] = Hashtable{{"RoamingObject", KINDS[i % std::size(KINDS)]},
                                                               {"ObjectType", eGridObjectType::TOY},
                                                               {"RoamingObjectPosX", i % 14 * 0.6f},
                                                               {"RoamingObjectPosZ", i / 14 * 0.7f}};
    // Must match the number of entries written above, whose indices run from 0 to 99.
    layout["RoamingIndexCount"] = TOYS;
    map.WriteFile(GridLoader::GetCustomFilePath(BOARD));
}

Ref<BuilderMode> OpenFullBoard()
{
    const Ref<BuilderMode> set = BuilderMode::GetEmptyBuilderMode();
    set->Initialize(BOARD, true, false);
    set->LoadGrid(false, true, false);
    return set;
}
}

MEASURE(FullBoard)
{
    World world;
    // As good as no frame gets a picture, so the figures below are the game's own work without
    // drawing.
    Screen::SetFramesPerPicture(std::numeric_limits<int>::max());
    PhysicsController::SetPhysicsEnabled(true);
    CollectionData::Initialize(false);
    // Before the first open(), which loads the board by this same name.
    WriteFullBoard();
    // Loading goes on over many frames, so the time of this call includes every step until the
    // pieces can be seen.
    const auto open = [&]
    {
        const Ref<BuilderMode> set = OpenFullBoard();
        while (!set->IsVisualLoaded())
            world.Step(0.02);
        return set;
    };
    Ref<BuilderMode> set;
    Report("fullest board loaded, with all templates and models", Time([&] { set = open(); }), "ms");
    // The first board goes, and a frame passes, before the second is loaded. Otherwise the second
    // figure would be taken with two boards in the world.
    DestroyNow(set->Owner());
    world.Step(0.02);
    Report("the same once its pieces are known", Time([&] { set = open(); }), "ms", 100);
    const Ref<TrainController> trains = set->GetTrainController();
    const std::vector<Ref<BasicTrain>> engines = trains->TrainsOnGrid();
    trains->SetTargetSpeed(TrainController::GO_SPEED);
    // Each engine pulls three wagons, which some get from a station on the way.
    constexpr std::size_t CARS = 4 * Global::TrainData::MAX_NUMBER_OF_TRAINS;
    // The engines take turns, one wagon each time. The count is read anew in every round, because
    // wagons from a station fill places, too. With three trains CARS would be 12. At least one
    // engine must be on the grid, as the remainder is taken by their number.
    for (std::size_t i = 0; trains->TrainsOnTrack().size() < CARS; ++i)
    {
        const Ref<BasicTrain> last = engines[i % engines.size()]->GetLastTrain();
        // It appears just where the last car stands, and takes over that car's path before it is
        // coupled to it.
        const Ref<BasicTrain> wagon =
            WagonSpawner::CreateWagon(last->GetBoard(), "CAKE", last->Owner()->Position(), last->Owner()->Angles());
        wagon->InitPosition(last->CurrentTrackPath(), last->Owner()->Position());
        wagon->SetState(eTrainState::DRIVING, false);
        trains->AddTrain(wagon);
        trains->AddTrainOnGrid(wagon);
        last->RearTrainCoupler()->AttachTrain(wagon, true);
        last->UpdateTrainStatus();
        // 50 steps of 0.02 are a second of driving before the cars are counted again.
        for (int frame = 0; frame < 50; ++frame)
            world.Step(0.02);
    }
    // The name gives the real number of cars, which a station may have raised above CARS. The 1001
    // frames are about 20 seconds of driving.
    Report("its frame, with " + std::to_string(trains->TrainsOnTrack().size()) + " cars on their way",
           Median(1001, [&] { return Time([&] { world.Step(0.02); }); }), "ms", 1);
}
}
