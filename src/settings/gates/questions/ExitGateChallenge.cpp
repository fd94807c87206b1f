/*
 * Asks for the shirt with a certain print. Reset shuffles the prints, puts one on each button and
 * makes one button's text the answer, from which the question is built. Attempt adds the
 * arrangement to telemetry and leaves the judging to the base class, whose verdict IsValidResponse
 * accompanies with feedback and faded shirts. The answer, the graphics and the list of image names
 * describe one arrangement and are renewed together.
 */
#include "settings/gates/questions/ExitGateChallenge.h"

#include "core/extensions/ListExtensions.h"
#include "localization/GetLocalizedText.h"
#include "settings/gates/AgeGateTelemetry.h"
#include "settings/gates/AgeGateViewUI.h"
#include "settings/gates/ExitGateShirtGraphic.h"

namespace game
{
namespace
{
constexpr float FADED = 0.3f;
}

ExitGateChallenge::ExitGateChallenge(Ref<AgeGateViewUI> ui, const std::vector<std::string>& prints, std::string_view gateType)
    : PictureChallenge(ui, gateType)
{
    // Names that match no print are logged and left out, so the list may end up empty; Reset then
    // arranges nothing.
    for (const std::string& name : prints)
        if (const auto print = MemberNamed<eChallengeGraphic>(name, true))
            AddIfNewAndValid(m_Prints, *print);
        else
            LogWarning("There is no shirt with \"" + name + "\" for the gate");
}

// While a constructor runs, virtual calls don't reach overrides in derived classes. Kinds with a
// question of their own therefore use the other constructor and set up the card themselves.
ExitGateChallenge::ExitGateChallenge(Ref<AgeGateViewUI> ui, const std::vector<std::string>& prints) : ExitGateChallenge(ui, prints, "")
{
    m_UI->ShowKeys(AgeGateViewUI::eKeys::SHIRTS);
    m_UI->MakeCardLow();
    SetupButtons();
}

void ExitGateChallenge::SetLocalizedChallengeGraphicQuestion(const std::string& print)
{
    const std::string key = "AGEGATE_TSHIRT_" + print;
    m_Title = GetLocalizedText(key, key);
}

void ExitGateChallenge::Reset()
{
    // An empty list of prints would make the size minus 1 below wrap around to a huge index.
    if (m_Buttons.empty() || m_Prints.empty())
        return;
    Shuffle(m_Prints);
    m_ImagesShown.clear();
    m_ChallengeGraphics.clear();
    const auto answer = std::size_t(GlobalRandom().Int(0, int(m_Buttons.size())));
    for (std::size_t i = 0; i < m_Buttons.size(); ++i)
    {
        // With fewer prints than buttons the last print repeats: 2 prints on 3 buttons use the
        // places 0, 1 and 1.
        Show(m_Buttons[i], m_Prints[std::min(i, m_Prints.size() - 1)]);
        // Read back from the button, so it must follow Show, which writes the print's name there.
        if (i == answer)
            SetLocalizedChallengeGraphicQuestion(m_Answer = m_Buttons[i]->GetText()->GetText());
    }
    TellArrangement();
}

void ExitGateChallenge::Show(Ref<PUIButton> button, eChallengeGraphic print)
{
    const std::string name(NameOf(print));
    button->GetText()->SetValue(name);
    const Ref<Texture> texture = Load<Texture>("Sprites/ExitGate/" + name);
    const Ref<ExitGateShirtGraphic> shirt = button->Get<ExitGateShirtGraphic>();
    // The text is already set, so a button without its picture keeps its value but is missing from
    // the telemetry list and from the fading.
    if (!texture || !shirt)
        return;
    shirt->SetSprite(texture);
    m_ChallengeGraphics.push_back(shirt);
    m_ImagesShown += (m_ImagesShown.empty() ? "" : ",") + texture->Name();
}

void ExitGateChallenge::TellArrangement() const
{
    // The count is 0 for the first arrangement and 1 after one judged answer; later arrangements
    // are not told here.
    if (AttemptsCount() > 1)
        return;
    const std::string attempt = AttemptsCount() == 0 ? "attempt1" : "attempt2";
    AgeGateTelemetry::AddProperty(attempt + "_correct_answer", m_Answer);
    AgeGateTelemetry::AddProperty(attempt + "_images", m_ImagesShown);
    // Filled in at once, because a gate that ends with the first answer never arranges a second
    // time.
    if (AttemptsCount() == 0)
        for (const char* const key : {"attempt2_correct_answer", "attempt2_images"})
            AgeGateTelemetry::AddProperty(key, "NoAttempt");
}

AgeGateChallenge::eResponse ExitGateChallenge::Attempt(const std::string& value)
{
    // With nothing arranged or nothing chosen there is nothing to judge, and no try is used up.
    if (m_Answer.empty() || value.empty())
        return eResponse::NONE;
    if (!m_ImagesShown.empty())
        AgeGateTelemetry::AddProperty("attempt_images", m_ImagesShown);
    AgeGateTelemetry::AddProperty("attempt_correct_answer", m_Answer);
    return PictureChallenge::Attempt(value);
}

bool ExitGateChallenge::IsValidResponse(const std::string& value)
{
    const bool isRight = PictureChallenge::IsValidResponse(value);
    if (!isRight)
        m_UI->DoFailFeedback();
    // Right and wrong answers both fade the shirts.
    for (const Ref<ExitGateShirtGraphic>& shirt : m_ChallengeGraphics)
        shirt->SetAlpha(FADED);
    return isRight;
}
}
