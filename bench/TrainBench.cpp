// What trains cost that drive round a layout: the difference that they make to its frame.
#include "bench/Measure.h"
#include "engine/render/Screen.h"
#include "game/builder/BuilderMode.h"
#include "game/catalogue/CollectionData.h"
#include "game/catalogue/Global.h"
#include "game/grid/board/GridHandler.h"
#include "game/trains/contacts/PhysicsController.h"
#include "game/trains/driving/BasicTrain.h"
#include "game/trains/driving/GridObjectVehicle.h"
#include "game/trains/driving/TrainController.h"
#include "game/trains/driving/TrainCoupler.h"
#include "game/trains/driving/WagonSpawner.h"

namespace game
{
using namespace bench;

// Finds the cost of trains by subtraction: it times a layout with its engines and added wagons
// under way, removes them all and times the same layout again. The layout must be loaded before
// its train controller has engines to give, and the wagons must be coupled before the trains are
// set going.
MEASURE(Trains)
{
    World world;
    // Puts off pictures as far as an int can count, so that drawing does not cover the small
    // difference.
    Screen::SetFramesPerPicture(std::numeric_limits<int>::max());
    // The larger boards have three engines.
    Screen::SetShape(4.0f / 3);
    PhysicsController::SetPhysicsEnabled(true);
    CollectionData::Initialize(false);
    const Ref<BuilderMode> set = BuilderMode::GetEmptyBuilderMode();
    set->Initialize("Showcase2", false, true);
    set->LoadGrid(false, true, false);
    const auto frame = [&]
    {
        const auto step = [&] { world.Step(1 / 60.0); };
        return Median(1501, [&] { return Time(step); });
    };

    const Ref<TrainController> trains = set->GetTrainController();
    // The loop walks a copy, since wagons that join the track may change the list itself.
    for (const Ref<BasicTrain>& engine : std::vector(trains->TrainsOnTrack()))
        for (const char* const id : {"CAKE", "GOLD_INGOTS", "ICE_CREAM"})
        {
            // Asked anew for each wagon, so that each couples behind the one before and not to the
            // engine.
            const Ref<BasicTrain> last = engine->GetLastTrain();
            const Ref<BasicTrain> wagon =
                WagonSpawner::CreateWagon(last->GetBoard(), id, last->Owner()->Position(), last->Owner()->Angles());
            wagon->GetGridObject()->LoadToGrid(false, true);
            last->RearTrainCoupler()->AttachTrain(wagon, true);
            engine->UpdateTrainStatus();
        }
    trains->SetTargetSpeed(TrainController::GO_SPEED);
    const double full = frame();
    const std::vector<Ref<BasicTrain>> cars = trains->TrainsOnTrack();
    for (const Ref<BasicTrain>& car : cars)
        car->GetGridObject()->DestroyGridObject();
    // This result is dropped: the 1,501 frames let the effects of the removal pass before the
    // empty layout is timed.
    frame();
    Report("frame of " + std::to_string(cars.size()) + " cars on their way", full - frame(), "ms", 0.3);
}
}
