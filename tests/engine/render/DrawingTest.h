#pragma once

#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Screen.h"
#include "tests/support/GameTest.h"
#include "window/Window.h"

namespace game
{
// The driver takes a second context in one process badly, so all tests share the first.
inline Window& SharedWindow()
{
    static Window* const s_Window = new Window({.m_Width = 1280, .m_Height = 720, .m_IsOffscreen = true});
    return *s_Window;
}

// Draws for real, in a window that needs no display.
class DrawingTest : public GameTest
{
protected:
    DrawingTest() { Screen::SetFramesPerPicture(1); }
    static void SetUpTestSuite() { SharedWindow(); }

    // Sees 2 units up and down into a small picture of its own, from a unit before the origin.
    Ref<Camera> MakeCamera(int size = 16)
    {
        const Ref<SceneObject> object = m_World->Create("camera");
        object->SetLocalPosition({0, 0, -10});
        const Ref<Camera> camera = object->AddComponent<Camera>();
        camera->SetOrthographic(true);
        camera->SetHalfHeight(2);
        camera->SetTarget(Texture::MakeTarget(size, size, 1));
        camera->SetBackground(BLACK);
        return camera;
    }
    Ref<MeshRenderer> MakeQuad(Colour colour, Vector3 position, std::string_view shader = "Unlit/Transparent")
    {
        const Ref<SceneObject> object = m_World->Create("quad");
        object->SetLocalPosition(position);
        const Ref<MeshRenderer> quad = object->AddComponent<MeshRenderer>();
        quad->SetSharedMesh(Mesh::MakeQuad());
        quad->SetSharedMaterial(Material::Make(shader));
        quad->SharedMaterial()->SetColour(colour);
        return quad;
    }
    static Colour32 PixelAt(Ref<Camera> camera, Vector3 world)
    {
        const Vector3 at = camera->WorldToScreen(world);
        return camera->Target()->Pixels().at(std::size_t(at.y) * std::size_t(camera->Target()->Width()) + std::size_t(at.x));
    }
};
}
