/*
 * Puts the gates through what the plain tests leave out: random tapping, the gates reached by
 * their own flow actions, the one that takes any age, and those that stand before a permission or
 * behind a code. Its last test leaves the screens aside and checks which reports are made and what
 * they carry. Where reports matter, a recording service is created first, so that it catches all
 * that follows.
 */
#include "core/extensions/DictionaryExtensions.h"
#include "engine/base/Random.h"
#include "engine/device/DeviceCalls.h"
#include "persistence/saving/SaveManager.h"
#include "settings/gates/AccessCodeAgeGate.h"
#include "settings/gates/AgeGateTelemetry.h"
#include "settings/gates/IAgeGateKeypad.h"
#include "settings/gates/MixedAudienceAgeGate.h"
#include "settings/gates/PermissionsAgeGateBuilder.h"
#include "settings/gates/TelemetryEvents.h"
#include "settings/gates/questions/BirthYearChallenge.h"
#include "tests/settings/GateTest.h"
#include "tests/support/RecordedTelemetry.h"

namespace game
{
using enum AgeGate::eChallengeType;
using OtherGatesTest = GateTest;

// A child of four, who taps wherever something is. When the card has gone, it taps on the settings' key again.
TEST_F(OtherGatesTest, TwoThousandTapsOfAChildOpenNoneThatAsksForNumbers)
{
    // The taps have a generator of their own with a fixed seed, so they are the same in each run
    // and not disturbed when the global one is set below.
    Random child(4);
    int gates = 0;
    for (int i = 0; i < 2000; ++i)
    {
        // The credits are back whenever a gate has closed, be it by wrong answers or by a tap that
        // cancels it.
        if (ShownView() == "CREDITS")
        {
            Ask(DEFAULT);
            ASSERT_EQ(Screen()->Get<AgeGate>()->ChallengeType(), SEQUENCE);
            // The same questions in each run of this test.
            GlobalRandom() = Random(std::uint64_t(++gates));
            // Ask has already drawn a question before the seed was set, so it is drawn again here.
            Screen()->Get<AgeGate>()->InitializeChallenge();
        }
        // Every other time on the keys, where it has the best chance.
        const int left = i % 2 ? 620 : 200, right = i % 2 ? 1060 : 1080;
        Touch("tap " + std::to_string(child.Int(left, right)) + " " + std::to_string(child.Int(40, 680)), 0.1f);
        // Between two views neither name need be shown, which is what IsBusy allows for.
        EXPECT_TRUE(ShownView() == "AGE_GATE" || ShownView() == "CREDITS" || m_Flow->IsBusy()) << ShownView();
    }
    // Guards the test itself: with few gates opened, the check below would prove little.
    EXPECT_GT(gates, 50);
    // The story is never cleared here, so it covers every gate of the run.
    EXPECT_EQ(m_Story.find("succeeded"), m_Story.npos) << m_Story;
}

// The older ones, of keys that stand in the world

class OldGateTest : public GateTest, public testing::WithParamInterface<std::pair<const char*, AgeGate::eChallengeType>>
{
protected:
    void TypeAnswer(bool isRight)
    {
        const std::string answer = FindAnswer();
        // The wrong age is too low here, 12, and not too high as in Answer.
        Type(isRight ? answer : GetParam().second == AGE ? "12" : std::string(answer.size(), answer[0] == '0' ? '1' : '0'));
        if (GetParam().second == AGE)
            Screen()->GetBelow<IAgeGateKeypad>()->OKButtonReleased.Raise();
        WaitForMessage();
    }
};
// Pairs each flow action with the kind its gate must ask. The kind also names the test, so no kind
// may occur twice.
INSTANTIATE_TEST_SUITE_P(Gates, OldGateTest,
                         testing::Values(std::pair("GO_TO_MORE_APPS_CONTENT_VERIFICATION", MULTIPLICATION),
                                         std::pair("GO_TO_CHARTBOOST_AGE_GATE_POPUP", AGE),
                                         std::pair("GO_TO_CHARTBOOST_PARENT_VERIFICATION_POPUP", SEQUENCE)),
                         [](const auto& info) { return std::string(NameOf(info.param.second)); });

TEST_P(OldGateTest, OpensForTheRightAnswerAndClosesAfterWrongOnes)
{
    const auto ask = [&]
    {
        m_Story.clear();
        AgeGateBuilder gate;
        gate.m_FlowAction = GetParam().first;
        Listen(gate);
        gate.ShowAgeGate();
        Settle();
        ASSERT_NE(ShownView(), "CREDITS");
    };
    ask();
    TypeAnswer(true);
    EXPECT_EQ(m_Story, "opened succeeded closed SUCCESS");
    EXPECT_EQ(ShownView(), "CREDITS");
    ask();
    // Goes on until the gate gives up, without fixing how many tries it allows; the limit of five
    // keeps a gate that never closes from hanging the test.
    for (int i = 0; i < 5 && ShownView() != "CREDITS"; ++i)
        TypeAnswer(false);
    EXPECT_EQ(m_Story, "opened failed closed FAILED");
    EXPECT_EQ(ShownView(), "CREDITS");
}

// Everybody's age, without a judgement

TEST_F(OtherGatesTest, EverybodyMaySayAnAge)
{
    // Must exist before the gate opens, or the report checked at the end would be missed.
    const auto reports = TelemetryServiceManager::CreateService<RecordedTelemetry>();
    AgeGateBuilder gate;
    gate.m_FlowAction = "GO_TO_MIXED_AUDIENCE_AGE_GATE";
    Listen(gate);
    gate.ShowAgeGate();
    Settle();
    Tap("Keys/Ok");
    EXPECT_EQ(ShownView(), "MIXED_AUDIENCE_AGE_GATE") << "nothing has been said yet";
    // No more digits fit in.
    Type("142");
    // One tap empties the whole input and does not just take the last digit away.
    Tap("Keys/Erase");
    EXPECT_EQ(Label(eAgeGateLabel::USER_INPUT), "");
    Type("4");
    TypeKey(eKey::CONFIRM);
    WaitForMessage();
    EXPECT_EQ(m_Story, "opened succeeded closed SUCCESS");
    EXPECT_TRUE(SaveManager::Instance()->Load(MixedAudienceAgeGate::PASSED_MIXED_AUDIENCE_AGE_GATE, false));
    EXPECT_EQ(SaveManager::Instance()->Load("BIRTHYEAR", 0), CurrentYear() - 4);
    // A child of four passes like anybody else; the age shows only in the saved year and in this
    // report.
    EXPECT_NE(reports->Text().find("AgeGate.UserType: result=False"), std::string::npos) << reports->Text();
}

TEST_F(OtherGatesTest, StandsBeforeTheDevicesQuestionForTheCamera)
{
    // The device says that the permission is not there yet, so the gate has a reason to open.
    DeviceCalls::Set("com.Permissions.Permissions", "CheckPermission", [](const DeviceArguments&) { return Value(false); });
    for (const bool isRight : {true, false})
    {
        std::string answer;
        // The builder is gone at the end of this line, long before the gate is answered, so the
        // two callbacks have to outlast it. They write to answer, which lives as long as this
        // round.
        PermissionsAgeGateBuilder([&] { answer = "yes"; }, [&] { answer = "no"; }, Permissions::eMediaType::CAMERA).TryGetPermissions();
        Settle();
        ASSERT_EQ(ShownView(), "AGE_GATE");
        Answer(isRight);
        WaitForMessage();
        // The gate allows two tries, so "no" comes only after a second wrong answer.
        if (!isRight)
        {
            Answer(false);
            WaitForMessage();
        }
        EXPECT_EQ(answer, isRight ? "yes" : "no");
    }
}

TEST_F(OtherGatesTest, TheMakersOwnPeopleHaveACode)
{
    bool isPassed = false;
    AccessCodeAgeGate::Show([&] { isPassed = true; });
    Settle();
    ASSERT_EQ(Screen()->Get<AgeGate>()->ChallengeType(), ACCESS_CODE);
    Answer(true);
    WaitForMessage();
    EXPECT_TRUE(isPassed);
}

// What is told of all that

TEST_F(OtherGatesTest, ReportsSayWhoAskedAndHowItWent)
{
    const auto reports = TelemetryServiceManager::CreateService<RecordedTelemetry>();
    // Reads from the newest report only. "none" means that the key is missing, which tells it
    // apart from "Unknown" and "N/A".
    const auto last = [&](const char* key) { return GetValue(reports->m_Events.back().GetParameters(), key, std::string("none")); };
    AgeGateTelemetry::AddProperty("entry_point", "Hub");
    AgeGateTelemetry::OpenGate();
    EXPECT_EQ(last("entry_point"), "Hub");
    EXPECT_EQ(last("layout"), "Unknown");
    AgeGateTelemetry::CloseGate();
    EXPECT_EQ(last("attempts"), "0");
    AgeGateTelemetry::AddProperty("app_name", "Settings");
    AgeGateTelemetry::AttemptAgeGate();
    // An attempt leaves this open even though an app has been named; closing the exit gate gives a
    // real value.
    EXPECT_EQ(last("app_currently_installed"), "N/A");
    AgeGateTelemetry::CloseExitGate();
    EXPECT_EQ(last("app_currently_installed"), "false");
    EXPECT_EQ(reports->Names(), (std::vector<std::string>{"OpenGate", "CloseGate", "AttemptGate", "CloseExitGate"}));
    // Properties last from one report to the next until they are cleared, so the entry point falls
    // back to "Unknown" only now.
    AgeGateTelemetry::ClearAgeGateTelemetry();
    AgeGateTelemetry::OpenGate();
    EXPECT_EQ(last("entry_point"), "Unknown");

    // Reports the first launch.
    SaveManager::Instance()->Save("BIRTHYEAR", 1990);
    // Drops what has been reported so far, so that the list below starts with the first LogResult.
    reports->m_Events.clear();
    // The last argument goes before the name with a dot: "Menu.AgeGate.AGE.Failed". Empty, as in
    // the next call, it leaves no dot behind.
    TelemetryEvents::LogResult("AgeGate", "Hub", AGE, AgeGate::eResult::FAILED, 2, "Menu");
    TelemetryEvents::LogResult("AgeGate", "Hub", AGE, AgeGate::eResult::SUCCESS, 0, "");
    EXPECT_EQ(reports->Names(), (std::vector<std::string>{"Menu.AgeGate.AGE.Failed", "AgeGate", "MixedGate.OverAge", "MixedGate",
                                                          "AgeGate.AGE.Success", "AgeGate"}));
}
}
