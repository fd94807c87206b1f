/*
 * Encodes and decodes small pictures in memory and cuts their data at one length after another to
 * see that a damaged picture is refused. DecodePicture works on bytes and throws PictureError;
 * ReadPicture takes a path and puts it in front of that message.
 */
#include "engine/data/Picture.h"

#include "engine/data/Bytes.h"
#include "engine/data/Files.h"

#include <gtest/gtest.h>

namespace engine
{
namespace
{
// Six different pixels, so a swapped row or colour would show. The first has alpha 0, and its
// colour must survive all the same.
Picture MakePicture()
{
    Picture picture{3, 2, {}};
    for (int i = 0; i < 6; ++i)
        picture.m_Pixels.push_back({std::uint8_t(i * 40), std::uint8_t(255 - i), 7, std::uint8_t(i * 51)});
    return picture;
}
}

TEST(PictureTest, APngKeepsEveryPixel)
{
    const Picture picture = MakePicture(), back = DecodePicture(EncodePng(picture));
    EXPECT_EQ(back.m_Width, 3);
    EXPECT_EQ(back.m_Pixels, picture.m_Pixels);
    // Rows are stored one after another: 1 * 3 + 1 = 4.
    EXPECT_EQ(back.At(1, 1), picture.m_Pixels[4]);
}

TEST(PictureTest, ADamagedPictureIsRefusedWhereverItIsCut)
{
    const std::string png = EncodePng(MakePicture());
    // Behind the pixels stands only the mark of the end.
    for (std::size_t size = 0; size < png.size() - 16; ++size)
        EXPECT_THROW(DecodePicture(std::string_view(png).substr(0, size)), PictureError) << size;
    std::string huge = png;
    // Width and height stand behind the 8 bytes of signature and the length and name of the first
    // chunk. Both become 2147483647, and such a picture has to end in a PictureError, not in a
    // failed allocation.
    huge.replace(16, 8, "\x7f\xff\xff\xff\x7f\xff\xff\xff");
    EXPECT_THROW(DecodePicture(huge), PictureError);
}

TEST(PictureTest, ReadsPhotos)
{
    // Eight by eight pixels of red, made with ImageMagick.
    const std::string jpeg = *FromBase64(
        "/9j/4AAQSkZJRgABAQAAAQABAAD/2wBDAAMCAgMCAgMDAwMEAwMEBQgFBQQEBQoHBwYIDAoMDAsKCwsNDhIQDQ4RDgsLEBYQERMUFRUVDA8XGBYUGBIUFRT/"
        "2wBDAQMEBAUEBQkFBQkUDQsNFBQUFBQUFBQUFBQUFBQUFBQUFBQUFBQUFBQUFBQUFBQUFBQUFBQUFBQUFBQUFBQUFBT/wAARCAAIAAgDAREAAhEBAxEB/8QA"
        "FAABAAAAAAAAAAAAAAAAAAAAB//EABQQAQAAAAAAAAAAAAAAAAAAAAD/xAAVAQEBAAAAAAAAAAAAAAAAAAAHCf/EABQRAQAAAAAAAAAAAAAAAAAAAAD/2gAM"
        "AwEAAhEDEQA/ABoSKYP/2Q==");
    const Picture picture = DecodePicture(jpeg);
    EXPECT_EQ(picture.m_Pixels.size(), 64u);
    const Colour32 red = picture.At(7, 7);
    // JPEG does not keep colours exactly, hence the margins. It has no alpha, which is filled in
    // as 255.
    EXPECT_TRUE(red.r > 240 && red.g < 30 && red.b < 40 && red.a == 255);
    // The last two bytes are the end marker, so even the longest cut lacks a byte before it.
    for (std::size_t size = 0; size < jpeg.size() - 2; ++size)
        EXPECT_THROW(DecodePicture(std::string_view(jpeg).substr(0, size)), PictureError) << size;
}

TEST(PictureTest, AnErrorNamesTheFile)
{
    EXPECT_THROW(ReadPicture("/missing.png"), FileError);
    try
    {
        ReadPicture("/proc/self/status");
        FAIL();
    }
    catch (const PictureError& error)
    {
        EXPECT_TRUE(std::string(error.what()).starts_with("/proc/self/status: ")) << error.what();
    }
}
}
