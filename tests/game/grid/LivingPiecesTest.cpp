/*
 * Sets pieces on a test board, lets game time pass and checks what they do without being touched:
 * turn, smoke, burn, open, fly or let a bridge down. A test gets its piece from Drop, or straight
 * from BuilderItemLoader where it must become a ghost before time runs. It then digs out the
 * component of interest with PartOf, advances with Run or RunUntil, and compares poses, particle
 * playback or animation states from before and after. Positions are compared in the frame that
 * isolates the movement in question, such as a cart against its pivot or an owl against its
 * mountain.
 */
#include "engine/render/LineRenderer.h"
#include "game/builder/ambience/AmbienceController.h"
#include "game/builder/painter/GridPainter.h"
#include "game/grid/pieces/BuilderItemLoader.h"
#include "game/grid/pieces/toys/Carousel.h"
#include "game/grid/pieces/toys/FerrisWheel.h"
#include "game/stunts/rides/DinoSpineRailAnimator.h"
#include "game/stunts/rides/DinoSpineRailComponent.h"
#include "game/stunts/rides/VolcanoEruptionComponent.h"
#include "game/track/BezierPathObject.h"
#include "tests/support/BoardTest.h"

namespace game
{
// Pieces that move by themselves.
class LivingPiecesTest : public BoardTest
{
protected:
    template <class T>
    static Ref<T> PartOf(Ref<GridObject> piece)
    {
        // The search starts at the piece's own object and goes down. A missing part is recorded
        // with the piece's id but does not end the test, so the null still reaches the caller, who
        // must assert before going on with it.
        const Ref<T> part = piece->Owner()->GetBelow<T>(true);
        EXPECT_TRUE(part) << piece->ObjectID();
        return part;
    }
};

TEST_F(LivingPiecesTest, AFerrisWheelTurnsAndItsCartsHangLevel)
{
    Drop("ShortGreenGrass", 3, 2);
    const Ref<GridObject> wheel = Drop("FerrisWheel", 3, 2);
    ASSERT_TRUE(PartOf<FerrisWheel>(wheel));
    const Ref<SceneObject> visual = PartOf<FerrisWheel>(wheel)->Owner();
    // The cart hangs beside the wheel in the hierarchy and not below it, so the turning wheel
    // can't tilt it. In return something has to carry it along with its pivot.
    const Ref<SceneObject> cart = visual->Child("Cart1"), pivot = visual->Child("Wheel")->Child("Pivot1");
    const Vector3 before = cart->Position();
    Run(50);
    EXPECT_GT(Vector3::Distance(cart->Position(), before), 0.2f);
    // The first check would pass for a cart that drifts off alone; this one ties it to the pivot
    // of the turning wheel.
    EXPECT_NEAR(Vector3::Distance(cart->Position(), pivot->Position()), 0, 0.02f);
    EXPECT_NEAR(cart->Up().y, 1, 0.001f);
}

TEST_F(LivingPiecesTest, TheHorsesOfACarouselRunForwards)
{
    Drop("ShortGreenGrass", 3, 2);
    const Ref<MeshRenderer> top = PartOf<Carousel>(Drop("Carousel", 3, 2))->Owner()->Child("Top")->Get<MeshRenderer>();
    // Each horse hangs on a pole, and its head is all that lies high around the middle.
    std::vector<Vector3> heads, feet;
    // Keeps corners 0.2 to 0.4 from the axis. Of those, one at height 0.5 counts as a head and one
    // at 0.1 as a foot, while 0.3 is neither and is dropped.
    for (const sVertex& corner : top->SharedMesh()->Vertices())
        if (const Vector3 place = corner.m_Position; std::abs(Vector2(place.x, place.z).Length() - 0.3f) < 0.1f)
        {
            if (place.y > 0.42f && place.y < 0.6f)
                heads.push_back(place);
            else if (place.y < 0.13f)
                feet.push_back(place);
        }
    ASSERT_FALSE(heads.empty() || feet.empty());
    for (const Vector3 head : heads)
    {
        // The foot nearest in the horizontal plane belongs to the same horse. From it to the head,
        // at equal height, is the way the horse looks.
        const Vector3 pole = *std::ranges::min_element(feet, {}, [=](Vector3 foot) { return Vector2(foot.x - head.x, foot.z - head.z).Length(); });
        const Vector3 before = top->Owner()->ToWorld(head), ahead = before - top->Owner()->ToWorld({pole.x, head.y, pole.z});
        Run(1);
        // The mesh corner stays the same in local space, so converting it again after one step
        // gives how far the turning top has carried it. A top that turns backwards makes the
        // product negative.
        ASSERT_GT(Vector3::Dot(top->Owner()->ToWorld(head) - before, ahead), 0);
    }
}

TEST_F(LivingPiecesTest, AVolcanoSmokesBeforeItErupts)
{
    const Ref<GridObject> volcano = Drop("Volcano", 3, 2);
    const Ref<VolcanoEruptionComponent> eruption = PartOf<VolcanoEruptionComponent>(volcano);
    ASSERT_TRUE(eruption);
    const auto isBusy = [&]
    {
        return std::ranges::any_of(eruption->Owner()->GetAllBelow<ParticleSystem>(true),
                                   [](const Ref<ParticleSystem>& p) { return p->IsPlaying(); });
    };
    const double start = GameTime();
    ASSERT_TRUE(RunUntil(isBusy, 800));
    // The wait is measured in game time from before RunUntil, with a little room at both ends.
    EXPECT_GT(GameTime() - start, VolcanoEruptionComponent::MIN_DELAY - 0.1);
    EXPECT_LT(GameTime() - start, VolcanoEruptionComponent::MAX_DELAY + 0.2);
    EXPECT_TRUE(RunUntil([&] { return !isBusy(); }, 200));
}

TEST_F(LivingPiecesTest, AHoopBurnsUnlessItIsAGhost)
{
    for (const bool isGhost : {true, false})
    {
        const Ref<GridObject> hoop = BuilderItemLoader::LoadGridObject("FireHoopJumpRight", "Prefabs/GridObjects/Stunts/");
        if (isGhost)
            hoop->SetToGhostState();
        Run(5);
        EXPECT_EQ(PartOf<ParticleSystem>(hoop)->IsPlaying(), !isGhost);
    }
}

TEST_F(LivingPiecesTest, ADinosaursSpinesStayOpenBehindTheLastCar)
{
    using enum DinoSpineRailAnimator::eDinoSpineAnimStates;
    const Ref<GridObject> piece = Drop("DinoSpineRail", 3, 2);
    const Ref<DinoSpineRailAnimator> spines = PartOf<DinoSpineRailAnimator>(piece);
    const Ref<DinoSpineRailComponent> rail = piece->GetGridComponent<DinoSpineRailComponent>();
    ASSERT_TRUE(spines && rail);
    rail->OpenPath();
    Run(20);
    EXPECT_EQ(spines->CurrentAnimState(), OPENED);
    // A second car passes while the spines are open. At the next check 65 steps have gone by since
    // the first call but 45 since this one, so the wait must start again with the latest call.
    rail->OpenPath();
    Run(45);
    EXPECT_EQ(spines->CurrentAnimState(), OPENED);
    Run(10);
    EXPECT_EQ(spines->CurrentAnimState(), CLOSING);
    Run(12);
    EXPECT_EQ(spines->CurrentAnimState(), CLOSED);
}

TEST_F(LivingPiecesTest, WhatTheHintPaintsVanishesUnderARealFinger)
{
    const Ref<GridPainter> painter = Instantiate(Load<GridPainter>("Prefabs/GridPainter/GridPainter"));
    painter->Initialize(Layout());
    Drop("StraightHorizontal", 2, 2);
    const Ref<TerrainComponent> grass = TileAt(2, 2)->SnappedObject()->GetTerrainComponent();
    painter->StartPainting("WhiteSnow", true);
    Run(2);
    // The hint paints right at its finger, whereas the real finger below is moved back by
    // BrushOffset to reach its tile.
    m_Finger.m_Position = OnScreen(Above(2, 2));
    painter->OnHintTouchStarted(m_Finger);
    EXPECT_FALSE(grass->TerrainVisualAnchor()->IsActive());
    // The look has changed but the tile still reports its grass, so a hint is no more than a
    // preview.
    EXPECT_EQ(GroundAt(2, 2), eTerrainType::SHORT_GREEN_GRASS);
    m_Finger.m_Position = OnScreen(Above(6, 3)) - GridPainter::BrushOffset();
    EXPECT_TRUE(painter->OnTouchBegan(m_Finger));
    EXPECT_TRUE(grass->TerrainVisualAnchor()->IsActive());
    EXPECT_EQ(GroundAt(6, 3), eTerrainType::WHITE_SNOW);
    painter->OnTouchEnded(m_Finger);

    // It goes with the painter, too.
    m_Finger.m_Position = OnScreen(Above(2, 2));
    painter->OnHintTouchStarted(m_Finger);
    EXPECT_FALSE(grass->TerrainVisualAnchor()->IsActive());
    painter->CleanUp();
    EXPECT_TRUE(grass->TerrainVisualAnchor()->IsActive());
}

TEST_F(LivingPiecesTest, AnOwlCirclesTheIceMountainAndSettlesOnItsTop)
{
    const Ref<GridObject> mountain = Drop("IceMountain", 3, 2);
    const Ref<SceneObject> owl = PartOf<BezierPathObject>(mountain)->Owner();
    const auto place = [&] { return owl->Position() - mountain->Owner()->Position(); };
    const Vector3 start = place();
    Run(60);
    EXPECT_GT(Vector3::Distance(place(), start), 1);
    EXPECT_GT(place().y, 2);
    Run(400);
    const Vector3 rests = place();
    EXPECT_NEAR(rests.y, 1.81f, 0.05f);
    Run(20);
    // Exactly equal, as the owl must have come to rest and not go on hovering.
    EXPECT_EQ(place(), rests);
}

TEST_F(LivingPiecesTest, SomeToysSmokeUnlessTheyAreGhosts)
{
    for (const char* const id : {"Factory", "WitchCauldron"})
    {
        SCOPED_TRACE(id);
        const Ref<GridObject> toy = BuilderItemLoader::LoadGridObject(id, "Prefabs/GridObjects/Toys/");
        toy->SetBoard(Layout());
        toy->SetToGhostState();
        Run(20);
        const Ref<ParticleSystem> smoke = PartOf<ParticleSystem>(toy);
        ASSERT_TRUE(smoke);
        // As the menu does it with layouts that aren't looked at.
        const auto hideForAWhile = [&]
        {
            // Ends with the toy shown again. Waking up must neither start a ghost's smoke nor
            // silence that of a real toy.
            for (const bool isShown : {false, true})
            {
                toy->Owner()->SetActive(isShown);
                Run(2);
            }
        };
        EXPECT_FALSE(smoke->IsPlaying());
        hideForAWhile();
        EXPECT_FALSE(smoke->IsPlaying());
        toy->RemoveGhostState();
        Run(2);
        EXPECT_TRUE(smoke->IsPlaying());
        hideForAWhile();
        EXPECT_TRUE(smoke->IsPlaying());
    }
}

TEST_F(LivingPiecesTest, OnlyARealCastleLetsItsBridgeDown)
{
    for (const bool isGhost : {true, false})
    {
        const Ref<GridObject> castle = BuilderItemLoader::LoadGridObject("SpookyCastleRampLeft", "Prefabs/GridObjects/Stunts/");
        if (isGhost)
            castle->SetToGhostState();
        Run(5);
        // The bridge's line hangs on an object that is switched off for a ghost, so it is the
        // object's state that tells them apart.
        EXPECT_EQ(PartOf<LineRenderer>(castle)->Owner()->IsActive(), !isGhost);
    }
}
}
