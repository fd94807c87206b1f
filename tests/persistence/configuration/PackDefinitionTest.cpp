/*
 * Checks the packs of the game: which items they hold, which of them are free, and how items are
 * moved between them. PackDefinition answers the questions, while its configuration reads the
 * document and makes the changes, so each change through the configuration must show in the
 * answers. The last tests cover smaller readers of configuration values: switched-off items,
 * addresses chosen by store or language, and titled lists. What they share is that values of the
 * wrong kind are passed over instead of stopping the game.
 */
#include "persistence/configuration/PackDefinition.h"

#include "core/singletons/CoreServices.h"
#include "localization/LocalePreferences.h"
#include "localization/LocalizationService.h"
#include "localization/LocalizedUrl.h"
#include "persistence/configuration/ActiveItemManager.h"
#include "persistence/configuration/TitledList.h"
#include "persistence/configuration/UrlMap.h"
#include "persistence/saving/SaveManager.h"
#include "tests/support/GameTest.h"

namespace game
{
using PackDefinitionTest = GameTest;

TEST_F(PackDefinitionTest, AnswersToWhichPackAnItemBelongs)
{
    // Mixes good and odd values. The 7 is left out of the items, a null still makes a pack, though
    // an empty one, and the text under "DISABLED_PACKS" doesn't spoil the rest.
    ReplaceResource("Configs/PackDefinition.json", R"({"PACKS": {"COUNTRYSIDE": ["A", "B", 7, ""], "SPOOKY_FOREST": ["B"], "EMPTY": null},
                                                       "FREE_PACKS": ["SPOOKY_FOREST", "UNKNOWN"], "DISABLED_PACKS": "none"})");
    const Ref<PackDefinition> packs = PackDefinition::Instance();
    EXPECT_EQ(packs->Packs().size(), 3u);
    EXPECT_EQ(packs->GetPack("COUNTRYSIDE")->Items, (std::vector<std::string>{"A", "B"}));
    EXPECT_EQ(packs->GetPackForItem("B")->Name, "COUNTRYSIDE") << "the first that lists it";
    EXPECT_EQ(packs->GetPacksForItem("B").size(), 2u);
    // The name of a pack counts as an item of that pack.
    EXPECT_EQ(packs->GetPackForItem("SPOOKY_FOREST")->Name, "SPOOKY_FOREST");
    EXPECT_EQ(packs->GetPackForItem("C"), nullptr);
    EXPECT_TRUE(packs->IsPackFree("SPOOKY_FOREST"));
    // Being listed as free isn't enough: there has to be such a pack.
    EXPECT_FALSE(packs->IsPackFree("UNKNOWN"));

    packs->Configuration()->LoadFromJsonString(R"({"PACKS": "all"})");
    EXPECT_EQ(TakeLogged().size(), 1u);
    EXPECT_EQ(packs->Packs().size(), 3u) << "a mistake leaves the game its packs";
    // Taken before the reload to show that a new document makes new packs and doesn't change those
    // already handed out.
    const auto old = packs->GetPack("COUNTRYSIDE");
    packs->Configuration()->LoadFromJsonString(R"({"PACKS": {"AQUA_PARK": []}})");
    EXPECT_FALSE(packs->Contains("COUNTRYSIDE"));
    EXPECT_TRUE(old->Contains("A")) << "whoever holds an old one can go on";
}

TEST_F(PackDefinitionTest, ItemsMoveFromPackToPack)
{
    const Ref<PackDefinition> packs = PackDefinition::Instance();
    const Ref<PackDefinitionConfiguration> configuration = packs->Configuration();
    // From here B goes over to AQUA_PARK, A stays because its target doesn't exist, D is added and
    // C removed. That leaves A and D in the one pack and B in the other.
    configuration->LoadFromJsonString(R"({"PACKS": {"COUNTRYSIDE": ["A", "B"], "AQUA_PARK": ["C"]}, "FREE_PACKS": ["AQUA_PARK"]})");
    configuration->MoveItemToPack("B", "COUNTRYSIDE", "AQUA_PARK");
    configuration->MoveItemToPack("A", "COUNTRYSIDE", "UNKNOWN");
    configuration->AddItem("COUNTRYSIDE", "D");
    configuration->RemoveItem("AQUA_PARK", "C");
    EXPECT_EQ(packs->GetPack("COUNTRYSIDE")->Items, (std::vector<std::string>{"A", "D"}));
    EXPECT_EQ(packs->GetPack("AQUA_PARK")->Items, (std::vector<std::string>{"B"}));
    EXPECT_EQ(packs->GetPackForItem("B")->Name, "AQUA_PARK");
    // Moving items doesn't touch the list of free packs.
    EXPECT_TRUE(packs->IsPackFree("AQUA_PARK"));
    EXPECT_FALSE(packs->ContainsItem("C"));
    // What the old pack doesn't list belongs to the new one all the same.
    configuration->MoveItemToPack("D", "AQUA_PARK", "AQUA_PARK");
    configuration->MoveItemToPack("E", "AQUA_PARK", "COUNTRYSIDE");
    // The lookup by item is kept apart from the packs' own lists. D answers to COUNTRYSIDE, which
    // lists it, and to AQUA_PARK, whose own list stays without it, as checked below.
    EXPECT_EQ(packs->GetPacksForItem("D").size(), 2u);
    EXPECT_EQ(packs->GetPackForItem("E"), nullptr) << "nobody knows it";
    EXPECT_FALSE(packs->GetPack("AQUA_PARK")->Contains("D"));
    // Both the leading "PACKS." and the index in brackets are cut off.
    EXPECT_EQ(PackDefinitionConfiguration::TrimPackNameFromSwrve("PACKS.COUNTRYSIDE[1]"), "COUNTRYSIDE");
}

TEST_F(PackDefinitionTest, TheGamesPacksAreKnownByName)
{
    // Uses the real document, not a replaced one. A pack added there needs a member of the same
    // name in PackDefinitionData, or this test fails.
    for (const auto& pack : PackDefinition::Instance()->Packs())
        EXPECT_TRUE(MemberNamed<PackDefinitionData>(pack->Name)) << pack->Name;
    EXPECT_EQ(PackDefinition::Instance()->GetPackForItem("COTTAGE_1")->Name, "COUNTRYSIDE");
}

TEST_F(PackDefinitionTest, ItemsCanBeSwitchedOff)
{
    ReplaceResource("Configs/ActiveItems.json", R"({"INACTIVE": ["WINDMILL"]})");
    EXPECT_TRUE(ActiveItemManager::Instance()->IsInactive("WINDMILL"));
    // An item that isn't listed counts as active.
    EXPECT_FALSE(ActiveItemManager::Instance()->IsInactive("COTTAGE_1"));
}

TEST_F(PackDefinitionTest, AnAddressSuitsTheStoreAndTheLanguage)
{
    const auto url = [](const Hashtable& urls) { return PlatformSpecificUrl(urls).GetUrl(); };
    EXPECT_EQ(url({{"GOOGLEPLAY", "g"}, {"IOS", "i"}, {"DEFAULT", "d"}}), "g");
    EXPECT_EQ(url({{"GOOGLEPLAY", ""}, {"DEFAULT", "d"}}), "d");
    // A number isn't turned into text, so the address stays empty instead of becoming "5".
    EXPECT_EQ(url({{"GOOGLEPLAY", 5}}), "");
    const LocalizedUrl page({{"fr", "f"}, {"DEFAULT", "d"}});
    EXPECT_EQ(page.GetUrl(), "d") << "nobody knows the language";
    SaveManager::PrewarmInstance();
    // The preferred language is set before the service is made. The same page then gives another
    // address, so the choice is made at each call and not when the page is built.
    LocalePreferences::SetPreferredLocale(Locale::Parse("fr"));
    CoreServices::Set<ILocalizationService>(std::make_shared<LocalizationService>());
    EXPECT_EQ(page.GetUrl(), "f");
    // Takes the service out again, so that French doesn't stay set after this test.
    CoreServices::Set<ILocalizationService>(nullptr);
}

TEST_F(PackDefinitionTest, AListHasATitle)
{
    const TitledList tracks(Hashtable{{"Name", "Tracks"}, {"Entries", ArrayList{"Bridge", 5}}});
    EXPECT_EQ(tracks.Name, "Tracks");
    EXPECT_EQ(tracks.Entries, (ArrayList{"Bridge", 5}));
    // Neither value is converted: the number doesn't become a name, and the single text doesn't
    // become a list of one.
    const TitledList odd(Hashtable{{"Name", 5}, {"Entries", "Bridge"}});
    EXPECT_EQ(odd.Name, "");
    EXPECT_TRUE(odd.Entries.empty());
}
}
