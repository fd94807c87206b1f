/*
 * Downloads pictures from a server that is played by a map of answers, and checks what is kept in
 * the Creatives folder, what is shown as a texture and what is deleted again. Listeners note each
 * picture that came or failed, and Download returns these notes together with the "end" of its
 * list. The server notes each name it is asked for, which tells a fetched picture from a cached
 * one. Files are deleted only after the drawer, the hub and the button have each said what they
 * show.
 */
#include "core/extensions/StringExtensions.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "engine/device/DeviceCalls.h"
#include "news/PemboNetworkService.h"
#include "tests/news/NetworkTest.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::UnorderedElementsAre;

namespace game
{
// Pictures come from "https://host/toys/NAME". The server has what a test gives it.
class DownloadTest : public NetworkTest
{
protected:
    using eClient = PemboNetworkContentProvider::eClient;

    DownloadTest()
    {
        StartNetwork(R"({"BaseURI": "https://host/toys/{0}"})");
        Provider().DownloadCompleted.Add(&Provider(), [this](const auto& request) { m_Heard.push_back(NameOfFile(request) + " came"); });
        Provider().DownloadFailed.Add(&Provider(), [this](const auto& request) { m_Heard.push_back(NameOfFile(request) + " failed"); });
        // Looks at the last part of the address only, so a picture is served from whatever folder
        // the address names. A name without an answer gives a 404.
        Http::AnswerWith(
            [this](const sHttpRequest& request)
            {
                m_Asked.push_back(request.m_Url.substr(request.m_Url.rfind('/') + 1));
                const auto found = m_Server.find(m_Asked.back());
                return found == m_Server.end() ? sHttpAnswer{.m_Status = 404} : found->second;
            });
    }

    static std::string NameOfFile(Ref<CachedDownloadRequest> request)
    {
        // Without a slash, rfind gives npos, and npos + 1 is 0, so the whole text is returned. "no
        // address" is noted in full for that reason.
        return request->RemoteUri().substr(request->RemoteUri().rfind('/') + 1);
    }
    static std::string Address(const std::string& name) { return "https://host/toys/" + name; }
    // Replaces the whole answer, so headers have to be added afterwards.
    void Serve(const std::string& name, const std::string& body) { m_Server[name] = {.m_Status = 200, .m_Body = body}; }
    // The names of a list, and what was heard until all of it had ended.
    std::vector<std::string> Download(const std::vector<std::string>& uris)
    {
        m_Heard.clear();
        Provider().Download(uris, [this] { m_Heard.push_back("end"); });
        // Three frames are enough for all the answers of a test. A note that came later would be
        // cleared by the next call.
        Run(3);
        return std::exchange(m_Heard, {});
    }
    // All show the same.
    static void CleanUp(const std::vector<std::string>& shown)
    {
        // All three have to speak, since nothing is deleted until then.
        for (const eClient client : {eClient::DRAWER, eClient::HUB, eClient::HUB_BUTTON})
            Provider().QueueCachedAssetsCleanup(client, shown);
    }
    static std::vector<std::string> FilesIn(const std::string& folder)
    {
        std::vector<std::string> names;
        for (const auto& file : ListFiles(DataFolder() / folder))
            names.push_back(std::filesystem::relative(file, DataFolder() / folder));
        // Relative to the folder asked for, so files further down keep their path, as in
        // "toys/good.png".
        return names;
    }

    std::map<std::string, sHttpAnswer> m_Server;
    // m_Heard is emptied by each Download, while m_Asked grows through the whole test.
    std::vector<std::string> m_Asked, m_Heard;
};

TEST_F(DownloadTest, APictureIsFetchedOnceAndKeptWhole)
{
    // Filled up with spaces to 2047 bytes, one short of two kilobytes: the size is rounded down,
    // so 1 is reported. The spaces also show that the file is kept byte by byte.
    const std::string picture = SmallPicture() + std::string(2047 - SmallPicture().size(), ' ');
    Serve("a.png", picture);
    m_Server["a.png"].m_Headers = {{"server", "nginx"}};
    Provider().DownloadCompleted.Add(&Provider(),
                                     [](const Ref<CachedDownloadRequest>& request)
                                     {
                                         // A picture from the cache counts as nothing downloaded
                                         // and has no server to name.
                                         EXPECT_EQ(request->KBsDownloaded(), request->LoadedFromCache() ? 0u : 1u);
                                         EXPECT_EQ(request->SeverInfo(), request->LoadedFromCache() ? "NA" : "nginx");
                                     });
    EXPECT_FALSE(Provider().GetTextureForUri("a.png"));
    EXPECT_THAT(Download({Address("a.png")}), ElementsAre("end", "a.png came"));
    EXPECT_EQ(ReadFile(DataFolder() / "Creatives/toys/a.png"), picture);
    const Held<Texture> texture = Provider().GetTextureForUri("a.png");
    ASSERT_TRUE(texture);
    EXPECT_EQ(texture->Width(), 2);
    EXPECT_EQ(Provider().GetTextureForUri("a.png").Id(), texture.Id()) << "two who show it share it";
    EXPECT_FALSE(Provider().GetTextureForUri(""));

    EXPECT_THAT(Download({Address("a.png")}), ElementsAre("end", "a.png came"));
    // Two downloads but one question to the server: the second was answered from the file.
    EXPECT_THAT(m_Asked, ElementsAre("a.png"));
    EXPECT_EQ(Provider().TextureCount(), 1);
}

TEST_F(DownloadTest, WhatIsNoPictureFailsAndTheRestGoesOn)
{
    // Answered with status 200, as a login page in a public network would be, so the status alone
    // can't tell that it is no picture.
    Serve("login.png", "<html>Log in to this network</html>");
    Serve("good.png", SmallPicture());
    m_Server["cut.png"] = {.m_Failure = "the connection was lost"};
    // One bad address doesn't stop the others, and the list ends all the same. The order among
    // them isn't fixed.
    EXPECT_THAT(
        Download({Address("login.png"), Address("cut.png"), "no address", Address("absent.png"), Address("good.png")}),
        UnorderedElementsAre("login.png failed", "cut.png failed", "no address failed", "absent.png failed", "end", "good.png came"));
    EXPECT_THAT(FilesIn("Creatives"), ElementsAre("toys/good.png"));
    EXPECT_EQ(Provider().TextureCount(), 1);
    EXPECT_EQ(Provider().ActiveRequestsCount(), 0);
    EXPECT_THAT(Download({Address("good.png")}), ElementsAre("end", "good.png came"));
    // An empty list still calls back; who waits for the end would otherwise wait for ever.
    EXPECT_THAT(Download({}), ElementsAre("end"));
}

TEST_F(DownloadTest, NothingOutsideItsFolderIsWrittenOrDeleted)
{
    // Each address tries to climb out of the folder, plainly or with encoded dots, or holds an
    // encoded zero. The server answers all that end in Layout.png, so a file could be written.
    for (const char* const path : {"../Layout.png", "%2e%2e/Layout.png", "a/%2E%2E/../../Layout.png", "/etc/Layout.png", "Layout.png%00"})
        Serve("Layout.png", SmallPicture()), Download({"https://host/" + std::string(path)});
    for (const auto& file : ListFiles(DataRoot(), "Layout.png*"))
        EXPECT_THAT(file.string(), HasSubstr("/Creatives/")) << file;

    // An address that names the folder itself.
    WriteFile(DataFolder() / "Layout1.json", "{}");
    WriteFile(DataFolder() / "Creatives/toys/old.png", "");
    WriteFile(DataFolder() / "Creatives/old.png", "");
    // Without a folder in the address, the folder to tidy is Creatives itself. Its own old.png
    // goes, but nothing above it or in its subfolders.
    PemboNetworkService::Configuration()->LoadFromJsonString(R"({"BaseURI": "https://host/{0}"})");
    CleanUp({});
    EXPECT_TRUE(FileExists(DataFolder() / "Layout1.json"));
    EXPECT_TRUE(FileExists(DataFolder() / "Creatives/toys/old.png")) << "other folders are others'";
    EXPECT_FALSE(FileExists(DataFolder() / "Creatives/old.png"));
}

TEST_F(DownloadTest, FilesGoWhenAllHaveSaidWhatTheyShow)
{
    for (const char* const name : {"mine.png", "yours.png", "old.png", "more/older.png"})
        WriteFile(DataFolder() / "Creatives/toys" / name, SmallPicture());
    // Who begins early may say it more than once.
    for (int i = 0; i < 3; ++i)
        Provider().QueueCachedAssetsCleanup(eClient::DRAWER, {Address("mine.png")});
    // An empty list counts as an answer too. Two of the three have now spoken, and all four files
    // are still there.
    Provider().QueueCachedAssetsCleanup(eClient::HUB, {});
    EXPECT_EQ(FilesIn("Creatives").size(), 4u);
    Provider().QueueCachedAssetsCleanup(eClient::HUB_BUTTON, {Address("yours.png")});
    // What any of them shows is kept. Only old.png goes, because more/older.png lies in a
    // subfolder.
    EXPECT_THAT(FilesIn("Creatives/toys"), UnorderedElementsAre("mine.png", "yours.png", "more/older.png"));
}

TEST_F(DownloadTest, OnAFullDiskNothingIsKept)
{
    // Exactly the minimum is still too little. The lambda below reads this variable by reference,
    // so a later change is seen by the next call.
    std::int64_t space = PemboNetworkContentProvider::MIN_REQUIRED_SPACE;
    DeviceCalls::Set("com.NativeUtilities.Utils.Utils", "GetDeviceFreeSpace", [&](const auto&) { return Value(space); });
    Serve("a.png", SmallPicture());
    Serve("b.png", SmallPicture());
    EXPECT_THAT(Download({Address("a.png")}), ElementsAre("end", "a.png came"));
    EXPECT_FALSE(Provider().GetTextureForUri("a.png")) << "better none than a white one";
    // One byte more would be enough, but after the first refusal nothing is written in this run,
    // whatever space there is.
    ++space;
    Download({Address("b.png")});
    EXPECT_THAT(FilesIn("Creatives"), ElementsAre()) << "for the rest of this run";
}

TEST_F(DownloadTest, ADamagedPictureIsFetchedAnewInTheNextRun)
{
    // Only the first 30 bytes, so no texture can be made of it. Asking for one logs a message and
    // deletes the file, and a later run then has nothing cached to fall back on.
    Serve("a.png", SmallPicture().substr(0, 30));
    Download({Address("a.png")});
    EXPECT_FALSE(Provider().GetTextureForUri("a.png"));
    EXPECT_EQ(TakeLogged().size(), 1u);
    EXPECT_THAT(FilesIn("Creatives"), ElementsAre());
}

// The folder's name, Thomaskirche, has "mask" inside it. Icon.png must keep its colours there, so
// the name of the file has to decide, not the whole path.
TEST_F(DownloadTest, MasksAreMadeOfTheirAlpha)
{
    // Wherever the game lies.
    SetDataRoot(DataRoot() / "Thomaskirche");
    Serve("Icon.png", SmallPicture());
    Download({Address("Icon.png")});
    EXPECT_NE(Provider().GetTextureForUri("Icon.png")->Format(), eTextureFormat::ALPHA);
    Serve("Round_MASK.png", SmallPicture());
    Download({Address("Round_MASK.png")});
    EXPECT_EQ(Provider().GetTextureForUri("Round_MASK.png")->Format(), eTextureFormat::ALPHA);
}
}
