#pragma once

#include "engine/scene/Component.h"

#include <utility>

namespace engine
{
// The components that have overridden one per-frame hook, and run now.
class HookList
{
public:
    explicit HookList(std::size_t kind) : m_Kind(kind) {}
    void Add(Component& component);
    void Remove(Component& component);

    // Those that join meanwhile wait for the next time.
    template <class Hook>
    void Run(const char* name, Hook hook)
    {
        CloseGaps();
        for (std::size_t i = 0, count = m_Components.size(); i < count; ++i)
            if (Component* const component = m_Components[i])
                try
                {
                    hook(*component);
                }
                catch (...)
                {
                    LogCurrentException(component, name);
                }
    }

private:
    void CloseGaps();

    std::size_t m_Kind;
    bool m_HasGaps = false;
    std::vector<Component*> m_Components;
};
}
