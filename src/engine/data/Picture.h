#pragma once

#include "engine/base/Colour.h"

#include <filesystem>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{
class PictureError : public std::runtime_error
{
public:
    using std::runtime_error::runtime_error;
};

// A picture in memory: rows from the top, four bytes a pixel.
struct Picture
{
    int m_Width = 0, m_Height = 0;
    std::vector<Colour32> m_Pixels;

    const Colour32& At(int x, int y) const { return m_Pixels[std::size_t(y) * std::size_t(m_Width) + std::size_t(x)]; }
};

// Of PNG or JPEG data. Throws a PictureError when it is neither, or damaged.
Picture DecodePicture(std::string_view data);
// The errors name the file.
Picture ReadPicture(const std::filesystem::path& file);
std::string EncodePng(const Picture& picture);
}
