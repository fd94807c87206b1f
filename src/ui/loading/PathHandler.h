#pragma once

#include "engine/Engine.h"

namespace game
{
// A part that an object can be given, by a short key.
struct sAssetKeyValuePair
{
    std::string key;
    // Of a template. What follows its first point doesn't count.
    std::string AssetPath;
    std::string PrefixAssetPath;
    ENGINE_RECORD(key, AssetPath, PrefixAssetPath)
};

// Reads such a list from a packaged text, for objects that share theirs.
struct PathHandler
{
    static constexpr std::string_view FOLDER = "XML/ResourceAssetLoader/";

    // The list is named after the object and this handler's own identifier. Throws std::runtime_error when there is none, or
    // it can't be read.
    std::vector<sAssetKeyValuePair> LoadPaths(const std::string& objectName) const;

    std::string UniqueID;
    ENGINE_RECORD(UniqueID)
};
}
