/*
 * Plays short scenes with sample objects in a running world: a slot dragged from a tray, cars at a
 * signal, a reward screen. Each test instantiates what it needs, lets frames pass with Run and
 * reads the objects back, also through handles whose objects are destroyed by then.
 */
#include "tests/engine/sample/Car.h"
#include "tests/engine/sample/Effect.h"
#include "tests/engine/sample/RewardScreen.h"
#include "tests/engine/sample/Slot.h"
#include "tests/engine/sample/SlotTray.h"
#include "tests/engine/sample/Sound.h"
#include "tests/engine/scene/Witness.h"

namespace game
{
using WorldTest = ProbeTest;

TEST_F(WorldTest, ASlotCopiedInMidTouchStartsAfreshAndKeepsToItself)
{
    const auto tray = m_World->Create("Tray")->AddComponent<SlotTray>();
    const auto slot = Instantiate(Load<Slot>("Tray/Slot"), tray->Owner());
    tray->Add(slot);
    slot->OnTouchStarted({0, 0, 0});
    slot->OnTouchMoved({1, 0, 0});

    // The tray now holds a copy, while the handle still means the slot that is being dragged.
    const Ref<Slot> copy = tray->Slots().at(0);
    ASSERT_FALSE(copy == slot);
    EXPECT_EQ(slot->TouchState(), eSlotTouch::TOUCH_MOVE);
    EXPECT_EQ(copy->TouchState(), eSlotTouch::TOUCH_END);
    EXPECT_EQ(copy->Picture()->Parent(), copy->Owner());
    EXPECT_EQ(copy->GetTray(), tray);
    // Instantiating the loaded slot added the first suffix, copying that one added the second.
    EXPECT_EQ(copy->Owner()->Name(), "Slot(Clone)(Clone)");
    EXPECT_EQ(Load<Sound>("Sounds/Pop")->PlayCount(), 1);

    Ref<Slot> dropped;
    tray->Dropped.Add(tray, [&](Ref<Slot> which, Vector3) { dropped = which; });
    slot->OnTouchEnded({2, 0, 0});
    EXPECT_TRUE(dropped);
    Run(1);
    EXPECT_FALSE(slot);
    // The slot is destroyed by now, yet a late touch through the old handle must neither throw nor
    // log.
    slot->OnTouchEnded({2, 0, 0});
    EXPECT_EQ(m_Logged, std::vector<std::string>());
}

TEST_F(WorldTest, CarsHearTheSignalUntilTheyAreGone)
{
    const auto signal = m_World->Create("Signal")->AddComponent<Signal>();
    const auto car = Instantiate(Load<Car>("Trains/Engine"));
    car->Approach(signal);
    // Approaching twice must not upset what follows: one toggle stops the car and leaves it
    // waiting.
    car->Approach(signal);
    Run(20);
    EXPECT_EQ(car->Owner()->Position(), (Vector3{0, 0, 1.5f}));
    signal->Toggle();
    EXPECT_EQ(car->Speed(), 0);
    EXPECT_EQ(signal->Waiting(), car);
    DestroyNow(car->Owner());
    signal->Toggle();
    EXPECT_EQ(car->Speed(), 0);
    EXPECT_EQ(signal->Waiting(), nullptr);
    Run(200);
    // A destroyed car can still be read after 200 frames. With the limit at 0 the next frame
    // clears its remains, and the same call throws.
    EXPECT_NO_THROW(car->Speed());
    m_World->m_RemainsLimit = 0;
    Run(1);
    EXPECT_THROW(car->Speed(), MissingReference);
}

TEST_F(WorldTest, TheRewardScreenPlaysItsSequence)
{
    const auto screen = Instantiate(Load<RewardScreen>("Screens/Reward"));
    int closed = 0;
    screen->Closed.Add(screen, [&] { ++closed; });
    screen->Show();
    const auto prize = screen->Owner()->Child("Prizes/Slot");
    EXPECT_FALSE(prize->IsActive());
    EXPECT_EQ(prize->Get<Slot>()->ItemId(), "Bridge");
    Run(32);
    EXPECT_TRUE(prize->IsActive());
    const auto effect = m_World->Find("Stars(Clone)");
    EXPECT_TRUE(effect);
    Run(20);
    EXPECT_FALSE(effect->IsActive());
    // Playing it again returns the same effect, so a finished one is switched off and used again,
    // not destroyed.
    EXPECT_EQ(Effect::Play("Effects/Stars", {}), effect->Get<Effect>());
    screen->OnContinueTapped();
    Run(1);
    EXPECT_EQ(closed, 1);
    EXPECT_EQ(m_Logged, std::vector<std::string>());
}
}
