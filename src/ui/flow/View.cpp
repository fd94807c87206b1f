/*
 * Leads a screen through opening, closing and changes of focus. Each of these stores its
 * parameters and state, tells the observers, hands the step to the components and then starts a
 * sequence. Unless a subclass overrides that sequence, it goes straight on to the final step,
 * which reports to the flow manager; a plain OpenView is thus at OPENED before it returns.
 * Telemetry begins with the opening and ends with closing or destruction, so it runs on while the
 * screen is without focus.
 */
#include "ui/flow/View.h"

#include "telemetry/PemboTelemetry.h"
#include "ui/flow/FlowManager.h"
#include "ui/flow/ViewComponent.h"

namespace game
{
ENGINE_FIELDS(View)

View::View() = default;
View::~View() = default;

// Over a copy: a component may go in the middle of a step.
template <class Call>
void View::ForComponents(Call call)
{
    for (const Ref<ViewComponent>& component : std::vector(m_ViewComponents))
        if (component)
            call(*component);
}

void View::OnCreate()
{
    Super::OnCreate();
    // Set before the components are found, so a screen that prepares itself counts as loading from
    // the start.
    m_IsLoading = InitialLoadingState();
    InitViewComponents();
}

void View::InitViewComponents()
{
    m_ViewComponents = Owner()->GetAllBelow<ViewComponent>(true);
    ForComponents([&](ViewComponent& component) { component.SetCurrentView(this); });
}

// A screen that goes without its closing steps still ends what it has opened.
void View::OnDestroy()
{
    EndTelemetry();
    Super::OnDestroy();
}

// The pointer leads into the parameters of the latest step, and the next step that brings its own
// replaces them.
const Value* View::GetParameter(std::string_view parameterKey) const
{
    const auto found = m_Parameters.find(parameterKey);
    return found == m_Parameters.end() ? nullptr : &found->second;
}

void View::Enter(eStateId state, const Parameters& parameters)
{
    m_Parameters = parameters;
    Enter(state);
}

// Keeps the parameters of the step that began the sequence: observers of OPENED get those that
// were given with OPENING.
void View::Enter(eStateId state)
{
    m_StateId = state;
    NotifyObservers(m_Parameters);
}

// Changes neither state nor parameters, so GetParameter does not know these values yet;
// OnViewLoaded stores its own.
void View::OnViewLoading(const Parameters& parameters)
{
    ForComponents([&](ViewComponent& component) { component.OnViewLoading(parameters); });
}

void View::OnViewLoaded(const Parameters& parameters)
{
    Enter(eStateId::LOADED, parameters);
    ForComponents([&](ViewComponent& component) { component.OnViewLoaded(parameters); });
    // Taken after the components have had their turn, so in their OnViewLoaded these two keys
    // still hold the earlier values.
    m_FromViewKey = FlowManager::Instance()->LastActiveViewKey;
    m_FromActionKey = FlowManager::Instance()->LastUsedActionKey;
}

void View::OpenView(const Parameters& parameters)
{
    Enter(eStateId::OPENING, parameters);
    ForComponents([&](ViewComponent& component) { component.OpenView(parameters); });
    StartOpeningSequence();
}

void View::StartOpeningSequence()
{
    ForComponents([](ViewComponent& component) { component.StartOpeningSequence(); });
    OnViewOpened();
}

void View::OnViewOpened()
{
    Enter(eStateId::OPENED);
    // The manager hears of it before the components do, so whatever they trigger in OnViewOpened
    // comes after the report.
    FlowManager::Instance()->OnViewOpenedOrFocusGained();
    ForComponents([](ViewComponent& component) { component.OnViewOpened(); });
    StartTelemetry();
}

void View::GainFocus(const Parameters& parameters)
{
    Enter(eStateId::OPENING, parameters);
    ForComponents([&](ViewComponent& component) { component.GainFocus(parameters); });
    StartFocusGainingSequence();
}

void View::StartFocusGainingSequence()
{
    ForComponents([](ViewComponent& component) { component.StartFocusGainingSequence(); });
    OnFocusGain();
}

// Makes the same report as an opening but starts no telemetry, since that of the opening was never
// ended by the loss of focus.
void View::OnFocusGain()
{
    Enter(eStateId::OPENED);
    FlowManager::Instance()->OnViewOpenedOrFocusGained();
    ForComponents([](ViewComponent& component) { component.OnFocusGain(); });
}

void View::LoseFocus(const Parameters& parameters)
{
    Enter(eStateId::FOCUS_LOSING, parameters);
    ForComponents([&](ViewComponent& component) { component.LoseFocus(parameters); });
    StartFocusLosingSequence();
}

void View::StartFocusLosingSequence()
{
    ForComponents([](ViewComponent& component) { component.StartFocusLosingSequence(); });
    OnFocusLost();
}

void View::OnFocusLost()
{
    Enter(eStateId::FOCUS_LOST);
    // Passes a copy, because the manager may lead this screen into another step during the call,
    // which would overwrite m_Parameters.
    FlowManager::Instance()->OnViewClosedOrFocusLost(Parameters(m_Parameters));
    ForComponents([](ViewComponent& component) { component.OnFocusLost(); });
}

void View::CloseView(const Parameters& parameters)
{
    Enter(eStateId::CLOSING, parameters);
    ForComponents([&](ViewComponent& component) { component.CloseView(parameters); });
    StartClosingSequence();
}

void View::StartClosingSequence()
{
    ForComponents([](ViewComponent& component) { component.StartClosingSequence(); });
    OnViewClosed();
}

void View::OnViewClosed()
{
    Enter(eStateId::CLOSED);
    // When the app ends, screens still close, and there is nobody left to tell.
    if (!FlowManager::IsInstanceNull())
        FlowManager::Instance()->OnViewClosedOrFocusLost(Parameters(m_Parameters));
    ForComponents([](ViewComponent& component) { component.OnViewClosed(); });
    EndTelemetry();
}

void View::HandleAction(const std::string& action, const Parameters& parameters)
{
    ForComponents([&](ViewComponent& component) { component.HandleAction(action, parameters); });
}

bool View::OnTriggerAction(const std::string& action, const Parameters& parameters)
{
    bool isAllowed = true;
    // The &= does not stop at the first refusal: with answers false and true both components are
    // asked, and the result is false. A screen without components allows everything.
    ForComponents([&](ViewComponent& component) { isAllowed &= component.OnTriggerAction(action, parameters); });
    return isAllowed;
}

void View::StartTelemetry()
{
    const auto node = FlowManager::Instance()->CurrentViewNode();
    if (!node)
        return;
    // Made even for a screen that is not tracked; EndTelemetry reads the flag from it and then
    // skips the calls that would have no matching start.
    m_TelemetryContext = std::make_shared<TelemetryContext>(node->ContextName, node->TrackTelemetry);
    if (!node->TrackTelemetry)
        return;
    PemboTelemetry::StartContext(m_TelemetryContext);
    PemboTelemetry::StartTimedEvent(node->ContextName);
}

void View::EndTelemetry()
{
    // Emptying the member first makes a second call find null and return, as happens when a closed
    // screen is destroyed later.
    const auto context = std::exchange(m_TelemetryContext, nullptr);
    if (!context || !context->TrackTelemetry())
        return;
    // Ends in the reverse order of the start: the timed event lies inside its context.
    PemboTelemetry::EndTimedEvent(context->ContextName());
    PemboTelemetry::EndContext();
}
}
