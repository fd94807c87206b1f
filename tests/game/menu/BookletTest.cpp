/*
 * Instantiates booklet prefabs, drives them frame by frame and compares counters, pages, positions
 * and enabled flags with what is expected. The fixture makes a booklet and reads its state from
 * the objects below it, so the paths of these children are part of what is tested. Opening and
 * closing take time, which is why the frame counts between the steps matter: a check made sooner
 * could meet a booklet that is still on its way. The last test goes through a pack, which decides
 * which of its booklets can be opened.
 */
#include "game/menu/booklets/Booklet.h"

#include "core/extensions/EnumExtensions.h"
#include "core/singletons/CoreServices.h"
#include "engine/physics/Collider.h"
#include "engine/render/Screen.h"
#include "engine/text/TextMesh.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "game/catalogue/tables/Blueprints.h"
#include "game/menu/booklets/BookletsPack.h"
#include "localization/LocalizationService.h"
#include "persistence/saving/SaveManager.h"
#include "tests/support/GameTest.h"
#include "tests/support/RecordedTelemetry.h"

namespace game
{
using Global::Blueprints;

class BookletTest : public GameTest
{
protected:
    Ref<Booklet> MakeBooklet(const std::string& pack, int level)
    {
        const Ref<Booklet> booklet = Instantiate(Load<Booklet>("Prefabs/Booklet/Booklets/BaseBooklet"));
        booklet->InitBooklet(pack, level);
        return booklet;
    }
    static std::string LevelOf(const Ref<Booklet>& booklet)
    {
        return booklet->Owner()->Child("FrontHinge/Front/Face/Counter")->Get<TextMesh>()->Text();
    }
    // Looks anywhere below the booklet. The reference is empty as long as no layout has been built
    // there, and again once the booklet has closed.
    static Ref<BuilderMode> LayoutOn(const Ref<Booklet>& booklet) { return booklet->Owner()->GetBelow<BuilderMode>(); }
    // On both sides exactly one of the two pages may be active, so a page that stays on beside the
    // other one fails as well.
    static void ExpectPages(const Ref<Booklet>& booklet, bool areForTablet)
    {
        for (const char* const side : {"FrontHinge/Front/", "BackHinge/Back/"})
        {
            EXPECT_EQ(booklet->Owner()->Child(side + std::string("TabletPage"))->IsActive(), areForTablet) << side;
            EXPECT_EQ(booklet->Owner()->Child(side + std::string("PhonePage"))->IsActive(), !areForTablet) << side;
        }
    }
};

TEST_F(BookletTest, SaysWhichOfItsPackItIs)
{
    CoreServices::Set<ILocalizationService>(std::make_shared<LocalizationService>());
    EXPECT_EQ(LevelOf(MakeBooklet("COUNTRYSIDE", 1)), "1/3");
    EXPECT_EQ(LevelOf(MakeBooklet("COASTER_CITY", 5)), "5/5");
    // The service is set globally, so it has to be taken out again or it would outlast this test.
    CoreServices::Set<ILocalizationService>(nullptr);
}

// Its sign is as large as nothing at first, and again on the way back from its layout.
TEST_F(BookletTest, ItsNameFitsOntoItsSignInEachLanguage)
{
    const auto languages = std::make_shared<LocalizationService>();
    CoreServices::Set<ILocalizationService>(languages);
    for (const char* const language : {"en", "de", "es", "fr", "hi", "ja", "pt-BR", "ru", "zh-Hans"})
    {
        languages->SetLocale(*Locale::Parse(language));
        // Nine languages, eight packs and three levels make 216 booklets, and each is destroyed
        // before the next one is made.
        for (const char* const pack : {"COUNTRYSIDE", "WINTER_WONDERLAND", "SPOOKY_FOREST", "AQUA_PARK", "JURASSIC_COVE", "CITY_BLOCK",
                                       "MAGICAL_KINGDOM", "COASTER_CITY"})
            for (int level = 1; level <= 3; ++level)
            {
                const Ref<Booklet> booklet = MakeBooklet(pack, level);
                const Ref<SceneObject> title = booklet->Owner()->Child("BackHinge/Back/SignPivot/Sign/TitleInside");
                title->SetActive(true);
                Run(2);
                const Ref<TextMesh> text = title->Get<TextMesh>();
                EXPECT_FALSE(text->Text().empty());
                // One percent of slack keeps rounding in the text's bounds from failing a name
                // that just fits.
                EXPECT_LE(text->LocalBounds().Size().x, title->Get<BoxCollider>()->Size().x * 1.01f) << language << ": " << text->Text();
                DestroyNow(booklet->Owner());
            }
    }
    CoreServices::Set<ILocalizationService>(nullptr);
}

TEST_F(BookletTest, ALayoutGrowsOutOfItsPagesAndSinksIntoThem)
{
    const Ref<Booklet> booklet = MakeBooklet("COUNTRYSIDE", 1);
    // The second call comes in the same frame and must not change where the booklet ends up. The
    // same holds for the two calls of Close.
    booklet->Open(false);
    booklet->Open(false);
    Run(25);
    EXPECT_EQ(booklet->Owner()->LocalPosition(), (Vector3{1.23f, 0, -3.15f}));
    EXPECT_TRUE(LayoutOn(booklet));
    Run(30);
    booklet->Close();
    booklet->Close();
    Run(30);
    EXPECT_FALSE(booklet->IsOpen());
    EXPECT_FALSE(LayoutOn(booklet));
    EXPECT_EQ(booklet->Owner()->LocalPosition(), Vector3());
}

TEST_F(BookletTest, ItsPagesAreAsLargeAsTheLayout)
{
    for (const float shape : {4 / 3.0f, 16 / 9.0f})
    {
        Screen::SetShape(shape);
        const Ref<Booklet> booklet = MakeBooklet("COUNTRYSIDE", 1);
        booklet->Open(false);
        Run(25);
        // 4/3 is about 1.33 and asks for the tablet pages, 16/9 is about 1.78 and asks for the
        // phone pages; 1.5 lies between them.
        ExpectPages(booklet, shape < 1.5f);
        DestroyNow(booklet->Owner());
    }
}

// Nothing was built there, so no file tells its size.
TEST_F(BookletTest, SoAreTheyWhenItComesBackToAWindowOfAnotherShape)
{
    Screen::SetShape(4 / 3.0f);
    const Ref<Booklet> before = MakeBooklet("COUNTRYSIDE", 1);
    before->Open(false);
    Run(25);
    // Taken out from under the booklet, the layout survives when its owner is destroyed. With its
    // id selected, the second booklet can take it up again at once, without a frame in between.
    LayoutOn(before)->Owner()->AttachKeepingLocal({});
    ToolProvider::SetSelectedBuilderModeId(before->BlueprintId());
    DestroyNow(before->Owner());

    Screen::SetShape(16 / 9.0f);
    const Ref<Booklet> booklet = MakeBooklet("COUNTRYSIDE", 1);
    booklet->Open(true);
    ASSERT_TRUE(LayoutOn(booklet));
    // The window is wide by now, but the layout was made at 4:3, and the pages have to follow the
    // layout.
    ExpectPages(booklet, true);
}

TEST_F(BookletTest, OneThatIsClosedWhileItOpensClosesAgain)
{
    const Ref<Booklet> booklet = MakeBooklet("AQUA_PARK", 3);
    booklet->Open(false);
    // Opening is given 25 frames elsewhere, so after 8 the booklet is still on its way.
    Run(8);
    booklet->Close();
    Run(40);
    EXPECT_EQ(booklet->Owner()->LocalPosition(), Vector3());
    EXPECT_FALSE(LayoutOn(booklet));
}

TEST_F(BookletTest, APackShowsThoseThatCanBeOpenedAndOneIsOpenAtATime)
{
    // The second one has all that it needs.
    for (const char* const need : Blueprints::BlueprintsRequirements("WINTER_WONDERLAND_Blueprint2"))
        GenericFunctions::SaveUnlockedItem(EnumToAssetName(need));
    WinnableObjectManager::Instance()->LoadWinnableItems();
    const Ref<BookletsPack> pack = Instantiate(Load<BookletsPack>("Prefabs/Booklet/BookletsPacks/BaseBookletsPack"));
    pack->InitBookletsPack("WINTER_WONDERLAND");
    // Gives one digit for each booklet in the order of the pack, so "110" means that the third one
    // cannot be opened.
    const auto enabled = [&]
    {
        std::string text;
        for (const Ref<Booklet>& booklet : pack->Booklets())
            text += booklet->GetEnable() ? '1' : '0';
        return text;
    };
    const auto telemetry = TelemetryServiceManager::CreateService<RecordedTelemetry>();
    int done = 0;
    pack->m_OnPayoffDone = [&] { ++done; };
    // First without the new one.
    pack->OnSelected(true, false, true);
    EXPECT_TRUE(Blueprints::IsAquired("WINTER_WONDERLAND_Blueprint2"));
    EXPECT_EQ(telemetry->Names(), std::vector<std::string>{"CreateNewSlot"});
    // The payoff is still running after 15 frames and has reported its end exactly once after 55.
    Run(15);
    EXPECT_EQ(done, 0);
    Run(40);
    EXPECT_EQ(done, 1);
    EXPECT_EQ(enabled(), "110");

    pack->OpenBooklet(1, false);
    // While one booklet is open, none of them accepts another opening, not even the open one
    // itself.
    EXPECT_EQ(enabled(), "000");
    EXPECT_EQ(pack->SelectedBooklet(), pack->Booklets()[1]);
    Run(60);
    pack->CloseBooklets();
    Run(40);
    EXPECT_EQ(enabled(), "110");
}
}
