/*
 * Runs the publishing command in the project folder of the test and looks at what it prints, what
 * lies in the site folder, and what the game takes from a web server over that folder. Settings
 * are written below server first, then published, and only then served to the client. The output
 * is left in printed, which the next command overwrites, so it has to be read in between.
 */
#include "core/extensions/StringExtensions.h"
#include "engine/data/DataFolder.h"
#include "engine/resources/ResourceFolders.h"
#include "news/PemboNetworkService.h"
#include "news/button/PemboNetworkHubButtonConfiguration.h"
#include "news/catalogue/PemboNetworkConfiguration.h"
#include "persistence/saving/SaveManager.h"
#include "telemetry/experiments/ABTestConfiguration.h"
#include "tests/server/ServerTest.h"

#include <gmock/gmock.h>

using testing::AllOf;
using testing::HasSubstr;

namespace game
{
using PublishTest = ServerTest;

TEST_F(PublishTest, TheGameTakesItsNewsFromAPlainWebServer)
{
    // A setting, a game that the package doesn't know, and another picture for one that it knows.
    WriteFile(m_Project / "server/Configs/PemboNetwork.json", R"({
        // Seconds.
        "ResumeLaunchInterval": 77, "ProviderToken": "old" })");
    WriteFile(m_Project / "server/Games.json",
              R"({"NEW": {"Name": "New Game", "StoreKey": "a.new", "Icon": "new.png", "Picture": "new.png"}})");
    for (const char* const picture : {"new.png", "FGL_Icon_A_256x256.png"})
        WriteFile(m_Project / "server/Pictures" / picture, SmallPicture());
    Publish();
    // A setting without use is only warned of: Publish() has asked for exit code 0, and the
    // comment inside the JSON is accepted as well.
    EXPECT_THAT(ReadFile(m_Project / "printed"), HasSubstr("\"ProviderToken\", which the game reads but never uses"));
    Serve("python3 -m http.server " + m_Port + " --bind 127.0.0.1 --directory site");

    StartClient();
    StartNetwork();
    const auto catalogue = MakeAsset<PemboNetworkCreativesConfiguration>();
    catalogue->Load();
    const auto button = MakeAsset<PemboNetworkHubButtonConfiguration>();
    button->Load();
    EXPECT_TRUE(PemboNetworkCreativesConfiguration::GetAppMetadata("FGL")) << "at first, what is packaged";
    ASSERT_TRUE(WaitUntil([] { return bool(PemboNetworkCreativesConfiguration::GetAppMetadata("NEW")); })) << ServerLog();
    ASSERT_TRUE(WaitUntil([] { return PemboNetworkService::Configuration()->ResumeLaunchInterval() == 77; }));
    EXPECT_TRUE(PemboNetworkService::Configuration()->Enabled()) << "all else is as in the package";
    // The new game is added behind those of the package: eight and this one make 9.
    ASSERT_TRUE(WaitUntil([&] { return button->Apps().back() == "NEW"; }));
    EXPECT_EQ(button->Apps().size(), 9u);

    bool isOver = false;
    Provider().Download(button->TextureUris(), [&] { isOver = true; });
    ASSERT_TRUE(WaitUntil([&] { return isOver; }));
    for (const char* const game : {"NEW", "FGL"})
    {
        const Held<Texture> icon = Provider().GetTextureForUri(PemboNetworkHubButtonConfiguration::ExpandIconName(game));
        ASSERT_TRUE(icon) << game << ServerLog();
        // A width of 2 is that of the small picture, so FGL shows the served icon and not the
        // packaged one.
        EXPECT_EQ(icon->Width(), 2) << game;
    }
    EXPECT_EQ(std::filesystem::status(m_Project / "server/key.pem").permissions(), std::filesystem::perms(0600));

    // Others may be fetching what is there already.
    std::map<std::filesystem::path, std::filesystem::file_time_type> files;
    for (const auto& file : ListFiles(m_Project / "site/prod"))
        files[file] = std::filesystem::last_write_time(file);
    // Nothing has changed since the first run, so the files must keep their times. The address can
    // be left out, as the first run has written it into the settings.
    Call("server/publish site");
    for (const auto& [file, time] : files)
        EXPECT_EQ(std::filesystem::last_write_time(file), time) << file;
}

TEST_F(PublishTest, AMistakeIsToldAndNothingIsPublished)
{
    Call("server/publish site " + m_Address);
    const std::string before = ReadFile(m_Project / "site/query");
    const std::string key = ReadFile(m_Project / "server/key.pem");
    const struct
    {
        const char *m_File, *m_Text, *m_Told;
    } mistakes[] = {
        {"Configs/Configurations.json", "{\n\"MaxNumberOfSaves\": 8\n\"PaidGearSpawnTimer\": 1 }",
         "server/Configs/Configurations.json, line 3"},
        {"Configs/Configurations.json", R"({"MaxNumberOfSaves": 8)", "line 1: a } or ] is missing at the end"},
        {"Configs/Configurations.json", R"({"MaxNumberOfSaves": 8, })", "the comma before } is too many"},
        {"Configs/Configurations.json", "{\"Name\": \"F\xfcr\"}", "save it as UTF-8"},
        {"Configs/Configurations.json", "[]", "must begin with {"},
        {"Configs/Configurations.json", R"({"MaxNumberOfSave": 8})", "Did you mean \"MaxNumberOfSaves\"?"},
        {"Configs/Configuration.json", "{}", "Did you mean \"Configurations\"?"},
        {"Configs/TraysDefinition.json", "{}", "the game asks for no document of this name"},
        {"Configs/LocalizationOverrides.json", R"({"en": {"SETTINGS_TITEL_LABEL": "Parents"}})", "Did you mean \"SETTINGS_TITLE_LABEL\"?"},
        {"Configs/LocalizationOverrides.json", R"({"SETTINGS_TITLE_LABEL": "Parents"})", "is no language of the game"},
        {"Pictures/FGL_Icon_256x256.png", "picture", "Did you mean \"FGL_Icon_A_256x256.png\"?"},
        {"Configs/MoreSlots/Configurations.json", "{}", "must be called like MoreSlots-B"},
        {"Games.json", R"({"Name": "New"})", "each game needs a code before it"},
        {"Games.json", R"({"NEW": {"Name": "New"}})", "\"NEW\" needs a \"StoreKey\""},
        {"Games.json", R"({"NEW": {"Name": "New", "StoreKey": "a", "Icon": "a.png", "Picture": "a.png"}})",
         "names \"a.png\", which is not in"},
        {"key.pem", nullptr, "put your copy of it back"},
        {"key.pem", "another", "belongs to m_PublicKey"},
        {"key.pem", "text", "is no key"},
    };
    for (const auto& [file, text, told] : mistakes)
    {
        // The pointer is tested before it is compared, as a string_view must not be made from
        // nullptr. The word another asks for a real key that isn't the one published with.
        if (text && text == std::string_view("another"))
            Call("openssl genrsa -out server/key.pem 2048");
        else if (text)
            WriteFile(m_Project / "server" / file, text);
        else
            DeleteFile(m_Project / "server" / file);
        EXPECT_NE(TryCall("server/publish site"), 0) << told;
        EXPECT_THAT(ReadFile(m_Project / "printed"), AllOf(HasSubstr(told), HasSubstr("Nothing was published."))) << told;
        EXPECT_EQ(ReadFile(m_Project / "site/query"), before) << told;
        // Takes the mistake away again, so that the next row fails by its own only; remove_all
        // doesn't mind a missing path.
        for (const char* const part : {"Configs", "Pictures", "Games.json"})
            std::filesystem::remove_all(m_Project / "server" / part);
        WriteFile(m_Project / "server/key.pem", key);
    }
    Call("server/publish site");
}

TEST_F(PublishTest, ANewServerNeedsHttpsAndOneThatIsInUseGoesOn)
{
    EXPECT_NE(TryCall("server/publish site http://games.example.org/"), 0);
    EXPECT_THAT(ReadFile(m_Project / "printed"), HasSubstr("with https"));
    const auto asset = m_Project / "resources/Initialization/Settings/DataServerClient.asset";
    // Makes it an address that is in use already, for which plain http is accepted. The text to
    // replace is there only because the refused call has left the url empty, as the fixture wrote
    // it.
    WriteFile(asset, ReplaceAll(ReadFile(asset), R"("m_ProductionURL": "")", R"("m_ProductionURL": "http://games.example.org/")"));
    Call("server/publish site");
}

TEST_F(PublishTest, WhoAsksForHelpPublishesNothing)
{
    // Help ends with a code other than 0, so a script can't take it for a publishing that worked.
    EXPECT_NE(TryCall("server/publish --help"), 0);
    EXPECT_THAT(ReadFile(m_Project / "printed"), HasSubstr("    server/publish "));
}

// An experiment: the player's id chooses a group, and the web server knows the country.
TEST_F(PublishTest, TwoGroupsOfPlayersHaveTheirOwnSettingsAndKeepThem)
{
    if (!HasProgram("nginx"))
        GTEST_SKIP() << "there is no nginx";
    // The empty folder is needed: it makes a group whose players have the usual settings, beside
    // Return-B with its 77.
    std::filesystem::create_directories(m_Project / "server/Configs/Return-A");
    WriteFile(m_Project / "server/Configs/Return-B/PemboNetwork.json", R"({"ResumeLaunchInterval": 77})");
    Publish();
    // As the guide has it, but for what only a server has.
    const std::string guide = ReadFile(ResourceFolders().front().parent_path() / "server/README.md");
    // Cuts out the guide's own example, from split_clients to the fence that closes the block, so
    // the test fails if the guide no longer works.
    const std::size_t begin = guide.find("split_clients"), end = guide.find("```", begin);
    std::string site = guide.substr(begin, end - begin);
    // Replaces what this machine lacks. nginx gives half of the players Return-A by a hash and the
    // rest Return-B; the geo block sets the country to DE without a database. A piece that the
    // guide no longer has ends the test, as replacing it would do nothing.
    for (const auto& [told, here] : std::initializer_list<std::pair<std::string, std::string>>{
             {"* all;", "50% Return-A; * Return-B;"},
             {"geoip_country /usr/share/GeoIP/GeoIPv6.dat;", "geo $geoip_country_code { default DE; }"},
             {"listen 80; listen [::]:80;", "listen 127.0.0.1:" + m_Port + ";"},
             {"/srv/games", (m_Project / "site").string()}})
    {
        ASSERT_NE(site.find(told), site.npos) << told;
        site = ReplaceAll(site, told, here);
    }
    // One process in the foreground, so the number that Serve() notes is the server itself and
    // StopServer() ends it. Errors go to stderr and so into ServerLog().
    WriteFile(m_Project / "nginx.conf",
              "daemon off; master_process off; pid nginx.pid; error_log stderr;\nevents {}\nhttp {\n" + site + "}\n");
    Serve("env PATH=$PATH:/usr/sbin nginx -p " + m_Project.string() + " -c nginx.conf");

    const auto play = [this](int player, bool isNew)
    {
        StartAnew();
        // Player 3 has the folder 3 for his data, so a second visit finds what the first has left.
        // It must be set before the client starts.
        SetDataRoot(m_Project / std::to_string(player));
        BelieveServer();
        GoOnline();
        StartNetwork();
        StartClient();
        const Ref<PemboNetworkConfiguration> settings = PemboNetworkService::Configuration();
        // Who isn't new doesn't wait: his condition holds at once, and the settings have to come
        // from his folder.
        EXPECT_EQ(WaitUntil([&] { return settings->DidReceiveServerResponse() || !isNew; }), true) << ServerLog();
        EXPECT_EQ(DataServerClient::ClientCountryCode(), "DE");
        const auto& groups = ABTest::Configuration()->UserGroups();
        return std::pair(settings->ResumeLaunchInterval(), groups.empty() ? "" : groups.front().Name() + groups.front().Variant());
    };
    const std::pair<double, std::string> usual(3600, "ReturnA"), other(77, "ReturnB");
    std::vector<std::pair<double, std::string>> players;
    // Goes on until both intervals were seen, with 20 players at most. By halves, the chance that
    // 20 fall into one group is 2 in 2^20, about one in 500,000.
    for (std::set<double> seen; players.size() < 20 && seen.size() < 2; seen.insert(players.back().first))
        players.push_back(play(int(players.size()), true));
    EXPECT_EQ(std::set(players.begin(), players.end()), std::set({usual, other}));
    StopServer();
    for (std::size_t player = 0; player < players.size(); ++player)
        EXPECT_EQ(play(int(player), false), players[player]) << "also while the server is away";

    // It is over when its folders are gone.
    std::filesystem::remove_all(m_Project / "server/Configs");
    Call("server/publish site");
    EXPECT_FALSE(FileExists(m_Project / "site/Return-B/query"));
    m_World.reset();
    StartAnew();
}
}
