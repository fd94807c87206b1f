// Feeds the picture reader with anything. What it takes for a picture can be written and read again.
#include "engine/data/Picture.h"

using namespace engine;

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size)
{
    try
    {
        const Picture picture = DecodePicture({reinterpret_cast<const char*>(data), size});
        // Larger ones only cost time.
        if (picture.m_Pixels.size() < 10000 && DecodePicture(EncodePng(picture)).m_Pixels != picture.m_Pixels)
            __builtin_trap();
    }
    catch (const PictureError&)
    {
    }
    return 0;
}
