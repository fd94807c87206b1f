/*
 * Keeps an event's handlers in one shared list that is copied before a change whenever someone
 * else holds it too. A raise holds the list for as long as it walks it, so handlers that are added
 * or removed meanwhile go into a new list and the walk is not disturbed. Copies of an event share
 * a list in the same way until one of them changes it.
 */
#include "engine/base/Event.h"

namespace engine
{
EventHandlers::sHandler::sHandler() = default;
EventHandlers::sHandler::sHandler(const sHandler&) = default;
EventHandlers::sHandler::~sHandler() = default;
EventHandlers::EventHandlers() = default;
EventHandlers::EventHandlers(const EventHandlers&) = default;
EventHandlers& EventHandlers::operator=(const EventHandlers&) = default;
EventHandlers::~EventHandlers() = default;

// The list to change: a new one when the present one is being walked, or belongs to a copy too.
std::vector<EventHandlers::sHandler>& EventHandlers::Change()
{
    if (!m_Handlers)
        m_Handlers = std::make_shared<std::vector<sHandler>>();
    else if (m_Handlers.use_count() > 1)
        m_Handlers = std::make_shared<std::vector<sHandler>>(*m_Handlers);
    return *m_Handlers;
}

EventToken EventHandlers::AddHandler(const sHandler& handler)
{
    // Counted up before use, so tokens start at 1 and Find() can return 0 for "none".
    static EventToken s_LastToken = 0;
    auto& handlers = Change();
    // Raising only skips handlers whose owner is gone; here they leave the list.
    std::erase_if(handlers, [](const sHandler& old) { return !old.m_Owner; });
    handlers.push_back(handler);
    return handlers.back().m_Token = ++s_LastToken;
}

// The one that was added last.
EventToken EventHandlers::Find(const sHandler& handler) const
{
    // With two handlers this visits index 1, then 0. Lambdas can't be compared and are passed
    // over.
    for (auto i = m_Handlers ? m_Handlers->size() : 0; i-- > 0;)
        if (const sHandler& one = (*m_Handlers)[i]; !one.m_Lambda && one.m_Owner == handler.m_Owner && one.m_Method == handler.m_Method)
            return one.m_Token;
    return 0;
}

void EventHandlers::RemoveHandler(const sHandler& handler)
{
    if (const EventToken token = Find(handler))
        Remove(token);
}

void EventHandlers::Remove(EventToken token)
{
    if (m_Handlers)
        std::erase_if(Change(), [&](const sHandler& handler) { return handler.m_Token == token; });
}

void EventHandlers::RaiseAll(void* arguments) const
{
    // A second owner: Clear() in a handler can't destroy the list under the loop.
    const auto handlers = m_Handlers;
    if (!handlers)
        return;
    for (const sHandler& handler : *handlers)
        if (handler.m_Owner)
            handler.m_Call(handler, arguments);
}

void EventHandlers::RaiseAllGuarded(std::string_view name, void* arguments) const noexcept
{
    const auto handlers = m_Handlers;
    if (!handlers)
        return;
    for (const sHandler& handler : *handlers)
        if (handler.m_Owner)
            Guarded(&*handler.m_Owner, name, [&] { handler.m_Call(handler, arguments); });
}
}
