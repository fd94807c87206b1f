#include "tests/engine/render/DrawingTest.h"

namespace game
{
class CameraTest : public DrawingTest
{
};

TEST_F(CameraTest, PointsOfTheScreenAndTheWorldBelongTogether)
{
    const Ref<Camera> camera = m_World->Create("camera")->AddComponent<Camera>();
    camera->Owner()->SetPosition({3, 5, -7});
    camera->Owner()->SetAngles({40, 30, 0});
    // Its size changes nothing that it sees.
    camera->Owner()->SetLocalScale({3, 3, 3});
    for (const bool isOrthographic : {false, true})
        for (const Rect part : {Rect{0, 0, 1, 1}, Rect{0.25f, 0.5f, 0.5f, 0.5f}})
        {
            camera->SetOrthographic(isOrthographic);
            camera->SetViewport(part);
            const Vector3 middle = camera->WorldToScreen(camera->Owner()->Position() + camera->Owner()->Forward() * 4);
            EXPECT_LT(Vector3::Distance(middle, {1280 * (part.x + part.width / 2), 720 * (part.y + part.height / 2), 4}), 0.01f);

            const Vector3 point{4, 1, 2};
            const Vector3 seen = camera->WorldToScreen(point);
            EXPECT_LT(Vector3::Distance(camera->ScreenToWorld(seen), point), 1e-3f);
            const Ray ray = camera->ScreenRay(seen);
            const float along = Vector3::Dot(point - ray.m_Origin, ray.m_Direction);
            EXPECT_LT(Vector3::Distance(ray.At(along), point), 1e-3f);
        }

    // Another view holds until the object's own counts again.
    camera->SetView(Matrix());
    EXPECT_LT(Vector3::Distance(camera->ViewportToWorld({0.5f, 0.5f, 2}), {0, 0, 2}), 1e-5f);
    camera->ResetView();
    EXPECT_GT(camera->ViewportToWorld({0.5f, 0.5f, 2}).y, 3);
}

TEST_F(CameraTest, ClearThingsShowThroughAndNearOnesLieOnTop)
{
    const auto camera = MakeCamera();
    MakeQuad({1, 0, 0}, {0, 0, 0});
    const auto near = MakeQuad({0, 0, 1}, {0.25f, 0, -0.01f});
    camera->Render();
    EXPECT_EQ(PixelAt(camera, {0, 0, 0}), (Colour32{0, 0, 255}));
    EXPECT_EQ(PixelAt(camera, {-0.4f, 0, 0}), (Colour32{255, 0, 0}));
    EXPECT_EQ(PixelAt(camera, {-1.5f, 0, 0}), (Colour32{0, 0, 0}));

    // Half of each, in light and not in bytes.
    near->SharedMaterial()->SetAlpha(0.5f);
    camera->Render();
    EXPECT_NEAR(PixelAt(camera, {0, 0, 0}).b, 188, 2);
    near->SetOrder(-1);
    camera->Render();
    EXPECT_EQ(PixelAt(camera, {0, 0, 0}), (Colour32{255, 0, 0}));
    near->SetOrder(0);
    near->SharedMaterial()->SetQueue(2999);
    camera->Render();
    EXPECT_EQ(PixelAt(camera, {0, 0, 0}), (Colour32{255, 0, 0}));
}

TEST_F(CameraTest, SeveralDrawOverEachOtherByDepthLayerAndClearing)
{
    const auto room = MakeCamera(), hud = MakeCamera();
    hud->SetTarget(room->Target());
    room->SetDepth(1);
    hud->SetDepth(2);
    MakeQuad({1, 0, 0}, {0, 0, -1}, "Unlit/Texture");
    // Behind it, but on a layer that is drawn later.
    MakeQuad({0, 1, 0}, {0, 0, 1}, "Unlit/Texture")->Owner()->SetLayer(5);
    room->SetMask(~(1u << 5));
    hud->SetMask(1u << 5);
    const auto middle = [&]
    {
        Run(1);
        return PixelAt(room, {0, 0, 0});
    };
    hud->SetClear(eClear::DEPTH);
    EXPECT_EQ(middle(), (Colour32{0, 255, 0}));
    hud->SetClear(eClear::NOTHING);
    EXPECT_EQ(middle(), (Colour32{255, 0, 0}));
    room->SetDepth(3);
    room->SetClear(eClear::DEPTH);
    EXPECT_EQ(middle(), (Colour32{255, 0, 0}));

    // Only its part of the picture is cleared.
    room->SetEnabled(false);
    hud->SetClear(eClear::COLOUR);
    hud->SetBackground({0, 0, 1});
    hud->SetMask(0);
    hud->SetViewport({0, 0, 0.5f, 1});
    Run(1);
    EXPECT_EQ(room->Target()->Pixels().front(), (Colour32{0, 0, 255}));
    EXPECT_EQ(room->Target()->Pixels().back(), (Colour32{0, 0, 0}));
}

TEST_F(CameraTest, TheLastPictureStaysUntilSomeoneDraws)
{
    const auto camera = MakeCamera();
    camera->SetTarget({});
    camera->SetBackground({1, 1, 0});
    Run(1);
    const auto corner = [] { return Screen::Picture()->Pixels().front(); };
    EXPECT_EQ(corner(), (Colour32{255, 255, 0}));
    camera->SetEnabled(false);
    camera->SetBackground({1, 0, 0});
    Run(1);
    Screen::SetPictureSize(640, 360);
    EXPECT_EQ(corner(), (Colour32{255, 255, 0}));
    // On demand, also while it is switched off.
    camera->Render();
    EXPECT_EQ(corner(), (Colour32{255, 0, 0}));
    Screen::Clear({0, 0, 1});
    EXPECT_EQ(corner(), (Colour32{0, 0, 255}));
}

// Shows a camera's picture in red.
class Tinted : public Component, public IPictureEffect
{
    ENGINE_CLASS(Tinted, Component)

public:
    void OnPictureDrawn(Ref<Texture> from, Ref<Texture> to) override
    {
        const Held<Material> red = Material::Make("Unlit/Texture");
        red->SetColour({1, 0, 0});
        Screen::Copy(from, to, red);
    }
};
ENGINE_FIELDS(Tinted)

TEST_F(CameraTest, AnEffectChangesThePicture)
{
    const auto camera = MakeCamera();
    camera->SetBackground(WHITE);
    const auto effect = camera->Owner()->AddComponent<Tinted>();
    camera->Render();
    EXPECT_EQ(PixelAt(camera, {0, 0, 0}), (Colour32{255, 0, 0}));
    effect->SetEnabled(false);
    camera->Render();
    EXPECT_EQ(PixelAt(camera, {0, 0, 0}), (Colour32{255, 255, 255}));
}
}
