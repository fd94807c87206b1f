/*
 * Draws cameras into a texture, then saves, renames, loads and deletes that picture on disk. The
 * steps of the single case build on each other: the picture drawn first is the one later compared
 * with its file, and the renamed file serves as the obstacle for the last rename.
 */
#include "core/files/ImageManager.h"

#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "engine/render/GraphicsCard.h"
#include "tests/engine/render/DrawingTest.h"

namespace game
{
class ImageManagerTest : public DrawingTest
{
};

TEST_F(ImageManagerTest, TakesKeepsAndShowsPictures)
{
    const auto camera = MakeCamera(), overlay = MakeCamera();
    MakeQuad({1, 0, 0}, {0, 1, 0});
    // Clearing just the depth keeps what the first camera has drawn.
    overlay->SetClear(eClear::DEPTH);
    EXPECT_FALSE(ImageManager::RenderToTexture(Ref<Camera>(), 8, 8));
    const Held<Texture> picture = ImageManager::RenderToTexture({camera, overlay}, 16, 8, true);
    EXPECT_FALSE(camera->Target());
    EXPECT_EQ(camera->Aspect(), 2);
    EXPECT_EQ(picture->Pixel(8, 6), (Colour32{255, 0, 0}));
    EXPECT_EQ(picture->Pixel(8, 2), (Colour32{0, 0, 0}));

    const std::size_t before = GraphicsCard::HeldMemory();
    const Held<Texture> large = ImageManager::RenderToTexture(camera, 512, 512);
    // The limit is the size of the pixels alone, so helper buffers such as depth must be gone once
    // the call returns.
    EXPECT_LE(GraphicsCard::HeldMemory() - before, 512 * 512 * sizeof(Colour32)) << "a photo takes no more than its picture";

    const auto folder = DataFolder() / "Blueprints/Screenshots";
    ImageManager::SaveTextureToDisk(folder, "BLUEPRINT_1", picture);
    ImageManager::RenameFileFromDisk(folder, "BLUEPRINT_1", folder, "BLUEPRINT_2");
    // The source no longer exists, which is accepted silently.
    ImageManager::RenameFileFromDisk(folder, "BLUEPRINT_1", folder, "BLUEPRINT_2");
    EXPECT_FALSE(ImageManager::LoadTextureFromDisk(folder, "BLUEPRINT_1"));
    EXPECT_EQ(ImageManager::LoadTextureFromDisk(folder, "BLUEPRINT_2")->Pixels(), picture->Pixels());

    WriteFile(folder / "BROKEN", "no picture");
    EXPECT_FALSE(ImageManager::LoadTextureFromDisk(folder, "BROKEN"));
    // The one entry is for the unreadable file; the missing one above was not logged.
    EXPECT_EQ(TakeLogged().size(), 1u);
    // An existing target is not overwritten.
    EXPECT_THROW(ImageManager::RenameFileFromDisk(folder, "BROKEN", folder, "BLUEPRINT_2"), FileError);
    ImageManager::DeleteFileFromDisk(folder, "BLUEPRINT_2");
    ImageManager::DeleteFileFromDisk(folder, "BLUEPRINT_2");
    EXPECT_FALSE(FileExists(folder / "BLUEPRINT_2"));
}
}
