#pragma once

#include "engine/Engine.h"

namespace game
{
// The list of pictures that newer devices keep, which takes one without asking the user.
class AndroidMediaProvider : public Object
{
public:
    static bool IsSupported() { return GetAndroidSdkInt() > 28; }
    static int GetAndroidSdkInt();

    AndroidMediaProvider();
    // Answered by one of the events.
    void AddImageToMediaStore(const std::string& filePath);
    Event<> AddImageFailed, AddImageSucceeded;

private:
    void OnCall(const std::string& function);
};
}
