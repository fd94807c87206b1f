// Hints point at what to touch.
#include "core/maths/BezierPath.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/TrailRenderer.h"
#include "game/builder/hints/AnimatedHandPathHint.h"
#include "game/builder/hints/GlowHint.h"
#include "game/builder/hints/MissingTrackHint.h"
#include "game/builder/hints/PemboAnimatedTapHint.h"
#include "tests/support/GameTest.h"

namespace game
{
// Builds a hint from text and counts how often it tells of a start and of an end. The counts add
// up over all hints that one test makes, so a test clears them before it expects new numbers.
class HintTest : public GameTest
{
protected:
    // With these fields, on an object of its own.
    Ref<BaseHint> Make(const std::string& type, const std::string& fields, const std::string& below = "")
    {
        // The fields are put right behind the quoted type, so they have to begin with a comma:
        // PulseHint and a first delay become "type": "PulseHint", "m_FirstDelay": 1. What is given
        // as below becomes the list of children.
        ReplaceResource("Hint.template",
                        R"({ "components": [{ "type": "MeshRenderer", "m_Materials": ["Materials/Hints/Gap"] }, { "type": ")" + type +
                            "\"" + fields + " }], \"children\": [" + below + "] }");
        m_Hint = Instantiate(Load<BaseHint>("Hint"));
        // Connected after the object has been made, so nothing that it told while it was made is
        // counted.
        m_Hint->m_OnHintStarted = [this] { ++m_Runs; };
        m_Hint->m_OnHintEnded = [this] { ++m_Ends; };
        return m_Hint;
    }
    void ExpectHeard(int runs, int ends)
    {
        EXPECT_EQ(m_Runs, runs);
        EXPECT_EQ(m_Ends, ends);
    }

    Ref<BaseHint> m_Hint;
    int m_Runs = 0, m_Ends = 0;
};

TEST_F(HintTest, ItRunsAsOftenAsItWasTold)
{
    // One run of this pulse takes 0.3 seconds.
    const std::string quick =
        R"(, "m_PulseUpDuration": 0.1, "m_PulseDownDuration": 0.1, "m_InitialScaleDuration": 0.1, "m_LoopingDelay": 0.2)";
    // An end is told once for the whole, however many runs there were. With
    // m_CallEndDelegateOnLoop every run tells its own as well: three runs and the whole make 4.
    const struct
    {
        const char* m_Fields;
        int m_Runs, m_Ends;
    } CASES[] = {
        {R"(, "m_FirstDelay": 1)", 1, 1},
        {R"(, "m_IsLooping": true, "m_NumberOfLoop": 3)", 3, 1},
        {R"(, "m_IsLooping": true, "m_NumberOfLoop": 3, "m_CallEndDelegateOnLoop": true)", 3, 4},
        {R"(, "m_IsLooping": true, "m_NumberOfLoop": 1)", 1, 1},
    };
    for (const auto& each : CASES)
    {
        SCOPED_TRACE(each.m_Fields);
        m_Runs = m_Ends = 0;
        Make("PulseHint", quick + each.m_Fields)->StartHint();
        // Three runs of 0.3 seconds with pauses of 0.2 are over in about one and a half, and the
        // single one with its delay of 1 second even sooner, so 4 seconds also show that nothing
        // follows.
        RunFor(4);
        ExpectHeard(each.m_Runs, each.m_Ends);
        EXPECT_FALSE(m_Hint->IsStarted());
    }

    m_Runs = m_Ends = 0;
    Make("PulseHint", quick + R"(, "m_IsInfinitlyLooping": true)")->StartHint();
    RunFor(4);
    // A run and its pause take 0.5 seconds, so there is time for about eight in 4 seconds.
    EXPECT_GT(m_Runs, 5);
    m_Hint->StopHint();
    // The ends are deliberately not cleared: the zero expected below covers the endless runs and
    // the stop as well, neither of which may tell an end.
    m_Runs = 0;
    RunFor(2);
    ExpectHeard(0, 0);
    EXPECT_EQ(m_Hint->Owner()->LocalScale(), (Vector3{1, 1, 1}));
}

TEST_F(HintTest, AGlowWaitsForItsOwnerAndGoesOutAtOnce)
{
    // In spite of m_PlayOnAwake no start may be heard in the first second. The glow begins with
    // StartHint.
    Make("GlowHint", R"(, "m_PlayOnAwake": true, "m_AlphaMax": 0.8, "m_AlphaMin": 0.2, "m_StoppedAlpha": 0.1)");
    const auto alpha = [&] { return m_Hint->Owner()->Get<MeshRenderer>()->OwnMaterial()->GetColour().a; };
    RunFor(1);
    ExpectHeard(0, 0);
    m_Hint->StartHint();
    RunFor(1);
    // One run goes up to the highest alpha in about a second and down to the lowest in another,
    // and then it has ended.
    EXPECT_NEAR(alpha(), 0.8f, 0.05f);
    RunFor(1.1f);
    EXPECT_NEAR(alpha(), 0.2f, 0.01f);
    ExpectHeard(1, 1);

    m_Hint->StartHint();
    RunFor(0.5f);
    // Stopped on its way up, it settles at m_StoppedAlpha, 0.1, and not at the lowest alpha of a
    // run, 0.2. The second start has been counted, but no second end.
    m_Hint->StopHint();
    RunFor(2);
    EXPECT_NEAR(alpha(), 0.1f, 0.01f);
    ExpectHeard(2, 1);

    // An object without a renderer has nothing that could glow. That is logged once, and not again
    // in each frame of the 3 seconds.
    m_World->Create("bare")->AddComponent<GlowHint>()->StartHint();
    RunFor(3);
    EXPECT_EQ(TakeLogged().size(), 1u);
}

// Gives a hint a hand and two ways of length 3 that lead from the same place in opposite
// directions, so the sign of x tells which one was taken.
class PathHintTest : public HintTest
{
protected:
    static constexpr const char* HAND = R"(
        { "name": "Hand", "children": [{ "name": "Trail", "active": false, "components": [{ "type": "TrailRenderer" }] },
          { "name": "Arrow", "components": [{ "type": "MeshRenderer", "m_Materials": ["Materials/Hints/Arrow"] }] }] },
        { "name": "Right", "components": [{ "type": "BezierPath", "m_Points": [[0, 0, 0], [1, 0, 0], [2, 0, 0], [3, 0, 0]] }] },
        { "name": "Left", "components": [{ "type": "BezierPath", "m_Points": [[0, 0, 0], [-1, 0, 0], [-2, 0, 0], [-3, 0, 0]] }] })";

    template <class T>
    Ref<T> MakeWithHand(const std::string& fields = "")
    {
        // The name of the class T goes into the template as the type, so what is made fits the
        // cast.
        return Cast<T>(
            Make(std::string(T::StaticClass().m_Name),
                 R"(, "m_HintObject": "./Hand", "m_Path": "./Right", "m_Paths": [{ "m_PathName": "LeftSwipePath", "m_Path": "./Left" }],
                                     "m_MouvementDuration": 2)" +
                     fields,
                 HAND));
    }
    Ref<SceneObject> Hand() { return m_Hint->Owner()->Child("Hand"); }
    float Place() { return Hand()->Position().x; }
};

TEST_F(PathHintTest, SomethingTravelsAlongTheWayThatWasNamed)
{
    const Ref<PathHint> hint = MakeWithHand<PathHint>();
    EXPECT_FALSE(Hand()->IsActive());
    // Names are matched with their case. This one is not found among m_Paths, so the hand takes
    // m_Path to the right and x is positive.
    hint->StartHint("LEFTSWIPEPATH");
    RunFor(2);
    // A second passes before the hand sets out. Of its 2 seconds on the way one is then over,
    // which is the middle: 1.5 of 3.
    EXPECT_NEAR(Place(), 1.5f, 0.2f);
    RunFor(2.2f);
    ExpectHeard(1, 1);
    EXPECT_FALSE(Hand()->IsActive());

    // From then on it is the usual one.
    hint->StartHint("LeftSwipePath");
    // Started without a name, it keeps to the way that was named last, so x is now -1.5.
    hint->StartHint();
    RunFor(2);
    EXPECT_NEAR(Place(), -1.5f, 0.2f);

    hint->StopHint();
    // No frame is run in between: the stop itself has to put the hand back to the beginning.
    EXPECT_EQ(Place(), 0);
    const Ref<PathHint> lost = Cast<PathHint>(Make("PathHint", ""));
    lost->StartHint();
    RunFor(1);
    // A hint without a hand and a way logs this once, and stopping it afterwards has to be
    // possible, too.
    EXPECT_EQ(TakeLogged(), std::vector<std::string>{"No path and/or hintobject present on the PathHint"});
    lost->StopHint();
}

TEST_F(PathHintTest, AHandPressesDrawsATrailAndLifts)
{
    const Ref<HandPathHint> hint = MakeWithHand<HandPathHint>(R"(, "m_Trail": "./Hand/Trail")");
    const Ref<SceneObject> trail = Hand()->Child("Trail");
    hint->StartHint();
    // Just after the start the hand is still large, and it shrinks to its own size as it presses.
    // The trail may be seen only between pressing and lifting.
    Run(2);
    EXPECT_GT(Hand()->LocalScale().x, 1.3f);
    EXPECT_FALSE(trail->IsActive());
    RunFor(2);
    EXPECT_EQ(Hand()->LocalScale().x, 1);
    EXPECT_TRUE(trail->IsActive());
    // About 3.7 seconds after the start the hand has arrived and grows again as it lifts, with its
    // trail already put away.
    RunFor(1.7f);
    EXPECT_GT(Hand()->LocalScale().x, 1.1f);
    EXPECT_FALSE(trail->IsActive());
    RunFor(1);
    ExpectHeard(1, 1);
    EXPECT_FALSE(Hand()->IsActive());
}

TEST_F(PathHintTest, AnArrowPointsWhereTheHandSwipes)
{
    const Ref<AnimatedHandPathHint> hint = MakeWithHand<AnimatedHandPathHint>(
        R"(, "m_PlayOnAwake": true, "m_IsLooping": true, "m_NumberOfLoop": 2, "m_ArrowTip": "./Hand/Arrow", "m_Trail": "./Hand/Trail")");
    const auto arrow = [&] { return Hand()->Child("Arrow")->LocalAngles().z; };
    RunFor(2);
    EXPECT_NEAR(arrow(), 0, 0.1f);
    // Down for a second, two on its way, one until it lifts, and one for that.
    RunFor(3.2f);
    // The first run takes 5 seconds and a pause of one follows, so the second has not begun and no
    // end was told. The second is over after 5 + 1 + 5 = 11 seconds, before the 11.2 at which the
    // next look is taken.
    ExpectHeard(1, 0);
    RunFor(6);
    ExpectHeard(2, 1);

    // Who stops it hears nothing more, wherever it was.
    for (const float until : {0.5f, 2.0f, 3.5f, 4.5f})
    {
        hint->StartLeftHint();
        // The pause between two runs comes first.
        RunFor(1 + until);
        EXPECT_TRUE(Hand()->IsActive());
        // In the first of the four moments the hand is still coming down and the arrow need not
        // have turned yet. The absolute value is taken because 180 and -180 are the same
        // direction.
        if (until > 1)
            EXPECT_NEAR(std::abs(arrow()), 180, 0.1f);
        hint->StopHint();
        m_Runs = m_Ends = 0;
        // Longer than a pause and a whole run, so a run that the stop had left waiting would be
        // heard.
        RunFor(8);
        ExpectHeard(0, 0);
        EXPECT_FALSE(Hand()->IsActive());
    }

    hint->SetHintPosition({0, 7, 0});
    hint->StartHint();
    RunFor(12);
    ExpectHeard(2, 1);
    EXPECT_EQ(Hand()->Position().y, 7);
}

TEST_F(HintTest, AHandTapsOnATabWhileItIsShown)
{
    const Ref<PemboAnimatedTapHint> hint = Instantiate(Load<PemboAnimatedTapHint>("Prefabs/Hints/TabHint"));
    const Ref<SceneObject> mark = hint->Owner()->Child("Mark"), hand = mark->Child("Hand");
    // The second time shows that the hint can be started again after its mark has been hidden.
    for (int time = 0; time < 2; ++time)
    {
        hint->StartHint({3, 2, 1});
        // Both begin beyond any place of the hand, so the first frame sets them. Their difference
        // is how far the hand moves up and down.
        float lowest = 1000, highest = -1000;
        for (int i = 0; i < 40; ++i)
        {
            Run(1);
            lowest = std::min(lowest, hand->LocalPosition().y);
            highest = std::max(highest, hand->LocalPosition().y);
        }
        EXPECT_GT(highest - lowest, 20);
        EXPECT_EQ(mark->Position(), (Vector3{3, 2, 1}));
        RunFor(2);
        EXPECT_FALSE(mark->IsActive());
    }
}

TEST_F(HintTest, AStarFliesOverTheMissingTrackToTheGear)
{
    const Ref<MissingTrackHint> hint = Instantiate(Load<MissingTrackHint>("Prefabs/Hints/MissingTrack"));
    const Ref<SceneObject> gap = hint->Owner()->Child("Gap"), star = hint->Owner()->Child("Way/Star");
    // Height is left out, as the star flies above the board while the tiles lie at 0.
    const auto isOver = [](Ref<SceneObject> object, Vector3 tile)
    { return Vector3::Distance({object->Position().x, 0, object->Position().z}, tile) < 0.01f; };
    const std::vector<Vector3> gaps{{4, 0, 2}, {5, 0, 2}, {5, 0, 3}};
    hint->Show(gaps);
    EXPECT_TRUE(isOver(gap, gaps.front()));
    // The order counts: the star has to be seen over the first gap before it is looked for over
    // the last one.
    EXPECT_TRUE(RunUntil([&] { return star->IsActive() && isOver(star, gaps.front()); }));
    EXPECT_TRUE(RunUntil([&] { return isOver(star, gaps.back()); }));

    // One that is left only glows.
    hint->Show({gaps[1]});
    // A star needs a way from one gap to another. With a single gap there is none, so it has to
    // stay away for all of the 4 seconds.
    RunFor(4);
    EXPECT_TRUE(isOver(gap, gaps[1]));
    EXPECT_FALSE(star->IsActive());
    // An empty list means that nothing is missing, and the glow fades to nothing.
    hint->Show({});
    RunFor(4);
    EXPECT_EQ(gap->Get<MeshRenderer>()->OwnMaterial()->GetColour().a, 0);
}
}
