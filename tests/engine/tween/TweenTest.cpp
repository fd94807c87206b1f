/*
 * Checks motions over time: single tweens, their callbacks, loops and eases, and sequences built
 * from them. A test starts tweens on one of two objects, lets time pass with Tick and compares
 * positions and the words that callbacks left in m_Notes. Starting a tween changes nothing by
 * itself; its first effect comes with the next step. Durations are mostly small multiples of a
 * tick, so the expected values can be worked out by hand.
 */
#include "engine/render/Light.h"
#include "engine/render/Material.h"
#include "engine/tween/Motions.h"
#include "tests/support/GameTest.h"

#include <gmock/gmock.h>

namespace game
{
using testing::ElementsAre;

class TweenTest : public GameTest
{
protected:
    // A callback that writes a word down.
    auto Note(const char* word)
    {
        // Keeps the pointer and not the letters, which is enough as long as callers pass literals.
        return [this, word] { m_Notes.push_back(word); };
    }
    float X() const { return m_Tile->LocalPosition().x; }
    // A step of a tenth of a second.
    void Tick(int times = 1) { Run(times, 0.1f); }

    // These are made while the fixture is constructed, so the base class must have its world ready
    // by then.
    Ref<SceneObject> m_Tile = m_World->Create("Tile"), m_Other = m_World->Create("Other");
    std::vector<std::string> m_Notes;
};

TEST_F(TweenTest, ItTakesItsTimeAndEndsExactly)
{
    const Tween tween = MoveLocalTo(m_Tile, {1, 2, 3}, 0.4f).Ease(eEase::LINEAR);
    tween.OnStart(Note("start")).OnComplete(Note("complete")).OnKill(Note("kill"));
    EXPECT_TRUE(tween.IsPlaying());
    Tick();
    // One tick is a quarter of 0.4 seconds, so the tile has gone a quarter of the way on each
    // axis.
    EXPECT_EQ(m_Tile->LocalPosition(), (Vector3{0.25f, 0.5f, 0.75f}));
    Tick(3);
    EXPECT_EQ(m_Tile->LocalPosition().z, 3);
    EXPECT_FALSE(tween.IsPlaying());
    EXPECT_TRUE(tween.IsOver());
    // On completion the kill callback comes before the complete one.
    EXPECT_THAT(m_Notes, ElementsAre("start", "kill", "complete"));
    // An old handle does no harm.
    m_Tile->SetLocalPosition({});
    // None of these may touch the tile or add a note, neither through a handle whose tween is over
    // nor through an empty one.
    tween.Kill(), tween.Pause(), tween.Resume(), tween.Complete(), Tween().Kill();
    Tick();
    EXPECT_EQ(m_Tile->LocalPosition(), Vector3());
    EXPECT_EQ(m_Notes.size(), 3u);
}

TEST_F(TweenTest, KilledItStaysWhereItIs)
{
    const Tween tween = MoveLocalTo(m_Tile, eAlong::X, 1, 0.4f).Ease(eEase::LINEAR).OnComplete(Note("complete")).OnKill(Note("kill"));
    Tick(2);
    tween.Kill();
    tween.Kill();
    Tick(5);
    // Two of four ticks were played. The second Kill finds nothing left to do, so the word is
    // noted once, and a killed tween does not complete.
    EXPECT_FLOAT_EQ(X(), 0.5f);
    EXPECT_THAT(m_Notes, ElementsAre("kill"));
}

TEST_F(TweenTest, ADestroyedTargetEndsItSilently)
{
    const Tween tween = MoveLocalTo(m_Tile, eAlong::X, 1, 0.4f).OnComplete(Note("complete")).OnKill(Note("kill")).OnStep(Note("step"));
    Sequence().Append(MoveLocalTo(m_Tile, eAlong::Y, 1, 0.2f)).Interval(0.2f).OnComplete(Note("sequence"));
    DestroyNow(m_Tile);
    EXPECT_FALSE(tween.IsPlaying());
    EXPECT_FALSE(tween.Target());
    Tick(6);
    EXPECT_TRUE(tween.IsOver());
    // A destroyed target silences even the kill callback. The sequence falls silent too, since the
    // step it lost had not been played yet.
    EXPECT_THAT(m_Notes, ElementsAre());
}

TEST_F(TweenTest, NoDurationCompletesInTheNextTweenPhase)
{
    MoveLocalTo(m_Tile, eAlong::X, 5, 0).OnComplete(Note("complete"));
    // Even without a duration nothing moves within the call itself; the next frame does it,
    // however short.
    EXPECT_EQ(X(), 0);
    Run(1, 0.001f);
    EXPECT_EQ(X(), 5);
    EXPECT_THAT(m_Notes, ElementsAre("complete"));
}

TEST_F(TweenTest, TheStartIsTakenAfterTheDelay)
{
    MoveLocalTo(m_Tile, eAlong::X, 8, 0.2f).Ease(eEase::LINEAR).Delay(0.2f).OnStart(Note("start"));
    Tick();
    m_Tile->SetLocalPosition({4, 0, 0});
    EXPECT_THAT(m_Notes, ElementsAre());
    Tick(2);
    // After three ticks the delay has taken 0.2 seconds and the motion 0.1, half its time. Halfway
    // from 4 to 8 is 6; a start taken before the delay would have been 0 and given 4.
    EXPECT_FLOAT_EQ(X(), 6);
    EXPECT_THAT(m_Notes, ElementsAre("start"));
}

TEST_F(TweenTest, LoopsRestartReturnOrGoOn)
{
    // Plays a motion from 0 to 2 for seven ticks and returns x after each, times ten and rounded
    // so that small errors of float do not matter.
    const auto path = [&](eLoop loop, int passes)
    {
        m_Tile->SetLocalPosition({});
        int completed = 0;
        const Tween tween =
            MoveLocalTo(m_Tile, eAlong::X, 2, 0.2f).Ease(eEase::LINEAR).Loops(passes, loop).OnComplete([&] { ++completed; });
        std::vector<int> all;
        for (int i = 0; i < 7; ++i)
        {
            Tick();
            all.push_back(int(std::lround(X() * 10)));
        }
        // Two or three passes are over within seven ticks and complete once; -1 goes on without
        // end and does not complete.
        EXPECT_EQ(completed, passes > 0);
        tween.Kill();
        return all;
    };
    // A pass lasts two ticks. The end of the first is already the start of the second, so 0 shows
    // there instead of 20, and only the last pass stays at its end.
    EXPECT_THAT(path(eLoop::RESTART, 2), ElementsAre(10, 0, 10, 20, 20, 20, 20));
    EXPECT_THAT(path(eLoop::YOYO, 2), ElementsAre(10, 20, 10, 0, 0, 0, 0));
    // An odd number of passes ends at the far side, an even one back at the start.
    EXPECT_THAT(path(eLoop::YOYO, 3), ElementsAre(10, 20, 10, 0, 10, 20, 20));
    // Each pass begins where the last one ended, so x grows by 10 a tick.
    EXPECT_THAT(path(eLoop::INCREMENTAL, -1), ElementsAre(10, 20, 30, 40, 50, 60, 70));
}

TEST_F(TweenTest, AxesRunSideBySideAndTheLaterOneWins)
{
    MoveLocalTo(m_Tile, eAlong::X, 1, 0.1f);
    MoveLocalTo(m_Tile, eAlong::Y, 2, 0.2f).Ease(eEase::LINEAR);
    MoveLocalTo(m_Tile, eAlong::Z, 7, 0.1f);
    MoveLocalTo(m_Tile, eAlong::Z, 3, 0.1f);
    Tick();
    // Both tweens along z run, and the one started later writes last, so 3 stands and not 7. Along
    // y half of the time has passed.
    EXPECT_EQ(m_Tile->LocalPosition(), (Vector3{1, 1, 3}));
}

TEST_F(TweenTest, TurnsGoTheWayThatIsAskedFor)
{
    struct sCase
    {
        const char* m_Name;
        std::function<Tween()> m_Start;
        Vector3 m_Before, m_Half, m_After;
    };
    // A local copy lets the lambdas below capture the handle itself; with the member they would
    // capture this.
    const Ref<SceneObject> tile = m_Tile;
    // From 0 to 340 the shortest way goes back 20 degrees through 350, the given one forward
    // through 170. Turns by an amount keep their full length: around the world axis, 10 + 270 is
    // 280 at half time, and 10 + 540 is 550, which is 190.
    const sCase cases[]{
        {"shortest", [=] { return TurnTo(tile, {0, 340, 0}, 0.2f); }, {0, 0, 0}, {0, 350, 0}, {0, 340, 0}},
        {"as given", [=] { return TurnTo(tile, {0, 340, 0}, 0.2f, eTurn::AS_GIVEN); }, {0, 0, 0}, {0, 170, 0}, {0, 340, 0}},
        {"own axis", [=] { return TurnBy(tile, {0, 540, 0}, 0.2f); }, {90, 0, 0}, {0, 270, 270}, {270, 180, 0}},
        {"world axis", [=] { return TurnWorldBy(tile, {0, 540, 0}, 0.2f); }, {0, 10, 0}, {0, 280, 0}, {0, 190, 0}},
    };
    for (const sCase& one : cases)
    {
        tile->SetLocalAngles(one.m_Before);
        one.m_Start().Ease(eEase::LINEAR);
        // Compares rotations and not angles, since different angles can stand for the same
        // rotation.
        const auto isAt = [&](Vector3 degrees) { return Quaternion::Angle(tile->LocalRotation(), Quaternion::FromAngles(degrees)) < 0.1f; };
        Tick();
        EXPECT_TRUE(isAt(one.m_Half)) << one.m_Name;
        Tick();
        EXPECT_TRUE(isAt(one.m_After)) << one.m_Name;
    }
}

TEST_F(TweenTest, AWheelTurnsForHoursWithoutDrifting)
{
    TurnBy(m_Tile, {0, 0, 360}, 0.5f).Ease(eEase::LINEAR).Forever(eLoop::INCREMENTAL);
    // 50000 ticks are 5000 seconds or 10000 whole turns, so the wheel should stand as it began. An
    // error added in each turn would pile up and show here.
    for (int i = 0; i < 50000; ++i)
        Tick();
    EXPECT_LT(Quaternion::Angle(m_Tile->LocalRotation(), {}), 0.5f);
}

TEST_F(TweenTest, SpeedMakesTheDuration)
{
    // With AtSpeed the 100 is a speed and no longer a duration. The way is 50 long, which takes
    // 0.5 seconds and so five ticks.
    MoveTo(m_Tile, {30, 0, 40}, 100).AtSpeed().OnComplete(Note("there"));
    Tick(4);
    EXPECT_THAT(m_Notes, ElementsAre());
    Tick();
    EXPECT_THAT(m_Notes, ElementsAre("there"));
}

TEST_F(TweenTest, PathsAreWalkedEvenlyFacingAhead)
{
    // It stands on the first point already.
    MoveAlong(m_Tile, {{0, 0, 0}, {3, 0, 0}, {3, 0, 1}}, 0.4f, ePath::STRAIGHT, 0.05f).Ease(eEase::LINEAR);
    Tick();
    // The path is 3 + 1 long and lasts four ticks, so each tick covers one unit, whatever the
    // length of the legs.
    EXPECT_EQ(m_Tile->Position(), (Vector3{1, 0, 0}));
    EXPECT_EQ(m_Tile->Forward(), (Vector3{1, 0, 0}));
    Tick(3);
    EXPECT_EQ(m_Tile->Position(), (Vector3{3, 0, 1}));
    EXPECT_EQ(m_Tile->Forward(), (Vector3{0, 0, 1}));

    // This one does not stand on the first point, so the way there belongs to the path. Both legs
    // are equally long, and half the time brings it to the first point.
    MoveLocalAlong(m_Other, {{1, 0, 1}, {2, 0, 0}}, 0.2f).Ease(eEase::LINEAR);
    Tick();
    EXPECT_NEAR(m_Other->Position().x, 1, 1e-3f);
    EXPECT_NEAR(m_Other->Position().z, 1, 1e-3f);
    // A path without points is allowed and has nothing to move.
    MoveAlong(m_Other, {}, 0.1f);
    Tick(3);
}

TEST_F(TweenTest, PunchesAndShakesEndWhereTheyBegan)
{
    m_Tile->SetLocalScale({2, 2, 2});
    PunchScale(m_Tile, {1, 0, 0}, 0.5f, 10, 0);
    ShakeMove(m_Tile, {0.5f, 0, 0}, 0.5f);
    float largest = 0, smallest = 9, furthest = 0;
    // Steps finer than a tick, so that the peaks are not missed. Together they last 0.6 seconds,
    // longer than both motions, and the exact checks after the loop see them at rest.
    for (int i = 0; i < 60; ++i)
    {
        Run(1, 0.01f);
        largest = std::max(largest, m_Tile->LocalScale().x);
        smallest = std::min(smallest, m_Tile->LocalScale().x);
        furthest = std::max(furthest, std::abs(X()));
        // The shake has no strength along y, so nothing may leak into it.
        EXPECT_EQ(m_Tile->LocalPosition().y, 0);
    }
    EXPECT_GT(largest, 2.7f);
    // With 0 as its last argument the punch swings to one side only and hardly falls below the
    // scale of 2 it began with.
    EXPECT_GE(smallest, 1.99f);
    EXPECT_GT(furthest, 0.05f);
    EXPECT_LE(furthest, 0.5f);
    EXPECT_EQ(m_Tile->LocalScale(), (Vector3{2, 2, 2}));
    EXPECT_EQ(m_Tile->LocalPosition(), Vector3());
}

TEST_F(TweenTest, ASequencePlaysItsStepsInOrder)
{
    // Join runs beside the step before it, so "grown" falls at 0.1 and "moved" and "call" at 0.2.
    // The interval lasts until 0.3, when "on" comes, and 0.4 ends it. CallAt counts from the start
    // of the sequence, so "early" lands at 0.25 although it was added last.
    Sequence()
        .Append(MoveLocalTo(m_Tile, eAlong::X, 1, 0.2f).OnComplete(Note("moved")))
        .Join(ScaleTo(m_Tile, 2, 0.1f).OnComplete(Note("grown")))
        .Call(Note("call"))
        .Interval(0.1f)
        .Append(MoveLocalTo(m_Tile, eAlong::X, 5, 0.1f).OnStart(Note("on")))
        .CallAt(0.25f, Note("early"))
        .OnComplete(Note("over"));
    Tick();
    EXPECT_THAT(m_Notes, ElementsAre("grown"));
    Tick(3);
    EXPECT_EQ(X(), 5);
    EXPECT_THAT(m_Notes, ElementsAre("grown", "moved", "call", "early", "on", "over"));
}

TEST_F(TweenTest, ASequenceLoopsAsAWhole)
{
    const auto path = [&](eLoop loop, int passes)
    {
        m_Tile->SetLocalPosition({});
        m_Notes.clear();
        const Tween sequence = Sequence()
                                   .Append(MoveLocalTo(m_Tile, eAlong::X, 2, 0.2f).Ease(eEase::LINEAR))
                                   .Append(MoveLocalTo(m_Tile, eAlong::X, 1, 0.1f).Ease(eEase::LINEAR))
                                   .Call(Note("call"))
                                   .Loops(passes, loop);
        std::vector<int> all;
        for (int i = 0; i < 7; ++i)
        {
            Tick();
            all.push_back(int(std::lround(X() * 10)));
        }
        sequence.Kill();
        return all;
    };
    // A pass takes three ticks, two up to 20 and one down to 10, but its end already shows the 0
    // of the next start. Seven ticks hold two full passes, hence two calls.
    EXPECT_THAT(path(eLoop::RESTART, INT_MAX), ElementsAre(10, 20, 0, 10, 20, 0, 10));
    EXPECT_EQ(m_Notes.size(), 2u);
    // The second pass plays the steps backwards, from 10 over 20 and 10 to 0.
    EXPECT_THAT(path(eLoop::YOYO, 2), ElementsAre(10, 20, 10, 20, 10, 0, 0));
    // A pass ends at 10, so the next one is the same path shifted by 10.
    EXPECT_THAT(path(eLoop::INCREMENTAL, -1), ElementsAre(10, 20, 10, 20, 30, 20, 30));
}

TEST_F(TweenTest, KillingByTargetReachesStepsOfSequences)
{
    const auto material = Material::Plain()->Copy();
    const Tween hint =
        Sequence().Append(MoveLocalTo(m_Tile, eAlong::X, 1, 0.2f)).Append(ScaleTo(m_Tile, 2, 0.2f)).Forever().OnKill(Note("kill"));
    const Tween both =
        Sequence().Append(MoveLocalTo(m_Tile, eAlong::Y, 1, 0.2f)).Join(MoveLocalTo(m_Other, eAlong::Y, 1, 0.2f)).OnComplete(Note("both"));
    const Tween fade = FadeTo(material, 0, 0.2f);
    Tick();
    const float x = X(), y = m_Tile->LocalPosition().y;
    // This takes both steps of the first sequence, which ends with its kill callback. The second
    // loses one step, goes on with the other object and still completes. The fade has the material
    // as its target and is not touched.
    Tweens::Kill(m_Tile);
    EXPECT_TRUE(hint.IsOver());
    EXPECT_TRUE(both.IsPlaying() && fade.IsPlaying());
    EXPECT_FALSE(Tweens::IsPlaying(m_Tile));
    Tick(4);
    EXPECT_EQ(m_Tile->LocalPosition(), (Vector3{x, y, 0}));
    EXPECT_EQ(m_Other->LocalPosition().y, 1);
    EXPECT_EQ(material->GetColour().a, 0);
    EXPECT_THAT(m_Notes, ElementsAre("kill", "both"));

    // The tween moves one object but is filed under the other, and KillOf goes by the latter.
    MoveLocalTo(m_Tile, eAlong::X, 9, 0.2f).Of(m_Other);
    Tweens::KillOf(m_Other);
    Tick(3);
    EXPECT_EQ(X(), x);
}

TEST_F(TweenTest, ASequenceGoesOnWhenWhatIsDoneIsDestroyed)
{
    // The scaling is done when its target is destroyed, so the sequence has lost nothing it still
    // needs and plays on to its last call.
    Sequence().Append(ScaleTo(m_Tile, 0, 0.1f)).Call([&] { DestroyNow(m_Tile); }).Interval(0.2f).Call(Note("next"));
    Tick(4);
    EXPECT_THAT(m_Notes, ElementsAre("next"));
    // Here the target goes in the tween's own start callback, so it must not complete, and the
    // count stays at 1.
    MoveTo(m_Other, {1, 0, 0}, 0.1f).OnStart([&] { DestroyNow(m_Other); }).OnComplete(Note("gone"));
    Tick(2);
    EXPECT_EQ(m_Notes.size(), 1u);
}

TEST_F(TweenTest, CallbacksMayKillStartAndDestroy)
{
    Tween second;
    const Tween first = MoveLocalTo(m_Tile, eAlong::X, 1, 0.1f);
    // Runs while the first tween is ending, so killing it again must do no harm. The second Kill
    // removes the motion just started, before its first step. Only the scaling is left, and its
    // first step destroys the tile, which keeps it from completing.
    first.OnComplete(
        [&]
        {
            first.Kill();
            Tweens::Kill(m_Tile);
            second = MoveLocalTo(m_Tile, eAlong::X, 2, 0.1f).OnStep([&] { DestroyNow(m_Tile); }).OnComplete(Note("gone"));
            Tweens::Kill(m_Tile);
            second = ScaleTo(m_Tile, 3, 0.1f).OnStep([&] { DestroyNow(m_Tile); }).OnComplete(Note("gone"));
        });
    Tick();
    EXPECT_TRUE(second.IsPlaying());
    Tick(3);
    EXPECT_FALSE(m_Tile);
    EXPECT_THAT(m_Notes, ElementsAre());

    // An exception in a callback goes to the log and stops neither the frame nor the tween, which
    // still completes.
    MoveLocalTo(m_Other, eAlong::X, 1, 0.1f).OnStep([] { throw std::runtime_error("lost"); }).OnComplete(Note("still there"));
    Tick();
    EXPECT_THAT(TakeLogged(), ElementsAre(testing::HasSubstr("lost")));
    EXPECT_THAT(m_Notes, ElementsAre("still there"));
}

TEST_F(TweenTest, TheGamesPauseStopsThoseThatRunAndResumesJustThose)
{
    const Tween running = MoveLocalTo(m_Tile, eAlong::X, 1, 1), own = MoveLocalTo(m_Tile, eAlong::Y, 1, 1);
    own.Pause();
    // Holds just the tweens that exist now, so one started afterwards runs. ResumeAll wakes those
    // that this call stopped; the one paused by hand before it waits for its own Resume.
    Tweens::PauseAll();
    const Tween later = MoveLocalTo(m_Tile, eAlong::Z, 1, 1);
    Tick();
    EXPECT_EQ(X(), 0);
    EXPECT_GT(m_Tile->LocalPosition().z, 0);
    EXPECT_FALSE(running.IsPlaying());
    EXPECT_TRUE(later.IsPlaying());
    Tweens::ResumeAll();
    Tick();
    EXPECT_GT(X(), 0);
    EXPECT_EQ(m_Tile->LocalPosition().y, 0);
    own.Resume();
    Tick();
    EXPECT_GT(m_Tile->LocalPosition().y, 0);
}

TEST_F(TweenTest, EveryEaseStartsAtItsBeginningAndEndsAtItsEnd)
{
    // Relies on the eases being numbered from 0 without gaps. One added after the last named here
    // would not be tried.
    for (int i = 0; i <= int(eEase::IN_OUT_BOUNCE); ++i)
    {
        const Ease ease = eEase(i);
        EXPECT_EQ(ease.At(0), 0) << NameOf(eEase(i));
        EXPECT_EQ(ease.At(1), 1) << i;
        double before = 0, largestStep = 0;
        // The exchange returns the value of the step before while it stores the new one, so
        // neighbours are compared a thousandth apart.
        for (int step = 1; step <= 1000; ++step)
            largestStep = std::max(largestStep, std::abs(ease.At(step * 0.001) - std::exchange(before, ease.At(step * 0.001))));
        EXPECT_LT(largestStep, 0.05) << "a jump in " << NameOf(eEase(i));
    }
    EXPECT_DOUBLE_EQ(Ease(eEase::OUT_QUAD).At(0.5), 0.75);
    EXPECT_DOUBLE_EQ(Ease(eEase::IN_OUT_CUBIC).At(0.25), 0.0625);
    // At this point the curve is at the bottom of its first rebound.
    EXPECT_NEAR(Ease(eEase::OUT_BOUNCE).At(1.5 / 2.75), 0.75, 1e-9);
    EXPECT_GT(Ease(eEase::OUT_BACK).At(0.7), 1.05);
    MoveLocalTo(m_Tile, eAlong::X, 10, 0.2f).Ease([](float t) { return t * t * t; });
    Tick();
    // Half of the time cubed is 0.125, and of a way of 10 that is 1.25.
    EXPECT_FLOAT_EQ(X(), 1.25f);
}

TEST_F(TweenTest, ACallbackMaySetAnotherInItsPlace)
{
    const Tween tween = MoveLocalTo(m_Tile, eAlong::X, 1, 1);
    // The callback replaces itself while it runs and then still reads its captured text. It must
    // therefore be kept until it returns, or the text would be gone.
    tween.OnStep(
        [this, tween, text = std::string("first, and long enough to be kept elsewhere")]
        {
            tween.OnStep(Note("second"));
            m_Notes.push_back(text.substr(0, 5));
        });
    Tick(2);
    EXPECT_THAT(m_Notes, ElementsAre("first", "second"));
}

TEST_F(TweenTest, TheWayBackLeadsHomeThroughNestedSequencesAndStepsWithoutDuration)
{
    const auto move = [&](float x, float seconds) { return MoveLocalTo(m_Tile, eAlong::X, x, seconds); };
    const auto nested = Sequence().Interval(0.1f).Append(Sequence().Interval(0.1f).Append(move(1, 0.1f))).Append(move(2, 0.1f));
    // On the way out x goes to 3, 1, 2 and 4, the first and last without duration. The way back
    // has to undo them in reverse, each to the value it started from, to arrive at 0.
    const Tween all = Sequence().Append(move(3, 0).Delay(0.1f)).Append(nested).Append(move(4, 0)).Interval(0.1f).Loops(2, eLoop::YOYO);
    Run(10);
    // Makes sure that something has moved, or the 0 at the end would prove nothing.
    EXPECT_NE(X(), 0);
    EXPECT_TRUE(RunUntil([&] { return all.IsOver(); }));
    EXPECT_EQ(X(), 0);
}
}
