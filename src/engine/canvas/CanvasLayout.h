#pragma once

#include "engine/canvas/RectTransform.h"

namespace engine
{
enum class eLayoutStage
{
    BEFORE_LAYOUT,
    LAYOUT,
    AFTER_LAYOUT,
};

// A component that has asked to hear of the next pass.
class ICanvasElement
{
public:
    virtual ~ICanvasElement() = default;

    // Once for each stage.
    virtual void OnRebuild(eLayoutStage) {}
    // All sizes and places are right now.
    virtual void OnLayoutCompleted() {}
    // At the end of the pass.
    virtual void OnGraphicsCompleted() {}
};

// Brings everything on canvases to its size and place: once in each frame, after the late hooks, and whenever someone asks
// for it. Only what has changed is looked at.
//
// The layout groups and fitters of a tree work along one axis after the other: first all say from the bottom up how much
// room they want, then all are set from the top down. So heights can depend on widths.
class CanvasLayout
{
public:
    // Something about this rectangle or its children asks for another layout.
    static void Mark(Ref<RectTransform> rect);
    // Lays out this rectangle and all below it, now.
    static void Rebuild(Ref<RectTransform> root);
    // Runs a pass now, for all canvases.
    static void Update();

    // Asks for one pass, with its three calls; asking again before it does nothing more.
    template <class T>
    static void Ask(T* element)
    {
        AskFor(Ref<ICanvasElement>(*element, element));
    }
    template <class T>
    static void Forget(T* element)
    {
        ForgetAbout(Ref<ICanvasElement>(*element, element));
    }

    // What all components of an object want together.
    static sLayoutSizes SizesOf(const SceneObject& object, eAxis axis);
    static float PreferredSize(Ref<RectTransform> rect, eAxis axis);

private:
    friend class RectTransform;

    // Calls the size-changed hooks of the object, before it returns. Hooks may set sizes themselves.
    static void TellChanged(Ref<RectTransform> rect);
    static void TellLater(Ref<RectTransform> rect);
    static void Tell(const RectTransform& rect);

    static void AskFor(Ref<ICanvasElement> element);
    static void ForgetAbout(Ref<ICanvasElement> element);
    static void RebuildMarked();
    static void Calculate(const SceneObject& object, eAxis axis);
    static void Set(const SceneObject& object, eAxis axis);
};
}
