#include "audio/VoiceoverResource.h"

#include "audio/RandomVoiceover.h"
#include "audio/VoiceoverSequence.h"
#include "tests/audio/AudioTest.h"

namespace game
{
namespace
{
class VoiceoverResourceTest : public AudioTest
{
protected:
    template <class T = VoiceoverResource>
    Ref<T> Resource(const std::string& name, const std::string& fields)
    {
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
    EXPECT_TRUE(VoiceoverResource::AreEqual(line, line->Copy("fr")));
    // The files say the same name with other settings.
    for (const char* const fields : {R"("type": "Voiceover")", R"("type": "Voiceover", "m_DelayDuration": 1, "m_IsLocalized": false)",
                                     R"("type": "RandomVoiceover", "m_DelayDuration": 1)"})
        EXPECT_FALSE(VoiceoverResource::AreEqual(line, Resource("HELLO", fields))) << fields;
}
}
