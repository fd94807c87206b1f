/*
 * Checks that the privacy policy follows what the game is set to do. Each test reads the text,
 * changes a saved value or a configuration, and reads it again, so the text has to be put together
 * anew whenever it is asked for.
 */
#include "persistence/cloud/CloudSaving.h"
#include "persistence/saving/SaveManager.h"
#include "settings/screen/SettingsInitializer.h"
#include "settings/texts/PrivacyPolicyConfiguration.h"
#include "telemetry/collector/InstallAttributionConfiguration.h"
#include "telemetry/collector/InstallAttributionService.h"
#include "telemetry/collector/ProductAnalyticsConfiguration.h"
#include "telemetry/collector/ProductAnalyticsWrapper.h"
#include "tests/support/GameTest.h"

namespace game
{
class PrivacyPolicyTest : public GameTest
{
protected:
    PrivacyPolicyTest() { SettingsInitializer::OnApplicationLaunch(); }

    // Besides looking for the words, it fails the test if a bracket or brace is left in the text,
    // so every call also proves that no placeholder stayed unfilled.
    static bool Says(const std::string& words)
    {
        const std::string text = SettingsInitializer::Configuration()->PrivacyPolicy()->Text();
        EXPECT_EQ(text.find('['), text.npos);
        EXPECT_EQ(text.find('{'), text.npos);
        return text.find(words) != text.npos;
    }
};

TEST_F(PrivacyPolicyTest, ItSaysWhatIsSentToday)
{
    const char *const nothing = "Nothing about you or your child.", *const won = "are also kept on a server";
    EXPECT_TRUE(Says(nothing));
    EXPECT_FALSE(Says(won));
    // One saved switch has to change two sentences: the promise that nothing is sent goes, and the
    // one about the server comes.
    SaveManager::Instance()->Save(CloudSaving::CLOUD_SAVING_ACTIVE_SAVE_KEY, true);
    EXPECT_FALSE(Says(nothing));
    EXPECT_TRUE(Says(won));
    // Either service alone must bring the sentence in. Each is switched off again at the end of
    // its round, or the next would find the sentence already there.
    for (const Ref<DynamicConfiguration> reports : std::initializer_list<Ref<DynamicConfiguration>>{
             ProductAnalyticsWrapper::Configuration(), InstallAttributionService::Configuration()})
    {
        EXPECT_FALSE(Says("Notes on how the game is used go to its maker"));
        reports->LoadFromJsonString(R"({"Enabled": true})");
        EXPECT_TRUE(Says("Notes on how the game is used go to its maker"));
        reports->LoadFromJsonString(R"({"Enabled": false})");
    }
}

TEST_F(PrivacyPolicyTest, ItNamesWhoAnswersForTheGameOnceTheOwnerHasSaidIt)
{
    EXPECT_FALSE(Says("answers for it"));
    // Name, address and date come from three entries and must end up in one passage, in the order
    // checked below.
    SettingsInitializer::Configuration()->LoadFromJsonString(
        R"({"Maker": {"Name": "Toys Ltd", "Address": "parents@toys.example", "PolicyDate": "1 May 2027"}})");
    EXPECT_TRUE(Says("Toys Ltd answers for it: parents@toys.example. This policy holds from 1 May 2027."));
}
}
