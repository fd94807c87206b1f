#pragma once

namespace game
{
// What the family has chosen of sounds, and all that makes them.
struct SoundSwitches
{
    // At the start, and when the values of the account have come back: what was chosen is heard.
    static void Load();

    // Each is heard at once, and kept unless that is not wanted.
    static void SetMusicEnabled(bool isEnabled, bool saveState = true);
    static void SetSoundEffectsEnabled(bool isEnabled, bool saveState = true);
    static void SetVoiceoversEnabled(bool isEnabled, bool saveState = true);
};
}
