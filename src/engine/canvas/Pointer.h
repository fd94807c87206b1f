#pragma once

#include "engine/scene/Parts.h"
#include "engine/scene/World.h"

namespace engine
{
// One finger on a canvas, from its press until it is lifted. All that is told about it gets the same one.
struct sPointer
{
    int m_Finger = 0;
    // In pixels of the game's screen, from the lower left.
    Vector2 m_Position, m_Delta, m_PressPosition;
    // Where it touches the canvas, in the world.
    Vector3 m_World;
    // The uppermost thing below the finger.
    Ref<SceneObject> m_Over;
    // Who has taken the press, and who would take a drag.
    Ref<SceneObject> m_Pressed, m_Dragged;
    bool m_IsDragging = false;
    // Becomes false when a drag has taken over.
    bool m_CanClick = true;
    int m_TapCount = 1;
};

// What components on a canvas may hear. A press, a click or a drag goes to the nearest object that has a component for it:
// the one below the finger, its parent, and so on.
//
// The order for a tap: enter, down, up, click, exit.

class IPointerEnterHandler
{
public:
    virtual ~IPointerEnterHandler() = default;
    // The finger is on the object or on something below it, and no longer.
    virtual void OnPointerEnter(sPointer& pointer) = 0;
    virtual void OnPointerExit(sPointer& pointer) = 0;
};

class IPointerDownHandler
{
public:
    virtual ~IPointerDownHandler() = default;
    virtual void OnPointerDown(sPointer& pointer) = 0;
    // Also when the finger has left, and as soon as something else takes it for a drag.
    virtual void OnPointerUp(sPointer& pointer) = 0;
};

class IPointerClickHandler
{
public:
    virtual ~IPointerClickHandler() = default;
    // Lifted over the object on which it was pressed, without a drag by another one.
    virtual void OnPointerClick(sPointer& pointer) = 0;
};

class IDragHandler
{
public:
    virtual ~IDragHandler() = default;
    // A finger is down that may begin to drag.
    virtual void OnPrepareDrag(sPointer&) {}
    virtual void OnBeginDrag(sPointer&) {}
    virtual void OnDrag(sPointer& pointer) = 0;
    virtual void OnEndDrag(sPointer&) {}
};

class IScrollHandler
{
public:
    virtual ~IScrollHandler() = default;
    // The wheel has been turned above it, by so many notches; above 0 is up.
    virtual void OnScroll(float notches) = 0;
};

// The selected object is the one that keys act on.
class ISelectHandler
{
public:
    virtual ~ISelectHandler() = default;
    virtual void OnSelect() = 0;
    virtual void OnDeselect() = 0;
};

class IFollowHandler
{
public:
    virtual ~IFollowHandler() = default;
    // Keys have selected something on this object or below it, which may have to be brought into view.
    virtual void OnFollow(Ref<SceneObject> selected) = 0;
};

class ISubmitHandler
{
public:
    virtual ~ISubmitHandler() = default;
    virtual void OnSubmit() = 0;
};

enum class eMove
{
    LEFT,
    RIGHT,
    UP,
    DOWN,
};

class IMoveHandler
{
public:
    virtual ~IMoveHandler() = default;
    virtual void OnMove(eMove direction) = 0;
};

// Calls all components of an object that are switched on and have this interface. False when there are none.
template <class Handler, class Call>
bool TellHandlers(Ref<SceneObject> object, const Call& call)
{
    return object && object->IsActive() && CallParts<Handler>(*object, TypeName<Handler>(), call);
}

// The object itself or the nearest above it that has such a component, switched on.
template <class Handler>
Ref<SceneObject> FindHandler(Ref<SceneObject> object)
{
    for (; object; object = object->Parent())
        if (object->IsActive())
            for (const Ref<Component>& component : object->GetAll<Component>())
                if (component->IsActiveAndEnabled() && FindPart<Handler>(*component))
                    return object;
    return {};
}
}
