#include "platform/PemboMicrophone.h"

#include "core/log/Depembo.h"
#include "engine/audio/AudioClip.h"

namespace game
{
namespace
{
template <class T>
T Refuse(T answer)
{
    Depembo::LogError("Missing REQUIRES_MICROPHONE define for PemboMicrophone");
    return answer;
}
}

Held<AudioClip> PemboMicrophone::Start(const std::string&, bool, int, int) { return Refuse(Held<AudioClip>()); }
void PemboMicrophone::End(const std::string&) { Refuse(0); }
bool PemboMicrophone::IsRecording(const std::string&) { return Refuse(false); }
int PemboMicrophone::GetPosition(const std::string&) { return Refuse(-1); }

void PemboMicrophone::GetDeviceCaps(const std::string&, int& minFreq, int& maxFreq)
{
    minFreq = 0;
    maxFreq = Refuse(1);
}
}
