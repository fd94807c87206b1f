#pragma once

#include "build/android/Plugin.h"

namespace game::android
{
// Writes the Android side of the game: what the plugins of a folder ask for, as a project that Android's own tools build.
//
//     AndroidProject("content/android", "build/android").Write();
//
// The plugins' own files lie in the folder "Android" beside them. The project's files are named by their places in it, and no place leads
// out of it. Every mistake throws a std::runtime_error that says where it is.
class AndroidProject
{
public:
    AndroidProject(const std::filesystem::path& plugins, std::filesystem::path project);
    // Again and again, into the same folder.
    void Write() const;

private:
    void WriteScript() const;
    void WriteProperties() const;
    void UnpackLibraries() const;
    void PlaceFiles() const;
    void ChangeTexts() const;
    std::filesystem::path InProject(const std::string& folder, const std::string& file) const;
    // The source of the game's own activity, which the plugins add to.
    std::filesystem::path PlayerActivity() const;

    const std::filesystem::path m_Sources, m_Folder;
    std::vector<Plugin> m_Plugins;
};
}
