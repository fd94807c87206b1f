/*
 * Decodes PNG and JPEG data into a Picture and encodes a Picture as PNG. DecodePicture chooses the
 * decoder by the first bytes of the data, and both decoders learn the size first, let MakeEmpty
 * allocate the pixels and then decode straight into them. Failures of decoding and encoding become
 * a PictureError.
 */
#include "engine/data/Picture.h"

#include "engine/data/Files.h"
#include "engine/data/Png.h"

#include <png.h>
#include <turbojpeg.h>

#include <algorithm>
#include <cassert>
#include <memory>

namespace engine
{
namespace
{
Picture MakeEmpty(int width, int height)
{
    // The limit is checked before anything is allocated, so a header with a huge size costs no
    // memory. The largest picture, 8192 by 8192 at four bytes a pixel, takes 256 MiB.
    if (width < 1 || height < 1 || width > Png::LARGEST || height > Png::LARGEST)
        throw PictureError("the picture has " + std::to_string(width) + " by " + std::to_string(height) +
                           " pixels, which is none or too many");
    return {width, height, std::vector<Colour32>(std::size_t(width) * std::size_t(height))};
}

Picture DecodePng(std::string_view data)
{
    Png png(data);
    Picture picture = MakeEmpty(png.Width(), png.Height());
    png.Decode(picture.m_Pixels.data(), Png::eOrder::FROM_TOP);
    return picture;
}

Picture DecodeJpeg(std::string_view data)
{
    // The unique_ptr destroys the decoder also when must throws.
    const std::unique_ptr<void, int (*)(tjhandle)> decoder(tjInitDecompress(), tjDestroy);
    const auto* const bytes = reinterpret_cast<const unsigned char*>(data.data());
    const auto must = [&](int result)
    {
        if (result != 0)
            throw PictureError(std::string("damaged JPEG: ") + tjGetErrorStr2(decoder.get()));
    };
    int width = 0, height = 0, sampling = 0, colours = 0;
    must(tjDecompressHeader3(decoder.get(), bytes, data.size(), &width, &height, &sampling, &colours));
    Picture picture = MakeEmpty(width, height);
    // The 0 after the width is the pitch and means rows without padding, which is how Picture::At
    // counts its pixels. TJPF_RGBA gives the same byte order as the PNG decoder.
    must(tjDecompress2(decoder.get(), bytes, data.size(), reinterpret_cast<unsigned char*>(picture.m_Pixels.data()), width, 0, height,
                       TJPF_RGBA, 0));
    return picture;
}
}

Picture DecodePicture(std::string_view data)
{
    if (Png::Is(data))
        return DecodePng(data);
    if (data.starts_with("\xFF\xD8"))
        return DecodeJpeg(data);
    throw PictureError("neither a PNG nor a JPEG picture");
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
    // libpng gets only a pointer and the two sizes, so a vector with too few pixels would be read
    // past its end.
    assert(picture.m_Width > 0 && picture.m_Pixels.size() == std::size_t(picture.m_Width) * std::size_t(picture.m_Height));
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = png_uint_32(picture.m_Width);
    image.height = png_uint_32(picture.m_Height);
    image.format = PNG_FORMAT_RGBA;
    // The game stands still meanwhile: a fifth of the time is worth a third more bytes.
    image.flags = PNG_IMAGE_FLAG_FAST;
    // This is an upper bound for the encoded size. The write below takes it as the room in the
    // buffer and replaces it with the bytes really used, to which the text is then cut.
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::string png(size, '\0');
    if (!png_image_write_to_memory(&image, png.data(), &size, 0, picture.m_Pixels.data(), 0, nullptr))
        throw PictureError(std::string("the picture cannot be written: ") + image.message);
    png.resize(size);
    return png;
}
}
