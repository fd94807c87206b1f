#pragma once

namespace game
{
// Where the device's sound goes. Here the system sees to that by itself.
class NativeAudio
{
public:
    static void Init() {}
    static void Close() {}
    static void ForceSpeaker() {}
    static bool AreHeadphonesPluggedIn() { return false; }
    static void SetRingSilentSwitch(bool) {}
};
}
