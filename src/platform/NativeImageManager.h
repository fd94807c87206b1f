#pragma once

#include "engine/Engine.h"
#include "platform/Permissions.h"

namespace engine
{
class Texture;
}

namespace game
{
// Puts pictures where the family finds them.
class NativeImageManager
{
public:
    enum class eImageSaveResult
    {
        SUCCESS,
        FAILURE,
    };

    // Under this file name. Reports in every case.
    static void SaveImageToLibrary(Ref<Texture> texture, const std::string& name);
    static std::function<void(eImageSaveResult)>& ImageSaveResultCallback();
    // The answer to whether pictures may be saved, where the device asks.
    static std::function<void(Permissions::eStatusType)>& OnPhotosAuthorization();
};
}
