/*
 * Taps a prize bag open and checks its growth, its events and its sparks, then the dusk around the
 * screen and the particle effect that pulls dust into a point. The fixture makes one bag from its
 * prefab and writes each event as a word into m_News, so one string shows both their number and
 * their order. Taps count only after Activate, and frames have to run between them, because a tap
 * during a jump is dropped.
 */
#include "game/collection/rewards/Bag.h"

#include "engine/render/Material.h"
#include "game/collection/rewards/ImplosionParticleFX.h"
#include "tests/support/GameTest.h"

namespace game
{
class BagTest : public GameTest
{
protected:
    BagTest()
    {
        m_Bag = Instantiate(Load<Bag>("Prefabs/UI/Bag"), m_World->Create("Panel"));
        // The size from which the bag grows by 15 with each tap.
        m_Bag->Owner()->SetLocalScale({130, 130, 130});
        m_Bag->Init();
        m_Bag->m_OnTapDelegate.Add(m_Bag, [this] { m_News += "tap "; });
        m_Bag->m_OnLastTapDelegate.Add(m_Bag, [this] { m_News += "last "; });
        m_Bag->m_OnFinalBagPiecePushedDelegate.Add(m_Bag, [this] { m_News += "open "; });
    }

    Ref<SceneObject> TemplateOf(std::string_view text)
    {
        // The text is stored with the ending .template but loaded by its bare name.
        ReplaceResource("Made.template", text);
        return Instantiate(Load<SceneObject>("Made"));
    }

    Ref<Bag> m_Bag;
    std::string m_News;
};

TEST_F(BagTest, DuskLiesOnlyInTheCornersOfTheScreen)
{
    const Ref<Material> dusk = Load<Material>("Materials/Collection/Dusk");
    const Ref<Texture> picture = dusk->GetTexture();
    // Takes x and y from 0 to 1. Multiplying by the width less one makes 1 the last pixel and not
    // the one after it. An alpha of 51 under a material alpha of 0.5 gives 0.5 * 51 / 255 = 0.1.
    const auto strength = [&](float x, float y)
    {
        return dusk->GetColour().a * float(picture->Pixel(int(x * float(picture->Width() - 1)), int(y * float(picture->Height() - 1))).a) /
               255;
    };
    for (const float x : {0.0f, 1.0f})
        for (const float y : {0.0f, 1.0f})
            EXPECT_GT(strength(x, y), 0.05f);
    for (const float x : {0.25f, 0.5f, 0.75f})
        for (const float y : {0.25f, 0.5f, 0.75f})
            EXPECT_LT(strength(x, y), 0.02f) << x << " " << y;
}

TEST_F(BagTest, OpensAtTheFourthTapThatCounts)
{
    m_Bag->SimulateTap();
    EXPECT_EQ(m_News, "") << "it isn't there yet";
    m_Bag->Activate();
    for (int tap = 1; tap <= 4; ++tap)
    {
        EXPECT_FALSE(m_Bag->IsOpened());
        // Of the three taps in a round only this one counts: the second comes at once and the
        // third two frames later, both within the jump. The ten frames at the end let it finish.
        m_Bag->SimulateTap();
        // It still jumps from the last one.
        m_Bag->SimulateTap();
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
        // The expected sizes are 145, 160 and 175.
        EXPECT_FLOAT_EQ(m_Bag->Owner()->LocalScale().x, 130 + 15 * float(tap));
    }
    // The game's panel and the screen both ask for it.
    m_Bag->Init();
    EXPECT_FLOAT_EQ(m_Bag->Owner()->LocalScale().x, 175);
    // If the second Init had begun the count anew, this would be the first tap and the bag would
    // stay closed.
    m_Bag->SimulateTap();
    EXPECT_TRUE(m_Bag->IsOpened());
}

TEST_F(BagTest, DrawsBreathBeforeTheLastTap)
{
    const Ref<ParticleSystem> sparks = m_Bag->Owner()->Child("Panel/Shake/Stage3/Breath/Sparks")->Get<ParticleSystem>();
    m_Bag->Activate();
    for (int tap = 1; tap <= 3; ++tap)
    {
        EXPECT_TRUE(sparks->Particles().empty()) << tap;
        m_Bag->SimulateTap();
        // After the third tap only 4 frames pass, so that the sparks are seen while they are still
        // flying inwards.
        Run(tap < 3 ? 12 : 4);
    }
    EXPECT_GT(sparks->Particles().size(), 10u);
    Run(20);
    EXPECT_TRUE(sparks->Particles().empty()) << "all of it has been drawn in";
}

TEST_F(BagTest, ParticlesFallIntoAHole)
{
    // The dust stands 4 to the side and doesn't play by itself, so any particles come from Play on
    // the implosion.
    const Ref<SceneObject> hole =
        TemplateOf(R"({ "components": [{ "type": "ImplosionParticleFX", "m_ParticleSystem": "./Dust", "m_ImplosionTime": 0.5 }],
        "children": [{ "name": "Dust", "position": [4, 0, 0], "components": [{ "type": "ParticleSystem", "m_Rate": 100, "m_Lifetime": 2, "m_PlaysAtOnce": false }] }] })");
    const Ref<ImplosionParticleFX> implosion = hole->Get<ImplosionParticleFX>();
    const Ref<ParticleSystem> dust = hole->GetBelow<ParticleSystem>();
    int done = 0;
    implosion->m_OnImplosionDone = [&] { ++done; };
    implosion->Play();
    Run(28);
    EXPECT_GT(dust->Particles().size(), 10u);
    // Less than 2 means that more than half of the way from 4 to the middle is done.
    EXPECT_LT(dust->Particles().front().m_Position.x, 2);
    Run(10);
    // The callback must come once, though frames go on running after the end.
    EXPECT_EQ(done, 1);
    EXPECT_LT(dust->Owner()->LocalScale().x, 0.1f);
}
}
