/*
 * Keeps components in a vector and, in each, its place there counted from 1, so that 0 means
 * absent and joining twice does nothing.
 */
#include "engine/scene/HookList.h"

namespace engine
{
void HookList::Add(Component& component)
{
    if (component.m_HookPlaces[m_Kind])
        return;
    m_Components.push_back(&component);
    component.m_HookPlaces[m_Kind] = std::uint32_t(m_Components.size());
}

void HookList::Remove(Component& component)
{
    if (const auto place = std::exchange(component.m_HookPlaces[m_Kind], 0))
    {
        // Erasing here would shift the entries under a Run in progress, so the gap stays until the
        // next one begins.
        m_Components[place - 1] = nullptr;
        m_HasGaps = true;
    }
}

void HookList::CloseGaps()
{
    if (!std::exchange(m_HasGaps, false))
        return;
    std::erase(m_Components, nullptr);
    for (std::uint32_t i = 0; i < m_Components.size(); ++i)
        m_Components[i]->m_HookPlaces[m_Kind] = i + 1;
}
}
