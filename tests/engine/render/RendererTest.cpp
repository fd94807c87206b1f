/*
 * Checks what renderers show and own: materials, tints, bounds, sprites, models, particles and
 * trails. Scenes are built in the test's world and judged by pixels, bounds, draw calls or logged
 * messages, whichever shows the rule most directly. Changes that need time, such as destruction
 * and the life of particles, are followed by Run, while bounds must be right without it. A Ref
 * does not keep its object alive and turns false once that is gone, which the tests on lifetime
 * rely on.
 */
#include "engine/render/ParticleSystem.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/TrailRenderer.h"
#include "tests/engine/render/DrawingTest.h"

namespace game
{
class RendererTest : public DrawingTest
{
};

TEST_F(RendererTest, AnOwnMaterialIsACopyAndLastsAsLongAsItIsShown)
{
    const auto one = MakeQuad(WHITE, {}), other = MakeQuad(WHITE, {});
    other->SetSharedMaterial(one->SharedMaterial());
    const Ref<Material> shared = one->SharedMaterial();
    EXPECT_EQ(other->SharedMaterial(), shared);

    // The first call makes the copy and puts it in place of the shared material; later calls
    // return the same one.
    one->OwnMaterial()->SetColour({1, 0, 0});
    EXPECT_EQ(one->OwnMaterial(), one->SharedMaterial());
    EXPECT_EQ(shared->GetColour(), WHITE);

    // A copy shows the private one too, until it wants its own.
    const Ref<Material> own = one->OwnMaterial();
    const Ref<MeshRenderer> copy = Instantiate(one);
    EXPECT_EQ(copy->SharedMaterial(), own);
    // Asking for its own material gives the copy a second private one, which starts with the red
    // of the first.
    EXPECT_FALSE(copy->OwnMaterial() == own);
    EXPECT_EQ(copy->SharedMaterial()->GetColour(), Colour(1, 0, 0));

    Destroy(one->Owner());
    Run(2);
    // The private material goes with the renderer it was made for, although the copy once showed
    // it. The shared one lives on as long as the other quad uses it.
    EXPECT_FALSE(own);
    EXPECT_TRUE(shared);
    other->SetSharedMaterial({});
    Run(2);
    EXPECT_FALSE(shared);
}

TEST_F(RendererTest, AMaterialTakesWhatItsShaderKnows)
{
    EXPECT_FALSE(Material::Make("Unlit/Nothing"));
    const Held<Material> material = Material::Make("Unlit/Ramp");
    EXPECT_EQ(material->GetColour(), WHITE);
    EXPECT_EQ(material->GetNumber("_Ratio"), 0);
    const Held<Texture> ramp = Texture::Make(4, 1);
    material->SetTexture("_RampTex2", ramp);
    material->SetNumber("_Ratio", 1);
    // A name that the shader does not know is ignored, and reading it gives 0.
    material->SetNumber("_Nonsense", 1);
    EXPECT_FALSE(material->Has("_Nonsense"));
    EXPECT_EQ(material->GetNumber("_Nonsense"), 0);

    EXPECT_FALSE(material->SetShader("Unlit/Nothing"));
    EXPECT_TRUE(material->SetShader("Shaders/Diffuse"));
    EXPECT_EQ(material->Queue(), 2000);
    EXPECT_TRUE(material->SetShader("Unlit/Ramp"));
    // Values outlast a change to another shader and back.
    EXPECT_EQ(material->GetNumber("_Ratio"), 1);
    EXPECT_EQ(material->GetTexture("_RampTex2"), Ref<Texture>(ramp));
}

TEST_F(RendererTest, ToysInColoursOfTheirOwnAreDrawnTogether)
{
    const auto camera = MakeCamera();
    const auto left = MakeQuad(WHITE, {-1, 0, 0}), right = MakeQuad(WHITE, {1, 0, 0});
    // MakeQuad gives each quad a mesh and a material of its own. Only with both in common can the
    // two be drawn in one call, with the tint as the sole difference.
    right->SetSharedMesh(left->SharedMesh());
    right->SetSharedMaterial(left->SharedMaterial());
    left->SetTint({1, 0, 0});
    right->SetTint({0, 0, 1});
    GraphicsCard::TakeDrawCalls();
    camera->Render();
    EXPECT_EQ(GraphicsCard::TakeDrawCalls(), 1);
    EXPECT_EQ(PixelAt(camera, {-1, 0, 0}), (Colour32{255, 0, 0}));
    EXPECT_EQ(PixelAt(camera, {1, 0, 0}), (Colour32{0, 0, 255}));
    // A copy is painted alike.
    EXPECT_EQ(Instantiate(left)->Tint(), Colour(1, 0, 0));
}

TEST_F(RendererTest, EveryShaderIsAcceptedByTheDriver)
{
    const auto camera = MakeCamera(4);
    const auto quad = MakeQuad(WHITE, {});
    for (const std::string_view name : Shader::Names())
    {
        SCOPED_TRACE(name);
        EXPECT_TRUE(quad->SharedMaterial()->SetShader(name));
        // Drawing makes the driver take the shader, not just the material. The log is emptied
        // after each one, so a complaint is counted against the shader that caused it.
        camera->Render();
        EXPECT_EQ(TakeLogged(), std::vector<std::string>());
    }
}

TEST_F(RendererTest, BoundsAreRightAtOnceAlsoWhenNothingIsShown)
{
    const Ref<SceneObject> parent = m_World->Create("parent");
    const auto quad = MakeQuad(WHITE, {1, 0, 0});
    quad->Owner()->AttachKeepingLocal(parent);
    quad->SetEnabled(false);
    parent->SetActive(false);
    parent->SetLocalScale({2, 4, 2});
    // The place (1, 0, 0) and the flat quad of 1 by 1 are both scaled by (2, 4, 2). Neither a
    // frame nor an active object is needed for that.
    EXPECT_EQ(quad->WorldBounds().Centre(), (Vector3{2, 0, 0}));
    EXPECT_EQ(quad->WorldBounds().Size(), (Vector3{2, 4, 0}));
    parent->SetLocalAngles({0, 90, 0});
    // A yaw of 90 degrees turns +x into -z, so the centre at x = 2 moves to z = -2.
    EXPECT_EQ(quad->WorldBounds().Centre(), (Vector3{0, 0, -2}));
    quad->OwnMesh()->Set({}, {});
    EXPECT_TRUE(quad->WorldBounds().IsEmpty());

    const auto sprite = m_World->Create("sprite")->AddComponent<SpriteRenderer>();
    sprite->SetSprite({.m_Texture = Texture::Make(40, 20), .m_Pivot = {0, 0}, .m_PixelsPerUnit = 10});
    // 40 by 20 pixels at 10 to a unit are 4 by 2 units, and the pivot at (0, 0) puts the lower
    // left corner on the origin.
    EXPECT_EQ(sprite->WorldBounds().m_Max, (Vector3{4, 2, 0}));
}

TEST_F(RendererTest, ASpriteShowsItsPartOfTheTexture)
{
    const auto camera = MakeCamera();
    const Held<Texture> texture = Texture::Make(2, 2);
    // Smoothing would mix the four colours, and the exact comparisons would fail.
    texture->SetSmooth(false);
    // Rows start at the bottom: red and green lie below, blue and white above.
    texture->SetPixels(2, 2, {{255, 0, 0}, {0, 255, 0}, {0, 0, 255}, {255, 255, 255}});
    const auto sprite = m_World->Create("sprite")->AddComponent<SpriteRenderer>();
    sprite->SetSprite({.m_Texture = texture, .m_PixelsPerUnit = 1});
    camera->Render();
    EXPECT_EQ(PixelAt(camera, {-0.5f, -0.5f, 0}), (Colour32{255, 0, 0}));
    EXPECT_EQ(PixelAt(camera, {-0.5f, 0.5f, 0}), (Colour32{0, 0, 255}));
    sprite->SetFlip(true, false);
    camera->Render();
    EXPECT_EQ(PixelAt(camera, {-0.5f, -0.5f, 0}), (Colour32{0, 255, 0}));
    // The part is the single blue pixel in the upper left. It is 1 unit wide around the origin, so
    // x = 0.25 lies on it and x = 0.75 on the black background.
    sprite->SetSprite({.m_Texture = texture, .m_Corner = {0, 1}, .m_Size = {1, 1}, .m_PixelsPerUnit = 1});
    camera->Render();
    EXPECT_EQ(PixelAt(camera, {0.25f, 0.25f, 0}), (Colour32{0, 0, 255}));
    EXPECT_EQ(PixelAt(camera, {0.75f, 0.25f, 0}), (Colour32{0, 0, 0}));
}

// A tile is flat on top, which lies at height 0, and each triangle shows its outer side.
TEST_F(RendererTest, AModelStandsAsItWasBuilt)
{
    const Ref<Mesh> tile = Load<Mesh>("Models/Board/Tile");
    EXPECT_LT(Vector3::Distance(tile->LocalBounds().m_Max, {0.4925f, 0, 0.4925f}), 1e-3f);
    EXPECT_LT(Vector3::Distance(tile->LocalBounds().m_Min, {-0.4925f, -0.16f, -0.4925f}), 1e-3f);
    for (std::size_t i = 0; i < tile->Triangles().size(); i += 3)
    {
        const auto corner = [&](std::size_t c) -> const sVertex& { return tile->Vertices()[tile->Triangles()[i + c]]; };
        const Vector3 side = Vector3::Cross(corner(1).m_Position - corner(0).m_Position, corner(2).m_Position - corner(0).m_Position);
        // The order of the corners decides which side is the outer one. It has to agree with the
        // stored normal, or the triangle would be seen from the wrong side.
        EXPECT_GT(Vector3::Dot(side, corner(0).m_Normal), 0) << i;
    }
    // Wheels of a train lie at its sides, and its face looks ahead.
    const Ref<Mesh> engine = Load<Mesh>("Models/Trains/Engine");
    EXPECT_GT(engine->LocalBounds().Size().z, engine->LocalBounds().Size().x * 1.5f);
    EXPECT_GT(engine->LocalBounds().m_Max.z, 0.3f);
}

TEST_F(RendererTest, AModelWithCornersThatAreNotThereIsRefused)
{
    // One triangle, whose last corner is the eighth of three.
    const std::string model =
        R"({"asset":{"version":"2.0"},"scenes":[{"nodes":[0]}],"nodes":[{"mesh":0}],"meshes":[{"primitives":[{"attributes":{"POSI)"
        R"(TION":0},"indices":1}]}],"buffers":[{"byteLength":42,"uri":"data:application/octet-stream;base64,AAAAAAAAAAAAAAAAAACAP)"
        R"(wAAAAAAAAAAAAAAAAAAgD8AAAAAAAABAAcA"}],"bufferViews":[{"buffer":0,"byteLength":36},{"buffer":0,"byteOffset":36,"byteLe)"
        R"(ngth":6}],"accessors":[{"bufferView":0,"componentType":5126,"count":3,"type":"VEC3"},{"bufferView":1,"componentType":5)"
        R"(123,"count":3,"type":"SCALAR"}]})";
    ReplaceResource("Models/Damaged.gltf", model);
    EXPECT_FALSE(Load<Mesh>("Models/Damaged"));
    // Or the one before the first.
    std::string below = std::string(model).replace(model.find("AAcA"), 4, "AP//");
    // The changes swap four characters for four, so the lengths given in the file still fit and
    // only the corner's number is wrong.
    ReplaceResource("Models/Below.gltf", below.replace(below.find("5123"), 4, "5122"));
    EXPECT_FALSE(Load<Mesh>("Models/Below"));
    EXPECT_EQ(TakeLogged().size(), 2u);
    // The same file with a corner that exists is accepted, so it was the corner that had the
    // others refused.
    ReplaceResource("Models/Whole.gltf", std::string(model).replace(model.find("AAcA"), 4, "AAIA"));
    EXPECT_TRUE(Load<Mesh>("Models/Whole"));
}

TEST_F(RendererTest, SparksFinishWhenTheirSourceStopsAndStayBehindWhenItMoves)
{
    const Ref<SceneObject> engine = m_World->Create("engine"), below = m_World->Create("below", engine);
    const auto smoke = engine->AddComponent<ParticleSystem>(), sparks = below->AddComponent<ParticleSystem>();
    for (const auto& system : {smoke, sparks})
    {
        // With false, a call leaves the systems on child objects alone. Without it, Play, Stop and
        // IsAlive on the smoke include the sparks below it.
        system->StopAndClear(false);
        system->SetRate(0);
        system->SetLifetime({0.5f, 0.5f});
        system->SetBursts({{0, 8}});
    }
    smoke->Play();
    Run(1);
    EXPECT_EQ(smoke->Particles().size(), 8u);
    engine->SetPosition({100, 0, 0});
    Run(1);
    // The particles stay where they were born, near the origin, while their source is at x = 100.
    EXPECT_LT(smoke->WorldBounds().m_Max.x, 10);

    smoke->Stop();
    EXPECT_FALSE(sparks->IsPlaying());
    EXPECT_TRUE(smoke->IsAlive());
    smoke->Clear(false);
    // The smoke has no particles left, but those of the sparks still count until their half second
    // is over.
    EXPECT_TRUE(smoke->IsAlive());
    EXPECT_FALSE(smoke->IsAlive(false));
    Run(12);
    EXPECT_FALSE(smoke->IsAlive());

    // As many in few long frames as in many short ones.
    sparks->SetBursts({});
    sparks->SetRate(30);
    sparks->SetLooping(true);
    // Longer than the test runs, so no particle dies and the number counts all that were born: 30
    // a second for 4 seconds are 120, in 40 long frames as in 400 short ones.
    sparks->SetLifetime({100, 100});
    sparks->Play();
    Run(40, 0.1f);
    const auto slow = sparks->Particles().size();
    sparks->Clear();
    Run(400, 0.01f);
    EXPECT_NEAR(double(slow), double(sparks->Particles().size()), 2);
    EXPECT_NEAR(double(slow), 120, 2);
}

// As on a layout that stands on its table in the menu, and in units of the screen is 80 times as large there.
TEST_F(RendererTest, SparksFlyAsFarAsTheirSourceIsLarge)
{
    ReplaceResource("Leaves.template", R"({ "components": [{
        "type": "ParticleSystem", "m_Speed": 1, "m_Lifetime": 9, "m_Emitter": "FOUNTAIN", "m_Angle": 0, "m_Radius": 0, "m_Gravity": 3, "m_Rate": 0,
        "m_Bursts": [{ "m_Count": 1 }] }] })");
    const auto height = [this](float scale)
    {
        const auto leaves = Instantiate(Load<ParticleSystem>("Leaves"));
        leaves->Owner()->SetLocalScale({scale, scale, scale});
        Run(20);
        // Divided by the scale, the height must come out the same, so speed and gravity both have
        // to grow with the source. The only particle lives for 9 seconds and is still there to be
        // read.
        return leaves->Particles().front().m_Position.y / scale;
    };
    EXPECT_NEAR(height(80), height(1), 0.001f);
}

TEST_F(RendererTest, ATrailLeavesNoStreakAfterAJump)
{
    const auto trail = m_World->Create("cart")->AddComponent<TrailRenderer>();
    trail->SetDuration(0.5f);
    for (int i = 0; i < 20; ++i)
    {
        trail->Owner()->SetPosition({float(i), 0, 0});
        Run(1);
    }
    // At 1 unit a frame, half a second of trail is 10 units long, as frames last 0.05 seconds.
    EXPECT_NEAR(trail->WorldBounds().Size().x, 10, 1);
    trail->Owner()->SetActive(false);
    trail->Owner()->SetPosition({100, 0, 0});
    // Switching the object off and on starts the trail anew. Otherwise it would stretch over the
    // 81 units from x = 19 to x = 100.
    trail->Owner()->SetActive(true);
    Run(1);
    EXPECT_LT(trail->WorldBounds().Size().x, 1e-3f);
}

TEST_F(RendererTest, AMirroredPartOfACombinedMeshShowsItsOuterSide)
{
    const Held<Mesh> quad = Mesh::MakeQuad();
    const Matrix mirrored = Matrix::Placed({0, 0, 5}, Quaternion::FromAngles({0, 40, 0}), {-1, 1, 3});
    const Held<Mesh> combined = Mesh::Combine(std::array{std::pair<Ref<Mesh>, Matrix>(quad, mirrored)});
    const Vector3 normal = combined->Vertices()[0].m_Normal;
    // The factor of -1 reverses the order in which corners go round, so Combine has to turn it
    // back. Normals computed anew from that order would point the other way if it did not.
    combined->ComputeNormals();
    EXPECT_EQ(combined->Vertices()[0].m_Normal, normal);
}

TEST_F(RendererTest, AMirroredAndStretchedPartOfAModelShowsItsOuterSide)
{
    const Ref<Mesh> mesh = Load<Mesh>("MirroredTriangle");
    const auto& corners = mesh->Vertices();
    const auto at = [&](std::size_t i) { return corners[mesh->Triangles()[i]].m_Position; };
    // Exact equality covers two things: a reversed corner order would negate the cross product,
    // and a normal stretched like a position would lean away from it.
    EXPECT_EQ(Vector3::Cross(at(1) - at(0), at(2) - at(0)).Normalized(), corners[0].m_Normal);
}

TEST_F(RendererTest, APixelOfADrawnPictureCanBeRead)
{
    const auto camera = MakeCamera();
    camera->SetBackground(WHITE);
    camera->Render();
    // The picture was made on the card, so its pixels have to be fetched from there. With nothing
    // in the scene, each one has the background's colour.
    EXPECT_EQ(camera->Target()->Pixel(3, 3), (Colour32{255, 255, 255, 255}));
}
}
