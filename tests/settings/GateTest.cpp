/*
 * Opens gates over the credits screen, answers them by keys and taps, and compares the view that
 * is left and the noted events with what is expected. FindAnswer reads the right answer off the
 * gate on screen, and Answer turns it, or a wrong one made from it, into input. The events gather
 * in m_Story, so a test that compares the whole story clears it before asking again. An answer
 * takes effect on the view only after WaitForMessage.
 */
#include "tests/settings/GateTest.h"

#include "core/touch/TouchManager.h"
#include "engine/base/Random.h"
#include "persistence/saving/SaveManager.h"
#include "settings/gates/AgeGateKeypad.h"
#include "settings/gates/ExitGateTitleText.h"
#include "settings/gates/questions/BirthYearChallenge.h"
#include "telemetry/PemboTelemetry.h"

#include <regex>

namespace game
{
using enum AgeGate::eChallengeType;

// The kind comes from the open gate and not from the test's parameter, since a gate asked for as
// DEFAULT has settled on another kind by now.
std::string GateTest::FindAnswer()
{
    const Ref<AgeGate> gate = Screen()->Get<AgeGate>();
    // A smatch keeps iterators into the string it searched, so both texts must be locals that
    // outlive found.
    const std::string prompt = Label(eAgeGateLabel::CHALLENGE_PROMPT), title = Label(eAgeGateLabel::TITLE);
    std::smatch found;
    switch (gate->ChallengeType())
    {
    // "7 x 8 = ?" gives "56".
    case MULTIPLICATION:
        EXPECT_TRUE(std::regex_match(prompt, found, std::regex("(\\d+) x (\\d+) = \\?"))) << prompt;
        return std::to_string(std::stoi(found[1]) * std::stoi(found[2]));
    case BIRTH_YEAR:
        return std::to_string(CurrentYear() - 14);
    case AGE:
        return "38";
    case ACCESS_CODE:
        return "61957";
    // The title names the picture: AGEGATE_SHAPE_STAR and AGEGATE_SHAPE_STAR_2 both give STAR,
    // which is also the text of the key to tap.
    case SHAPE:
    case SHAPE_IMAGE:
        EXPECT_TRUE(std::regex_match(title, found, std::regex("AGEGATE_SHAPE_([A-Z]+)(_2)?"))) << title;
        return found[1];
    case EXIT_GATE:
        EXPECT_EQ(title.find("AGEGATE_TSHIRT_"), 0u) << title;
        return title.substr(15);
    case EXIT_SHAPE_IMAGE:
        // std::size counts the closing zero of the literal, too, hence the 1 less: 24 characters
        // are cut off.
        return Screen()->GetBelow<ExitGateTitleText>()->Owner()->Child("End")->Get<PUIText>()->GetText().substr(
            std::size("EXIT_GATE_WITHEXIT_GATE_") - 1);
    default:
        // Strips the keys down to their digits: "AGEGATE_4, AGEGATE_0, AGEGATE_7" becomes "407".
        return std::regex_replace(prompt, std::regex("AGEGATE_|, "), "");
    }
}

void GateTest::Answer(bool isRight)
{
    const std::string answer = FindAnswer();
    const AgeGate::eChallengeType type = Screen()->Get<AgeGate>()->ChallengeType();
    // Digits are typed and names are tapped. A wrong number differs from its first digit on: "56"
    // turns into "00", and "047" into "111".
    if (std::isdigit(answer[0]))
    {
        // As long as the right one, and too old for an age.
        Type(isRight ? answer : type == AGE ? "115" : std::string(answer.size(), answer[0] == '0' ? '1' : '0'));
        // Other kinds get no confirmation here; they must judge by themselves once the last digit
        // is in, which is why a wrong answer has the full length.
        if (type == AGE)
            TypeKey(eKey::CONFIRM);
        return;
    }
    // With isRight this finds the key that bears the answer, without it the first active key that
    // bears another. Inactive keys are passed over, as nobody could tap them.
    for (const Ref<PUIButton>& key : Screen()->GetBelow<AgeGateKeypad>()->Buttons())
        if (key->Owner()->IsActive() && (key->GetText()->GetText() == answer) == isRight)
            return Tap(key->Owner()->Name());
    FAIL() << answer << " is on no key";
}

// Every kind, as who asks for it learns how it went.

class GateKindTest : public GateTest, public testing::WithParamInterface<AgeGate::eChallengeType>
{
};
INSTANTIATE_TEST_SUITE_P(Kinds, GateKindTest,
                         testing::Values(DEFAULT, AGE, BIRTH_YEAR, MULTIPLICATION, SEQUENCE, SHAPE, SHAPE_IMAGE, ACCESS_CODE, EXIT_GATE,
                                         EXIT_SHAPE_IMAGE),
                         [](const auto& info) { return std::string(NameOf(info.param)); });

// Three rounds: right at once, wrong to the end, and wrong before right. An AGE gate closes on its
// first wrong answer, so it skips the second try and has nothing to show in the third round.
TEST_P(GateKindTest, OpensForTheRightAnswerAndClosesAfterWrongOnes)
{
    Ask(GetParam());
    ASSERT_EQ(ShownView(), "AGE_GATE");
    Answer(true);
    WaitForMessage();
    EXPECT_EQ(ShownView(), "CREDITS");
    EXPECT_EQ(m_Story, "opened succeeded closed SUCCESS");

    m_Story.clear();
    Ask(GetParam());
    Answer(false);
    if (GetParam() != AGE)
    {
        WaitForMessage();
        EXPECT_EQ(ShownView(), "AGE_GATE") << "there are two tries";
        Answer(false);
    }
    WaitForMessage();
    EXPECT_EQ(ShownView(), "CREDITS");
    // Failed is raised once for the gate and not once for each wrong try.
    EXPECT_EQ(m_Story, "opened failed closed FAILED");

    m_Story.clear();
    Ask(GetParam());
    Answer(false);
    if (GetParam() != AGE)
    {
        WaitForMessage();
        Answer(true);
        WaitForMessage();
        EXPECT_EQ(m_Story, "opened succeeded closed SUCCESS") << "the second try counts, too";
    }
}

TEST_F(GateTest, WhoeverAskedHearsOfAGateThatIsSweptAwayWithAllScreens)
{
    m_Story.clear();
    Ask(SEQUENCE);
    FlowManager::Instance()->TriggerAction("GO_TO_LEGAL_PROMPT");
    Settle();
    FlowManager::Instance()->TriggerAction("GO_TO_SETTINGS");
    Settle();
    EXPECT_EQ(ShownView(), "SETTINGS");
    // Only the end is compared, so it stays open which events come before the closing.
    EXPECT_TRUE(m_Story.ends_with("closed CANCELLED")) << m_Story;
}

TEST_F(GateTest, ItsWaysBackAreAKeyTheRoomAroundTheCardAndTheBackKey)
{
    // The empty entry stands for the key on the card; the others are scripts for Touch. All three
    // must tell the same story.
    for (const char* const way : {"", "wait 0.4\ntap 60 360", "key BACK"})
    {
        m_Story.clear();
        Ask(SEQUENCE);
        *way ? Touch(way) : Tap("Card/Close");
        Settle();
        EXPECT_EQ(ShownView(), "CREDITS") << way;
        EXPECT_EQ(m_Story, "opened cancelled closed CANCELLED") << way;
    }
    // The same tap beside the card must do nothing once the builder has switched that way off.
    AgeGateBuilder gate;
    gate.m_FullScreenCloseButtonEnabled = false;
    gate.ShowAgeGate();
    Settle();
    Touch("tap 60 360");
    Settle();
    EXPECT_EQ(ShownView(), "AGE_GATE");
}

TEST_F(GateTest, WhoeverHasPassedCanBeLedOn)
{
    AgeGateBuilder gate;
    // Succeeded comes before Closed, so this action is triggered while the gate has yet to close,
    // and its screen must still be the one that remains.
    gate.Succeeded().Add(m_Flow, [&] { m_Flow->TriggerAction("GO_TO_SETTINGS"); });
    gate.ShowAgeGate();
    Settle();
    Answer(true);
    WaitForMessage();
    EXPECT_EQ(ShownView(), "SETTINGS");
}

TEST_F(GateTest, TheGameKeepsItsChanceAndItsFingers)
{
    GlobalRandom() = Random(7);
    const std::uint64_t before = GlobalRandom().State();
    // Switched on first, so that the check at the end proves that the gate gave it back.
    Input::SetMultiTouch(true);
    Ask(SEQUENCE);
    EXPECT_FALSE(Input::IsMultiTouch());
    const std::string first = FindAnswer();
    Touch("key BACK");
    Settle();
    EXPECT_EQ(GlobalRandom().State(), before);
    EXPECT_TRUE(Input::IsMultiTouch());
    Ask(SEQUENCE);
    // The global state is the same as before the first gate, so a gate that simply drew from it
    // would repeat its question.
    EXPECT_NE(FindAnswer(), first) << "each gate has a question of its own";
}

TEST_F(GateTest, ThePlaceMayChooseTheQuestionAndTheRequestGoesFirst)
{
    // The entry without a type and the bare 7 are there on purpose: loading must get past such
    // things, leaving two lines in the log.
    AgeGateInitializer::Configuration()->LoadFromJsonString(R"({"DefaultAgeGateChallengeType": "SHAPE", "AgeGateOverrides": [
        {"Location": "settings", "OverrideChallengeType": "MULTIPLICATION"}, {"Location": "hub", "OverrideChallengeType": "AGE"},
        {"Location": "nowhere"}, 7]})");
    EXPECT_EQ(TakeLogged().size(), 2u);
    // Opens a gate for a place, answers it rightly so that the next can open, and returns the kind
    // that was really asked. An empty type leaves the parameter out altogether.
    const auto ask = [&](const char* location, Value type)
    {
        AgeGateBuilder gate;
        gate.m_FlowParameters["AGE_GATE_FIRING_LOCATION"] = location;
        if (!type.IsEmpty())
            gate.m_FlowParameters["CHALLENGE_TYPE"] = type;
        gate.ShowAgeGate();
        Settle();
        const AgeGate::eChallengeType asked = Screen()->Get<AgeGate>()->ChallengeType();
        Answer(true);
        WaitForMessage();
        EXPECT_EQ(ShownView(), "CREDITS") << location;
        return asked;
    };
    EXPECT_EQ(ask("", {}), SHAPE);
    // The configuration writes "settings" in small letters, so places are matched without regard
    // to case.
    EXPECT_EQ(ask("Settings", {}), MULTIPLICATION) << "the shapes before it have hidden the digits, which are there again";
    EXPECT_EQ(ask("Hub", {}), SEQUENCE) << "an age is no question that a configuration may choose";
    // A request may give its kind by name or, as in the next line, by value; either beats the
    // MULTIPLICATION set for this place.
    EXPECT_EQ(ask("Settings", "BIRTH_YEAR"), BIRTH_YEAR);
    EXPECT_EQ(ask("Settings", SEQUENCE), SEQUENCE);
    // Three of the five gates were asked from Settings, and the place is in capitals in the saved
    // key.
    EXPECT_EQ(SaveManager::Instance()->Load("AGE_GATE_SUCCESSES_SETTINGS", 0), 3);
}

TEST_F(GateTest, YearsAndAgesAreJudgedAndKeptAsTheRequestSays)
{
    // "young" is no number: it is logged, and the checks below still find 14 to be the lowest age
    // that passes.
    AgeGateInitializer::Configuration()->LoadFromJsonString(R"({"MaximumAge": 99, "MinimumAge": "young"})");
    EXPECT_EQ(TakeLogged().size(), 1u);
    const auto passes = [&](AgeGate::eChallengeType type, int age, bool isSaved)
    {
        m_Story.clear();
        AgeGateBuilder gate;
        gate.m_ChallengeType = type;
        gate.m_SaveBirthYear = isSaved;
        // With a single try a wrong answer closes the gate, so the next call starts from the
        // credits again.
        gate.m_MaxAttempts = 1;
        Listen(gate);
        gate.ShowAgeGate();
        Settle();
        Type(std::to_string(type == AGE ? age : CurrentYear() - age));
        TypeKey(eKey::CONFIRM);
        WaitForMessage();
        return m_Story.find("succeeded") != m_Story.npos;
    };
    EXPECT_TRUE(passes(BIRTH_YEAR, 14, false));
    EXPECT_FALSE(passes(BIRTH_YEAR, 13, false));
    EXPECT_FALSE(passes(BIRTH_YEAR, 100, false));
    EXPECT_FALSE(SaveManager::Instance()->ContainsKey("BIRTHYEAR"));
    // With saving on, the year is kept and not held against the lowest age, so 5 passes where 13
    // failed.
    EXPECT_TRUE(passes(BIRTH_YEAR, 5, true));
    EXPECT_EQ(SaveManager::Instance()->Load("BIRTHYEAR", 0), CurrentYear() - 5);
    // An age is kept even though saving was not asked for, and only the upper limit of 99 is held
    // against it.
    EXPECT_TRUE(passes(AGE, 7, false));
    EXPECT_EQ(SaveManager::Instance()->Load("BIRTHYEAR", 0), CurrentYear() - 7);
    EXPECT_FALSE(passes(AGE, 100, false));
}

TEST_F(GateTest, PicturesAreMixedAnewAndTheAnswerMayLieAnywhere)
{
    // Gathers where the answer lay until it has been in two places and has also stayed in one
    // place from one question to the next.
    std::set<std::string> places;
    std::string last;
    bool hasStayed = false;
    // Chance decides how many questions it takes.
    for (int i = 0; i < 100 && !(hasStayed && places.size() > 1); ++i)
    {
        const AgeGate::eChallengeType type = i % 2 ? EXIT_GATE : SHAPE;
        Ask(type);
        std::set<std::string> shown;
        std::string place;
        const std::string answer = FindAnswer();
        for (const Ref<PUIButton>& key : Screen()->GetBelow<AgeGateKeypad>()->Buttons())
            if (key->Owner()->IsActive())
            {
                shown.insert(key->GetText()->GetText());
                if (key->GetText()->GetText() == answer)
                    place = key->Owner()->Name().back();
            }
        // A set drops doubles, so the size also proves that no two keys show the same picture.
        EXPECT_EQ(shown.size(), type == SHAPE ? 4u : 3u);
        hasStayed |= place == last;
        last = place;
        places.insert(place);
        Touch("key BACK");
        Settle();
    }
    EXPECT_GT(places.size(), 1u);
    EXPECT_TRUE(hasStayed) << "whoever avoids the last place would know too much";
}
}
