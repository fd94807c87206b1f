/*
 * Checks which picture, mesh and material a sprite shows, and how an animated one steps through
 * its frames in time. The fixture writes an atlas and its material pages as resources in which
 * each picture has a height of its own, so the bounds of the mesh tell what is drawn. Sprites are
 * made from a template that points to this atlas. The animated tests add a clip of five frames and
 * gather the delegates' calls in m_Events, which they compare with the sprites seen after each
 * step.
 */
#include "core/time/PauseManager.h"
#include "engine/data/Files.h"
#include "tests/support/GameTest.h"
#include "ui/widgets/sprites/LocalizedSprite.h"
#include "ui/widgets/sprites/PemboAnimatedSprite.h"

namespace game
{
class SpriteTest : public GameTest
{
protected:
    SpriteTest()
    {
        // Writes one picture as a quad that is 1 wide and height high. At scale 1 picture "2" is
        // 12 high; "0" is 10 there and 20 at scale 2.
        const auto sprite = [](const char* name, int height, const char* page)
        {
            const std::string h = std::to_string(height);
            return "\"" + std::string(name) + R"(": { "vertices": [[0, 0, 0], [1, 0, 0], [0, )" + h + ", 0], [1, " + h +
                   R"(, 0]], "uvs": [[0, 0], [1, 0], [0, 1], [1, 1]], "material": ")" + page + "\" }";
        };
        for (const char* const page : {"Red", "Blue"})
            ReplaceResource(std::string("Sprites/") + page + ".asset",
                            R"({ "type": "Material", "m_Shader": "Unlit/Transparent", "m_Textures":
                [{ "m_Name": "_MainTex", "m_Texture": "Canvas/Icons/)" +
                                std::string(*page == 'R' ? "Star" : "Gear") + "\" }] }");
        // The first is the sharpest, and lacks what has no material there.
        ReplaceResource("Sprites/Atlas.template",
                        R"({ "components": [{ "type": "PemboSpriteAtlasData", "m_Sprites": ["0", "1", "2", "3", "4"], "m_Resolutions": [
            { "m_Scale": 2, "m_SpriteDataList": { )" +
                            sprite("0", 20, "Sprites/Blue") + R"( } },
            { "m_Scale": 1, "m_SpriteDataList": { )" +
                            sprite("0", 10, "Sprites/Red") + "," + sprite("1", 11, "Sprites/Blue") + "," + sprite("2", 12, "Sprites/Red") +
                            "," + sprite("3", 13, "Sprites/Red") + "," + sprite("4", 14, "Sprites/Red") + " } }] }] }");
        // Loaded last, when the atlas and the pages it names have been put in place.
        m_Atlas = Load<PemboSpriteAtlasData>("Sprites/Atlas");
    }

    template <class T>
    Ref<T> MakeSprite(const std::string& fields = {})
    {
        // The fields are pasted in right behind m_AtlasData, so a text that isn't empty must begin
        // with a comma, as in `, "m_SpriteId": 3`.
        ReplaceResource("Sprites/Made.template", R"({ "components": [{ "type": ")" + std::string(T::StaticClass().m_Name) +
                                                     R"(", "m_AtlasData": "Sprites/Atlas")" + fields + " }] }");
        return Instantiate(Load<T>("Sprites/Made"));
    }
    // Measures the mesh and not the name or id, so it shows whether a switch has reached what is
    // drawn.
    static float Height(Ref<PemboSprite> sprite) { return sprite->GetMeshRenderer()->LocalBounds().Size().y; }

    Ref<PemboSpriteAtlasData> m_Atlas;
};

TEST_F(SpriteTest, ShowsThePictureOfAName)
{
    const Ref<PemboSprite> sprite = MakeSprite<PemboSprite>();
    EXPECT_EQ(Height(sprite), 10) << "this screen has no use for the sharper one";
    sprite->SwitchSprite("2");
    EXPECT_EQ(Height(sprite), 12);
    // An unknown name doesn't keep the "2" shown before but goes to the first picture. An index
    // past the five names ends at 0 as well.
    sprite->SwitchSprite("nothing");
    EXPECT_EQ(sprite->CurrentSprite(), "0");
    sprite->SetSpriteId(7);
    EXPECT_EQ(sprite->SpriteId(), 0);
    // At scale 2 the atlas holds "0" alone. It is found there, 20 high, while "1" is missing and
    // comes from scale 1, 11 high. Corner 2 is [0, height, 0], so its y is the height.
    EXPECT_EQ(m_Atlas->Find("0", 2)->vertices[2].y, 20);
    EXPECT_EQ(m_Atlas->Find("1", 2)->vertices[2].y, 11);

    // A copy has a mesh of its own.
    const Ref<PemboSprite> copy = Instantiate(sprite);
    // The picture and the alpha are both changed on the copy alone. If either were shared, the
    // first sprite would turn 13 high or half transparent.
    copy->SwitchSprite("3");
    copy->SetAlpha(0.5f);
    EXPECT_EQ(Height(sprite), 10);
    EXPECT_EQ(Height(copy), 13);
    EXPECT_EQ(sprite->Alpha(), 1);
}

TEST_F(SpriteTest, ASharperScreenShowsSharperPicturesAtOnce)
{
    const Ref<PemboSprite> sprite = MakeSprite<PemboSprite>();
    // The scale is set for the class and not on the sprite, yet the sprite that is already there
    // must change from 10 to 20 without another call.
    PemboSprite::SetScreenScale(2);
    EXPECT_EQ(Height(sprite), 20);
    sprite->Unload();
    EXPECT_FALSE(sprite->GetMeshRenderer()->SharedMaterial());
    // It is the same atlas the sprite had before. After Unload it must be taken up afresh and not
    // be passed over as no change.
    sprite->SetAtlasData(m_Atlas);
    EXPECT_TRUE(sprite->GetMeshRenderer()->SharedMaterial());
}

TEST_F(SpriteTest, KeepsTheMaterialThatAScreenGaveIt)
{
    const Ref<PemboSprite> sprite = MakeSprite<PemboSprite>();
    const Ref<MeshRenderer> renderer = sprite->GetMeshRenderer();
    EXPECT_EQ(renderer->SharedMaterial(), Load<Material>("Sprites/Red"));
    // While the renderer has a page of the atlas, a switch from "0" to "1" swaps the whole
    // material, from Red to Blue.
    sprite->SwitchSprite("1");
    EXPECT_EQ(renderer->SharedMaterial(), Load<Material>("Sprites/Blue"));

    // A material from elsewhere is treated otherwise: the switch to "2" keeps it with its shader
    // and only gives it the texture of that picture's page, Red.
    renderer->SetSharedMaterial(Material::Make("PemboStudios/UnlitBlendLocked"));
    sprite->SwitchSprite("2");
    EXPECT_EQ(renderer->SharedMaterial()->ShaderName(), "PemboStudios/UnlitBlendLocked");
    EXPECT_EQ(renderer->SharedMaterial()->GetTexture(), Load<Material>("Sprites/Red")->GetTexture());
}

TEST_F(SpriteTest, TakesItsPagesFromTheBundleOfItsAtlas)
{
    // The process id keeps test runs at the same time out of each other's folders.
    const std::filesystem::path folder = testing::TempDir() + "pages" + std::to_string(getpid());
    std::filesystem::create_directories(folder);
    WriteFile(folder / "Red.asset", R"({ "type": "Material", "m_Shader": "Unlit/Transparent" })");
    const Ref<Bundle> bundle = Bundle::Open(folder);
    const Ref<PemboSprite> sprite = MakeSprite<PemboSprite>();
    // Two materials of the same name from different places. They are told apart by which object
    // the renderer holds, not by what is in them.
    const Ref<Material> fetched = bundle->Load<Material>("Red"), packaged = Load<Material>("Sprites/Red");
    EXPECT_EQ(sprite->GetMeshRenderer()->SharedMaterial(), packaged);
    // The bundle is set on the atlas, and the switch after it fetches page Red from there instead
    // of from the packaged resources.
    sprite->AtlasData()->SetSourceBundle(bundle);
    sprite->SwitchCollectionAndSprite(sprite->AtlasData(), "2");
    EXPECT_EQ(sprite->GetMeshRenderer()->SharedMaterial(), fetched);
    // "1" asks for page Blue. The bundle has none, and the renderer keeps the material it had.
    sprite->SwitchSprite("1");
    EXPECT_EQ(sprite->GetMeshRenderer()->SharedMaterial(), fetched) << "the bundle has no blue page";
    // Once the bundle is closed, page Red comes from the packaged resources again. The folder goes
    // last, after the bundle that reads from it.
    bundle->Close();
    sprite->SwitchSprite("3");
    EXPECT_EQ(sprite->GetMeshRenderer()->SharedMaterial(), packaged);
    std::filesystem::remove_all(folder);
}

TEST_F(SpriteTest, UnderstandsWhatEarlierToolsHaveStored)
{
    // By its place, in an atlas that tells no name for it.
    const Ref<PemboSprite> unnamed = MakeSprite<PemboSprite>(R"(, "m_SpriteId": 3)");
    // A stored index alone gives no mesh with this atlas, which, unlike the next one, has no
    // m_SpriteDataList beside its names.
    EXPECT_FALSE(unnamed->GetMeshRenderer()->SharedMesh());

    // The old list names both pictures, but only "1" has a mesh among the resolutions, 7 high. A
    // sprite stored with index 1 therefore finds its name, "1", and then that mesh.
    ReplaceResource("Sprites/Early.template", R"({ "components": [{ "type": "PemboSpriteAtlasData", "m_CreatedVersion": "1.4",
        "m_Sprites": ["0", "1"], "m_SpriteDataList": [{ "name": "0", "material": "Sprites/Red" }, { "name": "1" }], "m_Resolutions":
        [{ "m_SpriteDataList": { "1": { "vertices": [[0, 0, 0], [1, 0, 0], [0, 7, 0], [1, 7, 0]], "uvs": [[0, 0], [1, 0], [0, 1], [1, 1]],
        "material": "Sprites/Blue" } } }] }] })");
    ReplaceResource("Sprites/Old.template",
                    R"({ "components": [{ "type": "PemboSprite", "m_AtlasData": "Sprites/Early", "m_SpriteId": 1 }] })");
    const Ref<PemboSprite> named = Instantiate(Load<PemboSprite>("Sprites/Old"));
    EXPECT_EQ(named->CurrentSprite(), "1");
    EXPECT_EQ(Height(named), 7);
    EXPECT_EQ(named->AtlasData()->LegacySpriteDataList().at(0).material, Load<Material>("Sprites/Red"));
    // "0" stands in the old list alone, so the mesh of "1" stays.
    named->SwitchSprite("0");
    EXPECT_EQ(Height(named), 7) << "what has no newer form isn't drawn";
}

class AnimatedSpriteTest : public SpriteTest
{
protected:
    // Five frames, one in each frame of the game. Those with an event are named.
    Ref<PemboAnimatedSprite> MakeAnimated(const std::string& wrapMode, const std::string& events = {})
    {
        // Each digit in events marks a frame that tells of itself: "0134" leaves out frame 2. At
        // 20 frames a second each one lasts 0.05 s.
        std::string frames;
        for (char frame = '0'; frame < '5'; ++frame)
            frames += std::string(frame > '0' ? "," : "") + R"({ "m_SpriteAtlas": "Sprites/Atlas", "m_SpriteName": ")" + frame +
                      "\", \"m_TriggerEvent\": " + (events.find(frame) != events.npos ? "true" : "false") + " }";
        // The second clip has a name but no frames, for the test of what can't be played.
        ReplaceResource("Sprites/Clips.template", R"({ "components": [{ "type": "PemboSpriteAnimationData", "m_AnimationClips": [
            { "m_ClipName": "Turn", "m_FPS": 20, "m_WrapMode": ")" +
                                                      wrapMode + R"(", "m_ClipFrames": [)" + frames +
                                                      R"(] }, { "m_ClipName": "Empty" }] }] })");
        const Ref<PemboAnimatedSprite> sprite = MakeSprite<PemboAnimatedSprite>(R"(, "m_AnimationData": "Sprites/Clips")");
        // Frames add their number and an end adds "!", so m_Events reads in the order of the
        // calls: "340" is frame 3, then 4, then 0.
        sprite->m_AnimationEventDelegate = [this](Ref<PemboAnimatedSprite>, const PemboSpriteAnimationClip&,
                                                  const PemboSpriteAnimationFrame&, int frame) { m_Events += std::to_string(frame); };
        sprite->m_AnimationCompleteDelegate = [this](Ref<PemboAnimatedSprite>, int) { m_Events += "!"; };
        return sprite;
    }
    std::string m_Events;
};

TEST_F(AnimatedSpriteTest, PlaysInEachWrapMode)
{
    const struct
    {
        const char* m_Mode;
        bool m_IsReversed;
        // The sprites seen, one reading after Play and one after each step, followed by the
        // events. "ONCE" reads 4 twice, as the step that ends the clip keeps its last frame.
        // "PING_PONG" turns without doubling an end. A reversed clip still reads 0 right after
        // Play and goes on with 3.
        const char* m_Shown;
    } CASES[] = {{"LOOP", false, "012340123401"}, {"LOOP", true, "032104321043"},       {"ONCE", false, "012344!"},
                 {"ONCE", true, "03210!"},        {"PING_PONG", false, "012343210123"}, {"SINGLE", false, "00!"}};
    for (const auto& [mode, isReversed, shown] : CASES)
    {
        const Ref<PemboAnimatedSprite> sprite = MakeAnimated(mode);
        // The string is shared by all rounds, so what an earlier sprite told must not count for
        // this one.
        m_Events.clear();
        sprite->Play("Turn", isReversed);
        std::string seen = sprite->CurrentSprite();
        // Endless modes are cut off at twelve readings; the others stop sooner, when the clip is
        // gone.
        while (seen.size() < 12 && sprite->CurrentClip())
        {
            // A little more than a frame of the clip, so that no sum misses one.
            Run(1, 0.0501f);
            seen += sprite->CurrentSprite();
        }
        EXPECT_EQ(seen + m_Events, shown) << mode << isReversed;
        DestroyNow(sprite->Owner());
    }
}

TEST_F(AnimatedSpriteTest, TellsOfEachFramePassed)
{
    const Ref<PemboAnimatedSprite> sprite = MakeAnimated("LOOP", "0134");
    // Clip 0 is "Turn". The frame it starts on has an event, which is told at once and not at the
    // next step.
    sprite->PlayFromFrame(0, 3);
    EXPECT_EQ(m_Events, "3");
    // Two frames of the clip pass in one step of the game, from 3 over 4 to 0. Both must be told,
    // not just the one that is shown in the end.
    Run(1, 0.1001f);
    EXPECT_EQ(m_Events, "340");
    // One that begins anew when it is told goes on from there.
    sprite->m_AnimationEventDelegate = [&](Ref<PemboAnimatedSprite> who, auto&, auto&, int)
    {
        who->m_AnimationEventDelegate = {};
        who->PlayFromFrame(0, 2);
    };
    // From frame 0 the step first passes frame 1, whose event starts the clip again at 2. What is
    // left of the step must not carry the new run on to 3. The sprite has to bear that its
    // delegate is replaced while it is being called.
    Run(1, 0.1001f);
    EXPECT_EQ(sprite->CurrentSprite(), "2");
}

TEST_F(AnimatedSpriteTest, GoesWhereItIsPutAndOnAsItIsTold)
{
    const Ref<PemboAnimatedSprite> sprite = MakeAnimated("ONCE");
    sprite->Play("Turn");
    // Half of the five frames is frame 2, and a ratio above 1 stops at the last, 4.
    sprite->SetRatio(0.5f);
    EXPECT_EQ(sprite->CurrentSprite(), "2");
    sprite->SetRatio(7);
    EXPECT_EQ(sprite->CurrentSprite(), "4");
    // The function chooses the frame by itself. It always says 3, so the clip stays there however
    // long it runs; once it is removed, the clip comes to its end as usual.
    sprite->SetCustomBehaviourForAllAnimations([](const PemboSpriteAnimationClip&, float, bool&) { return 3; });
    sprite->Play("Turn");
    Run(9);
    EXPECT_EQ(sprite->CurrentSprite(), "3");
    sprite->RemoveCustomBehaviour();
    EXPECT_TRUE(RunUntil([&] { return !sprite->CurrentClip(); }));
}

TEST_F(AnimatedSpriteTest, HasNothingToPlay)
{
    const Ref<PemboAnimatedSprite> sprite = MakeAnimated("LOOP");
    // An unknown clip and one without frames both complete within Play, one "!" each, so whoever
    // waits for the end isn't left waiting.
    sprite->Play("Nothing");
    sprite->Play("Empty");
    EXPECT_EQ(m_Events, "!!");
    EXPECT_FALSE(sprite->IsPlaying());
    sprite->Play("Turn");
    PauseManager::Instance()->Pause();
    // Both steps are longer than a frame of the clip, and still 0 is shown. The paused time isn't
    // made up for either: one step after Resume leads to 1, not to 3.
    Run(2, 0.0501f);
    EXPECT_EQ(sprite->CurrentSprite(), "0");
    PauseManager::Instance()->Resume();
    Run(1, 0.0501f);
    EXPECT_EQ(sprite->CurrentSprite(), "1");
}
}
