/*
 * Keeps a list of handlers for each event and calls, on each of them, the class member that is
 * named like the event. The name is looked up when a handler registers and again at every call.
 * Since Register admits only objects that have the function, Fire uses the result of the second
 * lookup without a check.
 */
#include "game/catalogue/GameEvents.h"

namespace game
{
namespace
{
PerRun<std::map<GameEvent, std::vector<Ref<Object>>>> s_Handlers;

// The function of the handler that is named like the event. None without.
const sClassMember* FindFunction(GameEvent gameEvent, Object& handler)
{
    for (const sClassMember& member : handler.GetClass().Members(handler))
        if (member.m_Call && member.m_Name == NameOf(gameEvent))
            return &member;
    return nullptr;
}
}

void GameEvents::Register(GameEvent gameEvent, Ref<Object> handler)
{
    if (!handler)
        return;
    if (!FindFunction(gameEvent, *handler))
        return LogWarning("Object " + handler->Describe() + " doesn't handle the game event " + std::string(NameOf(gameEvent)));
    (*s_Handlers)[gameEvent].push_back(handler);
}

void GameEvents::Unregister(GameEvent gameEvent, Ref<Object> handler)
{
    auto& handlers = (*s_Handlers)[gameEvent];
    // The last that was added.
    const auto found = std::ranges::find(handlers.rbegin(), handlers.rend(), handler);
    // base() points one past the element that was found, so std::prev names the element itself.
    // From A, B, A the last A goes, and A, B stay.
    if (found != handlers.rend())
        handlers.erase(std::prev(found.base()));
}

void GameEvents::Fire(GameEvent gameEvent, Value sender, std::vector<Value> args)
{
    const sGameEventNews news{std::move(sender), std::move(args)};
    // A copy, since handlers may leave.
    for (const Ref<Object>& handler : std::vector((*s_Handlers)[gameEvent]))
        if (handler)
            FindFunction(gameEvent, *handler)->Call(&*handler, sArgument(news));
}
}
