/*
 * Sends the mixer's sound to SDL's default device and follows devices as they come and go. Hear
 * only raises a flag, and Update acts on it between frames. The flag starts raised, so the first
 * Update opens a device.
 */
#include "window/Speaker.h"

#include "engine/audio/Mixer.h"
#include "engine/base/Log.h"

#include <SDL.h>

namespace engine
{
namespace
{
// About 20 ms: a tap and its sound still belong together, and a busy machine keeps up.
constexpr int SAMPLES_AT_ONCE = 1024;

// SDL calls this from a thread of its own, with a count in bytes: 1024 stereo samples are 8192
// bytes, or 2048 floats.
void Feed(void* mixer, Uint8* bytes, int count)
{
    static_cast<Mixer*>(mixer)->Take({reinterpret_cast<float*>(bytes), std::size_t(count) / sizeof(float)});
}

// May be called from another thread, hence the atomic flag. Microphones are passed over.
int Hear(void* isNews, SDL_Event* event)
{
    const bool isDevice = event->type == SDL_AUDIODEVICEADDED || event->type == SDL_AUDIODEVICEREMOVED;
    if (isDevice && !event->adevice.iscapture)
        *static_cast<std::atomic<bool>*>(isNews) = true;
    return 0;
}
}

Speaker::Speaker()
{
    SDL_AddEventWatch(Hear, &m_IsNews);
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0)
        LogInfo(std::string("playing without sound: ") + SDL_GetError());
}

Speaker::~Speaker()
{
    // After this Feed is not called any more. The watch has to go too, before the flag it writes
    // to.
    Close();
    SDL_DelEventWatch(Hear, &m_IsNews);
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void Speaker::Update()
{
    if (!m_IsNews.exchange(false) || !SDL_WasInit(SDL_INIT_AUDIO))
        return;
    // An unplugged device is stopped, while one that still plays is kept.
    if (m_Device && SDL_GetAudioDeviceStatus(m_Device) == SDL_AUDIO_STOPPED)
        Close();
    if (!m_Device)
        Open();
}

void Speaker::Open()
{
    SDL_AudioSpec form{};
    form.freq = Mixer::OutputRate();
    form.format = AUDIO_F32SYS;
    form.channels = 2;
    form.samples = SAMPLES_AT_ONCE;
    form.callback = Feed;
    form.userdata = &Mixer::Current();
    // SDL converts where the device wants something else.
    m_Device = SDL_OpenAudioDevice(nullptr, 0, &form, nullptr, 0);
    if (!m_Device)
        return LogInfo(std::string("playing without sound: ") + SDL_GetError());
    Mixer::Current().SetHasOutput(true);
    // SDL opens devices paused, so Feed is first called after this.
    SDL_PauseAudioDevice(m_Device, 0);
}

void Speaker::Close()
{
    if (!m_Device)
        return;
    SDL_CloseAudioDevice(m_Device);
    m_Device = 0;
    Mixer::Current().SetHasOutput(false);
}
}
