/*
 * Turns a folder of plugin descriptions into a Gradle project for Android. The constructor loads
 * the descriptions, and Write derives the icons, manifest, build script and properties from them.
 * After that it unpacks the libraries, then copies, moves and removes files, and changes texts at
 * the very end, so each step can work on what the earlier ones have put there. Problems are
 * reported as exceptions, and what was written up to then stays in the project.
 */
#include "build/android/AndroidProject.h"

#include "build/android/AndroidManifest.h"
#include "build/android/GradleFile.h"
#include "build/android/IconFiles.h"
#include "engine/data/Files.h"
#include "engine/data/Zip.h"
#include "engine/device/DeviceFacts.h"

namespace game::android
{
namespace
{
constexpr const char* LIBRARIES = "libs";

// Behind the line that holds the mark, unless it stands there already.
void InsertBehind(const std::filesystem::path& file, const std::string& mark, std::string text)
{
    std::string all = engine::ReadText(file);
    // Only the first place of the mark counts.
    const std::size_t place = all.find(mark);
    if (place == all.npos)
        throw std::runtime_error(file.string() + " has no line with \"" + mark + "\"");
    if (!text.ends_with('\n'))
        text += '\n';
    const std::size_t next = all.find('\n', place);
    // A mark in a last line without a line break gets one, so that the text still begins on a line
    // of its own.
    if (next == all.npos)
        all += '\n';
    // This may be the very end of the file. Comparing is still allowed there and finds a
    // difference, as the text holds at least its line break.
    const std::size_t behind = next == all.npos ? all.size() : next + 1;
    if (all.compare(behind, text.size(), text) != 0)
        engine::WriteFile(file, all.insert(behind, text));
}

// All places of it.
void Replace(const std::filesystem::path& file, const std::string& before, const std::string& after)
{
    std::string text = engine::ReadText(file);
    // An empty text would be found at every place, and the loop below would never end.
    std::size_t place = before.empty() ? text.npos : text.find(before);
    // Finding nothing to replace is accepted if the new text is there, as it is after an earlier
    // writing. It fails only when both are missing.
    if (place == text.npos && text.find(after) == text.npos)
        throw std::runtime_error(file.string() + " has no \"" + before + "\"");
    // The search goes on behind the new text, so what was just put in isn't replaced again: with
    // "a" before and "aa" after, "aba" becomes "aabaa".
    for (; place != text.npos; place = text.find(before, place + after.size()))
        text.replace(place, before.size(), after);
    engine::WriteFile(file, text);
}

void Unpack(const std::filesystem::path& archive, const std::filesystem::path& folder)
{
    // Entries are written in pieces of 65536 bytes rather than collected here as a whole. An empty
    // piece marks the end of an entry.
    constexpr std::size_t PIECE = 1 << 16;
    engine::ZipReader reader(archive);
    while (reader.Next())
    {
        if (reader.IsFolder())
            continue;
        engine::FileWriter file(engine::PathWithin(folder, reader.Name()));
        for (std::string piece = reader.Read(PIECE); !piece.empty(); piece = reader.Read(PIECE))
            file.Write(piece);
        file.Finish();
    }
}

// Where the game's classes lie, from its identifier.
std::string ToFolder(std::string package)
{
    // From com.example.game comes com/example/game, as Java expects its packages in folders.
    std::ranges::replace(package, '.', '/');
    return package;
}
}

AndroidProject::AndroidProject(const std::filesystem::path& plugins, std::filesystem::path project)
    : m_Sources(plugins), m_Folder(std::move(project))
{
    for (const auto& file : engine::ListFiles(m_Sources, std::string("*.") + Plugin::PLUGIN_FILE_EXTENSION, false))
        try
        {
            m_Plugins.emplace_back(file).Load();
        }
        catch (const engine::XmlError& error)
        {
            // An error in the XML gets the name of its file put in front. Other errors pass
            // through as they are.
            throw std::runtime_error(file.string() + ": " + error.what());
        }
}

void AndroidProject::Write() const
{
    const auto icons = engine::Load<AdaptiveIconSettings>("Metadata/AdaptiveIconSettings");
    // The manifest may name an icon only if one is written, so both go by this one value.
    const bool hasIcons = icons && icons->IsEnabled();
    if (hasIcons)
        WriteIcons(icons->Icons(), m_Folder / "src/main/res");
    engine::WriteFile(m_Folder / "src/main/AndroidManifest.xml", engine::WriteXml(MakeManifest(m_Plugins, hasIcons)));
    // The script is written anew each time, so ChangeTexts must come later, or its changes to it
    // would be lost.
    WriteScript();
    WriteProperties();
    UnpackLibraries();
    PlaceFiles();
    ChangeTexts();
}

void AndroidProject::WriteScript() const
{
    GradleFile script;
    // The build.gradle beside the plugins is the template. What they ask for is added to it in
    // memory, and the result goes into the project.
    script.Read(m_Sources / "build.gradle");
    const auto block = [&](const char* name)
    {
        // Gives none as well for an entry of that name that isn't a block. A block is made only
        // once something is to go into it, so no empty ones appear.
        if (const auto found = std::dynamic_pointer_cast<ScopeNode>(script[name]))
            return found;
        const auto made = std::make_shared<ScopeNode>(name);
        script.Set(name, made);
        return made;
    };
    ForAll(m_Plugins, &Plugin::m_ManifestRepositories,
           [&](const ManifestRepository& repository)
           {
               const auto maven = std::make_shared<ScopeNode>("maven");
               maven->AppendText(repository.ToString());
               block("repositories")->AppendNode(maven);
           });
    // Takes any type that has a ToString, since the two lists below hold different ones.
    const auto depend = [&](const auto& one) { block("dependencies")->AppendText(one.ToString()); };
    ForAll(m_Plugins, &Plugin::m_ManifestDependencies, depend);
    ForAll(m_Plugins, &Plugin::m_CompileFileDependencies, depend);
    ForAll(m_Plugins, &Plugin::m_Libraries,
           [&](const Library& library)
           {
               // The path is relative to the project, where UnpackLibraries puts the contents of
               // the archives into the same folder. A library without a jar path is unpacked but
               // not named here.
               if (library.m_JarPath)
                   block("dependencies")->AppendText("implementation files('" + std::string(LIBRARIES) + "/" + *library.m_JarPath + "')");
           });
    // The highest wish wins: of 33 and 34 it is 34. If no plugin has one, the target stays 0 and
    // the template keeps its own setting.
    int target = 0;
    ForAll(m_Plugins, &Plugin::m_TargetSdkVersions, [&](const TargetSdkVersion& version) { target = std::max(target, version.m_Value); });
    if (target > 0)
        script.SetValueForKey("android.defaultConfig", "targetSdkVersion", std::to_string(target));
    // The quotes belong to the value, as Gradle wants a text here, while the number above stands
    // bare.
    script.SetValueForKey("android.defaultConfig", "applicationId", '"' + engine::AppFacts().m_Identifier + '"');
    script.Write(m_Folder / "build.gradle");
    engine::WriteFile(m_Folder / "settings.gradle", "rootProject.name = '" + engine::AppFacts().m_Name + "'\n");
}

void AndroidProject::WriteProperties() const
{
    std::map<std::string, std::string> all;
    // emplace leaves a value alone that is already there and returns it. Plugins may therefore
    // repeat a key with the same value, but a different one stops the writing.
    for (const Plugin& plugin : m_Plugins)
        for (const auto& [key, value] : plugin.m_Properties)
            if (all.emplace(key, value).first->second != value)
                throw std::runtime_error(plugin.m_PluginFile.string() + ": another plugin has another value for \"" + key + "\"");
    std::string text;
    for (const auto& [key, value] : all)
        text += key + "=" + value + "\n";
    engine::WriteFile(m_Folder / "gradle.properties", text);
}

void AndroidProject::UnpackLibraries() const
{
    ForAll(m_Plugins, &Plugin::m_Libraries, [&](const Library& library) { Unpack(library.m_PathName, m_Folder / LIBRARIES); });
}

std::filesystem::path AndroidProject::InProject(const std::string& folder, const std::string& file) const
{
    // With an empty folder just the file's own path remains, which ChangeTexts relies on for its
    // replacements.
    return engine::PathWithin(m_Folder, (std::filesystem::path(folder) / file).string());
}

void AndroidProject::PlaceFiles() const
{
    // A plugin's copies, moves and removals are all done before the next one's turn, so the order
    // of the plugins decides what a later one finds.
    for (const Plugin& plugin : m_Plugins)
    {
        for (const FileCopy& copy : plugin.m_FileCopies)
            engine::CopyFile(plugin.Folder() / *copy.m_SourceFolder / *copy.m_FileName, InProject(*copy.m_TargetFolder, *copy.m_FileName));
        for (const FileMove& move : plugin.m_FileMoves)
        {
            // The name stays and only the folder changes. The move is skipped only when the source
            // is gone and the target exists; with both missing it is still tried.
            const auto from = InProject(*move.m_SourceFolder, *move.m_FileName), to = InProject(*move.m_TargetFolder, *move.m_FileName);
            // An earlier writing may have done it.
            if (engine::FileExists(from) || !engine::FileExists(to))
                engine::MoveFile(from, to);
        }
        for (const FileRemove& remove : plugin.m_FileRemoves)
            engine::DeleteFile(InProject(*remove.m_TargetFolder, *remove.m_FileName));
    }
}

std::filesystem::path AndroidProject::PlayerActivity() const
{
    // This file must be in the project before ChangeTexts inserts into it, because InsertBehind
    // reads it first.
    return m_Folder / "src/main/java" / ToFolder(engine::AppFacts().m_Identifier) / "GameActivity.java";
}

void AndroidProject::ChangeTexts() const
{
    for (const Plugin& plugin : m_Plugins)
    {
        for (const FileInserts& insert : plugin.m_FileInserts)
            InsertBehind(InProject(*insert.m_SourceFolder, *insert.m_FileName), *insert.m_Key, *insert.m_Value);
        for (const auto& [mark, file] : plugin.m_InsertsIntoPlayerActivity)
            InsertBehind(PlayerActivity(), mark, engine::ReadText(plugin.Folder() / file));
        // Replacements follow the insertions, so they also reach the text that this plugin has
        // just inserted into the same file.
        for (const ReplaceText& replace : plugin.m_ReplaceTexts)
            Replace(InProject({}, *replace.m_FilePath), *replace.m_OldValue, *replace.m_NewValue);
    }
}
}
