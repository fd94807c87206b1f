#include "engine/data/Picture.h"

#include "engine/data/Files.h"

#include <cassert>
#include <climits>
#include <memory>

#define STB_IMAGE_IMPLEMENTATION
#define STB_IMAGE_STATIC
#define STBI_ONLY_PNG
#define STBI_ONLY_JPEG
#define STBI_NO_STDIO
// A few bytes can claim any size.
#define STBI_MAX_DIMENSIONS 16384
#define STB_IMAGE_WRITE_IMPLEMENTATION
#define STB_IMAGE_WRITE_STATIC
#define STBI_WRITE_NO_STDIO
#pragma clang diagnostic push
#pragma clang diagnostic ignored "-Wunused-function"
#pragma clang diagnostic ignored "-Wmissing-field-initializers"
#include <stb/stb_image.h>
#include <stb/stb_image_write.h>
#pragma clang diagnostic pop

namespace engine
{
Picture DecodePicture(std::string_view data)
{
    if (data.size() > INT_MAX)
        throw PictureError("the picture is too large");
    Picture picture;
    const std::unique_ptr<stbi_uc, void (*)(void*)> pixels(stbi_load_from_memory(reinterpret_cast<const stbi_uc*>(data.data()),
                                                                                 int(data.size()), &picture.m_Width, &picture.m_Height,
                                                                                 nullptr, 4),
                                                           stbi_image_free);
    if (!pixels)
        throw PictureError(std::string("not a PNG or JPEG picture, or a damaged one: ") + stbi_failure_reason());
    const auto* const first = reinterpret_cast<const Colour32*>(pixels.get());
    picture.m_Pixels.assign(first, first + std::size_t(picture.m_Width) * std::size_t(picture.m_Height));
    return picture;
}

Picture ReadPicture(const std::filesystem::path& file)
{
    try
    {
        return DecodePicture(ReadFile(file));
    }
    catch (const PictureError& error)
    {
        throw PictureError(file.string() + ": " + error.what());
    }
}

std::string EncodePng(const Picture& picture)
{
    assert(picture.m_Width > 0 && picture.m_Pixels.size() == std::size_t(picture.m_Width) * std::size_t(picture.m_Height));
    std::string png;
    const auto add = [](void* to, void* data, int size)
    { static_cast<std::string*>(to)->append(static_cast<char*>(data), std::size_t(size)); };
    if (!stbi_write_png_to_func(add, &png, picture.m_Width, picture.m_Height, 4, picture.m_Pixels.data(), picture.m_Width * 4))
        throw PictureError("the picture cannot be written");
    return png;
}
}
