/*
 * Drives a loading screen through show and hide. Show and Hide store a callback, mark the screen
 * busy and start a sequence that must end in OnShown or OnHidden, where the stored callbacks run.
 */
#include "ui/loading/LoadingScreen.h"

namespace game
{
ENGINE_FIELDS(LoadingScreen, m_DestroyOnHidden, m_DeactivateAfterLoading)

namespace
{
// One that fails must not leave the screen busy for ever.
void RunAndDrop(std::vector<LoadingScreen::Callback>& callbacks)
{
    // The list is emptied before the first call, so a callback that adds another doesn't disturb
    // this loop.
    for (const auto& callback : std::exchange(callbacks, {}))
        Guarded(nullptr, "a call of the loading screen", callback);
}
}

void LoadingScreen::OnDestroy()
{
    m_ShowCallbacks.clear();
    m_HideCallbacks.clear();
}

void LoadingScreen::Show(Callback show, const Parameters& flowParameters)
{
    m_FlowParameters = flowParameters;
    if (show)
        m_ShowCallbacks.push_back(std::move(show));
    Owner()->SetActive(true);
    SetBusy(true);
    StartShowSequence();
}

void LoadingScreen::OnShown()
{
    m_IsBusy = false;
    RunAndDrop(m_ShowCallbacks);
}

void LoadingScreen::Hide(Callback hide)
{
    if (hide)
        m_HideCallbacks.push_back(std::move(hide));
    SetBusy(true);
    StartHideSequence();
}

void LoadingScreen::OnHidden()
{
    RunAndDrop(m_HideCallbacks);
    // Still busy while the hide callbacks run; OnShown clears the flag before its own.
    m_IsBusy = false;
    if (m_DeactivateAfterLoading)
        Owner()->SetActive(false);
    if (m_DestroyOnHidden)
        DestroyLoadingScreen();
}
}
