/*
 * Writes a picture into the folder Sharing of the device's gallery and then has the device take it
 * into its list. Whether there is an AndroidMediaProvider decides the way: with it, no permission
 * is asked for and the file goes to the media store; without it, the permission must be granted
 * and the gallery scans the file. The device answers by calls of its own, so SaveImageToLibrary
 * can return before the outcome is known.
 */
#include "platform/NativeImageManager.h"

#include "core/extensions/DelegateExtensions.h"
#include "core/extensions/EnumExtensions.h"
#include "core/files/ImageManager.h"
#include "engine/data/Dates.h"
#include "engine/device/DeviceCalls.h"
#include "platform/AndroidMediaProvider.h"

namespace game
{
ENGINE_FIELDS(NativeImageManager, &NativeImageManager::OnAuthorizationCallback, &NativeImageManager::SaveResult)

namespace
{
constexpr std::string_view GALLERY = "com.NativeImages.NativeImageManager";

std::string FileName(const std::string& imageName)
{
    // A name that has the ending stays as it is, so saving it again leads to the same path.
    // Another gets the local time, to the second, and the ending.
    return imageName.ends_with(".png") ? imageName : imageName + DateText(ToLocal(UtcNow()), "yyyy-MM-dd_HH-mm-ss") + ".png";
}
}

void NativeImageManager::Initialize()
{
    SingletonComponent::Initialize();
    DeviceCalls::Call(GALLERY, "InitCallback", {Owner()->Name()});
    if (!AndroidMediaProvider::IsSupported())
        return;
    m_AndroidMediaProvider = std::make_unique<AndroidMediaProvider>();
    m_AndroidMediaProvider->AddImageFailed.Add(this, &NativeImageManager::OnAddImageFailed);
    m_AndroidMediaProvider->AddImageSucceeded.Add(this, &NativeImageManager::OnAddImageSucceeded);
}

void NativeImageManager::Clear()
{
    SingletonComponent::Clear();
    // Both events go with their provider; Initialize connects them again when it makes a new one.
    m_AndroidMediaProvider.reset();
    m_ImageToSaveName.clear();
    m_ImageToSave = {};
}

// Whoever waits for the report would wait for ever.
void NativeImageManager::SaveImageToLibrary(Ref<Texture> image, const std::string& imageName)
{
    try
    {
        Save(image, imageName);
    }
    catch (const std::runtime_error& error)
    {
        LogWarning(std::string("The picture can't be saved: ") + error.what());
        Report(eImageSaveResult::FAILURE);
    }
}

void NativeImageManager::Save(Ref<Texture> image, const std::string& imageName)
{
    const auto gallery = DeviceCalls::Ask<std::string>(GALLERY, "GetPhotoGalleryPath");
    if (gallery.empty())
        throw DeviceError("this device has no gallery");
    // Without the permission nothing is written in this call: the picture and its name are kept,
    // and the answer to the request comes to OnAuthorizationCallback.
    if (!m_AndroidMediaProvider && Permissions::GetDeviceStatus(GetMediaType()) != Permissions::eStatusType::GRANTED)
    {
        m_ImageToSaveName = imageName;
        m_ImageToSave = image;
        // The name in the text has to stay that of the method, which is listed in ENGINE_FIELDS
        // above.
        return Permissions::RequestPermission(GetMediaType(), Owner()->Name(), "OnAuthorizationCallback");
    }
    const std::filesystem::path file = std::filesystem::path(gallery) / "Sharing" / FileName(imageName);
    SaveImage(file, image);
    // Comes after the writing, since the device is given only the path and not the picture.
    ImportImage(file);
}

void NativeImageManager::SaveImage(const std::filesystem::path& filePath, Ref<Texture> image)
{
    if (filePath.empty())
        throw std::invalid_argument("filePath");
    if (!image)
        throw std::invalid_argument("image");
    ImageManager::SaveTextureToDisk(filePath.parent_path(), filePath.filename(), image);
}

void NativeImageManager::ImportImage(const std::string& filePath)
{
    if (m_AndroidMediaProvider)
        m_AndroidMediaProvider->AddImageToMediaStore(filePath);
    else
        DeviceCalls::Call(GALLERY, "ScanImage", {filePath});
}

void NativeImageManager::Report(eImageSaveResult result) { SafeInvoke(ImageSaveResultCallback, result); }

void NativeImageManager::OnAuthorizationCallback(const std::string& result)
{
    // A text that names no member of the enum is passed on as UNKNOWN.
    SafeInvoke(OnPhotosAuthorization, MemberNamed<Permissions::eStatusType>(result).value_or(Permissions::eStatusType::UNKNOWN));
}

void NativeImageManager::SaveResult(const std::string& saveResult)
{
    const auto result = ParseMember<eImageSaveResult>(saveResult);
    if (!result)
        LogWarning("The result: " + saveResult + " for saving an image on the device isn't valid");
    // A result that can't be read counts as a failure, so that a report goes out all the same.
    Report(result.value_or(eImageSaveResult::FAILURE));
}
}
