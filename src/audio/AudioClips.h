#pragma once

#include "engine/Engine.h"
#include "engine/audio/AudioClip.h"

namespace game
{
// Finds the packaged sounds. Music, effects and voices lie in a folder each, and callers name what is below it; a path from
// the root works too. What was recorded for the player's language wins over what is for everyone.
class AudioClips
{
public:
    static constexpr std::string_view DEFAULT_SFX_PATH = "Audio/SFX/";
    static constexpr std::string_view DEFAULT_VO_PATH = "Audio/VO/";
    static constexpr std::string_view DEFAULT_MUSIC_PATH = "Audio/Music/";

    // All give none when there is no such clip.
    static Ref<AudioClip> GetMusicClip(std::string_view path) { return Find(DEFAULT_MUSIC_PATH, path, false); }
    static Ref<AudioClip> GetSFXClip(std::string_view path) { return Find(DEFAULT_SFX_PATH, path, false); }
    static Ref<AudioClip> LoadSFXClip(std::string_view path, bool isLocalized) { return Find(DEFAULT_SFX_PATH, path, isLocalized); }
    static Ref<AudioClip> FindVO(std::string_view path, bool isLocalized) { return Find(DEFAULT_VO_PATH, path, isLocalized); }

    // The player's language and those that stand in for it, the best first. Empty as long as no language is known.
    static std::vector<std::string> GetFallbackLocaleIdentifiers();

    // The first that there is for one of these languages. "{0}" in the path stands for the language.
    template <class T>
    static Ref<T> LoadLocalizedResource(std::string_view pathFormat)
    {
        for (const std::string& path : LocalizedPaths(pathFormat))
            if (const Ref<T> found = Load<T>(path))
                return found;
        return {};
    }

private:
    static std::vector<std::string> LocalizedPaths(std::string_view pathFormat);
    static Ref<AudioClip> Find(std::string_view folder, std::string_view path, bool isLocalized);
};
}
