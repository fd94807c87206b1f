/*
 * Runs the file functions against a real disk, from reading and writing single files to choosing
 * the folder that holds a run's data. Files are mostly written below DataFolder(). The later tests
 * end a run by setting m_World to null, begin another with StartAnew() and then name its root with
 * SetDataRoot(), which shows what outlives a run. Failures are compared as text, since a FileError
 * has to tell the path.
 */
#include "engine/data/Files.h"

#include "engine/data/DataFolder.h"
#include "engine/data/Preferences.h"
#include "engine/device/DeviceFacts.h"
#include "tests/support/GameTest.h"

#include <fcntl.h>
#include <gmock/gmock.h>
#include <sys/file.h>
#include <unistd.h>

#include <filesystem>
#include <thread>

namespace game
{
namespace fs = std::filesystem;

// Each has a data folder of its own.
using FilesTest = GameTest;

namespace
{
// Gives the message of a FileError, or an empty text if the call went through. Another kind of
// exception passes on and fails the test.
std::string FailureOf(const std::function<void()>& call)
{
    try
    {
        call();
    }
    catch (const FileError& error)
    {
        return error.what();
    }
    return "";
}
}

TEST_F(FilesTest, KeepsBytesAsTheyAre)
{
    const fs::path file = DataFolder() / "a/b/Signed.ssf";
    // The length is given because of the zero byte, at which the text would otherwise end: 3 bytes
    // of byte order mark, 2 braces, the zero, CR, LF and 4 letters make 12.
    const std::string data("\xEF\xBB\xBF{}\0\r\nende", 12);
    // Nothing has made a/b before, so WriteFile has to make the folders on the way.
    WriteFile(file, data);
    EXPECT_EQ(ReadFile(file), data);
    EXPECT_EQ(ReadText(file), data.substr(3));
    AppendToFile(file, "+");
    EXPECT_EQ(ReadFile(file), data + "+");
    CopyFile(file, DataFolder() / "copy");
    MoveFile(file, DataFolder() / "c/moved");
    EXPECT_FALSE(FileExists(file));
    EXPECT_EQ(ReadFile(DataFolder() / "c/moved"), ReadFile(DataFolder() / "copy"));
    // The kernel reports a size of 0 here, so ReadFile has to read on to the end instead of
    // relying on the size.
    EXPECT_GT(ReadFile("/proc/self/status").size(), 100u) << "a file that tells no size";
}

TEST_F(FilesTest, AFileIsReplacedAsAWholeOrNotAtAll)
{
    const fs::path file = DataFolder() / "Layout.json";
    WriteFile(file, "old");
    {
        // The writer is dropped after one Write and no further call, so its destructor has to
        // discard the attempt.
        FileWriter writer(file);
        writer.Write("half of the n");
        EXPECT_EQ(ReadFile(file), "old");
    }
    EXPECT_EQ(ReadFile(file), "old");
    EXPECT_EQ(ListFiles(DataFolder()).size(), 1u) << "nothing is left of the attempt";

    // Whoever reads meanwhile sees one of the two.
    std::jthread reader(
        [&](const std::stop_token& stop)
        {
            while (!stop.stop_requested())
            {
                const std::string text = ReadFile(file);
                ASSERT_TRUE(text == "old" || text == std::string(100000, 'n')) << text.size();
            }
        });
    // The two texts differ in length, 3 and 100000 bytes, so a file written in place would be
    // caught half full. At the end of the test the jthread asks its reader to stop and waits for
    // it, while the path it uses still exists.
    for (int i = 0; i < 50; ++i)
        WriteFile(file, i % 2 ? "old" : std::string(100000, 'n'));
}

TEST_F(FilesTest, ErrorsNameTheFileAndTheReason)
{
    const fs::path missing = DataFolder() / "missing", file = DataFolder() / "file";
    WriteFile(file, "");
    EXPECT_EQ(FailureOf([&] { ReadFile(missing); }), "cannot read " + missing.string() + ": No such file or directory");
    for (const std::function<void()>& call :
         std::initializer_list<std::function<void()>>{[&] { ReadFile(DataFolder()); }, [&] { WriteFile(file / "below", ""); },
                                                      [&] { AppendToFile(DataFolder(), ""); }, [&] { MoveFile(missing, file); }, [&]
                                                      { CreateFolder(file); }, [&] { DeleteFile(DataFolder()); }, [&] { ListFiles(file); }})
        EXPECT_NE(FailureOf(call).find(DataFolder().string()), std::string::npos) << FailureOf(call);
    // What is already gone counts as deleted, and a missing folder lists as empty. Listing a plain
    // file is an error, as seen above.
    EXPECT_EQ(FailureOf([&] { DeleteFile(missing); }), "");
    EXPECT_EQ(FailureOf([&] { DeleteFolder(missing); }), "");
    EXPECT_TRUE(ListFiles(missing).empty());
}

TEST_F(FilesTest, ListsByPatternThroughSubfolders)
{
    for (const char* name : {"b.json", "a/z.json", "a/z.json.bak", "a/deep/er/1.json", "c.png"})
        WriteFile(DataFolder() / name, "");
    const fs::path at = DataFolder();
    // The list is sorted by path, not by the order of writing, and the pattern must fit the whole
    // name, which rules out z.json.bak.
    EXPECT_EQ(ListFiles(at, "*.json"), (std::vector<fs::path>{at / "a/deep/er/1.json", at / "a/z.json", at / "b.json"}));
    EXPECT_EQ(ListFiles(at, "*.json", false), (std::vector<fs::path>{at / "b.json"}));
    DeleteFolder(at / "a");
    EXPECT_EQ(ListFiles(at).size(), 2u);
    // The folder does not exist yet, so the answer has to come from one above it.
    EXPECT_GT(FreeSpace(at / "not/yet/there"), 0);
    EXPECT_GE(TotalSpace(at), FreeSpace(at));
}

TEST_F(FilesTest, PathsFromOutsideStayInTheirFolder)
{
    EXPECT_EQ(PathWithin("/data", "apps/x/../Icon.png"), "/data/apps/Icon.png");
    // The second path goes down one folder and up two, so it ends beside /data. The last is given
    // with its length to keep the zero byte, where a system call would stop reading.
    for (const std::string_view path :
         std::initializer_list<std::string_view>{"../x", "a/../../x", "/etc/passwd", "..", std::string_view("a\0b", 3)})
        EXPECT_THROW(PathWithin("/data", path), FileError) << path;
}

TEST_F(FilesTest, TheFolderOfARunGoesWithItUnlessItWasSet)
{
    const fs::path own = DataRoot(), kept = fs::path(testing::TempDir()) / ("kept" + std::to_string(getpid()));
    WriteFile(DataFolder() / "a", "");
    m_World = nullptr;
    EXPECT_FALSE(fs::exists(own));

    StartAnew();
    SetDataRoot(kept);
    EXPECT_EQ(DataFolder(), kept / "files");
    EXPECT_EQ(fs::status(kept).permissions(), fs::perms::owner_all) << "others on the machine could read it, and lock it";
    m_World = nullptr;
    EXPECT_TRUE(fs::exists(kept / "files"));

    StartAnew();
    // A flock lock belongs to the opened file, not to the process, so opening the folder once more
    // is enough to play a second game. SetDataRoot must then refuse it, until close() gives the
    // lock back.
    const int otherGame = open(kept.c_str(), O_RDONLY);
    ASSERT_EQ(flock(otherGame, LOCK_EX), 0);
    EXPECT_THROW(SetDataRoot(kept), FileError);
    close(otherGame);
    // As earlier versions have left it.
    fs::permissions(kept, fs::perms(0755));
    SetDataRoot(kept);
    EXPECT_EQ(fs::status(kept).permissions(), fs::perms(0755)) << "somebody's own folder";
    StartAnew();
    // Directly below the user's data home the same folder is narrowed from 0755 to its owner. The
    // variable holds for the whole process, so it is removed right after use.
    setenv("XDG_DATA_HOME", kept.parent_path().c_str(), true);
    SetDataRoot(kept);
    unsetenv("XDG_DATA_HOME");
    EXPECT_EQ(fs::status(kept).permissions(), fs::perms::owner_all);
    m_World = nullptr;
    DeleteFolder(kept);
}

TEST_F(FilesTest, AFolderThatCannotBeMadeCostsNothingButOneLine)
{
    const fs::path place = fs::path(testing::TempDir()) / ("refused" + std::to_string(getpid())), root = place / "game";
    // A plain file stands where a parent folder is needed. Unlike missing permissions, this stops
    // the superuser too.
    WriteFile(place, "in the way");
    StartAnew();
    SetDataRoot(root);
    Preferences().Set("Gears", 3);
    Preferences().Flush();
    EXPECT_FALSE(DeviceFacts().m_Identifier.empty());
    EXPECT_THAT(TakeLogged(), testing::ElementsAre(testing::HasSubstr("Nothing can be saved now; the game plays on")));
    // As soon as there is room, everything is kept.
    DeleteFile(place);
    Preferences().Set("Gears", 4);
    Preferences().Flush();
    // The identifier was first asked for while nothing could be saved, and the next run must still
    // report the same one.
    KeepIdentifier();
    const std::string identifier = DeviceFacts().m_Identifier;
    // A game that is killed leaves pieces of what it was writing.
    WriteFile(root / "files/layout.json.a1B2c3.part", "{");
    StartAnew();
    SetDataRoot(root);
    EXPECT_EQ(Preferences().Get("Gears", 0), 4);
    EXPECT_EQ(DeviceFacts().m_Identifier, identifier);
    EXPECT_TRUE(ListFiles(root, "*.part").empty());
    m_World = nullptr;
    DeleteFolder(place);
    StartAnew();
}
}
