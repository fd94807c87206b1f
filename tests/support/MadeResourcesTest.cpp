#include "engine/data/Files.h"
#include "engine/resources/ResourceFolders.h"

#include <gtest/gtest.h>

namespace game
{
namespace
{
// Everything in them is made from tables. Whoever adds a piece adds a row to the script.
constexpr const char* MADE_FOLDERS[] = {
    "Prefabs/GridObjects/Bases", "Prefabs/GridObjects/Stunts",
    "Prefabs/GridObjects/Toys",  "Prefabs/GridObjects/Tracks",
    "Prefabs/Grounds",           "Prefabs/Track",
    "Prefabs/Visuals",
};
constexpr std::string_view MADE_BY = "Made by ";

// The script that the first line names. Empty for what is written by hand.
std::string MakerOf(const std::filesystem::path& file)
{
    const std::string text = engine::ReadText(file), line = text.substr(0, text.find('\n'));
    const std::size_t at = line.starts_with("//") ? line.find(MADE_BY) : std::string::npos;
    return at == std::string::npos ? "" : line.substr(at + MADE_BY.size(), line.rfind('.') - at - MADE_BY.size());
}

template <class Look>
void ForEachText(const std::filesystem::path& folder, const Look& look)
{
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
        if (entry.path().extension() == ".template" || entry.path().extension() == ".asset")
            look(entry.path());
}
}

TEST(MadeResourcesTest, WhatScriptsWriteNamesThem)
{
    const std::filesystem::path resources = engine::ResourceFolders().front();
    for (const char* const folder : MADE_FOLDERS)
        ForEachText(resources / folder, [](const std::filesystem::path& file)
                    { EXPECT_FALSE(MakerOf(file).empty()) << file << " lies among templates that scripts write, and names none"; });
    int made = 0;
    ForEachText(resources,
                [&](const std::filesystem::path& file)
                {
                    const std::string maker = MakerOf(file);
                    made += !maker.empty();
                    EXPECT_TRUE(maker.empty() || std::filesystem::exists(resources.parent_path() / maker))
                        << file << " names a script that isn't there: " << maker;
                });
    EXPECT_GT(made, 500);
}

// What was changed there by hand would be gone with the next toy.
TEST(MadeResourcesTest, AnotherRunOfTheirScriptsChangesNothing)
{
    const std::filesystem::path resources = engine::ResourceFolders().front(), project = resources.parent_path(),
                                copy = std::filesystem::path(testing::TempDir()) / ("made" + std::to_string(getpid()));
    std::filesystem::create_directory(copy);
    for (const char* const folder : {"content", "resources"})
        std::filesystem::copy(project / folder, copy / folder, std::filesystem::copy_options::recursive);
    std::filesystem::create_symlink(project / "src", copy / "src");
    const auto run = [&](const std::string& command) { return std::system(("cd " + copy.string() + " && " + command).c_str()); };

    // As if this toy were new: accounts learn of it, too.
    run("sed -i /PalmTree/d resources/CloudSaving/CloudSaveKeys.asset");
    for (const std::string script : {"collection/screens", "look/toybox", "maps/maps", "pages/make", "track/make", "track/freedrive"})
        EXPECT_EQ(run("python3 content/" + script + ".py > printed"), 0) << script;
    if (run("blender -b --python-exit-code 1 --python-expr 'import numpy, PIL' > printed 2>&1") == 0)
        for (const std::string script : {"look/items", "look/particles"})
            EXPECT_EQ(run("blender -b --python-exit-code 1 -P content/" + script + ".py > printed 2>&1"), 0) << script;
    // Models and pictures may differ by a hair on another machine, and nobody changes them by hand.
    EXPECT_EQ(run("diff -r -x '*.glb' -x '*.png' " + resources.string() + " resources"), 0)
        << "make this change in the script that the first line names";
    std::filesystem::remove_all(copy);
}
}
