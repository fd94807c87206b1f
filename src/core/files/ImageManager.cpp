/*
 * Draws cameras into a texture and moves pictures to and from disk. Rendering makes one target,
 * lends it to each camera in turn and hands it to the caller. Loading answers a missing or
 * unreadable picture with none, while a rename onto an existing file throws.
 */
#include "core/files/ImageManager.h"

#include "engine/data/Files.h"
#include "engine/data/Picture.h"

namespace game
{
Held<Texture> ImageManager::RenderToTexture(const std::vector<Ref<Camera>>& cameras, int width, int height, bool respectAspect)
{
    if (cameras.empty())
        return {};
    const Held<Texture> target = Texture::MakeTarget(width, height);
    for (const Ref<Camera>& camera : cameras)
    {
        // Divided as float: 800 by 600 gives 1.33, where whole numbers would give 1.
        if (respectAspect)
            camera->SetAspect(float(width) / float(height));
        camera->SetTarget(target);
        camera->Render();
        // Takes the picture away again, so that the camera's later frames don't go into it.
        camera->SetTarget({});
    }
    // It stays on the card. Whoever saves it reads it from there.
    target->Rest();
    return target;
}

Held<Texture> ImageManager::RenderToTexture(Ref<Camera> camera, int width, int height, bool respectAspect)
{
    // A null camera becomes an empty list, which the other overload answers with none.
    return RenderToTexture(camera ? std::vector{camera} : std::vector<Ref<Camera>>(), width, height, respectAspect);
}

void ImageManager::SaveTextureToDisk(const std::filesystem::path& directory, const std::string& filename, Ref<Texture> texture)
{
    WriteFile(directory / filename, EncodePng(texture->ToPicture()));
}

Held<Texture> ImageManager::LoadTextureFromDisk(const std::filesystem::path& directory, const std::string& filename)
{
    if (!FileExists(directory / filename))
        return {};
    try
    {
        return Texture::Make(ReadPicture(directory / filename));
    }
    catch (const PictureError& error)
    {
        // Only a PictureError ends as a warning; other exceptions go on to the caller.
        LogWarning(error.what());
        return {};
    }
}

void ImageManager::DeleteFileFromDisk(const std::filesystem::path& directory, const std::string& filename)
{
    DeleteFile(directory / filename);
}

void ImageManager::RenameFileFromDisk(const std::filesystem::path& oldDirectory, const std::string& oldFilename,
                                      const std::filesystem::path& newDirectory, const std::string& newFilename)
{
    if (!FileExists(oldDirectory / oldFilename))
        return;
    // Checked before the move, so that an existing file is refused and not replaced.
    if (FileExists(newDirectory / newFilename))
        throw FileError("cannot rename to it", newDirectory / newFilename, std::make_error_code(std::errc::file_exists));
    MoveFile(oldDirectory / oldFilename, newDirectory / newFilename);
}
}
