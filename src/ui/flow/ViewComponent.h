#pragma once

#include "core/notifications/SubjectObserver.h"

namespace game
{
class View;

// A part of a screen that adds behaviour to it. It hears every step of the screen's life.
class ViewComponent : public SubjectObserver
{
    ENGINE_CLASS(ViewComponent, SubjectObserver)

public:
    Ref<View> CurrentView() const { return m_View; }
    void SetCurrentView(Ref<View> view) { m_View = view; }

    // An action is about to start while this screen is shown; false refuses it.
    virtual bool OnTriggerAction(const std::string&, const Parameters&) { return true; }
    // An action has led to the screen that is already shown.
    virtual void HandleAction(const std::string&, const Parameters&) {}

    virtual void OnViewLoading(const Parameters&) {}
    virtual void OnViewLoaded(const Parameters&) {}
    virtual void OpenView(const Parameters&) {}
    virtual void CloseView(const Parameters&) {}
    virtual void GainFocus(const Parameters&) {}
    virtual void LoseFocus(const Parameters&) {}

    virtual void StartOpeningSequence() {}
    virtual void StartClosingSequence() {}
    virtual void StartFocusGainingSequence() {}
    virtual void StartFocusLosingSequence() {}

    virtual void OnViewOpened() {}
    virtual void OnViewClosed() {}
    virtual void OnFocusGain() {}
    virtual void OnFocusLost() {}

protected:
    void OnDestroy() override;

private:
    Ref<View> m_View;
};
}
