/*
 * Tests a pool that hands out objects and takes them back for reuse. Get gives out an idle copy,
 * or a new one if there is none, active and without a parent. Release, on the pool or on the
 * copy's tag, switches the copy off and puts it below the pool's child "SceneObjectPool".
 */
#include "core/pools/SceneObjectPool.h"

#include "core/pools/SceneObjectPoolTag.h"
#include "engine/canvas/RectTransform.h"
#include "tests/support/GameTest.h"

namespace game
{
// Gives itself back when it is switched off.
class HomingCopy : public Component
{
    ENGINE_CLASS(HomingCopy, Component)

protected:
    // Releasing a copy switches it off, so this calls Release a second time from within the first.
    void OnDisable() override { Get<SceneObjectPoolTag>()->Release(); }
};
ENGINE_FIELDS(HomingCopy)

class SceneObjectPoolTest : public GameTest
{
protected:
    Ref<SceneObjectPool> m_Pool = m_World->Create("Pool")->AddComponent<SceneObjectPool>();
};

TEST_F(SceneObjectPoolTest, CopiesGoOutAndComeBack)
{
    const auto first = m_World->Create("Letter");
    first->SetLocalPosition({1, 2, 3});
    m_Pool->SetTemplate(Instantiate(first));
    const auto copy = m_Pool->Get();
    EXPECT_EQ(copy->Name(), "Letter");
    // Copies start at the origin, though the original was placed at (1, 2, 3).
    EXPECT_EQ(copy->Position(), Vector3());
    EXPECT_TRUE(copy->IsActive());
    EXPECT_FALSE(copy->Parent());
    EXPECT_EQ(m_Pool->CountActive(), 1);

    copy->Get<SceneObjectPoolTag>()->Release();
    EXPECT_FALSE(copy->IsActive());
    EXPECT_EQ(copy->Parent(), m_Pool->Owner()->Child("SceneObjectPool"));
    EXPECT_EQ(m_Pool->CountInactive(), 1);
    EXPECT_EQ(m_Pool->Get(), copy);
    EXPECT_EQ(m_Pool->CountAll(), 1);
}

TEST_F(SceneObjectPoolTest, OnACanvasEverythingHasARectangle)
{
    // Without a template the pool still hands out an object, here a plain one.
    EXPECT_FALSE(m_Pool->Get()->Get<RectTransform>());
    const auto panel = m_World->Create("Panel");
    panel->AddComponent<RectTransform>();
    EXPECT_TRUE(panel->AddComponent<SceneObjectPool>()->Get()->Get<RectTransform>());
    EXPECT_TRUE(panel->Child("SceneObjectPool")->Get<RectTransform>());
}

TEST_F(SceneObjectPoolTest, NothingIsHandedToTwo)
{
    const auto copies = m_Pool->Get(3);
    m_Pool->Release(copies);
    // A second release throws and leaves the count at three, wherever the copy stands among the
    // idle ones.
    EXPECT_THROW(m_Pool->Release(copies[0]), std::logic_error);
    EXPECT_THROW(m_Pool->Release(copies[2]), std::logic_error);
    EXPECT_EQ(m_Pool->CountInactive(), 3);

    // Nor is one that is gone.
    DestroyNow(copies[2]);
    // The copy released last is handed out first; the destroyed one is skipped, so this is
    // copies[1] and copies[0] stays idle.
    EXPECT_EQ(m_Pool->Get(), copies[1]);
    // Nor one that gives itself back as well.
    copies[1]->AddComponent<HomingCopy>();
    m_Pool->Release(copies[1]);
    EXPECT_EQ(m_Pool->Get(), copies[1]);
    // Had the copy been stored twice, it would come out again here while still in use.
    EXPECT_NE(m_Pool->Get(), copies[1]);
}

TEST_F(SceneObjectPoolTest, Fills)
{
    m_Pool->Fill(5);
    EXPECT_EQ(m_Pool->CountInactive(), 5);
    const auto out = m_Pool->Get();
    // Clearing destroys the idle copies only. The one handed out lives on, and CountAll still
    // counts the four that are gone.
    m_Pool->Clear();
    Run(1);
    EXPECT_EQ(m_Pool->CountInactive(), 0);
    EXPECT_EQ(m_Pool->Owner()->Child("SceneObjectPool")->ChildCount(), 0u);
    EXPECT_TRUE(out);
    EXPECT_EQ(m_Pool->CountAll(), 5);

    // Seven is the total to reach: five count already, so two are added, in the third and sixth of
    // these frames, and then it stops.
    m_Pool->TemporalFill(7, 0.12f);
    std::vector<int> counts;
    for (int frame = 0; frame < 10; ++frame)
    {
        Run(1);
        counts.push_back(m_Pool->CountInactive());
    }
    EXPECT_EQ(counts, (std::vector{0, 0, 1, 1, 1, 2, 2, 2, 2, 2}));
}
}
