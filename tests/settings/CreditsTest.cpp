/*
 * Checks the credits against what the project uses, and the roll that shows them. The libraries
 * are read from the build script, the fonts and other packages from the preparing script, and the
 * credits must name them. Further tests cover how the XML becomes entries, how the roll adds and
 * drops its lines, how a finger holds and pulls it, and whether the papers for parents have
 * equally many lines in the languages.
 */
#include "settings/credits/Credits.h"

#include "core/json/PemboJson.h"
#include "engine/data/Files.h"
#include "engine/input/Input.h"
#include "engine/resources/ResourceFolders.h"
#include "settings/texts/CreditsConfiguration.h"
#include "tests/support/GameTest.h"
#include "ui/flow/FlowManager.h"

#include <regex>

namespace game
{
class CreditsTest : public GameTest
{
protected:
    // Dots, plus signs and hyphens belong to a word, so webkit2gtk-4.1 stays one.
    static std::set<std::string> Words(const std::string& text)
    {
        const std::regex word(R"([\w.+-]+)");
        return {std::sregex_token_iterator(text.begin(), text.end(), word), {}};
    }
    const std::filesystem::path m_Root = ResourceFolders().front().parent_path();
};

TEST_F(CreditsTest, NameEverythingThatIsLinkedOrInstalled)
{
    // From the package, as the scripts call it, to the name that the credits must contain. Several
    // packages may share one, as libavcodec and libswscale share FFmpeg.
    const std::map<std::string, std::string> names{{"apriltag", "AprilTag"},
                                                   {"bullet", "Bullet"},
                                                   {"epoxy", "epoxy"},
                                                   {"fonts-noto-cjk", "Noto Sans CJK"},
                                                   {"fonts-noto-core", "Noto Sans"},
                                                   {"fonts-sil-andika", "Andika"},
                                                   {"freetype2", "FreeType"},
                                                   {"harfbuzz", "HarfBuzz"},
                                                   {"icu-i18n", "ICU"},
                                                   {"icu-uc", "ICU"},
                                                   {"libavcodec", "FFmpeg"},
                                                   {"libavformat", "FFmpeg"},
                                                   {"libavutil", "FFmpeg"},
                                                   {"libcurl", "curl"},
                                                   {"libpng", "libpng"},
                                                   {"libstb-dev", "stb"},
                                                   {"libswresample", "FFmpeg"},
                                                   {"libswscale", "FFmpeg"},
                                                   {"libturbojpeg", "libjpeg-turbo"},
                                                   {"libzip", "libzip"},
                                                   {"nlohmann-json3-dev", "JSON for Modern C++"},
                                                   {"openssl", "OpenSSL"},
                                                   {"pugixml", "pugixml"},
                                                   {"sdl2", "SDL"},
                                                   {"sndfile", "libsndfile"},
                                                   {"tinygltf", "tinygltf"},
                                                   {"webkit2gtk-4.1", "WebKitGTK"}};
    const Held<CreditsConfiguration> credits = MakeAsset<CreditsConfiguration>();
    credits->Load();

    std::set<std::string> used;
    const std::string build = ReadText(m_Root / "src/CMakeLists.txt");
    // Takes what stands between the target and the closing bracket: pkg_check_modules(X REQUIRED
    // IMPORTED_TARGET sdl2 libpng) gives sdl2 and libpng. The match must begin a line, so a call
    // behind a comment sign doesn't count.
    const std::regex line(R"((?:^|\n)\s*(?:subsystem\(\S+|pkg_check_modules\(\w+(?: REQUIRED)? IMPORTED_TARGET) ([^)]+)\))");
    for (std::sregex_iterator one(build.begin(), build.end(), line), end; one != end; ++one)
        used.merge(Words(one->str(1)));
    // The script has other words too, so only fonts and packages known above are taken. A new font
    // is thus noticed by itself, another package only once it stands in names.
    for (const std::string& package : Words(ReadText(m_Root / "cmake/prepare.sh")))
        if (package.starts_with("fonts-") || names.contains(package))
            used.insert(package);
    // Known samples have to be among them, or a pattern that finds nothing would let the loop
    // below pass without a check.
    EXPECT_TRUE(used.contains("webkit2gtk-4.1") && used.contains("libavformat") && used.contains("libstb-dev"));
    for (const std::string& library : used)
    {
        // Stops here, since names.at() would throw for an unknown package.
        ASSERT_TRUE(names.contains(library)) << library << " is new: Configs/Credits.json has to name it, and this test its name there";
        EXPECT_NE(credits->Content().find(names.at(library)), std::string::npos) << library;
    }
}

TEST_F(CreditsTest, ALineIsATitleANameOrAPicture)
{
    // The five texts come in their order and the other element gives nothing. A text without a
    // type is a NAME, and the image x, which is no number, gets -1.
    const auto entries = Credits::ReadCredits(R"(<credits><section><text type="image">2</text><text type="heading">By</text><other/>
        <text>You</text></section><section><text type="copyright">All</text><text type="image">x</text></section></credits>)");
    ASSERT_EQ(entries.size(), 5u);
    EXPECT_EQ(entries[0].m_ImageIndex, 2);
    EXPECT_EQ(entries[1].m_TextType, Credits::TextType::HEADING);
    EXPECT_EQ(entries[2].m_TextType, Credits::TextType::NAME);
    EXPECT_EQ(entries[2].m_Text, "You");
    EXPECT_EQ(entries[3].m_TextType, Credits::TextType::COPYRIGHT);
    EXPECT_EQ(entries[4].m_ImageIndex, -1);
    EXPECT_EQ(Credits::ReadCredits("<credits><text>Alone</text></credits>").size(), 1u) << "without sections";
}

TEST_F(CreditsTest, TheRollGoesByOnceWithAFewLinesAtATime)
{
    const Ref<Credits> roll = LoadScene("Credits")->Roots().front()->GetBelow<Credits>();
    const std::size_t lines = Credits::ReadCredits(ReadText(m_Root / "resources/XML/Credits/EN/Credits.xml")).size();
    int ends = 0;
    roll->StartCredits([&] { ++ends; });
    std::size_t most = 0;
    // Holds the lines by Ref, so one that has left the roll lives on and a later one can't take
    // its address and be counted as the same.
    std::set<Ref<SceneObject>> seen;
    for (int i = 0; i < 1200 && ends == 0; ++i)
    {
        Run(1);
        most = std::max(most, roll->Owner()->ChildCount());
        for (std::size_t child = 0; child < roll->Owner()->ChildCount(); ++child)
            seen.insert(roll->Owner()->Child(child));
    }
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(most, 24u);
    EXPECT_EQ(seen.size(), lines);
    EXPECT_EQ(roll->Owner()->ChildCount(), 0u);
    // Goes on after the end, to see that the callback isn't called a second time.
    Run(100);
    EXPECT_EQ(ends, 1);
}

TEST_F(CreditsTest, AFingerHoldsTheRollAndPullsIt)
{
    FlowManager::Instance()->Launch("XML/Flow", "CREDITS");
    Settle();
    const Ref<Credits> roll = FlowManager::Instance()->CurrentView()->Owner()->GetBelow<Credits>();
    // Grows as the roll moves on.
    const auto top = [&] { return roll->Owner()->Child(0)->Position().y; };
    EXPECT_TRUE(RunUntil([&] { return top() > 100; }));
    Input::PressFinger(0, {640, 360});
    Run(1);
    const float held = top();
    Run(20);
    EXPECT_EQ(top(), held);
    // Ten moves with a step after each, from y 360 to 180; the line must follow by more than 100.
    for (float way = 0; way < 200; way += 20)
        Input::MoveFinger(0, {640, 360 - way}), Run(1);
    EXPECT_LT(top(), held - 100);
    Input::LiftFinger(0);
    const float left = top();
    EXPECT_TRUE(RunUntil([&] { return top() > left; })) << "it rolls on";
}

// What parents may read says the same everywhere.
TEST_F(CreditsTest, PapersAreAsLongInEveryLanguage)
{
    for (const char* const name : {"PrivacyPolicy", "UserAgreement", "HelpAndFaq"})
    {
        const JsonValue paper = PemboJson::jsonDecode(ReadText(m_Root / "resources/Configs" / (std::string(name) + ".json")));
        std::set<std::size_t> lengths;
        int languages = 0;
        for (const auto& [language, texts] : *paper.As<Hashtable>())
        {
            const std::vector<std::string> lines = texts.As<Hashtable>()->GetTexts("Content");
            lengths.insert(lines.size());
            // Equal lengths alone would also hold for empty papers, so nine languages need more
            // than 4 lines.
            languages += lines.size() > 4;
        }
        EXPECT_EQ(languages, 9) << name;
        // A set keeps a length once: with 12 lines in eight languages and 11 in one it would hold
        // two.
        EXPECT_EQ(lengths.size(), 1u) << name;
    }
}
}
