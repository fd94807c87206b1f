#include "localization/HindiProcessor.h"

#include "engine/data/Characters.h"
#include "tests/support/GameTest.h"

namespace game
{
namespace
{
// What somebody types who writes this text on the older font's keyboard.
std::string TypedKeys(std::string_view hindi)
{
    std::u32string text = engine::ToCharacters(HindiProcessor().Process(std::string(hindi)));
    for (char32_t& character : text)
        if (character >= HindiProcessor::OFFSET && character < HindiProcessor::OFFSET + 256)
            character -= HindiProcessor::OFFSET;
    return engine::ToText(text);
}

struct sText
{
    const char *m_Hindi, *m_Keys;
};
}

using HindiProcessorTest = GameTest;

TEST_F(HindiProcessorTest, WordsAreTypedAsOnTheOldKeyboard)
{
    constexpr sText TEXTS[] = {
        {"भारत", "Hkkjr"},
        {"नमस्ते", "ueLrs"},
        {"मेरा नाम राम है।", "esjk uke jke gSA"},
        // The short i stands before all of its consonants, a dot below counted in.
        {"हिन्दी", "fgUnh"},
        {"स्थिति", "fLFkfr"},
        {"रेलगाड़ियाँ", "jsyxkfM+;k¡"},
        // An r without a vowel stands over the end of the next syllable.
        {"कर्म", "deZ"},
        {"धार्मिक", "/kkfeZd"},
        {"ईर्ष्या", "bZ\";kZ"},
        // Letters that grow together.
        {"विद्यालय", "fo|ky;"},
        {"राष्ट्रपति", "jk\"Vªifr"},
        {"क्षेत्र", "{ks="},
        {"ध्रुव", "/kzqo"},
        // Marks in pairs; what is put in later stays.
        {"'क' 'ख", "^d* ^[k"},
        {"\"क\" (ख)", "Þdß ¼[k½"},
        {"{0} गियर", "{0} fx;j"},
    };
    for (const auto& [hindi, keys] : TEXTS)
        EXPECT_EQ(TypedKeys(hindi), keys) << hindi;
}

TEST_F(HindiProcessorTest, AndReadAgain)
{
    for (const std::string text : {"भारत", "नमस्ते", "मेरा नाम राम है।", "क्षेत्र", "खरगोश", "\"ध्रुव\", {0}", "शेर और भालू"})
        EXPECT_EQ(HindiProcessor().Revert(HindiProcessor().Process(text)), text);
    EXPECT_TRUE(HindiProcessor().IsSupported(*Locale::Parse("hi")));
    EXPECT_FALSE(HindiProcessor().IsSupported(*Locale::Parse("en")));
}
}
