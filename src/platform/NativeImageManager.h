#pragma once

#include "core/singletons/SingletonComponent.h"
#include "engine/render/Texture.h"
#include "platform/Permissions.h"

#include <filesystem>

namespace game
{
class AndroidMediaProvider;

// Puts pictures where the family finds them.
class NativeImageManager : public SingletonComponent<NativeImageManager>
{
    ENGINE_CLASS(NativeImageManager, SingletonComponent<NativeImageManager>)

public:
    enum class eImageSaveResult
    {
        SUCCESS,
        FAILURE,
    };

    // Into the folder "Sharing" of the gallery, in the PNG format. A name that has no ending gets the time and one. Ends with a report,
    // now or later, or with the answer to whether pictures may be saved, where the device has to ask. Then it can be tried again with
    // the picture that waits.
    void SaveImageToLibrary(Ref<Texture> image, const std::string& imageName);
    std::function<void(eImageSaveResult)> ImageSaveResultCallback;
    std::function<void(Permissions::eStatusType)> OnPhotosAuthorization;
    Ref<Texture> ImageToSave() const { return m_ImageToSave; }
    const std::string& ImageToSaveName() const { return m_ImageToSaveName; }

    static Permissions::eMediaType GetMediaType() { return Permissions::eMediaType::STORAGE; }
    // Throws std::invalid_argument without either, and a FileError when it can't be written.
    static void SaveImage(const std::filesystem::path& filePath, Ref<Texture> image);
    // Tells the device of a picture that lies in its gallery.
    void ImportImage(const std::string& filePath);

protected:
    void Initialize() override;
    void Clear() override;

private:
    void Save(Ref<Texture> image, const std::string& imageName);
    void Report(eImageSaveResult result);
    void OnAddImageSucceeded() { Report(eImageSaveResult::SUCCESS); }
    void OnAddImageFailed() { Report(eImageSaveResult::FAILURE); }
    // From the device.
    void OnAuthorizationCallback(const std::string& result);
    void SaveResult(const std::string& saveResult);

    std::unique_ptr<AndroidMediaProvider> m_AndroidMediaProvider;
    std::string m_ImageToSaveName;
    Held<Texture> m_ImageToSave;
};
}
