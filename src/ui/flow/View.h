#pragma once

#include "core/notifications/SubjectObserver.h"

namespace game
{
class TelemetryContext;
class ViewComponent;

// A screen: it stands on the root object of its own scene. The flow manager leads it through its life, and it hands each
// step on to its components and tells its observers.
//
// A screen that animates its coming or going overrides the matching sequence step and calls the final step when the
// animation is over. The flow manager waits for that: every opening and every closing must report exactly once.
class View : public SubjectObserver
{
    ENGINE_CLASS(View, SubjectObserver)

public:
    enum class eStateId
    {
        LOADED,
        OPENING,
        OPENED,
        CLOSING,
        CLOSED,
        FOCUS_LOSING,
        FOCUS_LOST,
    };

    View();
    ~View() override;

    eStateId State() const { return m_StateId; }
    const std::string& Key() const { return m_Key; }
    void SetKey(std::string key) { m_Key = std::move(key); }
    // The screen and the action that led here.
    const std::string& FromViewKey() const { return m_FromViewKey; }
    const std::string& FromActionKey() const { return m_FromActionKey; }
    // Of the latest step; none when it is absent.
    const Value* GetParameter(std::string_view parameterKey) const;

    // While it is loading, the flow manager does not show it yet.
    bool IsLoading() const { return m_IsLoading; }
    void StartLoading() { m_IsLoading = true; }
    void StopLoading() { m_IsLoading = false; }

    // Whether actions that had to wait may run while this screen is shown.
    virtual bool HandlesQueuedActions() const { return true; }
    // True for a screen that prepares itself and calls StopLoading when it is ready.
    virtual bool InitialLoadingState() const { return false; }

    virtual void OnViewLoading(const Parameters& parameters);
    virtual void OnViewLoaded(const Parameters& parameters);
    virtual void OpenView(const Parameters& parameters);
    virtual void GainFocus(const Parameters& parameters);
    virtual void CloseView(const Parameters& parameters);
    virtual void LoseFocus(const Parameters& parameters);
    virtual void HandleAction(const std::string& action, const Parameters& parameters);
    // Every component is asked; one refusal is enough.
    virtual bool OnTriggerAction(const std::string& action, const Parameters& parameters);

    // What the opening has begun for the screen's telemetry. Twice does no harm.
    void EndTelemetry();

    // Finds the components anew, inactive ones too.
    void InitViewComponents();

    // For the flow manager, which may cover a screen that is still to be opened.
    bool m_IsUnopened = false;
    // Darkens what lies below it.
    bool m_IsDimming = false;

protected:
    void OnCreate() override;
    void OnDestroy() override;

    virtual void StartOpeningSequence();
    virtual void StartFocusGainingSequence();
    virtual void StartClosingSequence();
    virtual void StartFocusLosingSequence();
    virtual void OnViewOpened();
    virtual void OnFocusGain();
    virtual void OnViewClosed();
    virtual void OnFocusLost();

    const Parameters& LatestParameters() const { return m_Parameters; }

private:
    void Enter(eStateId state, const Parameters& parameters);
    void Enter(eStateId state);
    void StartTelemetry();
    template <class Call>
    void ForComponents(Call call);

    eStateId m_StateId = eStateId::CLOSED;
    std::string m_Key;
    std::string m_FromViewKey, m_FromActionKey;
    bool m_IsLoading = false;
    Parameters m_Parameters;
    std::vector<Ref<ViewComponent>> m_ViewComponents;
    std::shared_ptr<TelemetryContext> m_TelemetryContext;
};
}
