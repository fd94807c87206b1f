/*
 * Checks that a bag grows with each tap that counts and opens at the fourth. The fixture creates
 * the bag, sets its scale before Init and notes its three events in one string, so that their
 * order can be compared. Taps count after Activate, and again once the bag has come to rest from
 * the last one.
 */
#include "collection/rewards/Bag.h"

#include "tests/support/GameTest.h"

namespace game
{
class BagTest : public GameTest
{
protected:
    BagTest()
    {
        m_Bag = Instantiate(Load<Bag>("Prefabs/UI/Bag"), m_World->Create("Panel"));
        m_Bag->Owner()->SetLocalScale({130, 130, 130});
        m_Bag->Init();
        m_Bag->m_OnTapDelegate.Add(m_Bag, [this] { m_News += "tap "; });
        m_Bag->m_OnLastTapDelegate.Add(m_Bag, [this] { m_News += "last "; });
        m_Bag->m_OnFinalBagPiecePushedDelegate.Add(m_Bag, [this] { m_News += "open "; });
    }

    Ref<Bag> m_Bag;
    std::string m_News;
};

TEST_F(BagTest, OpensAtTheFourthTapThatCounts)
{
    m_Bag->SimulateTap();
    EXPECT_EQ(m_News, "") << "it isn't there yet";
    m_Bag->Activate();
    for (int tap = 1; tap <= 4; ++tap)
    {
        EXPECT_FALSE(m_Bag->IsOpened());
        m_Bag->SimulateTap();
        // It still jumps from the last one.
        m_Bag->SimulateTap();
        // After two frames the bag still jumps and refuses the next tap; ten more and it takes one
        // again.
        Run(2);
        m_Bag->SimulateTap();
        Run(10);
    }
    EXPECT_TRUE(m_Bag->IsOpened());
    EXPECT_EQ(m_News, "tap tap tap tap last open ");
    m_Bag->SimulateTap();
    Run(30);
    EXPECT_EQ(m_News, "tap tap tap tap last open ");
    for (const char* const part : {"Panel/Shake/Stage3", "Ray4", "Rag46", "InYourFace"})
        EXPECT_FALSE(m_Bag->Owner()->Child(part)->IsActive()) << part;
}

TEST_F(BagTest, GrowsWithEachTapAndIsMadeReadyOnce)
{
    m_Bag->Activate();
    for (int tap = 1; tap <= 3; ++tap)
    {
        m_Bag->SimulateTap();
        Run(12);
        EXPECT_FLOAT_EQ(m_Bag->Owner()->LocalScale().x, 130 + 15 * float(tap));
    }
    // The game's panel and the screen both ask for it.
    m_Bag->Init();
    // Had the second Init started over, the scale would not be 130 + 3 * 15 and the next tap would
    // not open the bag.
    EXPECT_FLOAT_EQ(m_Bag->Owner()->LocalScale().x, 175);
    m_Bag->SimulateTap();
    EXPECT_TRUE(m_Bag->IsOpened());
}
}
