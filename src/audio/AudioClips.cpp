/*
 * Finds a clip by trying places in turn: the folder of each fallback language, the shared folder,
 * and last the path as it was given. The languages come from the localization service. Without the
 * service or a chosen language the list is empty, and the search goes straight to the shared
 * places.
 */
#include "audio/AudioClips.h"

#include "core/singletons/CoreServices.h"
#include "localization/ILocalizationService.h"

namespace game
{
std::vector<std::string> AudioClips::GetFallbackLocaleIdentifiers()
{
    const auto localization = CoreServices::Get<ILocalizationService>();
    const auto locale = localization ? localization->GetLocale() : std::nullopt;
    std::vector<std::string> identifiers;
    if (locale)
        for (const Locale& each : localization->GetFallbacks(*locale))
            identifiers.push_back(each.ID());
    return identifiers;
}

std::vector<std::string> AudioClips::LocalizedPaths(std::string_view pathFormat)
{
    constexpr std::string_view PLACE = "{0}";
    const std::size_t place = pathFormat.find(PLACE);
    // Tested before the languages are asked for, so a path without the place throws even when no
    // language is known.
    if (place == std::string_view::npos)
        throw std::invalid_argument("pathFormat: \"" + std::string(pathFormat) + "\" has no {0} where the language belongs");
    std::vector<std::string> paths;
    // Each language fills a fresh copy of the format, so "Audio/VO/{0}/hello" gives
    // "Audio/VO/fr/hello" for fr. Only the first {0} is replaced.
    for (const std::string& locale : GetFallbackLocaleIdentifiers())
        paths.push_back(std::string(pathFormat).replace(place, PLACE.size(), locale));
    return paths;
}

Ref<AudioClip> AudioClips::Find(std::string_view folder, std::string_view path, bool isLocalized)
{
    if (isLocalized)
        if (const auto clip = LoadLocalizedResource<AudioClip>(std::string(folder) + "{0}/" + std::string(path)))
            return clip;
    const auto clip = Load<AudioClip>(std::string(folder) + std::string(path));
    return clip ? clip : Load<AudioClip>(path);
}
}
