/*
 * Draws the app's icon from its two layers and writes it as PNG files, one folder for each entry
 * of the list. WriteIcon samples both layers through WritePicture, then lays one over the other
 * for the whole icon. WriteIcons adds the XML that joins the two layer files by name, so those
 * names have to agree with ADAPTIVE_ICON.
 */
#include "build/android/IconFiles.h"

#include "engine/data/Files.h"
#include "engine/data/Picture.h"

namespace game::android
{
namespace
{
constexpr const char* ADAPTIVE_ICON = R"(<?xml version="1.0" encoding="utf-8"?>
<adaptive-icon xmlns:android="http://schemas.android.com/apk/res/android">
  <background android:drawable="@mipmap/app_icon_background"/>
  <foreground android:drawable="@mipmap/app_icon_foreground"/>
</adaptive-icon>
)";

// Of the 108 points of a layer the system shows the middle 72 at most; without layers an icon has 48.
constexpr float SHOWN = 72.0f / 108, WHOLE_SIZE = 48.0f / 108;

// The colour of each pixel by its place, which runs from 0 to 1.
template <class GetColour>
void WritePicture(const std::filesystem::path& file, int width, int height, GetColour colourAt)
{
    // The pixels are appended in order, so the list has to start empty. Each is sampled at its
    // centre: a width of 4 gives 0.125, 0.375, 0.625 and 0.875.
    Picture picture{width, height, {}};
    // The upper row first.
    for (int y = height - 1; y >= 0; --y)
        for (int x = 0; x < width; ++x)
            picture.m_Pixels.push_back(
                colourAt(Vector2{float(x) + 0.5f, float(y) + 0.5f} / Vector2{float(width), float(height)}).ToBytes());
    WriteFile(file, EncodePng(picture));
}

void WriteIcon(const AdaptiveIcon& icon, const std::filesystem::path& folder)
{
    // Checked before the first file is written, so an incomplete icon leaves none of its own files
    // behind.
    if (!icon.m_Background || !icon.m_Foreground)
        throw std::runtime_error("the icon for " + icon.m_Name + " has no " + (icon.m_Background ? "foreground" : "background"));
    const auto ground = [&](Vector2 place) { return icon.m_Background->Sample(place); };
    const auto sign = [&](Vector2 place) { return icon.m_Foreground->Sample(place); };
    WritePicture(folder / "app_icon_background.png", icon.m_Width, icon.m_Height, ground);
    WritePicture(folder / "app_icon_foreground.png", icon.m_Width, icon.m_Height, sign);
    const auto whole = [&](Vector2 place)
    {
        // Shrinks the place about the centre, so that 0 to 1 becomes 1/6 to 5/6, the part of a
        // layer that can be seen.
        const Vector2 inside = Vector2{0.5f, 0.5f} + (place - Vector2{0.5f, 0.5f}) * SHOWN;
        const Colour above = sign(inside);
        // The foreground's alpha is used as the weight, so its colour goes in opaque. Otherwise a
        // half clear pixel over solid ground would come out with alpha 0.75.
        return Lerp(ground(inside), above.WithAlpha(1), above.a);
    };
    // Fractions are cut off: a layer of 432 pixels gives a whole icon of 192.
    WritePicture(folder / "app_icon.png", int(float(icon.m_Width) * WHOLE_SIZE), int(float(icon.m_Height) * WHOLE_SIZE), whole);
}
}

void WriteIcons(const std::vector<AdaptiveIcon>& icons, const std::filesystem::path& resources)
{
    for (const AdaptiveIcon& icon : icons)
        WriteIcon(icon, resources / ("mipmap-" + icon.m_Name));
    WriteFile(resources / "mipmap-anydpi-v26/app_icon.xml", ADAPTIVE_ICON);
}
}
