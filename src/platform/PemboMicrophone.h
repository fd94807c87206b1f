#pragma once

#include "engine/Engine.h"

namespace engine
{
class AudioClip;
}

namespace game
{
// The game records nobody: whoever tries to gets no sound, and an error in the log.
class PemboMicrophone
{
public:
    static std::vector<std::string> devices() { return {""}; }
    static Held<AudioClip> Start(const std::string& deviceName, bool loop, int lengthSec, int frequency);
    static void End(const std::string& deviceName);
    static bool IsRecording(const std::string& deviceName);
    static int GetPosition(const std::string& deviceName);
    static void GetDeviceCaps(const std::string& deviceName, int& minFreq, int& maxFreq);
};
}
