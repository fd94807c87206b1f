/*
 * Gathers rectangles whose layout is out of date and rebuilds them in the layout phase. Mark
 * climbs to the outermost layout group, and Update works through the marks, measuring from the
 * leaves up and placing from the root down, with calls to the asking elements before and after.
 * Changed rectangles are reported to the components of their object through TellChanged. All of it
 * shares one sState, whose flags keep Update and TellChanged from running inside themselves.
 */
#include "engine/canvas/CanvasLayout.h"

#include "engine/scene/Parts.h"

#include <algorithm>

namespace engine
{
namespace
{
// Handlers that never agree on a size are left alone after so many tries.
constexpr int MOST_ROUNDS = 8;

struct sState
{
    sState()
    {
        // Creating the state is what ties Update to the layout phase.
        World::Current().At(ePhase::LAYOUT, [] { CanvasLayout::Update(); });
    }

    // Holds each root once. A rectangle may be gone by the time of the pass, so it is tested then.
    std::vector<Ref<RectTransform>> m_Marked;
    std::vector<Ref<ICanvasElement>> m_Asking;
    // Whose size has changed and whose hooks have not heard of it.
    std::vector<Ref<RectTransform>> m_Changed, m_New;
    // While this is set, a call to TellChanged only adds to m_Changed.
    bool m_IsTelling = false;
    bool m_IsUpdating = false;
};
PerRun<sState> s_State;

bool HasGroup(const SceneObject& object)
{
    bool has = false;
    CallParts<ILayoutController>(object, "layout", [&](const ILayoutController& controller) { has |= controller.PlacesChildren(); });
    return has;
}

int Depth(const Ref<RectTransform>& rect)
{
    int depth = 0;
    for (Ref<SceneObject> above = rect->Owner()->Parent(); above; above = above->Parent())
        ++depth;
    return depth;
}
}

// Marks

void CanvasLayout::Mark(Ref<RectTransform> rect)
{
    // Calculate and Set skip inactive objects, so a mark on one would do nothing.
    if (!rect || !rect->Owner()->IsActive())
        return;
    // What an outer group makes of it decides.
    Ref<SceneObject> root = rect->Owner();
    // Climbs only while the direct parent has a rectangle and places its children. If A holds B
    // and B holds C, and both place children, marking C marks A; if B does not, C itself is
    // marked.
    while (root->Parent() && root->Parent()->Get<RectTransform>() && HasGroup(*root->Parent()))
        root = root->Parent();
    auto& marked = s_State->m_Marked;
    if (const auto top = root->Get<RectTransform>(); std::find(marked.begin(), marked.end(), top) == marked.end())
        marked.push_back(top);
}

void CanvasLayout::AskFor(Ref<ICanvasElement> element)
{
    // Asking twice before a pass counts once.
    if (auto& asking = s_State->m_Asking; std::find(asking.begin(), asking.end(), element) == asking.end())
        asking.push_back(element);
}

void CanvasLayout::ForgetAbout(Ref<ICanvasElement> element) { std::erase(s_State->m_Asking, element); }

// Passes

void CanvasLayout::Update()
{
    if (std::exchange(s_State->m_IsUpdating, true))
        return;
    // The list is taken out first, because a hook may call TellLater and so grow it during the
    // loop. Such entries wait for the next pass.
    for (const Ref<RectTransform>& rect : std::exchange(s_State->m_New, {}))
        TellChanged(rect);

    // Those who ask meanwhile wait for the next pass.
    const std::vector<Ref<ICanvasElement>> asking = std::exchange(s_State->m_Asking, {});
    const auto tell = [&](const auto& call)
    {
        // An earlier call may have removed an element, so each is tested right before its turn.
        for (const Ref<ICanvasElement>& element : asking)
            if (element)
                Guarded(nullptr, "canvas element", [&] { call(*element); });
    };
    tell([](ICanvasElement& element) { element.OnRebuild(eLayoutStage::BEFORE_LAYOUT); });
    // Comes after the first calls, so that what they mark is still laid out in this pass.
    RebuildMarked();
    tell([](ICanvasElement& element) { element.OnRebuild(eLayoutStage::LAYOUT); });
    tell([](ICanvasElement& element) { element.OnRebuild(eLayoutStage::AFTER_LAYOUT); });
    tell([](ICanvasElement& element) { element.OnLayoutCompleted(); });
    // They may have changed something again, and all of it is to be seen in this frame.
    RebuildMarked();
    tell([](ICanvasElement& element) { element.OnGraphicsCompleted(); });
    s_State->m_IsUpdating = false;
}

void CanvasLayout::RebuildMarked()
{
    // Rebuilding may mark again, and a round takes only the marks made before it.
    for (int round = 0; round < MOST_ROUNDS && !s_State->m_Marked.empty(); ++round)
    {
        // Outer ones first: they decide how much room there is.
        std::multimap<int, Ref<RectTransform>> marked;
        // Many rectangles can share a depth, hence a multimap. Those that are gone are dropped
        // before Depth asks for their owner.
        for (const Ref<RectTransform>& rect : std::exchange(s_State->m_Marked, {}))
            if (rect)
                marked.emplace(Depth(rect), rect);
        for (const auto& [depth, rect] : marked)
            Rebuild(rect);
    }
    // What is still marked after the last round is dropped, not carried into the next frame.
    s_State->m_Marked.clear();
}

void CanvasLayout::Rebuild(Ref<RectTransform> root)
{
    // An outer rebuild in the same round may have removed this one.
    if (!root)
        return;
    // The width is settled in the whole branch before any height is asked for, since a height may
    // depend on it, as with wrapped text.
    for (const eAxis axis : {eAxis::HORIZONTAL, eAxis::VERTICAL})
    {
        Calculate(*root->Owner(), axis);
        Set(*root->Owner(), axis);
    }
}

void CanvasLayout::Calculate(const SceneObject& object, eAxis axis)
{
    if (!object.IsActive())
        return;
    // Children come first, so that a group can add up what they want.
    for (std::size_t i = 0; i < object.ChildCount(); ++i)
        Calculate(*object.Child(i), axis);
    CallParts<ILayoutElement>(object, "layout", [&](ILayoutElement& element) { element.CalculateLayout(axis); });
}

void CanvasLayout::Set(const SceneObject& object, eAxis axis)
{
    if (!object.IsActive())
        return;
    // Its own size first, since the children share it.
    for (const bool placesChildren : {false, true})
        CallParts<ILayoutController>(object, "layout",
                                     [&](ILayoutController& controller)
                                     {
                                         if (controller.PlacesChildren() == placesChildren)
                                             controller.SetLayout(axis);
                                     });
    // Only now do the children have their share, which their own groups divide further.
    for (std::size_t i = 0; i < object.ChildCount(); ++i)
        Set(*object.Child(i), axis);
}

// Sizes

sLayoutSizes CanvasLayout::SizesOf(const SceneObject& object, eAxis axis)
{
    sLayoutSizes sizes;
    // Minimum, preferred and flexible size each keep their own priority, so an element may decide
    // one and leave the others to the rest.
    int priorities[3] = {INT_MIN, INT_MIN, INT_MIN};
    CallParts<ILayoutElement>(object, "layout",
                              [&](const ILayoutElement& element)
                              {
                                  const sLayoutSizes wanted = element.LayoutSizes(axis);
                                  const int priority = element.LayoutPriority();
                                  const auto take = [&](float size, float& best, int& bestPriority)
                                  {
                                      // A negative size means no wish: it neither counts nor
                                      // raises the priority.
                                      if (size < 0 || priority < bestPriority)
                                          return;
                                      // A higher priority replaces the size, an equal one keeps
                                      // the larger. 50 at priority 0 and then 30 at 1 give 30;
                                      // another 40 at 1 gives 40.
                                      best = priority > bestPriority ? size : std::max(best, size);
                                      bestPriority = priority;
                                  };
                                  take(wanted.m_Min, sizes.m_Min, priorities[0]);
                                  take(wanted.m_Preferred, sizes.m_Preferred, priorities[1]);
                                  take(wanted.m_Flexible, sizes.m_Flexible, priorities[2]);
                              });
    // The preferred size is at least the minimum: 80 and 50 give 80 for both. No size leaves here
    // below 0.
    return {std::max(sizes.m_Min, 0.0f), std::max({sizes.m_Preferred, sizes.m_Min, 0.0f}), std::max(sizes.m_Flexible, 0.0f)};
}

float CanvasLayout::PreferredSize(Ref<RectTransform> rect, eAxis axis) { return SizesOf(*rect->Owner(), axis).m_Preferred; }

// Hooks

void CanvasLayout::TellLater(Ref<RectTransform> rect) { s_State->m_New.push_back(rect); }

void CanvasLayout::TellChanged(Ref<RectTransform> rect)
{
    auto& changed = s_State->m_Changed;
    changed.push_back(rect);
    // A hook that changes another rectangle comes back here. Its entry is left to the loop already
    // running, so the calls do not nest.
    if (std::exchange(s_State->m_IsTelling, true))
        return;
    // Counts for each rectangle, so one whose hooks keep changing it is told at most eight times
    // and the loop ends.
    std::unordered_map<Ref<RectTransform>, int> told;
    // Goes by index and copies the entry, since hooks may add to the vector and move its storage.
    for (std::size_t i = 0; i < changed.size(); ++i)
        if (const Ref<RectTransform> next = changed[i]; next && ++told[next] <= MOST_ROUNDS)
            Tell(*next);
    changed.clear();
    s_State->m_IsTelling = false;
}

void CanvasLayout::Tell(const RectTransform& rect)
{
    CallParts<Component>(*rect.Owner(), "OnRectChanged", [](Component& component) { component.OnRectChanged(); });
}
}
