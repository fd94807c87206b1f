/*
 * Puts an instance of the template under this object and reports back within the same call. Hide
 * runs its callback first and then destroys the instance.
 */
#include "ui/loading/RTLoadingScreen.h"

namespace game
{
ENGINE_FIELDS(RTLoadingScreen)

void RTLoadingScreen::OnDestroy()
{
    Super::OnDestroy();
    m_OnShown = m_OnHidden = {};
}

void RTLoadingScreen::Show(Callback onShown)
{
    // A second Show without a Hide uses the same instance again.
    if (!m_LoadingScreenVisuals)
        if (const auto original = Load<SceneObject>(TEMPLATE_PATH))
            m_LoadingScreenVisuals = Instantiate(original);
    if (m_LoadingScreenVisuals)
    {
        m_LoadingScreenVisuals->AttachKeepingWorld(Owner());
        m_LoadingScreenVisuals->SetPosition({});
    }
    // Without a template the callback runs all the same.
    m_OnShown = std::move(onShown);
    OnShown();
}

void RTLoadingScreen::OnShown()
{
    if (m_OnShown)
        m_OnShown();
}

void RTLoadingScreen::Hide(Callback onHidden)
{
    m_OnHidden = std::move(onHidden);
    OnHidden();
}

void RTLoadingScreen::OnHidden()
{
    if (m_OnHidden)
        m_OnHidden();
    Destroy(m_LoadingScreenVisuals);
    m_LoadingScreenVisuals = nullptr;
}
}
