/*
 * Events, timed events, contexts and user properties are sent through the static PemboTelemetry
 * calls, and what reaches the services is compared with what is expected. Make registers a
 * recording service with TelemetryServiceManager, and the recorder keeps names, parameters,
 * timings and properties for the checks. Configure loads a JSON document into the configuration
 * that the static calls share, so a test that depends on a setting loads it before it logs.
 * Services, contexts and settings are reached through static calls, which makes the order of steps
 * within a test matter. The later tests look at where properties come from: providers, the locale,
 * the save and the module metadata.
 */
#include "telemetry/PemboTelemetry.h"

#include "core/json/PemboJson.h"
#include "core/singletons/CoreServices.h"
#include "engine/data/Files.h"
#include "engine/device/DeviceFacts.h"
#include "engine/net/Network.h"
#include "localization/ILocalizationService.h"
#include "modules/AppInitializer.h"
#include "persistence/saving/SaveManager.h"
#include "telemetry/PemboTelemetryWrapper.h"
#include "telemetry/PemboTelemetryWrapperConfiguration.h"
#include "telemetry/PemboTelemetryWrapperPostInitializationAction.h"
#include "telemetry/properties/DefaultDynamicUserProperties.h"
#include "tests/support/GameTest.h"
#include "tests/support/RecordedTelemetry.h"

#include <gmock/gmock.h>

namespace game
{
using testing::ElementsAre;

// Waits until somebody tells it that it can begin.
class SlowTelemetryService : public RecordedTelemetry
{
public:
    std::string Name() const override { return "Slow"; }
    // Calls the TelemetryService version by name and so passes over the one in RecordedTelemetry.
    // Events then wait until a test calls LogPendingEventAndFlush.
    void Initialize(const std::string& saveManagerKey) override { TelemetryService::Initialize(saveManagerKey); }
    // The refusal is applied when waiting events are flushed, not when they are queued, so
    // "Secret" still takes up a place in the queue.
    bool CanLogEvent(const std::string& eventName) const override { return eventName != "Secret"; }
};

class PemboTelemetryTest : public GameTest
{
protected:
    template <class T = RecordedTelemetry>
    static std::shared_ptr<T> Make()
    {
        // The manager keeps one service of each kind, so a second call with the same T returns the
        // first object again.
        return TelemetryServiceManager::CreateService<T>();
    }
    static void Configure(std::string_view json) { PemboTelemetry::Configuration()->LoadFromJsonString(json); }
};

TEST_F(PemboTelemetryTest, MissingPartsOfANameAreFilledIn)
{
    const auto telemetry = Make();
    // A name is split at its dots, and only a name of exactly three parts has its empty parts
    // replaced. ".Menu.Play." has four parts, the first and last of them empty, and the empty
    // string has fewer than three, so both pass unchanged.
    for (const char* const name : {"Menu..Play", "..Play", "Menu..", ".Menu.Play.", ""})
        PemboTelemetry::LogEvent(name);
    EXPECT_THAT(telemetry->Names(), ElementsAre("Menu.UNKNOWN.Play", "UNKNOWN.UNKNOWN.Play", "Menu.UNKNOWN.UNKNOWN", ".Menu.Play.", ""));
}

TEST_F(PemboTelemetryTest, AServiceThatIsNotReadyKeepsTheFirstEvents)
{
    const auto slow = Make<SlowTelemetryService>();
    // Without a reachable network the waiting is skipped: "Offline" arrives at once although the
    // service was never told to begin.
    Network::SetConnection(eNetwork::LOCAL);
    EXPECT_FALSE(Network::IsReachable());
    PemboTelemetry::LogEvent("Offline");
    EXPECT_THAT(slow->Names(), ElementsAre("Offline")) << "nobody will tell it that it can begin";
    Run(1);
    PemboTelemetry::LogEvent("Secret");
    // Together with "Secret" this makes 25 waiting events, of which the first 21 are kept:
    // "Secret" and the numbers 2 to 21. The flush refuses "Secret", so 20 arrive and "21" is the
    // last; 22 to 25 are lost.
    for (int i = 2; i <= 25; ++i)
        PemboTelemetry::LogEvent(std::to_string(i));
    EXPECT_EQ(slow->Names().size(), 1u);
    slow->LogPendingEventAndFlush();
    EXPECT_EQ(slow->Names().size(), 1u + 20) << "one of the 21 is not wanted";
    EXPECT_EQ(slow->Names().back(), "21");
    // After the flush the service counts as ready, and events go straight through.
    PemboTelemetry::LogEvent("Later");
    EXPECT_EQ(slow->Names().back(), "Later");

    // An event logged while the service is disabled is dropped, not queued, so neither enabling it
    // again nor flushing brings "Off" back.
    slow->SetEnabled(false);
    PemboTelemetry::LogEvent("Off");
    slow->SetEnabled(true);
    slow->LogPendingEventAndFlush();
    EXPECT_EQ(slow->Names().back(), "Later");
}

TEST_F(PemboTelemetryTest, ADocumentChoosesWhoHearsOfEvents)
{
    // Loads a document and returns the names of the services it leaves active, each followed by a
    // space.
    const auto names = [](const char* json)
    {
        Configure(json);
        std::string names;
        for (const auto& service : TelemetryServiceManager::ListOfServices())
            names += service->Name() + " ";
        return names;
    };
    const auto recorded = Make();
    EXPECT_EQ(Make(), recorded) << "one of each kind";
    // Neither the bare Name() nor the class name RecordedTelemetry is accepted as an entry, while
    // "SlowTelemetryService" below does find its service.
    EXPECT_EQ(names(R"({"ListOfServices": ["Slow", "RecordedTelemetry"]})"), "");
    Make<SlowTelemetryService>();
    EXPECT_EQ(names(R"({"ListOfServices": ["SlowTelemetryService"]})"), "Slow ");
    EXPECT_EQ(names(R"({"ListOfServices": []})"), "");
    // An empty list silences everybody, but a document without the list selects every registered
    // service, even right after an empty one was loaded.
    EXPECT_EQ(names(R"({"TimerCutoff": 5})"), "Recorded Slow ");

    // "Slow" matches no service, so nobody is chosen. That holds back events and appended
    // properties, while timed events and plain user properties still reach the recorder.
    Configure(R"({"ListOfServices": ["Slow"]})");
    PemboTelemetry::LogEvent("Event");
    PemboTelemetry::AppendUserProperty("Words", {{"one", "1"}});
    PemboTelemetry::StartTimedEvent("Screen");
    PemboTelemetry::EndTimedEvent("Screen");
    PemboTelemetry::SetUserProperty("age", "5");
    EXPECT_THAT(recorded->Names(), ElementsAre());
    EXPECT_THAT(recorded->m_Added, ElementsAre());
    EXPECT_THAT(recorded->m_Timed, ElementsAre("+Screen", "-Screen"));
    EXPECT_EQ(recorded->m_Properties["AGE"], "5");
}

TEST_F(PemboTelemetryTest, AContextReportsWhatItHasCollected)
{
    const auto telemetry = Make();
    const auto menu = std::make_shared<TelemetryContext>("Menu", true), play = std::make_shared<TelemetryContext>("Play", true);
    PemboTelemetry::StartContext(menu);
    PemboTelemetry::StartContext(play);
    // Each open context adds its name and a dot, outermost first.
    EXPECT_EQ(PemboTelemetry::GetFullContext(), "Menu.Play.");
    menu->AddEvent(TelemetryEvent("First"));
    for (const char* const name : {"One", "Two"})
        play->AddEvent(TelemetryEvent(name));
    // The event made with true throws out what its context had gathered before it, here "One" and
    // "Two". "Last" comes afterwards and is kept.
    play->AddEvent(TelemetryEvent("Only", true));
    play->AddEvent(TelemetryEvent("Last"));
    // Only the innermost context is closed and reported. "First" stays with the menu context,
    // which becomes the current one again.
    PemboTelemetry::EndContext();
    EXPECT_THAT(telemetry->Names(), ElementsAre("Only", "Last"));
    EXPECT_EQ(PemboTelemetry::CurrentContext(), menu);
    // Clearing drops the open contexts without reporting them, so "First" never arrives, and
    // ending a context when none is open does nothing.
    PemboTelemetry::ClearContext();
    PemboTelemetry::EndContext();
    EXPECT_EQ(telemetry->Names().size(), 2u);
    EXPECT_EQ(PemboTelemetry::GetFullContext(), "");

    PemboTelemetry::LogDebug("Odd", {{"size", "3"}});
    // The name given to LogDebug becomes the TYPE parameter, unless the caller passes a TYPE,
    // which then wins.
    PemboTelemetry::LogDebug("Odd", {{"TYPE", "Mine"}});
    EXPECT_THAT(telemetry->Text(), testing::EndsWith("DEBUG: TYPE=Odd size=3 DEBUG: TYPE=Mine "));
}

TEST_F(PemboTelemetryTest, NamesAreGatheredOnlyWhereThatIsAskedFor)
{
    const std::string file = PemboTelemetry::GetTelemetryEventsFilePath();
    Configure(R"({"EnableEventNameCollection": true})");
    PemboTelemetry::LogEvent("Event");
    EXPECT_FALSE(FileExists(file)) << "a document can't switch it on";
    // The file has to exist before Initialize, because names from earlier runs must be kept when
    // new ones are added.
    WriteFile(file, R"({"Older": true})");
    PemboTelemetry::Initialize();
    PemboTelemetry::Configuration()->IsEventNameCollectionEnabled = true;
    PemboTelemetry::LogEvent("Menu..Play");
    PemboTelemetry::StartTimedEvent("Screen");
    // Names are gathered as they were passed in, before empty parts become UNKNOWN, and names of
    // timed events count too. "Event" is absent because it was logged before gathering was on. One
    // older name and two new ones make the total of 3.
    EXPECT_EQ(PemboJson::jsonDecode(ReadText(file)), JsonValue(Hashtable{{"Older", true}, {"Menu..Play", true}, {"Screen", true}}));
    EXPECT_EQ(PemboTelemetry::GetTotalEventCounts(), 3);
}

TEST_F(PemboTelemetryTest, TheOldNameDoesTheSame)
{
    const auto telemetry = Make();
    const Ref<PemboTelemetryWrapper> old = PemboTelemetryWrapper::Instance();
    PemboTelemetryWrapper::LogEvent("One", {{"a", "1"}}, true);
    old->LogEvent(TelemetryEvent("Two"));
    PemboTelemetryWrapper::LogDebug("Odd");
    PemboTelemetryWrapper::StartTimedEvent("Screen");
    PemboTelemetryWrapper::EndTimedEvent("Screen");
    EXPECT_EQ(telemetry->Text(), "One: a=1 Two: DEBUG: TYPE=Odd ");
    EXPECT_THAT(telemetry->m_Timed, ElementsAre("+Screen", "-Screen"));
    old->StartContext(std::make_shared<TelemetryContext>("Menu", true));
    // The full context "Menu." and the bare name "Menu" join to "Menu.Menu".
    EXPECT_EQ(old->GetFullContext() + old->GetCurrentContext()->ContextName(), "Menu.Menu");
    old->EndContext();
    old->SetUserProperty("age", [] { return std::string("5"); });
    EXPECT_EQ(telemetry->m_Properties["AGE"], "5");
}

// The player

TEST_F(PemboTelemetryTest, PropertiesAreAskedForEachTimeUnlessTheyStandFast)
{
    const auto telemetry = Make();
    int asked = 0;
    // The counter shows how often the provider is called: once when it is set, and once more when
    // other properties are set, since all of them are sent again.
    PemboTelemetry::SetUserProperty("Asked", [&] { return std::to_string(++asked); });
    EXPECT_EQ(telemetry->m_Properties["ASKED"], "1");
    PemboTelemetry::SetUserProperties({{"Name", "Zoë"}, {"", "nothing"}});
    EXPECT_EQ(telemetry->m_Properties["ASKED"], "2");
    EXPECT_EQ(telemetry->m_Properties["NAME"], "Zoë");
    EXPECT_FALSE(telemetry->m_Properties.contains(""));
    // A fixed value replaces the provider under the same name. Names are compared without regard
    // to case and reach the services in capitals.
    PemboTelemetry::SetUserProperty("Asked", "fast");
    EXPECT_EQ(TelemetryServiceManager::GetUserProperty("asked"), "fast");
    TelemetryServiceManager::RemoveUserProperty("asked");
    EXPECT_EQ(TelemetryServiceManager::GetUserProperty("asked"), std::nullopt);
    EXPECT_FALSE(telemetry->m_Properties.contains("ASKED"));

    UserProperties properties;
    // A property without a value and one with an empty provider both read as null, and loading the
    // defaults doesn't disturb them.
    properties.Set("A", std::nullopt);
    properties.Set("B", UserProperties::Provider());
    EXPECT_EQ(properties.ToString(), R"(UserProperties {m_Properties="A: 'null', B: 'null'"})");
    properties.LoadDefaults();
    EXPECT_EQ(properties.Get("A"), std::nullopt);
    EXPECT_EQ(properties.Get("APP_VERSION"), AppFacts().m_Version);
}

TEST_F(PemboTelemetryTest, TheDefaultsTellOfTheDevice)
{
    struct sSwiss : ILocalizationService
    {
        std::string GetText(const std::string&, const std::string& otherwise) const override { return otherwise; }
        // The game's locale has no region, so the "CH" expected below can only come from the
        // system locale.
        std::optional<Locale> GetLocale() const override { return Locale::Parse("de"); }
        std::optional<Locale> SystemLocale() const override { return Locale::Parse("de-CH"); }
    };
    const auto telemetry = Make();
    EXPECT_EQ(telemetry->m_Properties["LANGUAGE"], "Unknown");
    const auto localization = std::make_shared<sSwiss>();
    CoreServices::Set<ILocalizationService>(localization);
    PemboTelemetry::Initialize();
    // The stub never announces a change by itself, so the test raises the event before it reads
    // the new language.
    localization->LocaleUpdated.Raise(*Locale::Parse("de"));
    EXPECT_EQ(telemetry->m_Properties["LANGUAGE"], "de");
    EXPECT_EQ(telemetry->m_Properties["DEVICE_LOCATION"], "CH");
    EXPECT_EQ(telemetry->m_Properties["IS_MUSIC_ENABLED"], "True");
    EXPECT_EQ(telemetry->m_Properties["INTERNAL_DEVICE"], "False");
    EXPECT_EQ(telemetry->m_Properties["PLATFORM"], "Google");
}

TEST_F(PemboTelemetryTest, DaysSinceTheLastStartAreCountedOnceARun)
{
    const auto days = DefaultDynamicUserProperties::GetDaysSinceLastLaunch;
    // Starts a new run the given time after the present one. The saved date and the time are read
    // before StartAnew and put back after it, because the new run doesn't carry them over.
    const auto startLater = [&](std::chrono::hours pause)
    {
        const std::string last = SaveManager::Instance()->Load(DefaultDynamicUserProperties::LAST_LAUNCH_DATE_KEY, "");
        const UtcTime now = Clock().Utc() + pause;
        StartAnew();
        Clock().SetUtc(now);
        SaveManager::Instance()->Save(DefaultDynamicUserProperties::LAST_LAUNCH_DATE_KEY, last);
    };
    EXPECT_EQ(days(), "0");
    SaveManager::PrewarmInstance();
    EXPECT_EQ(days(), "0");
    // 36 hours are one and a half days, and only whole days count, which gives 1.
    startLater(std::chrono::hours(36));
    EXPECT_EQ(days(), "1");
    // The clock moves on within the same run, and the answer stays as it was first worked out.
    Clock().SetUtc(Clock().Utc() + std::chrono::hours(100));
    EXPECT_EQ(days(), "1");
    // 100 hours forward and 500 back put this start 400 hours before the previous one. The result
    // is held at 0 instead of going negative.
    startLater(std::chrono::hours(-500));
    EXPECT_EQ(days(), "0") << "somebody has turned the clock back";
}

TEST_F(PemboTelemetryTest, TheVersionsOfAllPartsAreReported)
{
    ReplaceResource("Metadata/ProjectMetadata.asset", R"({ "type": "ProjectMetadata", "m_ModulesMetadata": [
        { "m_Name": "Foo", "m_Version": { "m_Value": "1.3.0" }, "m_SdkVersion": { "m_Value": "4.2" } },
        { "m_Name": "AgeGate", "m_Version": { "m_Value": "1.0.0" } }, { "m_Name": "Empty" }, { "m_Name": "Unasked", "m_Version": { "m_Value": "1.0.0" } } ] })");
    // "foo" finds "Foo" in spite of its case. A module without a version, an unknown name, an
    // empty name and a number are passed over without stopping the rest.
    Configure(R"({"ModulesUserProperties": ["foo", "Empty", "Missing", "", 5]})");
    const auto telemetry = Make();
    const auto action = MakeAsset<PemboTelemetryWrapperPostInitializationAction>();
    action->Invoke();
    std::string modules;
    for (const auto& [key, value] : telemetry->m_Properties)
        if (key.starts_with("MODULE_"))
            modules += key + "=" + value + " ";
    // An SDK version goes in front of the module's own, joined by an underscore. AgeGate is
    // reported although the document doesn't list it, while "Unasked" is left out.
    EXPECT_EQ(modules, "MODULE_AGEGATE=1.0.0 MODULE_FOO=4.2_1.3.0 ");
}
}
