/*
 * Gives tests a board with physics switched on, on which trains can be placed, driven and crashed.
 * CrashReporter stands in for the game's UI controller and listens to the train controller of the
 * open board, so whatever opens a new board must subscribe it again. Track is laid first and cars
 * are loaded onto it afterwards, in the same way as a stored layout. Go then sets the target speed
 * and RunFor lets time pass.
 */
#pragma once

#include "core/json/JSONFile.h"
#include "core/json/PemboJson.h"
#include "engine/data/Files.h"
#include "game/builder/layout/GridLoader.h"
#include "game/catalogue/Global.h"
#include "game/scene/hud/GearPanel.h"
#include "game/track/TrackAnchor.h"
#include "game/track/TrackPiece.h"
#include "game/track/TrackPieceComponent.h"
#include "game/trains/contacts/PhysicsController.h"
#include "game/trains/driving/Engine.h"
#include "game/trains/driving/GridObjectVehicle.h"
#include "game/trains/driving/TrainController.h"
#include "game/trains/driving/TrainCoupler.h"
#include "game/trains/driving/Wagon.h"
#include "tests/game/grid/BoardTest.h"

namespace game
{
// Remembers who has crashed.
class CrashReporter : public GameUIController
{
    ENGINE_CLASS(CrashReporter, GameUIController)

public:
    // Ids are kept in the order of the crashes, and one that is reported twice is in the list
    // twice.
    void OnTrainCrash(Ref<BasicTrain> train) override { m_Crashed.push_back(train->TrainId()); }
    // It has no other controls to hide.
    void TriggerPayoffUI(bool) override {}
    void ShowPanel(Ref<GearPanel> panel) { m_GearPanel = panel; }
    std::vector<std::string> m_Crashed;
};

// Trains on a board, where they meet stunts, stations and each other.
class TrafficTest : public BoardTest
{
protected:
    static constexpr float FRAME = 1 / 30.0f;

    TrafficTest()
    {
        PhysicsController::SetPhysicsEnabled(true);
        m_Hud = Make<CrashReporter>("Crashes");
        ToolProvider::SetGameUIController(m_Hud);
        HearCrashes();
    }
    // The event belongs to the controller of the present board. A new board has a new controller,
    // which knows nothing of the reporter until this is called.
    void HearCrashes() { Trains()->m_OnTrainCrashed.AddOnce(m_Hud, &CrashReporter::OnTrainCrash); }

    void OpenEmptyBoard(GridSize size)
    {
        DestroyNow(m_Set->Owner());
        OpenBoard("42");
        HearCrashes();
        // The size has to be set before the empty grid is loaded, as the grid is made from it.
        m_Set->GetGrid()->SetGridSizeParameters(size);
        m_Set->LoadEmptyGrid();
    }

    // A packaged map, as if the child had built it.
    void OpenMap(const std::string& path)
    {
        JSONFile map;
        map.Initialize(path);
        // The map is written to the file for board 42, the same id that is opened next, so
        // LoadGrid finds it as a custom layout.
        WriteFile(GridLoader::GetCustomFilePath("42"), PemboJson::jsonEncode(map.Values()));
        DestroyNow(m_Set->Owner());
        OpenBoard("42");
        HearCrashes();
        m_Set->LoadGrid(false, true, false);
        Run(1);
    }

    Ref<GridObject> Lay(const std::string& id, Vector3 place)
    {
        const Ref<GridObject> piece = BuilderItemLoader::LoadGridObject(id, CollectionData::GetTemplatePathForItem(id));
        // The piece has to know its board and its place before LoadToGrid puts it on the grid.
        piece->SetBoard(m_Set);
        piece->Owner()->SetPosition(place);
        piece->LoadToGrid(true, false);
        return piece;
    }
    // Straight track from here on, up to a buffer.
    std::vector<Ref<Tile>> LayAway(Vector3 end, Vector3 direction, int length)
    {
        std::vector<Ref<Tile>> tiles;
        for (int i = 0; i < length; ++i)
        {
            // Half a tile beyond the end is the middle of the next one. From an end at x = 2.5
            // going east the points are 3, 4 and 5. The direction must have length one and run
            // along an axis.
            const Ref<Tile> tile = m_Set->GetGridHandler()->GetTileFromWorldPosition(end + direction * (0.5f + float(i)));
            // Laying stops at the edge of the board or at the first tile in use, so fewer tiles
            // than asked for may come back.
            if (!tile || tile->SnappedObject())
                break;
            Lay(std::abs(direction.x) > 0.5f ? "StraightHorizontal" : "StraightVertical", tile->Owner()->Position());
            tiles.push_back(tile);
        }
        Run(1);
        return tiles;
    }

    // Over a piece of track, looking this way. As if it came from a stored layout.
    template <class Car>
    Ref<Car> Put(const std::string& id, Vector3 place, Vector3 forward)
    {
        // The type alone picks the template: whatever isn't an Engine is loaded as a wagon, so the
        // id must suit the type.
        const bool isEngine = std::is_same_v<Car, Engine>;
        const auto vehicle = Cast<GridObjectVehicle>(BuilderItemLoader::LoadGridObject(
            isEngine ? "BaseTrain" : "BaseWagon",
            Global::TrayItemData::TRAY_ITEM_PATHS.at(isEngine ? eGridObjectType::TRAIN : eGridObjectType::WAGON).TemplateFolderPath()));
        vehicle->SetBoard(m_Set);
        vehicle->InitializeTrain(id);
        vehicle->Owner()->SetPosition(place + Vector3{0, 0.1f, 0});
        vehicle->Owner()->SetForward(forward);
        vehicle->LoadToGrid(false, true);
        return Cast<Car>(vehicle->Train());
    }
    Ref<Engine> PutEngine(const std::string& id, Vector3 place, Vector3 forward) { return Put<Engine>(id, place, forward); }
    // An engine that pulls three wagons.
    std::vector<Ref<BasicTrain>> PutTrain(Vector3 place, Vector3 forward)
    {
        std::vector<Ref<BasicTrain>> cars{PutEngine("CHUFFO_CLASSIC", place, forward)};
        for (const char* const wagon : {"GOLD_INGOTS", "ICE_CREAM", "CAKE"})
        {
            const Ref<Wagon> next = Put<Wagon>(wagon, place, forward);
            // All cars are put in the same place. Their order comes from coupling each one to the
            // rear of the last.
            cars.back()->RearTrainCoupler()->AttachTrain(next, true);
            cars.push_back(next);
        }
        // Called on the engine once the whole chain stands.
        cars[0]->UpdateTrainStatus();
        return cars;
    }

    Ref<TrainController> Trains() { return m_Set->GetTrainController(); }
    void Go() { Trains()->SetTargetSpeedWithUIUpdate(TrainController::GO_SPEED); }
    // Parts of a frame are dropped, so anything shorter than 1/30 second runs no step at all.
    void RunFor(float seconds) { Run(int(seconds / FRAME), FRAME); }

    Ref<CrashReporter> m_Hud;
};
}
