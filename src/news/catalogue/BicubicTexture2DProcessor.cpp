/*
 * Resizes a picture by averaging its nearest pixel with a cubic blend. TapsAt turns a place on one
 * axis into two sampling points, SampleCubic crosses those of a column and a row into four
 * samples, and SampleBicubic runs this over the new picture.
 */
#include "news/catalogue/BicubicTexture2DProcessor.h"

namespace game
{
namespace
{
// Four pixels in a row, blended by a Catmull-Rom curve, are two samples between them: where these lie, and how much each counts.
struct sTaps
{
    float m_Before, m_After;
    float m_BeforeWeight, m_AfterWeight;
};

sTaps TapsAt(float position, float size)
{
    // The fraction f runs from the pixel centre at or before the position. At f = 0.5 the weights
    // are -0.0625, 0.5625, 0.5625 and -0.0625: two samples of 0.5 each, 0.125 and 0.875 past that
    // centre. This counts on Sample blending neighbours linearly.
    const float centre = std::floor(position - 0.5f) + 0.5f, f = position - centre, f2 = f * f, f3 = f2 * f;
    // The third weight is what the others leave of 1, so the blend neither brightens nor darkens.
    const float w0 = f2 - 0.5f * (f3 + f), w1 = 1.5f * f3 - 2.5f * f2 + 1, w3 = 0.5f * (f3 - f2), w2 = 1 - w0 - w1 - w3;
    const float before = w0 + w1, after = w2 + w3;
    return {(centre - 1 + w1 / before) / size, (centre + 1 + w3 / after) / size, before, after};
}

Colour SampleCubic(const Texture& source, const sTaps& x, const sTaps& y)
{
    return source.Sample({x.m_Before, y.m_Before}) * (x.m_BeforeWeight * y.m_BeforeWeight) +
           source.Sample({x.m_After, y.m_Before}) * (x.m_AfterWeight * y.m_BeforeWeight) +
           source.Sample({x.m_Before, y.m_After}) * (x.m_BeforeWeight * y.m_AfterWeight) +
           source.Sample({x.m_After, y.m_After}) * (x.m_AfterWeight * y.m_AfterWeight);
}
}

Held<Texture> BicubicTexture2DProcessor::SampleBicubic(Ref<Texture> texture, Vector2 size)
{
    if (!texture)
        throw std::invalid_argument("texture");
    // Negative sizes become 0; then the loops don't run, and nothing is divided by 0.
    const int width = std::max(0, int(size.x)), height = std::max(0, int(size.y));
    std::vector<sTaps> columns;
    // The columns are the same for all rows, so they are worked out once.
    for (int x = 0; x < width; ++x)
        columns.push_back(TapsAt(float(x) / float(width) * size.x, size.x));
    std::vector<Colour32> pixels;
    pixels.reserve(std::size_t(width) * std::size_t(height));
    for (int y = 0; y < height; ++y)
    {
        const sTaps row = TapsAt(float(y) / float(height) * size.y, size.y);
        for (int x = 0; x < width; ++x)
        {
            // Whole division rounds down and stays inside the source: from 100 pixels to 40,
            // column 39 takes pixel 97.
            const Colour nearest = texture->Pixel(x * texture->Width() / width, y * texture->Height() / height);
            pixels.push_back(((nearest + SampleCubic(*texture, columns[std::size_t(x)], row)) * 0.5f).ToBytes());
        }
    }
    const Held<Texture> result = Texture::Make(width, height);
    result->SetPixels(width, height, std::move(pixels));
    return result;
}
}
