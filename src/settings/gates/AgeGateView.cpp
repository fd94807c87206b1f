/*
 * Runs the screen around an AgeGate, from the request to the answer for whoever asked.
 * OnViewLoaded passes the request on to the gate and its card and starts listening. A result is
 * stored and turned into a flow action, and once the screen closes, TellAsker hands the stored
 * result over. Meanwhile the screen changes the global random generator and multi-touch, and
 * GiveBack restores both.
 */
#include "settings/gates/AgeGateView.h"

#include "core/touch/TouchManager.h"
#include "engine/data/Characters.h"
#include "engine/input/Input.h"
#include "localization/GetLocalizedText.h"
#include "persistence/saving/SaveManager.h"
#include "settings/gates/IAgeGateLabels.h"
#include "settings/gates/IAgeGateViewUI.h"
#include "telemetry/PemboTelemetry.h"
#include "ui/flow/FlowManager.h"
#include "ui/toolkit/Navigation.h"

namespace game
{
ENGINE_FIELDS(AgeGateView, m_AgeGate)

namespace
{
constexpr const char *LEAVING_APP = "AGEGATE_LEAVING_APP", *PARAMETER = "PARAMETER", *RESULT = "RESULT";

// Whoever asked may lead on to another screen, and no way is open before the present change is over.
Routine Report(std::function<void(AgeGate::eResult)> closed, AgeGate::eResult result)
{
    // Both arguments are taken by value, so they live on in the routine when the screen that
    // started it is gone.
    while (FlowManager::Instance()->IsBusy())
        co_yield NextFrame();
    closed(result);
}
}

void AgeGateView::OnCreate()
{
    Super::OnCreate();
    m_UI = Owner()->GetBelow<IAgeGateViewUI>(true);
    // This has to be read before the next line switches it off, or GiveBack would never switch it
    // on again.
    m_InputMultitouchEnabledValue = Input::IsMultiTouch();
    Input::SetMultiTouch(false);
    TouchManager::CancelAllTouches();
}

// The request

void AgeGateView::OnViewLoaded(const Parameters& parameters)
{
    Super::OnViewLoaded(parameters);
    // The questions take nothing from the chance that the game plays with.
    m_RandomState = GlobalRandom().State();
    // The old state is stored first because this line overwrites it.
    GlobalRandom() = Random::Unpredictable();
    m_Opened = parameters.Get("OPENED_ACTION", std::function<void()>());
    m_Closed = parameters.Get("CLOSED_ACTION", std::function<void(AgeGate::eResult)>());
    if (const Value* const value = GetParameter(PARAMETER))
        m_ViewLoadedParameters = *value;
    ApplyRequest(parameters);
    // The event name holds the location and the kind of question, and both are settled in
    // ApplyRequest.
    LogOpen();
    m_AgeGate->ResultReceived.Add(this, &AgeGateView::OnAgeGateResultReceived);
    if (m_UI)
        m_UI->CloseButtonAction.Add(this, &AgeGateView::OnCloseButtonReleased);
}

void AgeGateView::ApplyRequest(const Parameters& parameters)
{
    // A key that the request leaves out changes nothing, which is different from one that is there
    // and false.
    const auto apply = [&](const char* key, const auto& set)
    {
        if (const auto isOn = parameters.Get<bool>(key))
            set(*isOn);
    };
    apply("SAVE_BIRTHYEAR", [&](bool isSaved) { m_AgeGate->SetSaveBirthYear(isSaved); });
    apply("SHOW_RESULT_MESSAGE", [&](bool isShown) { m_AgeGate->SetShowResultMessage(isShown); });
    if (m_UI)
    {
        apply("SHOW_CHALLENGE_MESSAGE", [&](bool isShown) { m_UI->SetShowChallengeMessage(isShown); });
        apply("SHOW_CLOSE_MESSAGE", [&](bool isShown) { m_UI->SetShowCloseButton(isShown); });
        apply("FULL_SCREEN_CLOSE_BUTTON", [&](bool isEnabled) { m_UI->SetFullScreenCloseButtonEnabled(isEnabled); });
        apply("SHOW_NOTE_MESSAGE", [&](bool isShown) { m_UI->SetShowLeavingAppDisclaimer(isShown); });
        apply("SHOW_TITLE", [&](bool isShown) { m_UI->SetShowTitle(isShown); });
    }
    m_FiringLocation = ToUpper(parameters.Get("AGE_GATE_FIRING_LOCATION", std::string()));
    m_AgeGate->SetChallengeParameters(parameters.Get("CHALLENGE_PARAMETERS", std::shared_ptr<Parameters>()));
    const std::string leaving = GetLocalizedText(LEAVING_APP, "");
    m_AgeGate->SetLabel(eAgeGateLabel::BOTTOM_TITLE, GetLocalizedText(parameters.Get("NOTE_MESSAGE", std::string(LEAVING_APP)), leaving));

    m_AgeGate->AskFirst();
    // The place may choose its own question here, so this runs before the request's own type is
    // looked at.
    if (!m_FiringLocation.empty())
        m_AgeGate->CheckOverrideLocation(m_FiringLocation);
    const auto named = parameters.Get<std::string>("CHALLENGE_TYPE");
    // The type may come as a name or as the enum value; the name is tried first. DEFAULT, or no
    // entry at all, keeps what the gate has by now.
    const auto type = named ? AgeGate::GetChallengeType(*named) : parameters.Get("CHALLENGE_TYPE", AgeGate::eChallengeType::DEFAULT);
    // What was asked for goes before what is set for the place.
    if (type != AgeGate::eChallengeType::DEFAULT && type != m_AgeGate->ChallengeType())
        m_AgeGate->SetChallengeType(type);
    // Zero, a negative number or no entry keeps the gate's own limit; 3 sets it to 3.
    if (const int attempts = parameters.Get("MAX_ATTEMPTS", 0); attempts > 0)
        m_AgeGate->SetMaxRetryCount(attempts);
}

void AgeGateView::OpenView(const Parameters& parameters)
{
    Super::OpenView(parameters);
    if (const Ref<NavigationLayout> navigation = Get<NavigationLayout>())
        navigation->Initialize(Owner()->GetBelow<CanvasElementEvents>());
    if (m_Opened)
        m_Opened();
}

// Only the uppermost screen takes what is typed.
void AgeGateView::OnFrame()
{
    if (State() == eStateId::OPENED)
        m_AgeGate->TakeTypedKeys();
}

// The way out

void AgeGateView::OnAgeGateResultReceived(AgeGate::eResult result)
{
    // TellAsker reads this later. It stays CANCELLED when the screen goes without any result.
    m_Result = result;
    const bool isPassed = result == AgeGate::eResult::SUCCESS;
    if (isPassed && !m_FiringLocation.empty())
        CountSuccess();
    // The asker's own value travels back next to the name of the result.
    const Parameters parameters{{PARAMETER, m_ViewLoadedParameters}, {RESULT, std::string(NameOf(result))}};
    // Each result other than SUCCESS leaves by the ordinary closing action; only the RESULT entry
    // tells them apart.
    if (!FlowManager::IsInstanceNull())
        FlowManager::Instance()->TriggerAction(isPassed ? "SUCCESS" : FlowManager::FLOW_ACTION_CLOSE, parameters);
}

// Going back by hand reports no result, so m_Result stays as it was. While the gate is telling how
// it went, the tap is ignored.
void AgeGateView::OnCloseButtonReleased()
{
    // Nor does the return key take back the number that it ends.
    if (!FlowManager::IsInstanceNull() && !m_AgeGate->IsTellingHowItWent())
        FlowManager::Instance()->TriggerAction(FlowManager::FLOW_ACTION_CLOSE);
}

void AgeGateView::CloseView(const Parameters& parameters)
{
    m_AgeGate->ResultReceived.Remove(this, &AgeGateView::OnAgeGateResultReceived);
    if (m_UI)
        m_UI->CloseButtonAction.Remove(this, &AgeGateView::OnCloseButtonReleased);
    // If the value that came with the request is a scene object, it gets a message of its own,
    // apart from the m_Closed callback.
    if (const auto asker = m_ViewLoadedParameters.Get<Ref<SceneObject>>())
        (*asker)->Send("OnAgeGateClosed", parameters.Get(ActionNode::ACTION_PARAM, std::string()));
    Super::CloseView(parameters);
    LogClose();
    TellAsker();
}

// When the app ends, screens still go, and nobody waits any more.
void AgeGateView::TellAsker()
{
    // The exchange empties m_Closed, so the asker hears once even though both CloseView and
    // OnDestroy come here. The routine runs on the FlowManager because this screen may be gone
    // before the flow is free.
    if (const auto closed = std::exchange(m_Closed, {}); closed && !IsQuitting())
        FlowManager::Instance()->Start(Report(closed, m_Result));
}

void AgeGateView::OnViewClosed()
{
    Super::OnViewClosed();
    GiveBack();
}

// A new full screen takes a whole stack of screens away without their closing steps.
void AgeGateView::OnDestroy()
{
    GiveBack();
    TellAsker();
    Super::OnDestroy();
}

// Both values are emptied as they are used, so the second call, from OnDestroy after OnViewClosed,
// changes nothing. Multi-touch comes back only if it was on before, and the generator is left
// alone if no request was ever loaded.
void AgeGateView::GiveBack()
{
    if (const auto state = std::exchange(m_RandomState, std::nullopt))
        GlobalRandom().SetState(*state);
    if (std::exchange(m_InputMultitouchEnabledValue, false))
        Input::SetMultiTouch(true);
}

// What others learn

void AgeGateView::CountSuccess()
{
    // With the location "SHOP" and 2 passes saved, 3 is stored under "AGE_GATE_SUCCESSES_SHOP" and
    // reported as "SHOP_AgeGateSuccess".
    const std::string key = "AGE_GATE_SUCCESSES_" + m_FiringLocation;
    const int successes = SaveManager::Instance()->Load(key, 0) + 1;
    SaveManager::Instance()->Save(key, successes);
    PemboTelemetry::SetUserProperties({{m_FiringLocation + "_AgeGateSuccess", std::to_string(successes)}});
}

void AgeGateView::LogOpen() const
{
    // "SHOP" gives a name that begins with "SHOP.AgeGate."; without a location it begins with
    // "AgeGate.".
    const std::string location = m_FiringLocation.empty() ? "" : m_FiringLocation + ".";
    PemboTelemetry::LogEvent(location + "AgeGate." + std::string(NameOf(m_AgeGate->ChallengeType())) + ".Open");
}

void AgeGateView::LogClose() const
{
    // There may be no challenge, and then 0 failed attempts are reported.
    const AgeGateChallenge* const challenge = m_AgeGate->Challenge();
    PemboTelemetry::LogEvent("AgeGate", {{"result", std::string(NameOf(m_AgeGate->Result()))},
                                         {"type", std::string(NameOf(m_AgeGate->ChallengeType()))},
                                         {"location", m_FiringLocation.empty() ? FromViewKey() : m_FiringLocation},
                                         {"failedAttempts", std::to_string(challenge ? challenge->AttemptsCount() : 0)}});
}
}
