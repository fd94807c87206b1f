/*
 * Tests markers on the track: which of them a move passes, where they stand, how they switch each
 * other, and what their components hear. The fixture joins two straight pieces, and Mark sets an
 * event on one of them at a ratio from 0 to 1. Tests of behaviour that is set by data write a
 * small template first, then load it and let the game run a step before they look at the result.
 */
#include "game/track/VehicleBase.h"
#include "game/track/events/TrackAttachedEventAlternator.h"
#include "game/track/events/TrackAttachedEventComponent.h"
#include "game/track/events/TrackAttachedEventController.h"
#include "tests/support/TrackTest.h"

namespace game
{
// Tells what it hears of its marker.
class MarkerProbe : public TrackAttachedEventComponent
{
    // Together with the line below the class this makes the type known by name, so that
    // Test/Round.template can ask for a MarkerProbe.
    ENGINE_CLASS(MarkerProbe, TrackAttachedEventComponent)

public:
    // Each call adds a word and a space, so that a single comparison shows both what was called
    // and in which order.
    void Load() override { m_Heard += "load "; }
    void Reset() override { m_Heard += "reset "; }
    void OnEndTrackAttachedEventTriggered(Ref<TrackAttachedEvent>, Ref<VehicleBase>) override { m_Heard += "end "; }

    std::string m_Heard;
};
ENGINE_FIELDS(MarkerProbe)

// Markers on two pieces of track, one behind the other.
class TrackAttachedEventTest : public TrackTest
{
protected:
    // The pieces lie at x = 0 and x = 1 and meet at 0.5. They are joined after both are there.
    TrackAttachedEventTest()
    {
        m_First = PathOf(Place("StraightHorizontal", {}));
        m_Second = PathOf(Place("StraightHorizontal", {1, 0, 0}));
        JoinAll();
    }
    Ref<TrackAttachedEvent> Mark(Ref<TrackPath> path, float ratio)
    {
        // The marker is named by the first three characters of its ratio: 0.2 becomes "0.200000"
        // and then "0.2". Ratios that differ only in the second digit would get the same name.
        const auto event = Make<TrackAttachedEvent>(std::to_string(ratio).substr(0, 3));
        event->SetTrackPath(path);
        event->SetRatioOnPath(ratio);
        return event;
    }
    // The names of those that lie between two places.
    static std::string Between(Ref<TrackPath> from, float fromRatio, Ref<TrackPath> to, float toRatio)
    {
        // Keeps the order in which the controller returns them, which the tests rely on.
        std::string names;
        for (const auto& event :
             TrackAttachedEventController::Instance()->GetAllTrackAttachedEventBetweenRatios(from, fromRatio, to, toRatio))
            names += event->Owner()->Name() + " ";
        return names;
    }

    Ref<TrackPath> m_First, m_Second;
};

// A move includes the place where it begins and leaves out the one where it ends, in both
// directions. From 0.2 to 0.4 this gives 0.2 and 0.3; back again, 0.4 and 0.3. When one move
// begins where the last one ended, no marker is met twice or missed between them.
TEST_F(TrackAttachedEventTest, MarkersArePassedOnceInEitherDirection)
{
    for (const float ratio : {0.2f, 0.3f, 0.4f})
        Mark(m_First, ratio);
    Mark(m_First, 0.9f);
    Mark(m_Second, 0.1f);
    EXPECT_EQ(Between(m_First, 0.2f, m_First, 0.4f), "0.2 0.3 ");
    // The names follow the ratio on the path, not the direction of travel, so 0.3 is told before
    // 0.4 here.
    EXPECT_EQ(Between(m_First, 0.4f, m_First, 0.2f), "0.3 0.4 ");
    // Across the joint, the end of the first path and the beginning of the second are searched.
    EXPECT_EQ(Between(m_First, 0.8f, m_Second, 0.15f), "0.9 0.1 ");
    // The stretch taken here is the one from 0.3 down to 0 and from 1 down to 0.95 on the other
    // path. It holds 0.2 and 0.3; the long way through the joint would have brought 0.4, 0.9 and
    // 0.1.
    EXPECT_EQ(Between(m_First, 0.3f, m_Second, 0.95f), "0.2 0.3 ");
}

TEST_F(TrackAttachedEventTest, AMarkerStandsOnItsPathAndLooksAlongIt)
{
    // The second piece reaches from x = 0.5 to 1.5, so three quarters along it is 1.25. The height
    // is that of the track.
    const auto event = Mark(m_Second, 0.75f);
    EXPECT_LT(Vector3::Distance(event->Owner()->Position(), {1.25f, 0.099f, 0}), 0.005f);
    EXPECT_EQ(event->Owner()->Forward(), (Vector3{1, 0, 0}));
}

// What follows is set in templates, so these bring their own.
TEST_F(TrackAttachedEventTest, MarkersSwitchEachOtherOnAndOff)
{
    // A switches itself off when triggered, which the end of the test needs. B and C begin
    // switched off, so that just one of the three is on at first.
    ReplaceResource("Test/Markers.template", R"({
        "components": [{ "type": "TrackAttachedEventAlternator", "m_TrackAttachedEvents": ["./A", "./B", "./C"], "m_AlternatorMode": "REPEAT_LAST" }],
        "children": [
            { "name": "A", "components": [{ "type": "TrackAttachedEvent", "m_TrackAttachedEventToDisableOnTrigger": ["."] }] },
            { "name": "B", "components": [{ "type": "TrackAttachedEvent", "m_IsEventActiveOnRaceStart": false }] },
            { "name": "C", "components": [{ "type": "TrackAttachedEvent", "m_IsEventActiveOnRaceStart": false }] }] })");
    const auto alternator = Instantiate(Load<TrackAttachedEventAlternator>("Test/Markers"));
    Run(1);
    const auto active = [&]
    {
        // Strings together the names of those that are on, so two at once would show as "AB".
        std::string names;
        for (const char* const name : {"A", "B", "C"})
            names += alternator->Owner()->Child(name)->Get<TrackAttachedEvent>()->IsEventActive() ? name : "";
        return names;
    };
    EXPECT_EQ(active(), "A");
    // Each trigger hands over to the next in the list. The third finds none behind C, and
    // REPEAT_LAST keeps it at C.
    for (const char* const expected : {"B", "C", "C"})
    {
        alternator->Trigger({}, true);
        EXPECT_EQ(active(), expected);
    }
    // One that switches itself off happens once.
    const auto once = alternator->Owner()->Child("A")->Get<TrackAttachedEvent>();
    // A was switched off when the alternator moved on, so it is switched on again before it is
    // triggered twice. The first trigger is counted and turns it off through its own list; the
    // second one then does nothing.
    int count = 0;
    once->m_OnTriggered.Add(once, [&](Ref<TrackAttachedEvent>, Ref<VehicleBase>) { ++count; });
    once->SetEventActive(true);
    once->Trigger({}, true);
    once->Trigger({}, true);
    EXPECT_EQ(count, 1);
}

// Follows a marker through Load, Reset and Init, with its end marker triggered after each of them.
TEST_F(TrackAttachedEventTest, AMarkerBeginsEachRoundAnew)
{
    ReplaceResource("Test/Round.template", R"({
        "components": [{ "type": "MarkerProbe" },
            { "type": "TrackAttachedEvent", "m_TrackAttachedEventComponents": ["."], "m_EndTrackAttachedEvent": "./End" }],
        "children": [{ "name": "End", "components": [{ "type": "TrackAttachedEvent" }] }] })");
    const auto marker = Instantiate(Load<TrackAttachedEvent>("Test/Round"));
    Run(1);
    const auto end = marker->Owner()->Child("End")->Get<TrackAttachedEvent>();
    // After loading, the controller can find the component by its type.
    marker->Load();
    EXPECT_EQ(TrackAttachedEventController::Instance()->GetTrackAttachedEventComponent<MarkerProbe>(),
              std::vector{marker->Get<MarkerProbe>()});
    end->Trigger({}, true);
    // Switched off on purpose, to show that Reset brings it back to its state at the start.
    marker->SetEventActive(false);
    marker->Reset();
    EXPECT_TRUE(marker->IsEventActive());
    end->Trigger({}, true);
    // After Init the marker no longer listens to its end. That is why the end is triggered three
    // times but heard only twice.
    marker->Init();
    end->Trigger({}, true);
    EXPECT_EQ(marker->Owner()->Get<MarkerProbe>()->m_Heard, "load end reset end ");
}
}
