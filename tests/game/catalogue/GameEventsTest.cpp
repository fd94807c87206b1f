/*
 * Checks how game events reach components and how a timed wait behaves under a pause. Balloon
 * serves both: it adds up the numbers its handler receives, and its routine sets a flag once the
 * wait is over. Events are fired directly, while the wait needs frames to be run by hand.
 */
#include "game/catalogue/GameEvents.h"

#include "core/time/PauseManager.h"
#include "game/catalogue/PausableWaitForSeconds.h"
#include "tests/support/GameTest.h"

namespace game
{
class Balloon : public Component
{
    ENGINE_CLASS(Balloon, Component)

public:
    // A first argument that is no int adds 0, but an event without arguments would throw at at(0).
    void OnZoomIn(const sGameEventNews& news) { m_Heard += news.args.at(0).Get<int>().value_or(0); }
    Routine Fly(float seconds)
    {
        co_yield PausableWaitForSeconds(seconds);
        m_HasLanded = true;
    }
    int m_Heard = 0;
    bool m_HasLanded = false;
};
// OnZoomIn is listed here by its name, which is how an event finds its handler.
ENGINE_FIELDS(Balloon, &Balloon::OnZoomIn)

using GameEventsTest = GameTest;

TEST_F(GameEventsTest, HandlersAreCalledByTheNameOfTheEvent)
{
    const Ref<Balloon> balloon = Make<Balloon>("Balloon"), other = Make<Balloon>("Other");
    GameEvents::Fire(GameEvent::OnZoomIn, {}, {1});
    GameEvents::Register(GameEvent::OnZoomIn, balloon);
    // Registering twice means being called twice, which is why balloon hears 2 from a single event
    // of 1. The event fired before anyone registered is not made up for.
    GameEvents::Register(GameEvent::OnZoomIn, balloon);
    GameEvents::Register(GameEvent::OnZoomIn, other);
    GameEvents::Fire(GameEvent::OnZoomIn, {}, {1});
    EXPECT_EQ(balloon->m_Heard, 2);
    // This takes back one of the two registrations, so the next event adds 10 once: 2 + 10 = 12.
    GameEvents::Unregister(GameEvent::OnZoomIn, balloon);
    // Destroyed while still registered; the next event must get past it.
    DestroyNow(other->Owner());
    GameEvents::Fire(GameEvent::OnZoomIn, {}, {10});
    EXPECT_EQ(balloon->m_Heard, 12);

    GameEvents::Register(GameEvent::OnZoomOut, balloon);
    const auto logged = TakeLogged();
    ASSERT_EQ(logged.size(), 1u);
    EXPECT_NE(logged[0].find("doesn't handle the game event OnZoomOut"), std::string::npos) << logged[0];
}

TEST_F(GameEventsTest, AWaitDoesNotCountThePause)
{
    const Ref<Balloon> balloon = Make<Balloon>("Balloon");
    balloon->Start(balloon->Fly(2));
    // One second of the two passes here. The five seconds under the pause must not count, and 0.75
    // after it make 1.75, still too few. The last half second brings 2.25 and the landing.
    Run(20, 0.05f);
    PauseManager::Instance()->Pause();
    Run(100, 0.05f);
    PauseManager::Instance()->Resume();
    Run(15, 0.05f);
    EXPECT_FALSE(balloon->m_HasLanded);
    Run(10, 0.05f);
    EXPECT_TRUE(balloon->m_HasLanded);
}
}
