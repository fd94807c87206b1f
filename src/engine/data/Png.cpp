/*
 * Wraps libpng's simplified reading interface: the constructor reads the header and checks the
 * size, and Decode later fills a buffer that the caller has allocated from Width and Height. Both
 * steps share one png_image in sReader, which is freed with it, also when the constructor throws.
 */
#include "engine/data/Png.h"

#include "engine/data/Picture.h"

#include <png.h>

#include <climits>

namespace engine
{
struct Png::sReader
{
    ~sReader() { png_image_free(&m_Image); }
    void Must(int result) const
    {
        if (!result)
            throw PictureError(std::string("damaged PNG: ") + m_Image.message);
    }

    // libpng requires the structure to be zeroed before reading begins.
    png_image m_Image{};
};

Png::Png(std::string_view data) : m_Reader(std::make_unique<sReader>())
{
    png_image& image = m_Reader->m_Image;
    image.version = PNG_IMAGE_VERSION;
    m_Reader->Must(png_image_begin_read_from_memory(&image, data.data(), data.size()));
    if (image.width < 1 || image.height < 1 || image.width > png_uint_32(LARGEST) || image.height > png_uint_32(LARGEST))
        throw PictureError("the picture has " + std::to_string(image.width) + " by " + std::to_string(image.height) +
                           " pixels, which is none or too many");
}

Png::~Png() = default;

int Png::Width() const { return int(m_Reader->m_Image.width); }
int Png::Height() const { return int(m_Reader->m_Image.height); }

void Png::Decode(void* pixels, eOrder order)
{
    png_image& image = m_Reader->m_Image;
    // The format must be set before the stride is computed, since the stride depends on it: a
    // width of 100 gives 400.
    image.format = PNG_FORMAT_RGBA;
    const auto row = png_int_32(PNG_IMAGE_ROW_STRIDE(image));
    // With a negative stride libpng fills the buffer from its last row upwards; the pointer still
    // names the start of the buffer.
    m_Reader->Must(png_image_finish_read(&image, nullptr, pixels, order == eOrder::FROM_BELOW ? -row : row, nullptr));
}
}
