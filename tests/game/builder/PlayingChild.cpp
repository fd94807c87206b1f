/*
 * Plays the builder at random from a seed and writes down what the layout looks like. Look turns
 * the live board into sorted lines and LookInto does the same with a layout file, so both must
 * spell each thing alike. Watch runs in the draw phase and passes each new state with its time to
 * OnSeen; Missing then finds the state that a file tells and how long it has been out of date.
 * DoSomething picks one deed at a time, and ComeBack leads from other screens back to building.
 */
#include "tests/game/builder/PlayingChild.h"

#include "core/json/JSONFile.h"
#include "core/json/PemboJson.h"
#include "engine/data/Files.h"
#include "game/builder/layout/GridLoader.h"
#include "game/builder/painter/GridPainter.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/grid/terrains/MultiTerrainComponent.h"
#include "game/stunts/gears/GearSpawner.h"
#include "game/track/TrackPieceComponent.h"
#include "game/trains/driving/Engine.h"
#include "game/trains/driving/GridObjectVehicle.h"
#include "window/Sight.h"

#include <sstream>

namespace game
{
namespace
{
using eTray = eGridObjectType;

// A negative type stands for no ground and adds nothing, for the board as for the file.
std::string NameOfGround(int type) { return type < 0 ? "" : " " + std::to_string(type); }

// The set hands things out in sorted order, so it doesn't matter in which order board or file list
// them. IsSame depends on that.
std::string Join(const std::multiset<std::string>& things)
{
    std::string text;
    for (const std::string& thing : things)
        text += thing + "\n";
    return text;
}

// Gives lines such as "tile 12 StraightHorizontal 3", with one number for each ground. LookInto
// has to build the same text, so change both together.
std::string Describe(const Tile& tile, const GridObject& piece)
{
    std::string text = "tile " + std::to_string(tile.TileIndex()) + " " + piece.ObjectID();
    const Ref<TerrainComponent> ground = piece.GetTerrainComponent();
    // Asked first, because a ground of several parts would otherwise be told as a single one.
    if (const auto several = Cast<MultiTerrainComponent>(ground))
        for (const Ref<TerrainComponent>& part : several->Terrains())
            text += NameOfGround(int(part->TerrainType()));
    else if (ground)
        text += NameOfGround(int(ground->TerrainType()));
    return text;
}
}

// What the child sees

std::string PlayingChild::Look(Ref<BuilderMode> layout)
{
    std::multiset<std::string> things;
    for (const Ref<Tile>& tile : layout->GetGrid()->TileList())
        if (const Ref<GridObject> piece = tile->SnappedObject(); piece && piece->AssociatedTile() == tile)
            things.insert(Describe(*tile, *piece));
    // What it has lifted is still its own.
    for (const Ref<GridObject>& piece : layout->DraggedGridObjects())
        if (piece && piece->IsSnappingToGrid() && piece->Hand().Home())
            things.insert(Describe(*piece->Hand().Home()->m_Tile, *piece));
    for (const Ref<GridObject>& toy : layout->FreeGridObjects())
        if (toy)
            things.insert("toy " + toy->ObjectID());
    // One that turns around while its rails are taken away falls a moment later.
    for (const Ref<BasicTrain>& train : layout->GetTrainController()->TrainsOnTrack())
        if (Cast<Engine>(train) && TrackPieceComponent::On(layout->GetGridHandler()->GetTileFromWorldPosition(train->Owner()->Position())))
            things.insert("engine " + train->TrainId());
    return Join(things);
}

std::string PlayingChild::LookInto(const std::filesystem::path& file)
{
    // The same text that Look gives for a layout with nothing on it.
    if (!std::filesystem::exists(file))
        return "";
    const JsonValue read = PemboJson::jsonDecode(ReadFile(file));
    const Hashtable* const layout = read.As<Hashtable>();
    // This text equals no state of a board, since lines from Look begin with "tile", "toy" or
    // "engine".
    if (!layout)
        return "half a layout";
    std::multiset<std::string> things;
    for (const auto& [key, value] : *layout)
    {
        const Hashtable* const entry = value.As<Hashtable>();
        if (!entry)
            continue;
        if (const std::string id = entry->GetValue("SnapObject", "None"); key.starts_with("TileIndex") && id != "None")
        {
            std::string text = "tile " + key.substr(std::string_view("TileIndex").size()) + " " + id;
            // Starts at -1 for the plain key "TerrainType" and goes on with "TerrainType_0",
            // "TerrainType_1" and so on until one is absent. With 4 and 6 in the numbered keys and
            // no plain one, it adds " 4 6".
            for (int i = -1; i < 0 || entry->ContainsKey("TerrainType_" + std::to_string(i)); ++i)
                text += NameOfGround(entry->GetValue(i < 0 ? "TerrainType" : "TerrainType_" + std::to_string(i), -1));
            things.insert(text);
        }
        else if (key.starts_with("RoamingIndex"))
            things.insert("toy " + entry->GetValue("RoamingObject", ""));
        else if (key.starts_with("TrainIndex"))
            things.insert("engine " + entry->GetValue("TrainId", ""));
    }
    return Join(things);
}

// Wrecks may still be in the file.
bool PlayingChild::IsSame(const std::string& file, const std::string& layout)
{
    // Walks through both sorted texts at once. If the file has engines A and B and the layout only
    // B, A is passed over and B matches. Any other line that only the file has ends it with false,
    // and so does a line of the layout that is left over.
    std::istringstream told(file), seen(layout);
    std::string one, other;
    const auto next = [&] { return bool(std::getline(seen, other)); };
    bool isLeft = next();
    while (std::getline(told, one))
        if (isLeft && one == other)
            isLeft = next();
        else if (!one.starts_with("engine "))
            return false;
    return !isLeft;
}

std::optional<double> PlayingChild::Missing(const std::vector<sSeen>& seen, const std::string& file, double now)
{
    // From the newest backwards, because a child may restore an earlier state by putting a piece
    // back. The latest match then counts, and with it the shortest delay.
    for (std::size_t i = seen.size(); i-- > 0;)
        if (IsSame(file, seen[i].m_Layout))
            return i + 1 == seen.size() ? 0 : now - seen[i + 1].m_Since;
    return {};
}

void PlayingChild::Watch()
{
    const Ref<BuilderMode> layout = Layout();
    // A layout still loading would be written down as a state that the child never made.
    if (!layout || layout->ID() != LAYOUT || !layout->IsVisualLoaded())
        return;
    // Only a changed text makes a new entry, so its time tells when that state began.
    if (std::string now = Look(); m_Last != now)
        OnSeen({GameTime(), *(m_Last = std::move(now))});
}

// Playing

void PlayingChild::StartPlaying(unsigned seed)
{
    // The same seed gives the same choices, which makes a failed round repeatable.
    m_Random = Random(seed);
    m_Last.reset();
    JSONFile map;
    // Odd seeds begin with the first map, even ones with the second. It becomes the file of the
    // child's own layout, so this has to happen before Open.
    map.Initialize(std::string("Configs/ShowcaseMaps/IphoneMode/Showcase") + (seed % 2 ? "1" : "2"));
    WriteFile(GridLoader::GetCustomFilePath(LAYOUT), PemboJson::jsonEncode(map.Values()));
    for (const char* const won :
         {"StandardHouse", "StandardLoopHorizontal", "GrassMountain", "StandardRampRight", "GrassHillTunnelVertical"})
        GenericFunctions::SaveUnlockedItem(won);
    GridLoader::SaveBuilderModeIds({LAYOUT});
    Open(LAYOUT);
    // Tied to the draw phase, so states are also noticed in the middle of a gesture and not just
    // between two deeds.
    m_World->At(ePhase::DRAW,
                [this]
                {
                    Watch();
                    // Here the game runs faster than any disk.
                    if (const Ref<BuilderMode> layout = Layout())
                        layout->GetGridLoader()->FinishWriting();
                });
}

// Also false while touches rest or another mode is on, when a gesture would lead nowhere. The
// pointers are checked before they are used.
bool PlayingChild::IsReadyToBuild()
{
    return BuilderView::IsOpen() && Hud() && Hud()->GameMode() == eGameMode::BUILD_MODE && Tray() && !Tray()->IsHidden() && Items() &&
           TrayState::Now().m_CanDragOutBuilderItem && TouchManager::IsHandlingTouches();
}

void PlayingChild::Carry(Vector2 from, Vector2 to, int finger)
{
    // The class has its own Press and Move, which hide those of the base class, hence the
    // qualified names.
    PlayTest::Press(from, finger);
    // The upper bound is exclusive, as AnyOf relies on too, so this gives 3 to 7 steps. With 4,
    // the finger stops at a quarter, half and three quarters of the way and ends exactly at the
    // goal.
    const int steps = m_Random.Int(3, 8);
    for (int i = 1; i <= steps; ++i)
        PlayTest::Move(Lerp(from, to, float(i) / float(steps)), finger);
    // Some can't make up their mind.
    if (Chance(20))
        Run(m_Random.Int(0, 100));
    Lift(finger);
}

std::string PlayingChild::TakeFromTray()
{
    std::vector<Ref<BuilderDraggableItemContainer>> seen;
    for (const Ref<SceneObject>& slot : Items()->ItemContainers())
        if (const auto container = slot ? slot->Get<BuilderDraggableItemContainer>() : nullptr)
            if (const float x = OnScreen(slot).x; x > 50 && x < float(Screen::Width()) - 50)
                seen.push_back(container);
    const Ref<BuilderDraggableItemContainer> slot = AnyOf(seen);
    if (!slot)
        return "finds the tray empty";
    // Kept before the gesture, since the tray may give the slot another item meanwhile.
    const std::string id = slot->m_ItemId;
    const Vector2 from = OnScreen(slot->Owner());
    if (Chance(20))
        Tap(from);
    else
    {
        PlayTest::Press(from);
        PlayTest::Move(from + Vector2{0, 25});
        PlayTest::Move(from + Vector2{0, 60});
        // One time in ten it lets go anywhere on the screen, which need not be a tile.
        const Vector2 to = Chance(90) ? AnyTile() : AnyPlace();
        for (int i = 0; i < 4; ++i)
            PlayTest::Move(to);
        if (Chance(15))
            Run(m_Random.Int(0, 100));
        Lift();
    }
    return "takes " + id;
}

std::string PlayingChild::Paint()
{
    // The finger stays away from the tile by the brush's offset, so that the brush itself lands on
    // it.
    PlayTest::Press(AnyTile() - GridPainter::BrushOffset());
    for (int i = m_Random.Int(1, 12); i > 0; --i)
        PlayTest::Move(AnyTile() - GridPainter::BrushOffset());
    Lift();
    return "paints";
}

std::string PlayingChild::Move()
{
    // Pieces on tiles, toys and trains go into one list, so each single thing has the same chance
    // to be picked.
    std::vector<Ref<GridObject>> things = Layout()->SnapGridObjects();
    std::ranges::copy(Layout()->FreeGridObjects(), std::back_inserter(things));
    for (const Ref<BasicTrain>& train : Layout()->GetTrainController()->TrainsOnGrid())
        things.push_back(train->GetGridObject());
    const Ref<GridObject> thing = AnyOf(things);
    if (!thing)
        return "finds nothing to move";
    const std::string id = thing->ObjectID();
    const Vector2 from = OnScreen(thing->Owner()->Position() + Vector3{0, 0.1f, 0});
    if (Chance(20))
        Tap(from);
    else
        Carry(from, Chance(80) ? AnyTile() : AnyPlace());
    return "moves " + id;
}

// A key that isn't on the screen is no failure. The story tells of it and the play goes on.
std::string PlayingChild::Press(const char* key)
{
    const auto place = FindOnScreen(key);
    if (place)
        Tap(*place);
    return std::string(place ? "presses " : "doesn't find ") + key;
}

std::string PlayingChild::LookAtOtherScreens()
{
    const char* const screen = AnyOf(std::vector<const char*>{"GO_TO_COLLECTION", "GO_TO_PHOTOFRAME", "GO_TO_SETTINGS"});
    FlowManager::Instance()->TriggerAction(screen);
    // May be no step at all, so the next deed can fall into the change of screens.
    Run(m_Random.Int(0, 60));
    return std::string("wants to ") + screen;
}

std::string PlayingChild::DoSomething()
{
    Run(m_Random.Int(0, 20));
    if (!IsReadyToBuild())
    {
        // Half of the time it just waits, so that unfinished changes are met as well.
        if (Chance(50))
            ComeBack();
        return "waits";
    }
    // Of 100 draws, 45 take something or paint, 20 move a thing, 15 open a tab, 8 bring a gear, 6
    // press a key, 3 pause the game and 3 go to other screens. Painting needs the terrain tray,
    // and even there one in five takes from the tray instead.
    const int what = m_Random.Int(0, 100);
    if (what < 45)
        return Tray()->CurrentTrayID() == eTray::TERRAIN && Chance(80) ? Paint() : TakeFromTray();
    if (what < 65)
        return Move();
    if (what < 80)
    {
        const eTray tray = AnyOf(std::vector{eTray::TRAIN, eTray::TRACK, eTray::STUNT, eTray::TOY, eTray::TERRAIN});
        const auto tabs = Hud()->GetTrayTabsController()->ToggleButtonGroup();
        Tap(OnScreen(tabs->ToggleOf(TrayTabsController::TRAY_ID_TO_BUTTON_ID.at(tray))->Owner()));
        return "opens " + std::string(NameOf(tray));
    }
    if (what < 88)
    {
        Layout()->GetGearSpawner()->SpawnGearAtTile(AnyOf(Layout()->GetGrid()->TileList())->TileIndex());
        return "gets a gear";
    }
    if (what < 94)
        return Press(AnyOf(std::vector<const char*>{"ShowPlace/Panel/Key", "Engine1/Whole/Key"}));
    if (what < 97)
    {
        // No step of the game lies between the two, so only what answers to the change itself can
        // run.
        m_World->SetPaused(true);
        m_World->SetPaused(false);
        return "is called away";
    }
    return LookAtOtherScreens();
}

void PlayingChild::ComeBack()
{
    // One action for each try, chosen by where the game is now, with 20 steps before it to settle.
    // It gives up after 20 tries without a word, so callers have to check what they need.
    for (int tries = 0; tries < 20 && !IsReadyToBuild(); ++tries)
    {
        Run(20);
        const Ref<FlowManager> flow = FlowManager::Instance();
        if (ShownView() == "MAIN_MENU")
            Press("Controls/Play/Key");
        else if (!flow->IsBusy() && !BuilderView::IsOpen())
            flow->TriggerAction("GO_TO_GAME_SCENE");
        else if (Hud() && Hud()->GameMode() == eGameMode::NAVIGATION_MODE)
            Press("Return/Key");
        else if (Hud() && Hud()->GameMode() == eGameMode::SHOW_CASE_MODE)
            Tap({640, 360});
    }
}
}
