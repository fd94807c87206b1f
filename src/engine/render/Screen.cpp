/*
 * Keeps the width that layouts count in apart from the picture that the cameras draw on, and runs
 * the drawing of a frame. The width follows from a shape, at once or when the next shape is taken,
 * while the picture gets its size in pixels separately. In a frame that draws, the materials of
 * new renderers are announced first, then the cameras draw, and then waiting pictures and shader
 * programs get their turn.
 */
#include "engine/render/Screen.h"

#include "engine/render/Camera.h"
#include "engine/render/Painter.h"
#include "engine/render/PictureFiles.h"
#include "engine/render/RendererList.h"
#include "engine/render/ShaderProgram.h"

#include <algorithm>

namespace engine
{
namespace
{
PerRun<int> s_Width([] { return 1280; });
PerRun<float> s_NextShape([] { return 0.0f; });
PerRun<std::optional<Rect>> s_SafeArea;
PerRun<int> s_FramesPerPicture([] { return 1; });
PerRun<Held<Texture>> s_Picture([] { return Texture::MakeTarget(*s_Width, Screen::HEIGHT); });
}

int Screen::Width() { return *s_Width; }

// A shape of 16:9 gives 1280; one of 2.5 would give 1800 and is held at 1560.
void Screen::SetShape(float shape) { *s_Width = std::clamp(int(std::lround(shape * HEIGHT)), NARROWEST, WIDEST); }

void Screen::SetNextShape(float shape) { *s_NextShape = shape; }

void Screen::TakeNextShape()
{
    // Zero stands for no shape set. A shape that was taken is kept, so taking again sets the same
    // one.
    if (*s_NextShape > 0)
        SetShape(*s_NextShape);
}

Rect Screen::SafeArea() { return s_SafeArea->value_or(Rect{0, 0, float(Width()), float(HEIGHT)}); }

void Screen::SetSafeArea(Rect area) { *s_SafeArea = area; }

Ref<Texture> Screen::Picture() { return *s_Picture; }

void Screen::SetPictureSize(int width, int height)
{
    // Holds the old picture past the assignment below, so that it can still be copied onto the new
    // one.
    const Held<Texture> before = *s_Picture;
    if (before->Width() == width && before->Height() == height)
        return;
    *s_Picture = Texture::MakeTarget(width, height);
    Copy(before, *s_Picture);
}

void Screen::Draw() { Camera::RenderAll(); }

void Screen::SetFramesPerPicture(int frames) { *s_FramesPerPicture = std::max(frames, 1); }
bool Screen::HasPictureInEachFrame() { return *s_FramesPerPicture == 1; }

void Screen::DrawFrame()
{
    // With 3, frames 0, 3 and 6 draw. Renderers switched on in between stay new until the next
    // frame that draws.
    if (World::Current().FrameCount() % std::uint64_t(*s_FramesPerPicture) == 0)
    {
        const std::span<Renderer* const> fresh = RendererList::TakeNew();
        for (const Renderer* const renderer : fresh)
            for (std::size_t i = 0; i < renderer->MaterialCount(); ++i)
                if (const Ref<Material> material = renderer->SharedMaterial(i))
                    material->Expect();
        Draw();
        PictureFiles::ShowNext();
        // A picture with something new in it has taken long enough.
        if (fresh.empty())
            ShaderProgram::MakeNext(Painter::UsualShadows());
    }
}

void Screen::Clear(Colour colour)
{
    // Without a target on the card the call does nothing.
    const sCardTarget* const target = Picture()->TargetOnCard();
    if (!target)
        return;
    const Colour light = colour.ToLight();
    GraphicsCard::Begin(*target, {0, 0, Picture()->Width(), Picture()->Height()});
    GraphicsCard::Clear(&light.r, true);
    Picture()->HasBeenDrawnOn();
}

void Screen::Copy(Ref<Texture> from, Ref<Texture> to, Ref<Material> material)
{
    static PerRun<Held<Material>> s_Plain([] { return Material::Make("Unlit/Texture"); });
    Painter::PaintOver(from, to, material ? *material : **s_Plain);
}
}
