/*
 * Prepares the way out to another app or to an external address. The constructor reads the
 * parameters, picks the wording and arranges the card; after that, each arrangement of shirts
 * writes its question into the exit title instead of m_Title. Whether EXTERNAL_URL is among the
 * parameters decides both the wording and whether an app picture is shown.
 */
#include "settings/gates/questions/ExitGateImageChallenge.h"

#include "engine/scene/Layers.h"
#include "localization/GetLocalizedText.h"
#include "settings/gates/AgeGateViewUI.h"
#include "settings/gates/ExitGateTitleText.h"

namespace game
{
namespace
{
constexpr const char* HUB_LAYER = "PemboNetworkHub";

std::string Text(const std::string& key) { return GetLocalizedText(key, key); }

// So that it lies above the hub.
void MoveToHub(Ref<SceneObject> card)
{
    if (const auto layer = FindLayer(HUB_LAYER))
        card->SetLayerOfAll(*layer);
    else
        LogError("\"" + std::string(HUB_LAYER) +
                 "\" can't be found at the correct position in your list of layers. Please add it at position 31.");
}
}

ExitGateImageChallenge::ExitGateImageChallenge(Ref<AgeGateViewUI> ui, const std::vector<std::string>& prints,
                                               const Parameters& challengeParameters)
    : ExitGateChallenge(ui, prints, "Images"), m_AppName(challengeParameters.Get("APP_NAME", std::string())),
      m_TapAction(Text(challengeParameters.contains("EXTERNAL_URL") ? "AGEGATE_TOCONTINUE" : "EXIT_GATE_TO_DOWNLOAD"))
{
    m_MessageDisplayDelayDuration = challengeParameters.Get("MESSAGE_DISPLAY_DELAY_DURATION", DELAY_OF_GATE);
    // The card keeps its layer unless the parameters ask for the change; if the hub's layer isn't
    // found, an error is logged and the card stays where it is.
    if (challengeParameters.Get("ShouldChangeLayer", false))
        MoveToHub(m_UI->Owner());
    m_UI->ShowKeys(AgeGateViewUI::eKeys::SHIRTS);
    m_UI->MakeCardLow();
    m_UI->SetShowLeavingAppDisclaimer(false);
    // Outside the stores there is no app.
    if (!challengeParameters.contains("EXTERNAL_URL"))
        m_UI->ShowAppImage(AppPicture(challengeParameters));
    // Belongs here and not in the base constructor: only now are the app name and the tap action
    // filled and this class's override of the question in effect.
    SetupButtons();
}

void ExitGateImageChallenge::SetLocalizedChallengeGraphicQuestion(const std::string& print)
{
    if (const Ref<ExitGateTitleText> title = m_UI->ExitGateTitle())
    {
        // For the print STAR the last argument joins the texts of EXIT_GATE_WITH and
        // EXIT_GATE_STAR directly, so a space between them has to come from the texts.
        title->SetText(m_TapAction, m_AppName, Text("EXIT_GATE_TAP_THE_BLURB"), Text("EXIT_GATE_WITH") + Text("EXIT_GATE_" + print));
        title->Owner()->SetActive(true);
    }
}
}
