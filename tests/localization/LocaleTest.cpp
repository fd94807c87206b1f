/*
 * Checks how language tags are read and written, how one code is completed to a whole record, when
 * two parts count as the same, and how older names of languages lead to tags and folders. Most
 * checks go through Locale::Parse, which gives no value for a tag without a known language. The
 * results are compared as ids or printed text, so a change in how a locale is written shows here
 * too.
 */
#include "localization/LegacyLocaleUtility.h"
#include "localization/LocaleCodes.h"
#include "localization/ReferenceData.h"
#include "localization/XmlContentProvider.h"
#include "tests/support/GameTest.h"

namespace game
{
class LocaleTest : public GameTest
{
protected:
    static std::string IdOf(std::string_view tag)
    {
        // "none" stands for a tag that cannot be read. It is no readable tag itself, so the two
        // cannot be mixed up.
        const auto locale = Locale::Parse(tag);
        return locale ? locale->ID() : "none";
    }
};

TEST_F(LocaleTest, TagsAreReadInAnyOrderAndWrittenInOne)
{
    constexpr std::pair<const char*, const char*> TAGS[]{
        {"en", "en"},
        {"EN-us", "en-US"},
        {"zh-TW-Hant", "zh-Hant-TW"},
        {"es-419", "es-419"},
        {"en-", "en"},
        // What nobody knows is left out, and only the first region counts.
        {"en-USA", "en"},
        {"en-GB-US", "en-GB"},
        {"en-GB-oxendict", "en-GB"},
        {"en-none", "en"},
        {"eng", "none"},
        {"xx", "none"},
        {"none", "none"},
        {"", "none"},
        {"in-ID", "none"},
    };
    for (const auto& [tag, id] : TAGS)
        EXPECT_EQ(IdOf(tag), id) << tag;
}

TEST_F(LocaleTest, OneCodeBringsTheWholeRecord)
{
    // Two letters each for language and region bring the other codes and the names from the
    // reference data. The script stays None, as the tag has none.
    const Locale locale = *Locale::Parse("de-AT");
    EXPECT_EQ(locale.ToString(), "Locale (ID=\"de-AT\", Language=Language (Alpha2=DE, Alpha3B=GER, Alpha3T=DEU, Name=\"German\"), "
                                 "Region=Region (Alpha2=AT, Alpha3=AUT, Name=\"Austria\", Numeric=_040), Script=Script (Alpha4=None, "
                                 "Name=\"\"))");
    EXPECT_EQ(ReferenceData::Instance().GetRegion({.m_Numeric = RegionCodes::UNM49::Numeric::_840}).m_Alpha2,
              RegionCodes::ISO31662::Alpha2::US);
    // A three-letter code is enough to make a locale, but a language without any code throws.
    EXPECT_EQ(Locale(Language{.m_Alpha3B = LanguageCodes::ISO6392::Alpha3B::FIL}).ID(), "fil");
    EXPECT_THROW(Locale{Language()}, std::invalid_argument);
}

TEST_F(LocaleTest, PartsAreTheSameWhenTheyShareACode)
{
    using RegionCodes::ISO31662::Alpha2, RegionCodes::ISO31662::Alpha3, RegionCodes::UNM49::Numeric;
    // One shared code is enough, even where the other side leaves the rest unset. Two regions
    // without codes are the same whatever their names, but a region with codes never equals one
    // without.
    const Region usa{Alpha2::US, Alpha3::USA, Numeric::_840};
    EXPECT_EQ(usa, Region{.m_Alpha3 = Alpha3::USA});
    EXPECT_NE(usa, Region{.m_Alpha2 = Alpha2::CA});
    EXPECT_NE(usa, Region());
    EXPECT_EQ(Region(), Region{.m_Name = "Nowhere"});
}

TEST_F(LocaleTest, LanguagesOfOlderVersionsAreUnderstood)
{
    // PT_BR keeps its region while ZH_TW comes out as plain zh, and what is written the present
    // way passes through.
    constexpr std::pair<const char*, const char*> IDS[]{{"ES_LA", "es-419"}, {"ZH_HANT", "zh-Hant"}, {"ZH_TW", "zh"},
                                                        {"PT_BR", "pt-BR"},  {"fr", "fr"},           {" ", ""}};
    for (const auto& [old, current] : IDS)
        EXPECT_EQ(LegacyLocaleUtility::GetProperLanguageString(old), current);
    EXPECT_TRUE(LegacyLocaleUtility::IsLegacyLanguageCode("EN_US"));
    EXPECT_FALSE(LegacyLocaleUtility::IsLegacyLanguageCode("en"));

    // Simplified Chinese has its folder under the bare language, so script and region are both
    // dropped, while the traditional script stays in the name.
    constexpr std::pair<const char*, const char*> FOLDERS[]{
        {"zh-Hans-CN", "ZH"}, {"zh-Hant", "ZH_HANT"}, {"es-419", "ES_LA"}, {"es-ES", "ES_ES"}};
    for (const auto& [tag, folder] : FOLDERS)
        EXPECT_EQ(XmlContentProvider::GetPemboLocaleID(*Locale::Parse(tag)), folder);
}
}
