#include "platform/NativeImageManager.h"

#include "core/files/ImageManager.h"
#include "engine/data/Files.h"
#include "engine/device/DeviceCalls.h"

namespace game
{
namespace
{
PerRun<std::function<void(NativeImageManager::eImageSaveResult)>> s_OnSaved;
PerRun<std::function<void(Permissions::eStatusType)>> s_OnAuthorized;
}

std::function<void(NativeImageManager::eImageSaveResult)>& NativeImageManager::ImageSaveResultCallback() { return *s_OnSaved; }

std::function<void(Permissions::eStatusType)>& NativeImageManager::OnPhotosAuthorization() { return *s_OnAuthorized; }

void NativeImageManager::SaveImageToLibrary(Ref<Texture> texture, const std::string& name)
{
    auto result = eImageSaveResult::SUCCESS;
    try
    {
        const auto gallery = DeviceCalls::Ask<std::string>("com.NativeImages.NativeImageManager", "GetPhotoGalleryPath");
        if (gallery.empty())
            throw DeviceError("this device has no gallery");
        ImageManager::SaveTextureToDisk(std::filesystem::path(gallery) / "Sharing", name, texture);
    }
    catch (const std::runtime_error& error)
    {
        LogWarning(std::string("The picture can't be saved: ") + error.what());
        result = eImageSaveResult::FAILURE;
    }
    if (*s_OnSaved)
        (*s_OnSaved)(result);
}
}
