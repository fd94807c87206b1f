/*
 * Checks how a voiceover resource picks what is said: which line of a collection comes next, when
 * two resources count as the same, and which sound fits the player's languages. Resource writes a
 * file and loads it at once, Collection builds on it with three lines, and Speak puts in a
 * localization service with a list of languages. The sounds to choose from have different lengths,
 * so Seconds tells which one was taken.
 */
#include "audio/VoiceoverResource.h"

#include "audio/AssetBundleVoiceover.h"
#include "audio/RandomVoiceover.h"
#include "audio/Voiceover.h"
#include "audio/VoiceoverSequence.h"
#include "core/singletons/CoreServices.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "engine/resources/ResourceFolders.h"
#include "localization/ILocalizationService.h"
#include "tests/audio/AudioTest.h"

namespace game
{
namespace
{
struct SpokenLanguages : ILocalizationService
{
    std::string GetText(const std::string&, const std::string& defaultValue) const override { return defaultValue; }
    // The list must not be empty here, so Speak needs at least one identifier. The first is the
    // player's own language.
    std::optional<Locale> GetLocale() const override { return m_Locales.front(); }
    std::vector<Locale> GetFallbacks(const Locale&) const override { return m_Locales; }

    std::vector<Locale> m_Locales;
};

class VoiceoverResourceTest : public AudioTest
{
protected:
    void Speak(const std::vector<std::string>& identifiers)
    {
        const auto languages = std::make_shared<SpokenLanguages>();
        for (const std::string& identifier : identifiers)
            languages->m_Locales.push_back(*Locale::Parse(identifier));
        CoreServices::Set<ILocalizationService>(languages);
    }
    // Clips are told apart by their lengths.
    static long Seconds(Ref<VoiceoverResource> resource) { return std::lround(resource->PlaybackDuration()); }

    template <class T = VoiceoverResource>
    Ref<T> Resource(const std::string& name, const std::string& fields)
    {
        // Overwrites the file, so one name can be loaded again with other settings while a Ref
        // from before keeps its own.
        ReplaceResource("Voiceovers/" + name + ".asset", "{ " + fields + " }");
        return Load<T>("Voiceovers/" + name);
    }
    // Three lines, "A" to "C".
    template <class T>
    Ref<T> Collection(const std::string& fields)
    {
        for (const char* const name : {"A", "B", "C"})
            Resource(name, R"("type": "Voiceover")");
        return Resource<T>("ABC", fields + R"(, "m_Voiceovers": ["Voiceovers/A", "Voiceovers/B", "Voiceovers/C"])");
    }
};

std::string NameOf(Ref<VoiceoverResource> resource) { return resource ? resource->Name() : "none"; }
}

TEST_F(VoiceoverResourceTest, RandomLinesAvoidRepeatsAsTheirModeSays)
{
    for (const std::string mode : {"EXHAUSTIVE", "PREVIOUS_EXCLUDED", "PREVIOUS_INCLUDED"})
    {
        SCOPED_TRACE(mode);
        const auto random = Collection<RandomVoiceover>(R"("type": "RandomVoiceover", "m_RandomMode": ")" + mode + "\"");
        std::string said;
        for (int i = 0; i < 300; ++i)
            said += NameOf(random->Next());
        // With three lines and 300 choices a repeat is as good as sure where it is permitted. For
        // EXHAUSTIVE this also covers the step from the end of one round to the start of the next.
        EXPECT_EQ(std::ranges::adjacent_find(said) != said.end(), mode == "PREVIOUS_INCLUDED");
        // Nothing is repeated before all were heard.
        if (mode == "EXHAUSTIVE")
            EXPECT_EQ(std::set(said.begin(), said.begin() + 3).size(), 3u);
        EXPECT_EQ(std::set(said.begin(), said.end()).size(), 3u);
    }
}

TEST_F(VoiceoverResourceTest, ASequenceKnowsItsNeighbours)
{
    for (const bool isLooping : {false, true})
    {
        const auto sequence =
            Collection<VoiceoverSequence>(R"("type": "VoiceoverSequence", "m_IsLooping": )" + std::string(isLooping ? "true" : "false"));
        // A new sequence stands at A, so whether there is a line before it depends on looping.
        EXPECT_EQ(NameOf(sequence->Previous()), isLooping ? "C" : "none");
        EXPECT_EQ(NameOf(sequence->Next()), "B");
        sequence->MoveOn();
        sequence->MoveOn();
        EXPECT_TRUE(sequence->IsCurrentLast());
        EXPECT_EQ(NameOf(sequence->Current()), "C");
        EXPECT_EQ(NameOf(sequence->Next()), isLooping ? "A" : "none");
    }
}

TEST_F(VoiceoverResourceTest, LinesAreTheSameByNameAndSettings)
{
    const auto line = Resource("HELLO", R"("type": "Voiceover", "m_DelayDuration": 1)");
    // The language of a copy doesn't count in the comparison.
    EXPECT_TRUE(VoiceoverResource::AreEqual(line, line->Copy("fr")));
    // The files say the same name with other settings.
    for (const char* const fields : {R"("type": "Voiceover")", R"("type": "Voiceover", "m_DelayDuration": 1, "m_IsLocalized": false)",
                                     R"("type": "RandomVoiceover", "m_DelayDuration": 1)"})
        EXPECT_FALSE(VoiceoverResource::AreEqual(line, Resource("HELLO", fields))) << fields;
}

TEST_F(VoiceoverResourceTest, ALineIsSaidInThePlayersLanguageOrTheNearestThatThereIs)
{
    Package("Audio/VO/HELLO", 0.1f, 1);
    Package("Audio/VO/en/HELLO", 0.1f, 2);
    Package("Audio/VO/fr/HELLO", 0.1f, 3);
    const auto line = Resource("HELLO", R"("type": "Voiceover")");
    // Before Speak is called, the sound outside the language folders is taken.
    EXPECT_EQ(Seconds(line), 1);
    Speak({"fr-CA", "fr", "en"});
    EXPECT_EQ(Seconds(line), 3);
    EXPECT_EQ(Seconds(line->Copy("en")), 2);
    // There is no German sound, so the copy falls back to the player's languages: fr-CA has none
    // either, and fr has the one of 3 seconds.
    EXPECT_EQ(Seconds(line->Copy("de")), 3);
    // French may still stand in, but English is what was chosen.
    Speak({"en", "fr"});
    EXPECT_EQ(Seconds(line), 2);
    EXPECT_EQ(Seconds(Resource("HELLO", R"("type": "Voiceover", "m_IsLocalized": false)")), 1);

    Package("Greeting", 0.1f, 4);
    const auto given = Resource<Voiceover>("GIVEN", R"("type": "Voiceover")");
    // Nothing is packaged under the name GIVEN, so the copy has to take the assigned clip along.
    given->SetAudioClip(Load<AudioClip>("Greeting"));
    EXPECT_EQ(Seconds(given->Copy("en")), 4) << "a sound of its own";
}

TEST_F(VoiceoverResourceTest, BundlesHaveLinesOfOneLanguageAndTheNewestGoFirst)
{
    const auto bundle = [](const std::filesystem::path& folder, const std::string& language)
    { return folder / "Bundles/Android" / ("voiceovers." + language + ".bundle"); };
    const auto pack = [&](const std::filesystem::path& folder, const std::string& language, float seconds)
    {
        Package("Packed", 0.1f, seconds);
        // A bundle is a plain folder here, and the clip in it bears the name of the line.
        CopyFile(DataRoot() / "resources/Packed.wav", bundle(folder, language) / "HELLO.wav");
    };
    const std::filesystem::path packaged = DataRoot() / "packaged";
    ResourceFolders().push_back(packaged);
    const auto line = Resource("HELLO", R"("type": "AssetBundleVoiceover")");
    pack(packaged, "en", 1);
    pack(packaged, "fr", 2);
    EXPECT_FALSE(line->GetAudioClip());

    Speak({"fr-CA", "fr", "en"});
    EXPECT_EQ(Seconds(line), 2);
    Speak({"en"});
    EXPECT_EQ(Seconds(line), 1);
    // The data folder goes before the packaged one: 3 seconds rather than 2 for the same language.
    pack(DataFolder(), "fr", 3);
    Speak({"fr"});
    EXPECT_EQ(Seconds(line), 3);
    // Takes out the folder pushed above, which must still be the last one, so that it isn't
    // searched from here on.
    ResourceFolders().pop_back();

    // Case doesn't matter in the old ids. The region is replaced in the first, dropped in the
    // second and kept in the third, so swapping the underscore for a hyphen would not be enough.
    for (const auto& [old, now] :
         {std::pair("ES_LA", "es-419"), std::pair("Pt_br", "pt"), std::pair("EN_GB", "en-gb"), std::pair("de", "de"), std::pair("", "")})
        EXPECT_EQ(AssetBundleVoiceover::ConvertLegacyLocaleID(old), now);
}
}
