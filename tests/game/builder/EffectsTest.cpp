/*
 * Checks small helpers of the builder one at a time: colour blends, flowing surfaces, renderers
 * that are reset, lengths in a letter and a pool of particles. Components are built from a tiny
 * template or added to a bare object, and then frames are stepped while a material or a count is
 * watched. Several of these helpers share a material or a manager, so much of the checking is
 * about two users not disturbing each other.
 */
#include "engine/render/Screen.h"
#include "game/builder/effects/ColorRampBlendHandler.h"
#include "game/builder/effects/MaterialOffsetter.h"
#include "game/builder/effects/RendererResetManager.h"
#include "game/builder/effects/RendererResetter.h"
#include "game/builder/set/BuilderModeEmailHandler.h"
#include "game/builder/set/VFXPool.h"
#include "tests/support/GameTest.h"

namespace game
{
namespace
{
class EffectsTest : public GameTest
{
protected:
    static Held<Texture> Ramp(const std::string& world) { return Load<Texture>("Textures/NewColorRamps/Ramp_Grid_" + world); }
    // A component as a template would have it, beside a renderer.
    template <class T>
    Ref<T> Make(const char* fields)
    {
        ReplaceResource(
            "Test.template",
            std::string(R"({ "components": [{ "type": "MeshRenderer", "m_Materials": ["Materials/Board/Surface"] }, { "type": ")") +
                std::string(T::StaticClass().m_Name) + R"(", "m_Renderer": ".")" + fields + "}] }");
        return Instantiate(Load<T>("Test"));
    }
};
}

TEST_F(EffectsTest, ColoursOfANewWorldWaitForTheEndOfABlend)
{
    const auto board = Make<ColorRampBlendHandler>(R"(, "m_Material": "Materials/Board/Surface")");
    const auto material = board->Owner()->Get<Renderer>()->SharedMaterial();
    board->BlendTo(Ramp("Winter"));
    Run(10);
    const float ratio = material->GetNumber("_Ratio");
    EXPECT_TRUE(ratio > 0.3f && ratio < 0.9f) << ratio;
    // Both come while the blend to Winter is under way. It must go on undisturbed, and City takes
    // the waiting place from Spooky.
    board->BlendTo(Ramp("Spooky"));
    board->BlendTo(Ramp("City"));
    EXPECT_EQ(material->GetTexture("_RampTex2"), Ramp("Winter"));
    // After 21 frames in all the first blend is over: its target has become the starting ramp, and
    // the waiting one is the new target.
    Run(11);
    EXPECT_EQ(material->GetTexture("_RampTex1"), Ramp("Winter"));
    EXPECT_EQ(material->GetTexture("_RampTex2"), Ramp("City")) << "the last of them";
    Run(21);
    EXPECT_EQ(board->CurrentTexture(), Ramp("City"));
    EXPECT_FALSE(board->IsLerping());

    board->BlendTo(Ramp("Aqua"));
    Run(5);
    // Setting a texture outright in the middle of a blend must end that blend, or Aqua would win
    // in the following frames.
    board->ChangeTexture(Ramp("Magical"), true, true);
    Run(30);
    EXPECT_EQ(board->CurrentTexture(), Ramp("Magical"));

    // Colours that waited for a blend go with it.
    board->BlendTo(Ramp("Winter"));
    board->BlendTo(Ramp("Spooky"));
    // Clears the running Winter and the waiting Spooky alike, so the blend to Aqua is the one that
    // remains.
    board->ChangeTexture(Ramp("City"), true, true);
    board->BlendTo(Ramp("Aqua"));
    Run(50);
    EXPECT_EQ(board->CurrentTexture(), Ramp("Aqua"));
}

TEST_F(EffectsTest, ASurfaceTakesOverTheBlendOfAnother)
{
    const char* const surface = R"(, "m_Material": "Materials/Board/Surface")";
    const auto board = Make<ColorRampBlendHandler>(surface), still = Make<ColorRampBlendHandler>(surface),
               other = Make<ColorRampBlendHandler>(surface);
    board->BlendTo(Ramp("Winter"));
    Run(10);
    other->BlendTo(Ramp("Spooky"));
    other->BlendTo(Ramp("City"));
    // One copy is asked to go on with the blend and the other to stand still. So the first keeps
    // pace with the board, while the second must stay at exactly the ratio it took over.
    other->DuplicateOther(board, true, true);
    still->DuplicateOther(board, false, false);
    const float ratio = board->LerpingMaterial()->GetNumber("_Ratio");
    Run(5);
    EXPECT_NEAR(other->LerpingMaterial()->GetNumber("_Ratio"), board->LerpingMaterial()->GetNumber("_Ratio"), 0.1f);
    EXPECT_EQ(still->LerpingMaterial()->GetNumber("_Ratio"), ratio);
    Run(30);
    EXPECT_EQ(other->CurrentTexture(), Ramp("Winter")) << "what had waited is forgotten";
}

TEST_F(EffectsTest, RenderersThatAreResetKeepTheirSettingsAndLeaveWithTheirObjects)
{
    const auto make = [&]
    {
        const Ref<MeshRenderer> renderer = GameTest::Make<MeshRenderer>("Thing");
        renderer->SetCastsShadow(false);
        const Ref<RendererResetter> resetter = renderer->Owner()->AddComponent<RendererResetter>();
        resetter->Initialize(renderer);
        // Initialized twice on purpose: two objects must give a count of 2 and not of 4.
        resetter->Initialize(renderer);
        return renderer;
    };
    const Ref<MeshRenderer> one = make();
    make();
    EXPECT_EQ(RendererResetManager::Instance()->Count(), 2u);
    EXPECT_FALSE(one->CastsShadow());
    EXPECT_TRUE(one->TakesShadow());
    DestroyNow(one->Owner());
    EXPECT_EQ(RendererResetManager::Instance()->Count(), 1u);
    // Runs after one object has been destroyed, so the manager must no longer hold on to its
    // renderer.
    RendererResetManager::Instance()->ResetRenderers();
}

TEST_F(EffectsTest, LengthsInALetterFollowTheScreen)
{
    Screen::SetShape(4 / 3.0f);
    const auto letters = GameTest::Make<BuilderModeEmailHandler>("Letters");
    // At 4 to 3 both lengths shrink by the same factor: 480 / 512 and 360 / 384 are both 0.9375.
    EXPECT_EQ(letters->AdjustedWidth(512), 480);
    EXPECT_EQ(letters->AdjustedHeight(384), 360);
}

TEST_F(EffectsTest, SurfacesWithOneMaterialFlowAsOne)
{
    const char* const speed = R"(, "m_SpeedX": 0.5, "m_SpeedY": 0)";
    const auto first = Make<MaterialOffsetter>(speed), second = Make<MaterialOffsetter>(speed);
    const auto material = second->Owner()->Get<Renderer>()->SharedMaterial();
    EXPECT_EQ(first->Owner()->Get<Renderer>()->SharedMaterial(), material);
    const float start = material->TextureOffset().x;
    Run(10);
    // Ten frames last half a second here, so a speed of 0.5 gives 0.25. If both components pushed
    // the shared material, it would be 0.5.
    EXPECT_NEAR(material->TextureOffset().x - start, 0.25f, 0.03f) << "not twice as fast";
    // The flow must go on at the same pace whichever of the two is left: first the second one
    // alone, then, once that is destroyed, the first.
    first->Owner()->SetActive(false);
    Run(10);
    EXPECT_NEAR(material->TextureOffset().x - start, 0.5f, 0.03f);
    first->Owner()->SetActive(true);
    DestroyNow(second->Owner());
    Run(10);
    EXPECT_NEAR(material->TextureOffset().x - start, 0.75f, 0.03f);

    // The sea gets another material with the light of the day.
    const auto alone = Make<MaterialOffsetter>((std::string(speed) + R"(, "m_UseSharedMaterial": false)").c_str());
    const auto sea = alone->Owner()->Get<Renderer>();
    const Held<Material> dusk = sea->SharedMaterial()->Copy();
    // The material is swapped after the component has been made, so the component has to move the
    // one its renderer has now and not the one it began with.
    sea->SetSharedMaterial(dusk);
    const float before = dusk->TextureOffset().x;
    Run(10);
    EXPECT_NEAR(dusk->TextureOffset().x - before, 0.25f, 0.03f);
}

TEST_F(EffectsTest, EffectsAreUsedAgainOnceTheyAreOver)
{
    VFXPool pool;
    pool.Initialize("Prefabs/VFX/Sparkles", m_World->Create("Pool"));
    std::set<Ref<ParticleSystem>> busy;
    // Takes one more than the pool starts with, so the last request finds all the others playing
    // and the pool has to grow.
    for (int i = 0; i <= VFXPool::INITIAL_POOL_SIZE; ++i)
    {
        const Ref<ParticleSystem> next = pool.GetNext();
        next->Play();
        Run(1);
        EXPECT_TRUE(busy.insert(next).second) << "it was busy";
    }
    for (const Ref<ParticleSystem>& one : busy)
        one->StopAndClear();
    Run(1);
    // With everything stopped, the next effect must be one of those already handed out and not a
    // new one.
    EXPECT_TRUE(busy.contains(pool.GetNext()));
}
}
