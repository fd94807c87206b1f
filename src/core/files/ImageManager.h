#pragma once

#include "engine/Engine.h"
#include "engine/render/Camera.h"

#include <filesystem>

namespace game
{
// Takes pictures of the game, and keeps them as PNG files.
struct ImageManager
{
    // What these cameras see, one drawn over the other. With `respectAspect` they take on the shape of the picture, and keep it.
    // None without a camera.
    static Held<Texture> RenderToTexture(const std::vector<Ref<Camera>>& cameras, int width, int height, bool respectAspect = false);
    static Held<Texture> RenderToTexture(Ref<Camera> camera, int width, int height, bool respectAspect = false);

    // Makes the directory if need be. Throws engine::FileError when it cannot be written.
    static void SaveTextureToDisk(const std::filesystem::path& directory, const std::string& filename, Ref<Texture> texture);
    // None for a missing file, and with a warning for one that is no picture.
    static Held<Texture> LoadTextureFromDisk(const std::filesystem::path& directory, const std::string& filename);
    // Both do nothing for a missing file.
    static void DeleteFileFromDisk(const std::filesystem::path& directory, const std::string& filename);
    static void RenameFileFromDisk(const std::filesystem::path& oldDirectory, const std::string& oldFilename,
                                   const std::filesystem::path& newDirectory, const std::string& newFilename);
};
}
