/*
 * Turns the safe rectangle of the screen into margins and sizes, in pixels or divided by the
 * screen's width and height. Nothing is stored: the screen is asked anew on each call.
 */
#include "ui/cameras/ScreenSafeArea.h"

#include "engine/render/Screen.h"

namespace game
{
namespace
{
Vector2 ScreenSize() { return {float(Screen::Width()), float(Screen::HEIGHT)}; }
Vector2 WholePixels(Vector2 size) { return {std::trunc(size.x), std::trunc(size.y)}; }
Vector2 OfScreen(Vector2 size) { return {size.x / ScreenSize().x, size.y / ScreenSize().y}; }
}

Vector2 ScreenSafeArea::Insets() { return WholePixels(Screen::SafeArea().Min()); }
Vector2 ScreenSafeArea::Size() { return WholePixels(Screen::SafeArea().Size()); }
Vector2 ScreenSafeArea::NormalizedInsets() { return OfScreen(Insets()); }
Vector2 ScreenSafeArea::NormalizedSize() { return OfScreen(Screen::SafeArea().Size()); }

Vector2 ScreenSafeArea::SymmetricInsets()
{
    // On a screen 2000 wide that is safe from 100 to 1960, 100 is lost below and 40 above, so 100
    // counts for both sides.
    const Vector2 below = Screen::SafeArea().Min(), above = ScreenSize() - Screen::SafeArea().Max();
    return WholePixels({std::max(below.x, above.x), std::max(below.y, above.y)});
}

Vector2 ScreenSafeArea::NormalizedSymmetricInsets() { return OfScreen(SymmetricInsets()); }
// With 100 of 2000 lost on both sides this is 1 - 2 * 0.05 = 0.9.
Vector2 ScreenSafeArea::NormalizedSymmetricSize() { return Vector2{1, 1} - NormalizedSymmetricInsets() * 2; }
}
