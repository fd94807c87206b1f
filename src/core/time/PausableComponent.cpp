/*
 * Passes the pause manager's calls on to its owner. The constructor registers it, and Unregister
 * takes it out and lets go of the owner.
 */
#include "core/time/PausableComponent.h"

#include "core/time/PauseManager.h"

namespace game
{
PausableComponent::PausableComponent(Ref<IPausable> owner, std::string identifier)
    : m_PausableObj(owner), m_identifier(std::move(identifier))
{
    PauseManager::Instance()->RegisterListener(this);
}

void PausableComponent::Unregister()
{
    // Without this check, Instance would make a manager just to leave it.
    if (!PauseManager::IsInstanceNull())
        PauseManager::Instance()->UnregisterListener(this);
    m_PausableObj = nullptr;
}

void PausableComponent::PauseBegin()
{
    if (m_PausableObj)
        m_PausableObj->OnPause();
    // Set after the owner was told, so IsPaused is still false within OnPause.
    m_isPaused = true;
}

void PausableComponent::PauseEnd()
{
    if (m_PausableObj)
        m_PausableObj->OnResume();
    m_isPaused = false;
}
}
