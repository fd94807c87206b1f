/*
 * Runs the localization service on small made-up tables and follows a language from the device or
 * the player's preference to the text, font and price that come out. The constructor replaces the
 * configuration and the tables, and tests that need others replace them before they call Start.
 * Start sets the device's language and registers a new service, so a second call plays a new
 * launch of the app in which the saved preference still counts. What goes wrong on purpose is
 * counted through the log.
 */
#include "localization/LocalizationService.h"

#include "core/singletons/CoreServices.h"
#include "engine/data/Locale.h"
#include "engine/device/DeviceCalls.h"
#include "localization/LocalePreferences.h"
#include "localization/LocaleUpdateInitializer.h"
#include "persistence/cloud/ICloudSaving.h"
#include "persistence/saving/SaveManager.h"
#include "tests/support/GameTest.h"
#include "ui/toolkit/PUIText.h"

namespace game
{
// A game that speaks three languages.
class LocalizationServiceTest : public GameTest
{
protected:
    LocalizationServiceTest()
    {
        // French leads on to English, so a key that the French table lacks is found there.
        Configure(R"({ "SupportedLocales": ["en", "fr", "ja"], "CustomFallbacks": { "fr": "en" } })");
        Table("en/Menu", R"({ "PLAY": "Play", "STOP": "Stop", "SPACE": "a␠b" })");
        Table("fr/Menu", R"({ "PLAY": "Jouer", "EMPTY": null })");
        // The ␠ marks a place where a line may end. Japanese texts get a zero-width space for it,
        // while the other tests see it unchanged in the English text.
        Table("ja/Menu", R"({ "PLAY": "あそぶ", "SPACE": "か␠き" })");
        SaveManager::PrewarmInstance();
    }

    void Configure(const char* json) { ReplaceResource("Configs/Localization.json", json); }
    void Table(const std::string& path, const char* json) { ReplaceResource("Configs/Localization/" + path + ".json", json); }
    std::shared_ptr<ILocalizationService> Start(const char* device, const std::vector<LocalizedFont>& fonts = {})
    {
        // The device's language has to be set first, so that the new service finds it from its
        // construction on.
        SetSystemLocale(device);
        auto service = std::make_shared<LocalizationService>(fonts);
        CoreServices::Set<ILocalizationService>(service);
        return service;
    }
    static std::string IdOf(const std::optional<Locale>& locale) { return locale ? locale->ID() : "none"; }
    static std::string IdsOf(const std::vector<Locale>& locales)
    {
        // The ids are joined by single spaces in the order of the list, so a whole chain can be
        // compared as one text.
        std::string ids;
        for (const Locale& locale : locales)
            ids += (ids.empty() ? "" : " ") + locale.ID();
        return ids;
    }
};

TEST_F(LocalizationServiceTest, TheDeviceDecidesOnceAndThePlayerAlways)
{
    // French of Canada is not among the three, so the region is dropped. The result is saved as
    // the preference, which is why the device's ja has no effect on the next start.
    EXPECT_EQ(IdOf(Start("fr-CA")->GetLocale()), "fr");
    EXPECT_EQ(IdOf(LocalePreferences::PreferredLocale()), "fr");
    // The child goes on in the language that it knows.
    EXPECT_EQ(IdOf(Start("ja")->GetLocale()), "fr");

    // An empty preference gives the choice back to the device, and ja-JP then leads to ja.
    Start("ja")->SetPreferredLocale({});
    EXPECT_EQ(IdOf(Start("ja-JP")->GetLocale()), "ja");
}

TEST_F(LocalizationServiceTest, ALanguageThatTheGameDoesNotSpeakLeadsToTheDefault)
{
    // Neither the preference nor the device names a language of the game. The default is used but
    // not saved over the preference.
    LocalePreferences::SetPreferredLocale(Locale::Parse("sv"));
    const auto service = Start("de");
    EXPECT_EQ(IdOf(service->GetLocale()), "en");
    // It may speak it one day.
    EXPECT_EQ(IdOf(LocalePreferences::PreferredLocale()), "sv");

    // A language that is set by hand is reported when the game lacks it. That holds for fr-CA as
    // well, although plain French is close enough to be used.
    service->SetLocale(*Locale::Parse("de"));
    EXPECT_EQ(IdOf(service->GetLocale()), "en");
    EXPECT_EQ(TakeLogged().size(), 1u);
    service->SetLocale(*Locale::Parse("fr-CA"));
    EXPECT_EQ(IdOf(service->GetLocale()), "fr");
    EXPECT_EQ(TakeLogged().size(), 1u);
}

TEST_F(LocalizationServiceTest, ADeviceThatCannotSayItsLanguageLeadsToTheDefault)
{
    // The device call throws. The service has to catch this, log it once and start all the same.
    DeviceCalls::Set("com.Pembo.Localization.Localization", "getLocaleID",
                     [](const DeviceArguments&) -> Value { throw std::runtime_error("no such class"); });
    EXPECT_EQ(IdOf(Start("fr")->GetLocale()), "en");
    EXPECT_EQ(TakeLogged().size(), 1u);
}

TEST_F(LocalizationServiceTest, WithoutAnyLanguageCallersShowTheirDefaults)
{
    // This takes the place of the constructor's configuration, so none of the three languages is
    // supported any more. The service then has no locale and hands back the text that the caller
    // brought.
    Configure(R"({ "DefaultLocale": "" })");
    const auto service = Start("en");
    EXPECT_EQ(IdOf(service->GetLocale()), "none");
    EXPECT_EQ(service->GetText("PLAY", "Go"), "Go");
}

TEST_F(LocalizationServiceTest, ATextComesFromTheClosestLanguageThatHasIt)
{
    ReplaceResource(
        "XML/LocalizedStrings/FR/Old.xml",
        "<Strings><Group><LocalizedString><Key>PLAY</Key><Value>Vieux</Value></LocalizedString></Group>"
        "<LocalizedString><Key>TWO</Key><Value>un\\ndeux</Value></LocalizedString>"
        "<LocalizedString><Key></Key><Value>x</Value></LocalizedString><LocalizedString><Key>STOP</Key></LocalizedString></Strings>");
    // PAUSE stands in two French files, and the one in strings must win over the one in tables.
    Table("fr/strings", R"({ "PAUSE": "Pause" })");
    Table("fr/tables", R"({ "PAUSE": "Attends" })");
    // The overrides add HELLO to French and change PLAY in English only, so French still says
    // Jouer.
    ReplaceResource("Configs/LocalizationOverrides.json", R"({ ":hash": "1", "fr": { "HELLO": "Salut" }, "en": { "PLAY": "Go" } })");
    const auto service = Start("fr");
    // PLAY shows that the newer table wins over the old XML, where TWO is found alone with its
    // written \n turned into a line break. STOP and SPACE come from English. EMPTY is null in
    // French, which counts as missing, and no other language has it.
    constexpr std::pair<const char*, const char*> TEXTS[]{
        {"PLAY", "Jouer"},  {"STOP", "Stop"},  {"TWO", "un\ndeux"}, {"PAUSE", "Pause"},
        {"HELLO", "Salut"}, {"EMPTY", "none"}, {"", "none"},        {"SPACE", "a␠b"},
    };
    for (const auto& [key, text] : TEXTS)
        EXPECT_EQ(service->GetText(key, "none"), text) << key;
    // So that a test of the screen that shows it finds the gap.
    EXPECT_EQ(TakeLogged().size(), 2u);
    // The language asked for need not be the one in use. British English has no table, so this
    // goes to en, where the override has replaced Play.
    EXPECT_EQ(service->GetText("PLAY", *Locale::Parse("en-GB"), ""), "Go");
    // Where a line may break.
    EXPECT_EQ(service->GetText("SPACE", *Locale::Parse("ja"), ""), "か\u200Bき");
}

TEST_F(LocalizationServiceTest, ABrokenTableIsReportedAndTheOthersCount)
{
    // The document breaks off after its first key. STOP comes from the Menu table of the same
    // language, which must still be read.
    Table("en/Broken", "{ \"PLAY\": ");
    EXPECT_EQ(Start("en")->GetText("STOP", ""), "Stop");
    EXPECT_GE(TakeLogged().size(), 1u);
}

TEST_F(LocalizationServiceTest, FallbacksFollowTheDocumentAndThenSayLess)
{
    Configure(
        R"({ "SupportedLocales": ["en"], "LocaleFallbacks": { "fr-CA": "fr-FR", "ca": "es", "es": "ca", "pt-BR": "pt", "it-IT": "??" },
                   "CustomFallbacks": { "fr": "en", "en": "en", "ja": "ko", "ko": "zh" } })");
    const auto service = Start("en");
    // A tag first loses its region, then its script, then both. The fallbacks of the document go
    // before that: fr-CA leads to fr-FR, then to plain fr, and that one to en. They are followed
    // from link to link, as from ja over ko to zh. A locale enters a chain once, which ends the
    // circle of ca and es and the one of en with itself. The unreadable fallback of it-IT is
    // passed over.
    constexpr std::pair<const char*, const char*> CHAINS[]{
        {"zh-Hant-TW", "zh-Hant-TW zh-Hant zh-TW zh"},
        {"es-419", "es-419 es"},
        {"en", "en"},
        {"fr-CA", "fr-CA fr-FR fr en"},
        {"ca", "ca es"},
        {"pt-BR", "pt-BR pt"},
        {"ja", "ja ko zh"},
        {"it-IT", "it-IT it"},
    };
    for (const auto& [tag, chain] : CHAINS)
        EXPECT_EQ(IdsOf(service->GetFallbacks(*Locale::Parse(tag))), chain);
}

TEST_F(LocalizationServiceTest, MoneyIsWrittenAsTheLanguageWritesIt)
{
    const auto service = Start("iw-IL");
    // The older code iw for Hebrew is read as he. The system's locale keeps its region and need
    // not be one that the game supports.
    EXPECT_EQ(IdOf(service->SystemLocale()), "he-IL");
    EXPECT_EQ(service->FormatCurrency(*Locale::Parse("en-US"), 4.99), "$4.99");
    // Built with null as its second argument, the service still works but has no price to write
    // and no system locale to tell.
    const LocalizationService offline({}, nullptr);
    EXPECT_EQ(offline.FormatCurrency(*Locale::Parse("en-US"), 4.99), "");
    EXPECT_EQ(IdOf(offline.SystemLocale()), "none");
}

// Keeps what the player's account is told.
class Account : public ICloudSaving
{
public:
    // Whole numbers are the only values kept, because the older version's language is saved as
    // one. The other overloads must exist but do nothing.
    void Save(const std::string& key, int value, bool) override { m_Numbers[key] = value; }
    void Save(const std::string&, float, bool) override {}
    void Save(const std::string&, const std::string&, bool) override {}
    void ValidateUser(std::function<void(bool)>) override {}

    std::map<std::string, int> m_Numbers;
};

TEST_F(LocalizationServiceTest, TheLanguageOfAnOlderVersionIsTakenOver)
{
    const auto account = std::make_shared<Account>();
    // The account has to be registered before anything is saved, or it would miss what the update
    // tells it.
    CoreServices::Set<ICloudSaving>(account);
    const Ref<SaveManager> saves = SaveManager::Instance();
    const auto service = Start("en");
    constexpr const char* KEY = "LOCALIZATION_LANGUAGE";
    // Nothing has been saved under the key yet, so there is nothing to take over.
    EXPECT_FALSE(LocaleUpdateInitializer::SetLocaleUponVersionUpdate());
    // None of these numbers leads to a language, so the update must report that it has changed
    // nothing.
    for (const int nothing : {-1, 42, 50, 63})
    {
        saves->Save(KEY, nothing);
        EXPECT_FALSE(LocaleUpdateInitializer::SetLocaleUponVersionUpdate()) << nothing;
    }
    saves->Save(KEY, 14);
    EXPECT_TRUE(LocaleUpdateInitializer::SetLocaleUponVersionUpdate());
    EXPECT_EQ(IdOf(service->GetLocale()), "fr");
    EXPECT_EQ(IdOf(LocalePreferences::PreferredLocale()), "fr");
    // The key is removed once it has been used, or the next start would set French again over a
    // later choice.
    EXPECT_FALSE(saves->ContainsKey(KEY));
    // The account gets -1, which is one of the numbers refused above, so it could do no harm if it
    // came back.
    EXPECT_EQ(account->m_Numbers[KEY], -1) << "or the account would bring it back";
}

TEST_F(LocalizationServiceTest, TextsOnTheScreenFollowTheLanguage)
{
    const auto world = Load<Font>("Fonts/World"), headline = Load<Font>("Fonts/Headline");
    // The world font takes the place of the standard one in Japanese only. The headline font is
    // not in the list of replaced fonts, so the title has to keep it.
    const auto service = Start("en", {{.m_Font = world, .m_Locales = {*Locale::Parse("ja")}, .m_ReplacedFonts = {Font::Standard()}}});
    // It holds up none of the others.
    service->LocaleUpdated.Add(m_World->Create("Broken"), [](const Locale&) { throw std::runtime_error("no such word"); });
    const auto text = Make<PUIText>("Text"), title = Make<PUIText>("Title"), plain = Make<PUIText>("Plain");
    title->SetFontData(&sFontData::m_Font, headline);
    text->SetLocalizationKey("PLAY");
    // This text has no key, so a change of language may alter its font but not its value. It is
    // switched off during the change and has to catch up when it is switched on again.
    plain->SetValue("7");
    plain->SetEnabled(false);
    EXPECT_EQ(text->GetText(), "Play");

    service->SetLocale(*Locale::Parse("ja"));
    plain->SetEnabled(true);
    EXPECT_EQ(text->GetText(), "あそぶ");
    EXPECT_EQ(plain->GetText(), "7");
    EXPECT_EQ(text->GetFont(), world);
    EXPECT_EQ(plain->GetFont(), world);
    EXPECT_EQ(title->GetFont(), headline);

    // Going back must bring back the standard font as well as the text.
    service->SetLocale(*Locale::Parse("en"));
    EXPECT_EQ(text->GetText(), "Play");
    EXPECT_EQ(text->GetFont(), Font::Standard());
    // One entry for each of the two changes, from the listener that throws.
    EXPECT_EQ(TakeLogged().size(), 2u);
}
}
