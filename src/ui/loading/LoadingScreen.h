#pragma once

#include "engine/Engine.h"

namespace game
{
// Covers the display while one screen is exchanged for another. This plain one shows and hides within the call; others
// override the steps and call OnShown or OnHidden when their animation is over.
class LoadingScreen : public Component
{
    ENGINE_CLASS(LoadingScreen, Component)

public:
    using Callback = std::function<void()>;

    bool DestroyOnHidden() const { return m_DestroyOnHidden; }
    // From the call of Show or Hide until its sequence has ended.
    virtual bool IsBusy() const { return m_IsBusy; }

    // The callbacks run when the screen covers the display, and when it has gone.
    virtual void Show(Callback show, const Parameters& flowParameters);
    virtual void Hide(Callback hide);

protected:
    void OnDestroy() override;

    virtual void SetBusy(bool isBusy) { m_IsBusy = isBusy; }
    virtual void StartShowSequence() { OnShowSequenceStarted(); }
    virtual void OnShowSequenceStarted() { OnShown(); }
    virtual void StartHideSequence() { OnHidingSequenceStarted(); }
    virtual void OnHidingSequenceStarted() { OnHidden(); }
    virtual void OnShown();
    virtual void OnHidden();
    virtual void DestroyLoadingScreen() { Destroy(Owner()); }

    Parameters m_FlowParameters;
    bool m_DestroyOnHidden = false;
    bool m_DeactivateAfterLoading = true;

private:
    bool m_IsBusy = false;
    std::vector<Callback> m_ShowCallbacks, m_HideCallbacks;
};
}
