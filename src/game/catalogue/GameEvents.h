#pragma once

#include "engine/Engine.h"

namespace game
{
enum class GameEvent
{
    // Two fingers on the driver's view come together, and move apart.
    OnZoomOut,
    OnZoomIn,
    OnGameEventExample1,
};

// What a handler is given.
struct sGameEventNews
{
    Value sender;
    std::vector<Value> args;
};

// Events that anybody may fire and anybody hear. A handler has a function named like the event, which its class lists:
//
//     ENGINE_FIELDS(Balloon, &Balloon::OnZoomIn)
//     void Balloon::OnZoomIn(const sGameEventNews& news) { … }
//     GameEvents::Register(GameEvent::OnZoomIn, this);
class GameEvents
{
public:
    // One that registers twice is called twice. A warning for one without such a function.
    static void Register(GameEvent gameEvent, Ref<Object> handler);
    static void Unregister(GameEvent gameEvent, Ref<Object> handler);
    // In the order in which they registered.
    static void Fire(GameEvent gameEvent, Value sender = {}, std::vector<Value> args = {});
};
}
