/*
 * Runs the project's own server scripts in a throwaway copy of the project and lets the game talk
 * to what they serve over a local port. The fixture publishes a site, turns the printed settings
 * into the client's settings, starts a server process and steps the game until an answer has
 * arrived. A test therefore publishes before it serves, and serves before it initializes the data
 * server client. The server's output is kept in the file "asked", which failure messages quote.
 */
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "engine/resources/ResourceFolders.h"
#include "news/PemboNetworkService.h"
#include "news/catalogue/PemboNetworkConfiguration.h"
#include "persistence/cloud/CloudSaving.h"
#include "persistence/cloud/PersistentData.h"
#include "persistence/dataserver/DataServerClient.h"
#include "persistence/dataserver/DataServerClientSettings.h"
#include "persistence/saving/SaveManager.h"
#include "telemetry/ABTest.h"
#include "telemetry/experiments/ABTestConfiguration.h"
#include "tests/engine/net/TestServer.h"
#include "tests/news/NetworkTest.h"

#include <csignal>

namespace game
{
// What an owner does: one command makes a folder, and a plain web server hands it out. The game that asks there has the address and the key
// that the command has printed.
class PublishTest : public NetworkTest
{
protected:
    PublishTest()
    {
        // Resources and content are linked because they are just read here. The server folder is
        // copied, since the tests overwrite files in its Configs and publishing leaves a key in
        // it.
        const std::filesystem::path project = ResourceFolders().front().parent_path();
        std::filesystem::create_directories(m_Project);
        for (const char* const part : {"resources", "content"})
            std::filesystem::create_directory_symlink(project / part, m_Project / part);
        std::filesystem::copy(project / "server", m_Project / "server", std::filesystem::copy_options::recursive);
    }
    ~PublishTest() override
    {
        // The server still runs inside the folder, so it is told to stop before the folder goes.
        // remove_all deletes the two links themselves and doesn't follow them into the project.
        StopServer();
        std::filesystem::remove_all(m_Project);
    }

    void Call(const std::string& command) const
    {
        // The assertion returns from this method alone, so after a failed command the test is
        // marked as failed but its next lines still run.
        ASSERT_EQ(std::system(("cd " + m_Project.string() + " && " + command).c_str()), 0) << command;
    }
    void Publish(const std::string& site = "site")
    {
        // The site is a path within the temporary project. Each call overwrites "printed", so the
        // game believes what the latest publishing has printed.
        Call("server/publish " + site + " " + m_Address + " > printed");
        BelieveServer();
    }
    // As the game is built for it.
    void BelieveServer()
    {
        // The printed text is pasted after a trailing comma and before the closing brace, so it
        // has to be a list of JSON members without braces of its own.
        ReplaceResource("Initialization/Settings/DataServerClient.asset",
                        R"({ "type": "DataServerClientSettings", "m_BrandName": "Pembo", "m_AppName": "Railtots", )" +
                            ReadFile(m_Project / "printed") + "}");
    }
    // The command listens on the port, in the foreground.
    void Serve(const std::string& command)
    {
        // With exec the command takes the place of the background shell, so $! is the server's own
        // process number and a later SIGTERM reaches the server rather than a shell around it.
        Call("(exec " + command + " > asked 2>&1 & echo $! > pid)");
        m_Server = std::stoi(ReadFile(m_Project / "pid"));
        // Returning before the port is open would make the game's first question fail. Up to 200
        // connections are tried, and if none succeeds the exit code 1 fails the assertion in Call.
        Call("for i in $(seq 200); do python3 -c 'import socket; socket.create_connection((\"127.0.0.1\", " + m_Port +
             "))' 2> /dev/null && exit 0; done; exit 1");
    }
    void StopServer()
    {
        // The number is set to 0 as it is taken, so a second call, such as the destructor's after
        // a test has stopped the server itself, does nothing. A kill with 0 would hit the whole
        // process group, this test included.
        if (const int server = std::exchange(m_Server, 0))
            kill(server, SIGTERM);
    }
    // The server takes real time.
    bool WaitUntil(const std::function<bool()>& isSo)
    {
        // Each round sleeps one real millisecond and runs one frame, so giving up takes at least
        // 20 seconds. The condition is asked once more at the end and has to hold then too.
        for (int i = 0; i < 20000 && !isSo(); ++i)
        {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Run(1, 0.01f);
        }
        return isSo();
    }

    // The port comes first because the folder's name and the address are made from it, and members
    // are initialized in the order of their declaration.
    const std::string m_Port = std::to_string(UnusedPort());
    const std::filesystem::path m_Project = std::filesystem::temp_directory_path() / ("project-" + m_Port);
    const std::string m_Address = "http://127.0.0.1:" + m_Port + "/";
    int m_Server = 0;
};

TEST_F(PublishTest, TheGameTakesItsNewsFromAPlainWebServer)
{
    // A setting and a game that the package doesn't know.
    WriteFile(m_Project / "server/Configs/PemboNetwork.json",
              R"({"BaseURI": "https://packaged.invalid/prod/{0}", "ResumeLaunchInterval": 77})");
    WriteFile(
        m_Project / "server/Configs/PemboNetworkCreatives.json",
        R"({"Creatives": {"NEW": {"StoreKey": "new", "EndCardText": "New", "ImageURI": [{"URI": "new.png"}], "IconURI": [{"URI": "new.png"}]}}})");
    Publish();
    // The server's root is "site", so this file answers to /prod/new.png.
    WriteFile(m_Project / "site/prod/new.png", SmallPicture());
    Serve("python3 -m http.server " + m_Port + " --bind 127.0.0.1 --directory site");

    ABTest::Initialize();
    DataServerClient::Instance()->Initialize(*DataServerClientSettings::Get(), "", DataServerClient::eDataServerCallbackMode::Additive);
    StartNetwork();
    const auto catalogue = MakeAsset<PemboNetworkCreativesConfiguration>();
    catalogue->Load();
    // "NEW" exists in the published file alone, so finding it below proves that the server's
    // answer has replaced or joined the packaged list.
    EXPECT_TRUE(PemboNetworkCreativesConfiguration::GetAppMetadata("FGL")) << "at first, what is packaged";
    ASSERT_TRUE(WaitUntil([] { return bool(PemboNetworkCreativesConfiguration::GetAppMetadata("NEW")); })) << ReadFile(m_Project / "asked");
    ASSERT_TRUE(WaitUntil([] { return PemboNetworkService::Configuration()->ResumeLaunchInterval() == 77; }));
    EXPECT_EQ(URIExtensions::BuildAssetURI("new.png"), m_Address + "prod/new.png");

    bool isOver = false;
    // The download takes the full address, while the texture is then found by the short name from
    // the catalogue.
    Provider().Download({URIExtensions::BuildAssetURI("new.png")}, [&] { isOver = true; });
    ASSERT_TRUE(WaitUntil([&] { return isOver; }));
    EXPECT_TRUE(Provider().GetTextureForUri("new.png"));
    // 0600 lets the owner read and write the key, and nobody else.
    EXPECT_EQ(std::filesystem::status(m_Project / "server/key.pem").permissions(), std::filesystem::perms(0600));
}

TEST_F(PublishTest, WhatWasWonComesBackOnANewDevice)
{
    Serve("server/accounts players " + m_Port);
    // Stands for a launch of the app with cloud saving on. It is called once for each device, so
    // it sets up all that StartAnew clears.
    const auto begin = [this]
    {
        ReplaceResource("Configs/CloudSaving.json",
                        R"({"Enabled": true, "DistributeNewIDs": true, "BatchTime": 1, "Url": ")" + m_Address + "live/login\"}");
        SaveManager::Instance()->Save(CloudSaving::CLOUD_SAVING_ACTIVE_SAVE_KEY, true);
        Load<ModuleInitializer>("Initialization/Modules/CloudSaving")->Initialize();
        DataServerClient::Instance()->Initialize(*DataServerClientSettings::Get(), "", DataServerClient::eDataServerCallbackMode::Additive);
    };
    const auto hasAccount = [this](std::string_view won)
    {
        // The accounts are looked up as text in the server's own files, so a hit means that the
        // value has arrived there and not just left the game.
        for (const auto& file : ListFiles(m_Project / "players", "player-*.json"))
            if (ReadFile(file).find(won) != std::string::npos)
                return true;
        return false;
    };
    begin();
    ASSERT_TRUE(WaitUntil([] { return !PersistentData::PublicId().empty(); })) << ReadFile(m_Project / "asked");
    SaveManager::Instance()->Save("Cogwort_B", 1);
    ASSERT_TRUE(WaitUntil([&] { return hasAccount("Cogwort_B"); })) << ReadFile(m_Project / "asked");

    // The device's backup has brought who he is, and nothing else.
    const std::string privateId = PersistentData::PrivateId(), publicId = PersistentData::PublicId();
    // Both ids are read before this, as the fresh start forgets them along with the saves. The 0
    // below proves that the prize can come back from the server alone.
    StartAnew();
    GoOnline();
    EXPECT_EQ(SaveManager::Instance()->Load("Cogwort_B", 0), 0);
    // The ids have to be there before the launch, or the service would take this device for a new
    // player.
    SaveManager::Instance()->Save(PersistentData::PRIVATE_SAVE_KEY, privateId);
    SaveManager::Instance()->Save(PersistentData::PUBLIC_SAVE_KEY, publicId);
    begin();
    EXPECT_TRUE(WaitUntil([] { return SaveManager::Instance()->Load("Cogwort_B", 0) == 1; })) << ReadFile(m_Project / "asked");
}

// An experiment: nginx has a folder for each group, and the player's id chooses one.
TEST_F(PublishTest, TwoGroupsOfPlayersHaveTheirOwnSettingsAndKeepThem)
{
    if (std::system("PATH=$PATH:/usr/sbin command -v nginx > /dev/null") != 0)
        GTEST_SKIP() << "there is no nginx";
    Publish("sites/a");
    // Group a is already published with the packaged settings, so these two files change group b
    // alone.
    WriteFile(m_Project / "server/Configs/PemboNetwork.json", R"({"ResumeLaunchInterval": 77})");
    WriteFile(m_Project / "server/Configs/ABTest.json",
              R"({"UserGroups": [{"Name": "Return", "Variant": "B", "Configs": ["PemboNetwork"]}]})");
    Publish("sites/b");
    // Without a daemon or a master process nginx stays the one process whose number Serve has
    // noted. split_clients hashes the uuid of the request, so the same player gets the same folder
    // each time.
    WriteFile(m_Project / "nginx.conf", "daemon off; master_process off; pid nginx.pid; error_log stderr;\n"
                                        "events {}\n"
                                        "http {\n"
                                        "  access_log off;\n"
                                        "  split_clients \"$arg_uuid\" $group { 50% a; * b; }\n"
                                        "  server { listen 127.0.0.1:" +
                                            m_Port + "; root " + m_Project.string() + "/sites/$group; }\n}\n");
    Serve("env PATH=$PATH:/usr/sbin nginx -p " + m_Project.string() + " -c nginx.conf");

    // One launch by one player. The data folder is named after the player's number, so a second
    // launch with that number finds the id and the settings of the first. A player who isn't new
    // doesn't wait for the server.
    const auto play = [this](int player, bool isNew)
    {
        StartAnew();
        SetDataRoot(m_Project / std::to_string(player));
        BelieveServer();
        GoOnline();
        StartNetwork();
        ABTest::Initialize();
        DataServerClient::Instance()->Initialize(*DataServerClientSettings::Get(), "", DataServerClient::eDataServerCallbackMode::Additive);
        const Ref<PemboNetworkConfiguration> settings = PemboNetworkService::Configuration();
        EXPECT_EQ(WaitUntil([&] { return settings->DidReceiveServerResponse() || !isNew; }), true) << ReadFile(m_Project / "asked");
        const auto& groups = ABTest::Configuration()->UserGroups();
        return std::pair(settings->ResumeLaunchInterval(), groups.empty() ? "" : groups.front().Name() + groups.front().Variant());
    };
    const std::pair<double, std::string> usual(3600, ""), other(77, "ReturnB");
    std::vector<std::pair<double, std::string>> players;
    // Players join until both intervals were seen, 20 at most. If the ids fall evenly, all 20 land
    // in one group about once in 524,288 runs.
    for (std::set<double> seen; players.size() < 20 && seen.size() < 2; seen.insert(players.back().first))
        players.push_back(play(int(players.size()), true));
    // Comparing whole pairs also rules out a mixture, such as 77 without the group "ReturnB".
    EXPECT_EQ(std::set(players.begin(), players.end()), std::set({usual, other}));
    StopServer();
    for (std::size_t player = 0; player < players.size(); ++player)
        EXPECT_EQ(play(int(player), false), players[player]) << "also while the server is away";
    // The last player's data lies in the project folder, which the destructor deletes, so that
    // world ends first.
    m_World.reset();
    StartAnew();
}
}
