#pragma once

#include "engine/base/Rect.h"
#include "engine/render/Material.h"

namespace engine
{
// The screen as the game sees it: 720 pixels high at 132 dots per inch, and as wide as the window's shape made it when the
// present screen of the game was opened. Layouts, thresholds and finger movements count in these, whatever the monitor; only drawing is
// finer.
class Screen
{
public:
    static constexpr int HEIGHT = 720;
    static constexpr float DOTS_PER_INCH = 132;
    // From 4:3 to 2.17:1, the shapes for which there are layouts.
    static constexpr int NARROWEST = 960, WIDEST = 1560;

    static int Width();
    // Width by height of the window.
    static void SetShape(float shape);
    // What is on the screen stays laid out as it is: another shape counts from the moment when all of it has gone.
    static void SetNextShape(float shape);
    static void TakeNextShape();
    // What no notch and no round corner covers. All of it on a desktop.
    static Rect SafeArea();
    static void SetSafeArea(Rect area);

    // What the cameras draw on. It stays until something is drawn over it, and has the window's own pixels.
    static Ref<Texture> Picture();
    // Keeps what it shows.
    static void SetPictureSize(int width, int height);

    // All cameras that are switched on draw, one over the other. Each frame ends with it.
    static void Draw();
    // For runs that nobody watches: cameras draw in one of so many frames.
    static void SetFramesPerPicture(int frames);
    static bool HasPictureInEachFrame();

    // At once, before the cameras of this frame draw, if any do.
    static void Clear(Colour colour);
    // All of one picture onto another, through a material that takes it as its main texture, or as it is.
    static void Copy(Ref<Texture> from, Ref<Texture> to, Ref<Material> material = {});

private:
    friend struct sCameras;
    static void DrawFrame();
};
}
