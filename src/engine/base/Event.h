#pragma once

#include "engine/base/Object.h"

#include <array>
#include <cstring>
#include <memory>
#include <tuple>
#include <vector>

namespace engine
{
// Names a handler that was added as a lambda, so that it can be removed.
using EventToken = std::uint64_t;

// The part of an event that does not depend on what it hands out. It stands in a .cpp, or every file would build it again.
class EventHandlers
{
public:
    void Remove(EventToken token);
    void Clear() { m_Handlers.reset(); }
    bool IsEmpty() const { return !m_Handlers || m_Handlers->empty(); }

protected:
    struct sHandler
    {
        sHandler();
        sHandler(const sHandler&);
        ~sHandler();

        Ref<Object> m_Owner;
        void* m_Target = nullptr;
        std::array<std::uintptr_t, 2> m_Method{};
        void (*m_Call)(const sHandler&, void* arguments) = nullptr;
        std::shared_ptr<void> m_Lambda;
        EventToken m_Token = 0;
    };

    EventHandlers();
    EventHandlers(const EventHandlers&);
    EventHandlers& operator=(const EventHandlers&);
    ~EventHandlers();

    EventToken AddHandler(const sHandler& handler);
    void RemoveHandler(const sHandler& handler);
    EventToken Find(const sHandler& handler) const;
    void RaiseAll(void* arguments) const;
    void RaiseAllGuarded(std::string_view name, void* arguments) const noexcept;

private:
    std::vector<sHandler>& Change();

    std::shared_ptr<std::vector<sHandler>> m_Handlers;
};

// Handlers called in the order in which they were added. A handler is an object and one of its functions, which can be
// compared, or a lambda with a token. Those whose object is destroyed are skipped. Changes made while the event is
// being raised count from the next time on. What a handler throws ends the raise and reaches whoever raised the event.
// A copied event has a list of its own.
template <class... Args>
class Event : public EventHandlers
{
public:
    using EventHandlers::Remove;

    // The target is `this` or a Ref.
    template <class Target, class Method>
        requires std::is_member_function_pointer_v<Method>
    void Add(const Target& target, Method method)
    {
        AddHandler(MakeHandler(&*target, method));
    }

    template <class Target, class Method>
    void AddOnce(const Target& target, Method method)
    {
        Remove(target, method);
        Add(target, method);
    }

    template <class Target, class Method>
    void Remove(const Target& target, Method method)
    {
        RemoveHandler(MakeHandler(&*target, method));
    }

    // Called as long as the owner exists.
    template <class Lambda>
        requires std::is_invocable_v<Lambda&, Args&...>
    EventToken Add(Ref<Object> owner, Lambda lambda)
    {
        sHandler handler;
        handler.m_Owner = owner;
        handler.m_Lambda = std::make_shared<Lambda>(std::move(lambda));
        handler.m_Call = [](const sHandler& self, void* arguments)
        { std::apply(*static_cast<Lambda*>(self.m_Lambda.get()), *static_cast<std::tuple<Args&...>*>(arguments)); };
        return AddHandler(handler);
    }

    void Raise(Args... args) const
    {
        std::tuple<Args&...> arguments(args...);
        RaiseAll(&arguments);
    }
    // What a handler throws is logged under this name, and the others still have their turn.
    void RaiseGuarded(std::string_view name, Args... args) const noexcept
    {
        std::tuple<Args&...> arguments(args...);
        RaiseAllGuarded(name, &arguments);
    }

private:
    template <class T, class Method>
    static sHandler MakeHandler(T* object, Method method)
    {
        static_assert(std::is_invocable_v<Method, T*, Args&...>, "the handler does not take what the event hands out");
        static_assert(sizeof method == sizeof sHandler::m_Method);
        sHandler handler;
        handler.m_Owner = object;
        handler.m_Target = object;
        std::memcpy(&handler.m_Method, &method, sizeof method);
        handler.m_Call = [](const sHandler& self, void* arguments)
        {
            Method call;
            std::memcpy(&call, &self.m_Method, sizeof call);
            const auto run = [&](Args&... args) { (static_cast<T*>(self.m_Target)->*call)(args...); };
            std::apply(run, *static_cast<std::tuple<Args&...>*>(arguments));
        };
        return handler;
    }
};
}
