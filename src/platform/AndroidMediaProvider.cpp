/*
 * Passes a file's path to the device's media provider and turns the name of the function it calls
 * back into one of two events.
 */
#include "platform/AndroidMediaProvider.h"

#include "engine/device/DeviceCalls.h"

namespace game
{
namespace
{
constexpr std::string_view PROVIDER = "com.NativeImages.MediaProvider";
}

int AndroidMediaProvider::GetAndroidSdkInt() { return DeviceCalls::Ask<int>("android.os.Build$VERSION", "SDK_INT"); }

AndroidMediaProvider::AndroidMediaProvider()
{
    // Done on construction, so that the way back is there before the first picture is added.
    DeviceCalls::Call(PROVIDER, "setProxy", {DeviceProxy(Bind(this, &AndroidMediaProvider::OnCall))});
}

void AndroidMediaProvider::AddImageToMediaStore(const std::string& filePath)
{
    if (filePath.empty())
        throw std::invalid_argument("filePath");
    DeviceCalls::Call(PROVIDER, "addImageToMediaStore", {filePath});
}

void AndroidMediaProvider::OnCall(const std::string& function)
{
    // Other names are ignored and raise nothing.
    if (function == "OnAddImageSucceeded")
        AddImageSucceeded.Raise();
    else if (function == "OnAddImageFailed")
        AddImageFailed.Raise();
}
}
