/*
 * Plays layouts that come with a plan, where ghost objects on the tiles and among the free objects
 * stand for what is still missing. The tray offers grounds, tracks, stunts and toys in that order,
 * and goes on when one kind is complete. Tests open a plan by its id, fill it with PaintAll and
 * BuildAll or with single touches, and then look at the tray, the ghosts' materials and
 * MissingThings. When nothing is missing, a celebration starts, and the reward is saved at its
 * end. Tray and celebration take their time, so most steps are followed by a wait.
 */
#include "tests/game/builder/BlueprintTest.h"

#include "audio/AudioManager.h"
#include "audio/VoiceoverManager.h"
#include "core/time/PauseManager.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/render/MeshRenderer.h"
#include "game/builder/tray/TerrainPainterDragHint.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/VOController.h"
#include "game/grid/pieces/GhostLooks.h"

namespace game
{
namespace
{
constexpr const char* ID = "COUNTRYSIDE_Blueprint1";
}

TEST_F(BlueprintTest, TheBrushDoesNotAskForTheBridgeOverItsWater)
{
    // Made before the plan is opened and kept across scenes, so that a change of scene does not
    // take the controller away.
    Instantiate(Load<BlueprintController>("Templates/Grid/BluePrintController"))->Owner()->KeepAcrossScenes();
    Open(ID);
    // The material of a lit ghost. If it were missing, the comparison below would hold for any
    // part and prove nothing.
    ASSERT_TRUE(GhostLooks::Current()->Solid(true));
    Run(60);
    Layout()->HighlightGhostObjects("Water", eTray::TERRAIN);
    // Counted so that the test fails if the plan has no such bridge, instead of passing without
    // having looked at anything.
    int parts = 0;
    for (const Ref<Tile>& tile : Layout()->GetGridHandler()->GridTiles())
        if (const Ref<GridObject> bridge = tile->GhostObject(); bridge && bridge->ObjectID() == "GreenSuspensionBridgeVertical")
            for (const Ref<GridObjectComponent>& part : bridge->GetGridComponents<GridObjectComponent>())
                for (const Ref<Renderer>& renderer : part->AllRenderers())
                {
                    ++parts;
                    EXPECT_FALSE(renderer->SharedMaterial() == Ref<Material>(GhostLooks::Current()->Solid(true)));
                }
    EXPECT_GT(parts, 0);
}

TEST_F(BlueprintTest, TheGhostOfALoopIsLitOnlyWhileOneIsCarried)
{
    Instantiate(Load<BlueprintController>("Templates/Grid/BluePrintController"))->Owner()->KeepAcrossScenes();
    Open("COUNTRYSIDE_Blueprint2");
    const auto tile = std::ranges::find_if(Layout()->GetGridHandler()->GridTiles(), [](const Ref<Tile>& each)
                                           { return each->GhostObject() && each->GhostObject()->ObjectID() == "StandardLoopVertical"; });
    const Ref<GridObject> loop = (*tile)->GhostObject();
    // One lit part is enough for true, so false means that the whole loop has gone back to its
    // usual look.
    const auto isLit = [&]
    {
        return std::ranges::any_of(loop->Owner()->GetAllBelow<MeshRenderer>(), [](const Ref<MeshRenderer>& part)
                                   { return part->SharedMaterial() == Ref<Material>(GhostLooks::Current()->Solid(true)); });
    };
    Layout()->HighlightGhostObjects(loop->ObjectID(), eTray::STUNT);
    EXPECT_TRUE(isLit());
    Layout()->RemoveHighlightedGridObject(loop);
    Layout()->HighlightGhostObjects(BuilderMode::HIDE_ME, eTray::STUNT);
    EXPECT_FALSE(isLit());
}

// All that a train bursts through is a part by itself.
TEST_F(BlueprintTest, AMissingRhinoIsMoreThanBareTrack)
{
    Open("JURASSIC_COVE_Blueprint2");
    // Counted for the same reason as elsewhere: a plan without the rhino would otherwise pass.
    // Exactly one is expected, so a rhino that is met on a second tile would show too.
    int rhinos = 0;
    for (const Ref<Tile>& tile : Layout()->GetGridHandler()->GridTiles())
        if (const Ref<GridObject> rhino = tile->GhostObject(); rhino && rhino->ObjectID() == "PrehistoricRhinoVertical")
        {
            ++rhinos;
            const Ref<MeshRenderer> head = rhino->Owner()->Child("Bits/Head")->GetBelow<MeshRenderer>();
            ASSERT_TRUE(head);
            EXPECT_TRUE(head->SharedMaterial() == Ref<Material>(GhostLooks::Current()->Solid(false))) << "it looks as if it were there";
        }
    EXPECT_EQ(rhinos, 1);
}

TEST_F(BlueprintTest, WhatIsMissingIsSeenOneKindAfterTheOther)
{
    Open("JURASSIC_COVE_Blueprint2");
    // How many are seen and how many hidden.
    const auto count = [](const std::function<Ref<SceneObject>(const GridObject&)>& find, eGridObjectType type)
    {
        // The scale tells what is seen: above 0.99 counts as seen, and anything less as hidden,
        // also a thing that is still growing. For TERRAIN each ghost counts, whatever its type, as
        // a ground belongs to all of them; otherwise only ghosts of the given type do.
        std::pair<int, int> counts;
        for (const Ref<Tile>& tile : Layout()->GetGridHandler()->GridTiles())
            if (const Ref<GridObject> ghost = tile->GhostObject();
                ghost && (type == eGridObjectType::TERRAIN || ghost->GridObjectType() == type))
                ++(find(*ghost)->Scale().x > 0.99f ? counts.first : counts.second);
        return counts;
    };
    // A ground is measured at the owner of its terrain component and a thing at its child "Look",
    // so one ghost can show its ground while the piece on it is hidden.
    const auto grounds = [&]
    { return count([](const GridObject& ghost) { return ghost.GetTerrainComponent()->Owner(); }, eGridObjectType::TERRAIN); };
    const auto things = [&](eGridObjectType type)
    { return count([](const GridObject& ghost) { return ghost.Owner()->Child("Look"); }, type); };
    // Taken right after opening, while all is seen. The number of tracks is needed again below,
    // when all of them have to be back.
    const auto [tracks, noTracks] = things(eGridObjectType::TRACK);
    const auto [stunts, noStunts] = things(eGridObjectType::STUNT);
    EXPECT_GT(tracks, 10);
    EXPECT_GT(stunts, 2);
    EXPECT_EQ(noTracks + noStunts, 0) << "first the whole plan";

    // By now tracks and stunts have shrunk away and only the grounds are left to see.
    RunFor(4);
    EXPECT_EQ(grounds().second, 0);
    EXPECT_EQ(things(eGridObjectType::TRACK).first, 0);
    EXPECT_EQ(things(eGridObjectType::STUNT).first, 0);
    PaintAll();
    WaitForRefresh();
    // With the grounds complete it is the tracks' turn. Each has to be at full size again, hence
    // the pair of their number and 0, while the stunts go on waiting.
    RunFor(1);
    EXPECT_EQ(things(eGridObjectType::TRACK), std::pair(tracks, 0));
    EXPECT_EQ(things(eGridObjectType::STUNT).first, 0);
}

// Some have a part by itself: where the sheep lives, and a drawbridge.
TEST_F(BlueprintTest, NoPartOfAStuntIsSeenBeforeItsTurn)
{
    for (const char* const id : {ID, "SPOOKY_FOREST_Blueprint2"})
    {
        Open(id);
        // Long enough for the view to pass from the whole plan to the grounds alone.
        RunFor(4);
        int parts = 0;
        for (const Ref<Tile>& tile : Layout()->GetGridHandler()->GridTiles())
            if (const Ref<GridObject> ghost = tile->GhostObject(); ghost && ghost->GridObjectType() == eTray::STUNT)
                for (const Ref<GridObjectComponent>& component : ghost->GridObjectComponents())
                    for (const Ref<Renderer>& part : component->AllRenderers())
                    {
                        // Each renderer is measured by itself and not through "Look", because a
                        // part that hangs elsewhere would stay in sight while "Look" shrinks.
                        ++parts;
                        EXPECT_NEAR(part->Owner()->Scale().x, 0, 0.01f) << ghost->ObjectID() << ": " << part->Owner()->Name();
                    }
        EXPECT_GT(parts, 0);
    }
}

TEST_F(BlueprintTest, ThePlacesOfAPieceGlowWhileItIsInTheHand)
{
    Open(ID);
    PaintAll();
    // The straight track can only be found in the tray once the tray has gone on from the grounds.
    ASSERT_EQ(Tray()->CurrentTrayID(), eTray::TRACK);
    const auto isAnyGlowing = []
    {
        const auto glows = [](const Ref<MeshRenderer>& part)
        { return part->SharedMaterial() == Ref<Material>(GhostLooks::Current()->Solid(true)); };
        return std::ranges::any_of(Layout()->SnapPiecesContainer()->GetAllBelow<MeshRenderer>(), glows);
    };
    const Vector2 slot = Find("StraightHorizontal");
    // The finger goes down on the slot and moves up in two steps, which pulls the piece out of the
    // tray. It stays down, so the piece is in the hand when the glow is checked.
    Press(slot);
    Move(slot + Vector2{0, 60});
    Move(slot + Vector2{0, 120});
    EXPECT_TRUE(isAnyGlowing());
    // The maker's other games come above it.
    PauseManager::Instance()->Pause();
    Run(2);
    // The finger leaves the screen during the pause. After it, nothing is in the hand, and the
    // glow must not have been forgotten.
    Lift();
    PauseManager::Instance()->Resume();
    EXPECT_FALSE(isAnyGlowing());
}

TEST_F(BlueprintTest, EachOfItsGroundsIsSeenWholeInTheTray)
{
    // Each plan stands with the number of grounds it needs. Two, three and four are tried, since
    // the room that each slot gets depends on how many there are.
    for (const auto& [id, count] : {std::pair("SPOOKY_FOREST_Blueprint1", 2), std::pair(ID, 3), std::pair("COUNTRYSIDE_Blueprint3", 4)})
    {
        Open(id);
        const std::vector<std::string> grounds = Blueprint()->SortedGridItems(eTray::TERRAIN);
        EXPECT_EQ(int(grounds.size()), count);
        // The covers at both ends hide what slides beneath them. A ground is seen whole if its
        // bounds begin no further left than the first cover and end no further right than the
        // last.
        const float left = Items()->BeginClippingPoint()->Child("Cover")->Position().x;
        const float right = Items()->EndClippingPoint()->Child("Cover")->Position().x;
        for (const std::string& ground : grounds)
        {
            const Bounds seen = Slot(ground)->Owner()->GetBelow<MeshRenderer>()->WorldBounds();
            EXPECT_GE(seen.m_Min.x, left) << id << ": " << ground;
            EXPECT_LE(seen.m_Max.x, right) << id << ": " << ground;
        }
    }
}

// Its tab shines for a moment before it goes.
TEST_F(BlueprintTest, ATapOnTheTabOfACompleteTrayDoesNotBringItBack)
{
    Open(ID);
    // Remembered before anything is painted, as the tap below goes to this place whatever has
    // become of the tab by then.
    const Vector2 tab = *FindOnScreen("Terrains/Panel/Tab");
    for (const std::string& ground : Blueprint()->SortedGridItems(eTray::TERRAIN))
        Paint(ground);
    // Short enough that the tab is still there, which the next line makes sure of. Once it was
    // gone, the tap would hit nothing and the test would prove nothing.
    Run(8);
    ASSERT_TRUE(FindOnScreen("Terrains/Panel/Tab"));
    Tap(tab);
    WaitForRefresh();
    EXPECT_EQ(Tray()->CurrentTrayID(), eTray::TRACK);
}

TEST_F(BlueprintTest, NobodyIsToldToPushATrayThatShowsAllItHas)
{
    Open(ID);
    PaintAll();
    ASSERT_EQ(Tray()->CurrentTrayID(), eTray::TRACK);
    std::set<std::string> said;
    // Gathers the name of each line that starts from now on, and a set is enough because only
    // whether it was said matters.
    VoiceoverManager::VoiceoverStarted().Add(Hud(), [&](const ManagedVoiceover& line) { said.insert(line.Resource()->Name()); });
    Run(600, 0.15f);
    // Shows that hints were spoken at all in this time. Without it, the silence about swiping
    // could just mean that the wait was too short.
    EXPECT_TRUE(said.contains("BLUEPRINT_MODE_HINT_PLACE"));
    EXPECT_FALSE(said.contains("HINT_SWIPE_TRAY"));
}

TEST_F(BlueprintTest, TrayByTrayToThePrize)
{
    Open(ID);
    const char* const skin = Global::Blueprints::TrainSkinPerBluePrint(ID);
    // Still locked at the start, so that the unlocking at the end is known to come from this plan.
    EXPECT_FALSE(GenericFunctions::IsTrainSkinUnlocked(EnumToAssetName(skin)));
    EXPECT_EQ(Tray()->CurrentTrayID(), eTray::TERRAIN) << "the ground comes first";
    EXPECT_TRUE(RunUntil([] { return VOController::CurrentVoiceOver() == "BLUEPRINT_MODE_HINT_PAINT"; }, 600));
    const auto isSaid = [] { return AudioManager::Instance()->NarratorAudioSource()->Clip()->Name() == "FTUX_REDTAB_HINT_PAINT"; };
    EXPECT_TRUE(RunUntil(isSaid, 20)) << "nothing on the board is white";
    PaintAll();
    EXPECT_EQ(Tray()->CurrentTrayID(), eTray::TRACK) << MissingThings();
    // The grounds alone already count towards completion, before any track is laid.
    EXPECT_GT(Layout()->CalculateBlueprintCompletion(), 0);
    BuildAll(eTray::TRACK);
    WaitForRefresh();
    EXPECT_EQ(Tray()->CurrentTrayID(), eTray::STUNT) << MissingThings();
    BuildAll(eTray::STUNT);
    WaitForRefresh();
    EXPECT_EQ(Tray()->CurrentTrayID(), eTray::TOY) << MissingThings();
    EXPECT_FALSE(Global::Blueprints::IsRewarded(ID));
    // Far from its place a toy doesn't count.
    const std::string missing = MissingThings();
    const auto toys = Layout()->FreeGridObjects();
    // Wanted toys lie among the free objects as ghosts, not on tiles. The first that is still a
    // ghost decides which toy is put in the wrong place.
    const auto ghost = *std::ranges::find_if(toys, [](const Ref<GridObject>& toy) { return toy && toy->IsInGhostState(); });
    const auto distance = [&](const Ref<Tile>& tile)
    {
        // Rates a tile by its distance to the nearest toy of the same kind. A tile with something
        // on it starts at 100 and is lowered by each such toy: with toys 3 and 7 away it gets 3.
        // An empty tile starts at 0 and stays there, so it is taken only if no other scores
        // higher.
        float least = tile->SnappedObject() ? 100 : 0;
        for (const Ref<GridObject>& toy : toys)
            if (toy && toy->ObjectID() == ghost->ObjectID())
                least = std::min(least, Vector3::Distance(toy->Owner()->Position(), tile->Owner()->Position()));
        return least;
    };
    // The best rated tile is the one farthest from all places that want this toy, so the toy
    // cannot fill one by accident.
    Build(ghost->ObjectID(), (*std::ranges::max_element(Layout()->GetGridHandler()->GridTiles(), {}, distance))->Owner()->Position());
    EXPECT_EQ(MissingThings(), missing);
    EXPECT_FALSE(BlueprintNeeds::CheckToyCompletion(Layout()->FreeGridObjects()));
    BuildAll(eTray::TOY);
    EXPECT_EQ(MissingThings(), "");
    EXPECT_TRUE(BlueprintNeeds::CheckToyCompletion(Layout()->FreeGridObjects()));
    // Celebration and reward are two steps: the plan enters its payoff first, and only some time
    // later is it marked as rewarded.
    EXPECT_TRUE(RunUntil([] { return Blueprint()->IsInBlueprintPayoff(); }));
    EXPECT_TRUE(RunUntil([] { return Global::Blueprints::IsRewarded(ID); }));
    EXPECT_TRUE(GenericFunctions::IsTrainSkinUnlocked(EnumToAssetName(skin)));
    // The completion is also saved, under the plan's own id.
    EXPECT_TRUE(SaveManager::Instance()->Load(ID, false));
}

TEST_F(BlueprintTest, TheHandPaintsWhereItIsWanted)
{
    Open(ID);
    const std::string ground = Items()->GetSelectedComponent()->ItemId();
    // Follows the hand until the chosen ground is no longer missing. The space after the name
    // keeps a ground from being found in a longer name that begins with it.
    EXPECT_TRUE(FollowHints([&] { return MissingThings().find(ground + " ") == std::string::npos; })) << ground;
}

TEST_F(BlueprintTest, EachTapOnAWantedPlacePaintsSomethingAndTheHandComesBackForTheRest)
{
    Open(ID);
    const auto wanted = []
    {
        // A copy, so that erasing does not touch the grid's own list. The painter decides what
        // stays, and the list is made anew for each call because every painted place changes the
        // answer.
        std::vector<Ref<Tile>> tiles = Layout()->GetGridHandler()->GridTiles();
        std::erase_if(tiles, [](const Ref<Tile>& tile) { return !ToolProvider::GetGridPainter()->CanPaint(*tile); });
        return tiles;
    };
    const auto paintOne = [&]
    {
        const std::size_t before = Layout()->SnapGridObjects().size();
        // Takes the last wanted tile and needs at least one. The loop below checks that before
        // each call, while the first call relies on a freshly opened plan.
        Press(OnScreen(wanted().back()->Owner()->Position()));
        Lift();
        ASSERT_GT(Layout()->SnapGridObjects().size(), before);
    };
    paintOne();
    const Ref<DragHint> hand = FindAll<TerrainPainterDragHint>().at(0);
    // The hand has to rest right after something was painted and to return by itself when nothing
    // more is done.
    EXPECT_FALSE(hand->IsPlaying());
    EXPECT_TRUE(RunUntil([&] { return hand->IsPlaying(); }, 700));

    // The names are copied first, so that painting cannot change the list under the loop.
    for (const std::string& ground : std::vector(Blueprint()->SortedGridItems(eTray::TERRAIN)))
    {
        Tap(Find(ground));
        Run(30);
        // A failed ASSERT leaves only the lambda and not the test. Without HasFailure, a tap that
        // paints nothing would keep this loop going for ever.
        while (!wanted().empty() && !HasFailure())
            paintOne();
    }
    EXPECT_FALSE(ToolProvider::GetGridPainter()->Owner()->Child("Brush/Brush")->IsActive()) << "it is put away with the last place";
}

TEST_F(BlueprintTest, TilesAreCompleteWithTheirPieceAndItsGround)
{
    for (const bool isFinished : {false, true})
    {
        OpenLayout(ID, isFinished);
        std::vector<Ref<Tile>> tiles = Layout()->GetGridHandler()->GridTiles();
        // Tiles without a ghost want nothing and are left out. At least one has to remain, or the
        // check would have nothing to judge.
        std::erase_if(tiles, [](const Ref<Tile>& tile) { return !tile->GhostObject(); });
        ASSERT_FALSE(tiles.empty());
        EXPECT_EQ(BlueprintNeeds::CheckSnappedObjectCompletion(tiles), isFinished);
    }
}

TEST_F(BlueprintTest, WhereAPieceBelongsGlowsWhileItIsInTheHand)
{
    // As the app's start does.
    Instantiate(Load<SceneObject>("Templates/Grid/BluePrintController"));
    Open(ID);
    PaintAll();
    Ref<GridObject> ghost;
    // The loop does not stop at the first match, so the last track of the plan is the one that is
    // tried.
    for (const Ref<Tile>& tile : Layout()->GetGridHandler()->GridTiles())
        if (tile->GhostObject() && tile->GhostObject()->GridObjectType() == eTray::TRACK)
            ghost = tile->GhostObject();
    // All materials of the ghost as a set. It differs as soon as one part takes on a material that
    // no part had before, which is what the glow does.
    const auto look = [&]
    {
        std::set<Ref<Material>> materials;
        for (const Ref<MeshRenderer>& part : ghost->Owner()->GetAllBelow<MeshRenderer>())
            materials.insert(part->SharedMaterial());
        return materials;
    };
    const auto before = look();
    const Vector2 from = Find(ghost->ObjectID());
    Press(from);
    Move(from + Vector2{0, 60});
    EXPECT_NE(look(), before);
    // Back over the tray before the finger is lifted, so the piece is not laid and the ghost is
    // still there to be compared.
    Move(from);
    Lift();
    EXPECT_EQ(look(), before);
}

TEST_F(BlueprintTest, WhoLeavesDuringTheCelebrationIsCelebratedNextTimeAndACardOnlyDelaysThePrize)
{
    for (const char* const way : {"GO_TO_COLLECTION", "GO_TO_CREDITS"})
    {
        Open(ID);
        // As if the last piece had just found its place.
        Blueprint()->OnBluePrintModeStarted(Hud());
        // Things are still missing here, so starting the mode must not celebrate yet.
        EXPECT_FALSE(Blueprint()->IsInBlueprintPayoff());
        // With all ghosts gone nothing is wanted any more, and the plan counts as complete without
        // a single piece being laid.
        for (const Ref<Tile>& tile : Layout()->GetGridHandler()->GridTiles())
            tile->DestroyGhostObjects();
        // Goes through a copy, as deletion may take toys out of the list itself. The list is
        // emptied only after the loop.
        for (const Ref<GridObject>& toy : std::vector<Ref<GridObject>>(Layout()->FreeGridObjects()))
            toy->StartDeletionProcess(true, false);
        Layout()->FreeGridObjects().clear();
        Run(2);
        EXPECT_TRUE(Blueprint()->AreAllObjectsPlaced());
        // The same call as above, which now finds everything in its place and begins the
        // celebration.
        Blueprint()->OnBluePrintModeStarted(Hud());
        EXPECT_TRUE(RunUntil([] { return Blueprint()->IsInBlueprintPayoff(); }));
        EXPECT_FALSE(TouchManager::IsHandlingTouches()) << "nothing is pulled out during the celebration";
        FlowManager::Instance()->TriggerAction(way);
        Run(250);
        // Neither way out gives the reward yet, but touches, which the celebration had blocked,
        // have to work again.
        EXPECT_FALSE(Global::Blueprints::IsRewarded(ID));
        EXPECT_TRUE(TouchManager::IsHandlingTouches()) << way;
    }
    // The loop ended with the credits open. They only cover the plan, so once they are closed the
    // celebration goes on to its reward without the plan being opened again, and leads to the
    // collection.
    FlowManager::Instance()->TriggerAction("CLOSE");
    EXPECT_TRUE(RunUntil([] { return Global::Blueprints::IsRewarded(ID); }));
    EXPECT_TRUE(
        RunUntil([] { return FlowManager::Instance()->CurrentView()->Key() == "COLLECTION" && TouchManager::IsHandlingTouches(); }));
}

TEST_F(BlueprintTest, WhoWantsToLeaveWithTheLastPieceInTheHandIsCelebrated)
{
    // One plan is left with the back key and the other with the button on the screen, as both have
    // to lead to the same end.
    for (const auto& [id, isKey] : {std::pair(ID, true), std::pair("SPOOKY_FOREST_Blueprint1", false)})
    {
        Open(id);
        PaintAll();
        Ref<GridObject> last;
        // Keeps the first track as the only thing missing and removes the other ghosts. A ghost
        // that is met again on another of its tiles equals last, so neither branch touches it.
        for (const Ref<Tile>& tile : Layout()->GetGridHandler()->GridTiles())
            if (const Ref<GridObject> ghost = tile->GhostObject(); ghost && !last && ghost->GridObjectType() == eTray::TRACK)
                last = ghost;
            else if (ghost != last)
                tile->DestroyGhostObjects();
        for (const Ref<GridObject>& toy : std::vector<Ref<GridObject>>(Layout()->FreeGridObjects()))
            toy->StartDeletionProcess(true, false);
        Layout()->FreeGridObjects().clear();
        Run(2);

        // Both points are taken before the touch begins, while the piece still lies in the tray
        // and its ghost on the board.
        const Vector2 from = Find(last->ObjectID()), place = OnScreen(last->Owner()->Position());
        Press(from);
        Move(from + Vector2{0, 60});
        // The piece is held over its place but not let go, so at the moment of leaving it is not
        // yet laid.
        for (int i = 0; i < 6; ++i)
            Move(place);
        if (isKey)
        {
            Input::PressKey(eKey::BACK);
            Run(1);
            Input::LiftKey(eKey::BACK);
            Run(1);
        }
        else
        {
            // A second finger, number 1, presses the button while the first still holds the piece.
            Press(*FindOnScreen("Return/Key"), 1);
            Lift(1);
        }
        EXPECT_TRUE(RunUntil([&] { return Global::Blueprints::IsRewarded(id); }, 400)) << id;
        EXPECT_TRUE(RunUntil([] { return TouchManager::IsHandlingTouches(); })) << id;
        // The first finger comes up only now, after the reward, so the plan was finished without
        // the piece being let go by hand.
        Lift();
    }
}

TEST_F(BlueprintTest, TheTrayLeadsToWhatIsNeededAlsoWhenItComesBack)
{
    Open(ID);
    const std::vector<std::string> grounds = Blueprint()->SortedGridItems(eTray::TERRAIN);
    // One ground is completed and another has to be left for the tray to lead to.
    ASSERT_GT(grounds.size(), 1u);
    Paint(grounds[0]);
    Run(40);
    // The child looks at it once more.
    Tap(Find(grounds[0]));
    Run(30);
    ASSERT_EQ(Items()->GetSelectedComponent()->ItemId(), grounds[0]);
    // Closed while the complete ground is chosen. A tray that simply came back with its old choice
    // would now offer something that is no longer needed.
    Tray()->CloseTray();
    Run(40);
    Tray()->OpenTray();
    WaitForTray();
    // A complete ground is disabled in the tray, so an enabled one is still needed.
    EXPECT_FALSE(Cast<BuilderScrollDataItem>(Items()->GetSelectedComponent())->IsDisabled()) << Offered();
}

TEST_F(BlueprintTest, WhoHasChosenACompleteGroundIsLedToAMissingOne)
{
    Open(ID);
    const std::vector<std::string> grounds = Blueprint()->SortedGridItems(eTray::TERRAIN);
    Paint(grounds[0]);
    Run(40);
    Tap(Find(grounds[0]));
    Run(30);
    // Makes sure that the tap really chose the complete ground; otherwise the change at the end
    // would say nothing.
    ASSERT_EQ(Items()->GetSelectedComponent()->ItemId(), grounds[0]);
    const auto isAnyHandThere = [] { return std::ranges::any_of(FindAll<TerrainPainterDragHint>(), &TerrainPainterDragHint::IsPlaying); };
    // The hand only plays where something can be painted, so before it appears the choice has to
    // move on to a ground that is still missing.
    EXPECT_TRUE(RunUntil(isAnyHandThere, 600)) << "nobody shows what to paint";
    EXPECT_NE(Items()->GetSelectedComponent()->ItemId(), grounds[0]);
}

// With the least that a child can have won by then: the lower levels of all worlds come first.
class EveryBlueprintPlayTest : public BlueprintTest, public testing::WithParamInterface<std::tuple<std::string, float>>
{
protected:
    // The shape holds for the whole program and not just for this test, so the destructor puts
    // 1280 by 720 back for those that follow.
    EveryBlueprintPlayTest() { Screen::SetShape(std::get<float>(GetParam())); }
    ~EveryBlueprintPlayTest() override { Screen::SetShape(1280.0f / 720); }
};

TEST_P(EveryBlueprintPlayTest, CanBeFinished)
{
    const std::string& id = std::get<std::string>(GetParam());
    // Wins a plan only in so far as the things it requires are saved as unlocked; the plan itself
    // is not played.
    const auto win = [](const std::string& blueprint)
    {
        for (const char* const need : Global::Blueprints::BlueprintsRequirements(blueprint))
            GenericFunctions::SaveUnlockedItem(EnumToAssetName(need));
    };
    // The level is the last character of the id, which works for a single digit. For an id that
    // ends in 3, the plans of levels 1 and 2 are won in all worlds, and then come the needs of the
    // plan itself.
    for (int level = 1; level < id.back() - '0'; ++level)
        std::ranges::for_each(Global::Blueprints::BlueprintsOfLevel(level), win);
    win(id);
    Open(id);
    PaintAll();
    // Not every plan wants each kind, and the tray passes over those it does not need. So a kind
    // is built only if the tray stands at it when its turn comes.
    for (const eTray tray : {eTray::TRACK, eTray::STUNT, eTray::TOY})
        if (Tray()->CurrentTrayID() == tray)
        {
            BuildAll(tray);
            // After the last kind no further tray will come, so there is no refresh to wait for.
            if (!MissingThings().empty())
                WaitForRefresh();
        }
    EXPECT_EQ(MissingThings(), "");
    EXPECT_TRUE(RunUntil([&] { return Global::Blueprints::IsRewarded(id); }));
}

// Each plan is played on both screen shapes, 1.6 and about 1.33 times as wide as high, so every
// plan makes two tests.
INSTANTIATE_TEST_SUITE_P(Blueprints, EveryBlueprintPlayTest,
                         testing::Combine(testing::ValuesIn(Global::Blueprints::BlueprintIds()),
                                          testing::Values(1280.0f / 800, 1024.0f / 768)));
}
