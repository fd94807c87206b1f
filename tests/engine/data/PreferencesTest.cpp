/*
 * Checks that preferences outlast the run, a damaged file and a place that cannot be written. A
 * test changes one PreferenceStore, lets it save, and opens a second one on the same path to see
 * what has reached the disk. Preferences() is the game's own store, which saves to m_File while
 * the game runs. A store that finds its file damaged falls back on the state saved before it.
 */
#include "engine/data/Preferences.h"

#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "tests/support/GameTest.h"

#include <chrono>
#include <filesystem>

namespace game
{
class PreferencesTest : public GameTest
{
protected:
    const std::filesystem::path m_File = DataRoot() / "preferences.json";
};

TEST_F(PreferencesTest, KeepsValuesOfThreeKinds)
{
    {
        // Nothing calls Flush(), so the store has to save when the block ends and destroys it.
        PreferenceStore store(m_File);
        store.Set("a.b|c", 2147483647);
        store.Set("volume", 0.1f);
        // A float without a fraction must come back as a float, although its text could pass for
        // an int.
        store.Set("whole", 3.0f);
        store.Set("name", "\"Zug\"\n ü");
        store.Set("gone", 1);
        store.Delete("gone");
        store.Set("changed", 1);
        store.Set("changed", "2");
    }
    const PreferenceStore store(m_File);
    EXPECT_EQ(store.Get<int>("a.b|c"), 2147483647);
    EXPECT_EQ(store.Get<float>("volume"), 0.1f);
    EXPECT_EQ(store.Get<float>("whole"), 3.0f);
    EXPECT_EQ(store.Get<std::string>("name"), "\"Zug\"\n ü");
    EXPECT_FALSE(store.Has("gone"));
    // Get does not convert between kinds: the text "2" counts as missing when an int is asked for.
    EXPECT_EQ(store.Get("changed", 7), 7) << "another kind now";
    EXPECT_EQ(store.Get("changed", "none"), "2");
    EXPECT_EQ(store.Get("missing", 0.5f), 0.5f);
}

TEST_F(PreferencesTest, AChangeIsSavedByItself)
{
    Preferences().Set("Launches", 1);
    Run(1);
    // Saving may finish later than the frame, so this waits up to 500 times 10 ms, which is five
    // seconds.
    for (int i = 0; i < 500 && !FileExists(m_File); ++i)
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    EXPECT_EQ(PreferenceStore(m_File).Get("Launches", 0), 1);
    Preferences().Set("Launches", 2);
    Preferences().Flush();
    EXPECT_EQ(PreferenceStore(m_File).Get("Launches", 0), 2);
    Preferences().DeleteAll();
    Preferences().Flush();
    EXPECT_FALSE(PreferenceStore(m_File).Has("Launches"));
}

TEST_F(PreferencesTest, WhatBelongsTogetherIsSavedTogether)
{
    PreferenceStore store(m_File);
    store.Set("Engines", 1);
    // Only what was set up to here may be saved. The store is still alive at the last check, so
    // its destructor has not written the 2 yet.
    store.EndFrame();
    // In the middle of the next frame.
    store.Set("Engines", 2);
    for (int i = 0; i < 500 && !FileExists(m_File); ++i)
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    EXPECT_EQ(PreferenceStore(m_File).Get("Engines", 0), 1);
}

TEST_F(PreferencesTest, ADamagedFileCostsTheLastChangeOnly)
{
    // Each of these stores lives for one statement and saves at its end. After both, the file
    // holds 6 and the state before it holds 5.
    PreferenceStore(m_File).Set("Gears", 5);
    PreferenceStore(m_File).Set("Gears", 6);
    const std::string whole = ReadFile(m_File);
    // The last damage turns a 6 into a 9, which leaves the JSON well formed, so the syntax alone
    // cannot reveal it.
    for (const std::string& damaged : {std::string(), whole.substr(0, whole.size() / 3), std::string("[1]"), std::string(100, '\0'),
                                       std::string(whole).replace(whole.find('6'), 1, "9")})
    {
        WriteFile(m_File, damaged);
        // Opening a store to read must leave the earlier state untouched, or the next round would
        // not find the 5.
        EXPECT_EQ(PreferenceStore(m_File).Get("Gears", 0), 5);
        EXPECT_EQ(TakeLogged().size(), 1u);
    }
    // The power failed between the two steps of saving.
    DeleteFile(m_File);
    EXPECT_EQ(PreferenceStore(m_File).Get("Gears", 0), 5);
    // A file with nothing but plain values is accepted too. The list is none of the three kinds
    // and costs a line in the log, while b is kept.
    WriteFile(m_File, R"({"a": [], "b": 1})");
    EXPECT_EQ(PreferenceStore(m_File).Get("b", 0), 1);
    EXPECT_EQ(TakeLogged().size(), 1u);
}

TEST_F(PreferencesTest, AFullDiskLosesNothingAndIsToldOnce)
{
    const std::filesystem::path place = DataRoot() / "later/preferences.json";
    // A plain file where a folder is needed makes saving fail.
    WriteFile(DataRoot() / "later", "");
    {
        PreferenceStore store(place);
        store.Set("Gears", 5);
        store.Flush();
        store.Flush();
        EXPECT_EQ(TakeLogged().size(), 1u);
        // The way is free while the store still lives, so its destructor can save the 5 after all.
        DeleteFile(DataRoot() / "later");
    }
    EXPECT_EQ(PreferenceStore(place).Get("Gears", 0), 5);
}
}
