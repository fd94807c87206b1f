#pragma once

#include "engine/base/Object.h"
#include "engine/base/Operation.h"

#include <coroutine>
#include <functional>
#include <memory>
#include <type_traits>
#include <vector>

namespace engine
{
class Component;
struct sRoutineState;

// A sequence of steps with waits between them, written as one function: `co_yield Seconds(0.5f);`. It does nothing until
// a component starts it, or somebody steps it by hand. Copies are the same routine.
class [[nodiscard("a routine does nothing until it is started")]] Routine
{
public:
    template <class... Parameters>
    class Promise;

    Routine();
    Routine(const Routine&);
    Routine(Routine&&) noexcept;
    Routine& operator=(const Routine&);
    ~Routine();

    // Runs on to the next wait. False once the routine is over.
    bool Step();
    const class Wait& CurrentWait() const;

    // From inside, the present step still finishes. Then the routine lets go of all that it holds.
    void Stop();
    bool IsOver() const;

private:
    friend class Wait;
    friend class RoutineRunner;
    friend struct sRoutineState;
    class PromiseBase;
    explicit Routine(std::shared_ptr<sRoutineState> state);

    std::shared_ptr<sRoutineState> m_State;
};

// What starting a routine returns: something to stop it by, or to wait for.
class StartedRoutine : public Routine
{
public:
    StartedRoutine() = default;
    explicit StartedRoutine(const Routine& routine) : Routine(routine) {}
};

enum class eWait : unsigned char
{
    NEXT_FRAME,
    END_OF_FRAME,
    PHYSICS_STEP,
    SECONDS,
    REAL_SECONDS,
    ROUTINE,
};

// What a routine waits for: a description, so that it can be handed on, and handed out again to begin anew.
class Wait
{
public:
    Wait(eWait kind, float seconds = 0);
    Wait(const Routine& routine);
    Wait(const Operation& operation);
    Wait(eWait kind, std::function<bool()> isOver);
    Wait(const Wait&);
    Wait(Wait&&) noexcept;
    Wait& operator=(const Wait&);
    Wait& operator=(Wait&&) noexcept;
    ~Wait();

private:
    friend class RoutineRunner;

    eWait m_Kind;
    float m_Seconds = 0;
    std::shared_ptr<std::function<bool()>> m_IsOver;
    std::shared_ptr<sRoutineState> m_Routine;
};

inline Wait NextFrame() { return Wait(eWait::NEXT_FRAME); }
inline Wait EndOfFrame() { return Wait(eWait::END_OF_FRAME); }
inline Wait PhysicsStep() { return Wait(eWait::PHYSICS_STEP); }
inline Wait Seconds(float seconds) { return Wait(eWait::SECONDS, seconds); }
inline Wait RealSeconds(float seconds) { return Wait(eWait::REAL_SECONDS, seconds); }

// Asked once in each frame, or at each end of one.
inline Wait Until(std::function<bool()> isOver, eWait when = eWait::NEXT_FRAME) { return Wait(when, std::move(isOver)); }

struct sRoutineState
{
    ~sRoutineState() { Release(); }
    bool Step();
    void Release();
    bool IsOver() const { return m_IsStopped || !m_Handle; }

    std::coroutine_handle<> m_Handle;
    Wait* m_Wait = nullptr;
    bool m_IsRunning = false;
    bool m_IsStopped = false;

    // The rest is for the runner, which carries on with routines that a component has started.
    Ref<Component> m_Owner;
    std::vector<Routine> m_Inner;
    // In the innermost routine.
    const Wait* m_Pending = nullptr;
};

// A parameter lives in the routine only when it is passed by value, and what a lambda captures dies with the lambda.
// The first may be the object whose function the routine is.
template <class T>
inline constexpr bool IS_ROUTINE_OWNER = std::is_class_v<std::remove_reference_t<T>> && !std::is_const_v<std::remove_reference_t<T>> &&
                                         TypeName<T>().find("<lambda") == std::string_view::npos;

template <class... Parameters>
inline constexpr bool ARE_ROUTINE_PARAMETERS = true;
template <class First, class... Rest>
inline constexpr bool ARE_ROUTINE_PARAMETERS<First, Rest...> =
    (!std::is_reference_v<First> || IS_ROUTINE_OWNER<First>) && (!std::is_reference_v<Rest> && ...);

class Routine::PromiseBase
{
public:
    std::suspend_always initial_suspend() { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    std::suspend_always yield_value(Wait wait);
    void return_void() {}
    void unhandled_exception() { throw; }

protected:
    PromiseBase();
    ~PromiseBase();
    Routine MakeRoutine(std::coroutine_handle<> handle);

private:
    Wait m_Wait{eWait::NEXT_FRAME};
};

template <class... Parameters>
class Routine::Promise : public PromiseBase
{
    static_assert(ARE_ROUTINE_PARAMETERS<Parameters...>, "a routine is a named function, not const, that takes its parameters by value");

public:
    Routine get_return_object() { return MakeRoutine(std::coroutine_handle<Promise>::from_promise(*this)); }
};
}

template <class... Parameters>
struct std::coroutine_traits<engine::Routine, Parameters...>
{
    using promise_type = engine::Routine::Promise<Parameters...>;
};
