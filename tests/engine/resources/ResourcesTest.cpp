/*
 * Checks how resources are found by path and kind, how assets live and die, how loading goes on in
 * the background and how bundles open and close. Song, an asset made for these tests, writes each
 * hook it receives to a shared log, and the order of the words there shows the order of events.
 * Tests take or clear the log between steps, so that every comparison covers one step only.
 */
#include "engine/data/Files.h"
#include "engine/resources/Bundle.h"
#include "engine/resources/TextAsset.h"
#include "tests/engine/resources/Album.h"
#include "tests/engine/resources/ResourceTest.h"

#include <cstdlib>

namespace game
{
namespace
{
// An asset that notes its hooks and refers to another.
class Song : public Asset
{
    ENGINE_CLASS(Song, Asset)

public:
    static inline PerRun<std::string> s_Log;
    int m_Length = 1;
    // Two songs may refer to each other, which the test of hooks relies on.
    Ref<Song> m_Other;
    // Loaded in the background as soon as this one is.
    std::string m_Next;
    // Not a stored field, so CopyAsset leaves it at 0 in the copy.
    int m_Played = 0;

protected:
    void OnFieldsSet() override { *s_Log += "fields "; }
    void OnCreate() override { *s_Log += "create " + Name() + std::to_string(m_Length) + " "; }
    void OnEnable() override
    {
        *s_Log += "enable ";
        // Without this check a song that names no successor would ask for a resource with an empty
        // path.
        if (!m_Next.empty())
            LoadInBackground<Song>(m_Next);
    }
    void OnDisable() override { *s_Log += "disable "; }
    void OnDestroy() override { *s_Log += "destroy "; }
    void OnReleaseUnused() override { *s_Log += "release "; }
};
ENGINE_FIELDS(Song, m_Length, m_Other, m_Next)
}

using ResourcesTest = ResourceTest;

TEST_F(ResourcesTest, ResourcesAreFoundByPathAndKind)
{
    Write("Configs/Trains.json", "\xEF\xBB\xBF{}");
    // Shares its path with the JSON file above. The type asked for decides between the two.
    Write("Configs/Trains.template", "{}");
    Write("Configs/Trains/b.txt", "b");
    Write("Configs/Trains/a.xml", "a");
    Write("Configs/Trains/c.template", "{}");
    Write("Configs/Trains/Deep/d.txt", "d");
    Write("Configs/Trains/.hidden", "");

    EXPECT_EQ(Load<TextAsset>("Configs/Trains")->Text(), "{}") << "without the byte-order mark";
    EXPECT_EQ(Load<SceneObject>("Configs/Trains")->Name(), "Trains");
    EXPECT_EQ(Load<TextAsset>("Configs/Trains"), Load<TextAsset>("Configs/Trains"));
    EXPECT_FALSE(Load<Song>("Configs/Trains"));
    // A path is given without extension, with exact case and without a slash at either end; a
    // folder alone is no resource.
    for (const char* const missing :
         {"", "Configs", "Configs/", "configs/trains", "Configs/Trains.json", "/Configs/Trains", "Configs/Trains/"})
        EXPECT_FALSE(Load<Object>(missing)) << missing;
    EXPECT_TRUE(HasResource("Configs/Trains/a"));
    EXPECT_FALSE(HasResource("Configs/Trains/"));

    std::string texts;
    // The slash at the end asks for what lies directly in the folder. Files a and b qualify and
    // come sorted by name, though b was written first; the template is of another kind, d lies
    // deeper and .hidden is skipped.
    for (const auto& text : LoadAll<TextAsset>("Configs/Trains/"))
        texts += text->Name() + text->Text() + " ";
    EXPECT_EQ(texts, "aa bb ");
    // Without the slash the path means the resource itself, so only Trains.json is found.
    EXPECT_EQ(LoadAll<TextAsset>("Configs/Trains").size(), 1u);
    EXPECT_TRUE(LoadAll<TextAsset>("Configs/Nothing/").empty());
}

// All classes of the game are linked, so this also finds what a changed class no longer stores.
TEST_F(ResourcesTest, EveryPackagedFileLoadsWithoutAComplaint)
{
    EXPECT_EQ(PackagedResources().LoadEverything(), std::vector<std::string>());
}

TEST_F(ResourcesTest, AssetsHaveHooksAndCopies)
{
    Write("Songs/Morning.asset", R"({ "type": "Song", "m_Length": 7, "m_Other": "Songs/Evening" })");
    Write("Songs/Evening.asset", R"({ "type": "Song", "m_Other": "Songs/Morning" })");
    const Ref<Song> song = Load<Song>("Songs/Morning");
    // Evening is finished first because Morning's field needs it. Morning's own hooks follow, and
    // the circle is closed without loading anything twice.
    EXPECT_EQ(std::exchange(*Song::s_Log, ""), "fields create Evening1 enable fields create Morning7 enable ");
    EXPECT_EQ(song->m_Other->m_Other, song) << "they refer to each other";

    song->m_Played = 3;
    // Held keeps the copy alive, while a Ref such as seen only watches it.
    Held<Song> copy = ToRef<Song>(&*CopyAsset(*song));
    EXPECT_EQ(copy->Name(), "Morning(Clone)");
    EXPECT_EQ(copy->m_Length, 7);
    EXPECT_EQ(copy->m_Played, 0);
    EXPECT_EQ(copy->m_Other, song->m_Other);
    const Ref<Song> seen = copy;
    Song::s_Log->clear();
    // This drops the last holder, but the copy is destroyed only during the next Run.
    copy = {};
    Run(1);
    EXPECT_FALSE(seen) << "nobody held it any more";
    EXPECT_EQ(seen->m_Length, 7) << "yet it can be read";
    EXPECT_EQ(std::exchange(*Song::s_Log, ""), "disable destroy ");

    Operation released = ReleaseUnused();
    EXPECT_FALSE(released.IsDone());
    Run(1);
    EXPECT_TRUE(released.IsDone());
    // Morning and Evening are still there and log one word each; the destroyed copy adds none.
    EXPECT_EQ(*Song::s_Log, "release release ");
    EXPECT_TRUE(song);

    // Destroying a loaded asset also makes the loader forget it, otherwise the next line would get
    // the dead one back.
    DestroyNow(song);
    EXPECT_FALSE(song);
    EXPECT_EQ(Load<Song>("Songs/Morning")->m_Length, 7) << "loaded again";
}

TEST_F(ResourcesTest, SomeLoadWhileTheGameRunsOn)
{
    for (const char* const name : {"0", "1", "2"})
        Write(std::string("Songs/") + name + ".asset", R"({ "type": "Song", "m_Next": "Songs/Last" })");
    Write("Songs/Last.asset", R"({ "type": "Song" })");
    std::vector<ResourceLoad<Song>> loads;
    // There is no file for Songs/3. Its load must still end, with an empty result, or whoever
    // waits for it would wait forever.
    for (const char* const path : {"Songs/0", "Songs/1", "Songs/2", "Songs/3"})
        loads.push_back(LoadInBackground<Song>(path));
    EXPECT_FALSE(loads[0].IsDone());
    EXPECT_FALSE(loads[0].Get());
    EXPECT_TRUE(RunUntil([&] { return loads[3].IsDone(); }, 10));
    EXPECT_EQ(loads[2].Get()->Name(), "2");
    EXPECT_FALSE(loads[3].Get()) << "there is none";
    // Songs/0 is loaded already and is destroyed while this request is under way. The request must
    // end with a living asset, not with the one that is gone.
    const auto alone = LoadInBackground<Song>("Songs/0");
    DestroyNow(Load<Song>("Songs/0"));
    Run(9);
    EXPECT_TRUE(alone.Get());
}

TEST_F(ResourcesTest, BundlesCloseWithTheirAssets)
{
    const std::filesystem::path folder = testing::TempDir() + "bundles" + std::to_string(getpid());
    std::filesystem::create_directories(folder / "en/lines");
    std::filesystem::create_directories(folder / "de");
    for (const char* const file : {"en/lines/Hello.asset", "de/Hello.asset"})
        WriteFile(folder / file, R"({ "type": "Song", "m_Length": 5, "m_Other": "Songs/Packaged" })");
    Write("Songs/Packaged.asset", R"({ "type": "Song" })");
    // Of another kind, so it doesn't stand in the way.
    WriteFile(folder / "de/Songs/Packaged.txt", "");
    // Changing into "en" first makes the entries in the archive begin with "lines/". The step
    // needs python3, and the test stops here if it fails.
    ASSERT_EQ(std::system(("cd " + folder.string() + "/en && python3 -m zipfile -c ../en.bundle lines").c_str()), 0);

    // An archive and a plain folder must behave alike as bundles.
    for (const char* const name : {"en.bundle", "de"})
    {
        const auto bundle = Bundle::Open(folder / name);
        ASSERT_TRUE(bundle) << name;
        EXPECT_EQ(Bundle::All(), std::vector{bundle});
        // The bare file name is enough, even though the archive keeps the asset under "lines/".
        const Ref<Song> hello = bundle->Load<Song>("Hello");
        EXPECT_EQ(hello->m_Length, 5);
        EXPECT_EQ(hello->m_Other, Load<Song>("Songs/Packaged"));
        EXPECT_FALSE(bundle->Load<TextAsset>("Hello"));
        // What a bundle holds is found through the bundle only, not through the general Load.
        EXPECT_FALSE(Load<Song>("Hello"));
        // Closing destroys the bundle and the assets loaded from it. The packaged song that one of
        // them referred to belongs to the resources and stays.
        bundle->Close();
        EXPECT_FALSE(hello);
        EXPECT_FALSE(bundle);
        EXPECT_TRUE(Load<Song>("Songs/Packaged"));
        EXPECT_TRUE(Bundle::All().empty());
    }
    EXPECT_FALSE(Bundle::Open(folder / "nothing"));
    // It begins like a zip archive but has no directory of entries, so the first bytes alone must
    // not be enough to open it.
    WriteFile(folder / "damaged", "PK\3\4 but nothing else");
    EXPECT_FALSE(Bundle::Open(folder / "damaged"));
    EXPECT_EQ(TakeLogged().size(), 2u);
    std::filesystem::remove_all(folder);
}
}
