/*
 * Works out the spacing of the slots and sets them along the line between the two clipping points.
 * InitContainers runs the steps in a fixed order: fill the slots, derive the padding from their
 * sizes, decide whether the list scrolls, line the slots up, then shift them to the wanted entry
 * and record where they ended. Positions along the list shrink from the beginning to the end, so
 * moving upwards means a growing value.
 */
#include "ui/widgets/lists/ScrollItemController.h"

#include "engine/physics/Collider.h"
#include "ui/widgets/lists/ItemContainer.h"
#include "ui/widgets/lists/MomentumScrollBehaviour.h"
#include "ui/widgets/lists/ScrollData.h"
#include "ui/widgets/lists/ScrollDataItem.h"

#include <numbers>

// Where they stand

namespace game
{
void ScrollItemController::InitContainers(int startItemIndex, bool)
{
    for (const Ref<SceneObject>& slot : m_ItemContainers)
        slot->SetActiveOfAll(true);
    if (!m_ScrollData || m_ScrollData->Count() == 0 || m_ItemContainers.empty())
        return;
    // Forgets the old selection, so that FindSelectedComponent at the end treats the list as newly
    // filled.
    m_SelectedIndex = -1;
    UpdateAllContainerImages(startItemIndex);
    AssignPadding();
    // Has to come before the even spacing, which overwrites the padding this reads. Three slots of
    // size 2 in a span of 10 first get 4 / 3 each; as they don't scroll, even spacing makes it 4 /
    // 4 = 1.
    DetectIsScrollable();
    // As much before the first as between them and after the last.
    if (!IsScrollable() && m_EvenlySpaceNonScrollable)
        m_PaddingPerItem = (Span() - GetTotalColliderSpace()) / float(m_ItemContainers.size() + 1);
    AdjustItemContainerPosition();
    if (m_ScrollBehaviour)
    {
        m_ScrollBehaviour->Initialize(this);
        m_ScrollBehaviour->ResetBounds();
    }
    CenterItemContainers(startItemIndex);
    ResetScrollItemContainerOffset();
    FindSelectedComponent();
}

float ScrollItemController::Span() const { return Vector3::Distance(m_BeginClippingPoint->Position(), m_EndClippingPoint->Position()); }

int ScrollItemController::GetVisibleCount() const
{
    return int(std::ranges::count_if(m_ScrollData->ComponentList(), [](const auto& item) { return item->m_ShowInTray; }));
}

float ScrollItemController::GetTotalColliderSpace() const
{
    float space = 0;
    for (const Ref<SceneObject>& slot : m_ItemContainers)
        if (const Ref<ScrollDataItem> item = slot->Get<ItemContainer>()->GetScrollDataItem(); item && item->m_ShowInTray)
            space += LengthOf(SlotBounds(slot).Size());
    return space;
}

void ScrollItemController::AssignPadding()
{
    // Without fixed spacing the padding turns negative when the slots are longer than the span,
    // and they then overlap.
    if (m_UseFixedSpacing)
        m_PaddingPerItem = FixedPadding();
    else if (const int count = GetVisibleCount())
        m_PaddingPerItem = (Span() - GetTotalColliderSpace()) / float(count);
    else
        m_PaddingPerItem = 0;
}

bool ScrollItemController::CanGoRound() const
{
    float widest = 0;
    for (const Ref<SceneObject>& slot : m_ItemContainers)
        widest = std::max(widest, LengthOf(SlotBounds(slot).Size()));
    // While the widest slot is on its way from one end to the other, the rest must still fill the
    // span. A distance of 14 with a widest slot of 3 leaves 11, enough for a span of 10.
    return CalculateScrollerDistance() - widest >= Span();
}

void ScrollItemController::DetectIsScrollable()
{
    if (m_ScrollBehaviour)
        m_ScrollBehaviour->SetScrollable(CalculateScrollerDistance() > Span());
}

float ScrollItemController::CalculateScrollerDistance() const
{
    // With the padding from AssignPadding this exceeds the span just when the sizes do. Three
    // entries of size 4 in a span of 10 get -2 / 3 each, so 12 - 4 / 3 = 10.67 scrolls; with size
    // 2 it is 6 + 8 / 3 = 8.67 and does not.
    if (!m_UseFixedSpacing)
        return GetTotalColliderSpace() + m_PaddingPerItem * float(GetVisibleCount() - 1);
    float distance = 0;
    Vector3 size, centre;
    // Fixed spacing measures the entries themselves, as there may be more of them than slots. Five
    // of size 2 with a padding of 1 make 15.
    for (const Ref<ScrollDataItem>& item : m_ScrollData->ComponentList())
    {
        GetScrollDataItemColliderInfo(item, item->m_ToBeDisplayed, size, centre);
        distance += m_PaddingPerItem + LengthOf(size);
    }
    return distance;
}

// One after the other, from the beginning on.
void ScrollItemController::AdjustItemContainerPosition()
{
    float edge = Along(m_BeginClippingPoint->Position());
    for (std::size_t i = 0; i < m_ItemContainers.size(); ++i)
    {
        const Ref<SceneObject> slot = m_ItemContainers[i];
        const Bounds bounds = SlotBounds(slot);
        const float size = LengthOf(bounds.Size()), centre = edge - m_PaddingPerItem - size / 2;
        // The origin of a slot need not be the centre of its bounds, so the difference is kept.
        // From an edge at 10 with padding 1 and size 2 the centre is 8, and an origin 0.5 above it
        // goes to 8.5. The next slot starts from 7.
        const float along = centre + Along(slot->Position()) - Along(bounds.Centre());
        slot->SetPosition(WithAlong(slot->Position(), along));
        AlignAcross(slot);
        m_ScrollItemContainersOffset[i] = along;
        edge = centre - size / 2;
    }
}

void ScrollItemController::AlignAcross(Ref<SceneObject> slot)
{
    const Bounds bounds = SlotBounds(slot);
    const Vector3 fromCentre = slot->Position() - bounds.Centre();
    float across = m_IsVertical ? fromCentre.x : fromCentre.y;
    if (const Ref<ScrollDataItem> item = slot->Get<ItemContainer>()->GetScrollDataItem();
        item && item->m_Alignment != ScrollDataItem::eAlignment::CENTER)
    {
        // Half the width plus the padding brings the edge, not the centre, to its distance from
        // the line: 2 + 1 puts the centre at 3 and the near edge at 1.
        const float toEdge = item->m_AlignmentPadding + (m_IsVertical ? bounds.Extents().x : bounds.Extents().y);
        across += item->m_Alignment == ScrollDataItem::eAlignment::LEFT_OR_BOTTOM ? toEdge : -toEdge;
    }
    Vector3 position = slot->LocalPosition();
    (m_IsVertical ? position.x : position.y) = across;
    slot->SetLocalPosition(position);
}

void ScrollItemController::CenterItemContainers(int startingIndex)
{
    if (!m_ScrollBehaviour)
        return;
    const int start = GetItemContainerIndex(startingIndex);
    if (!m_FirstItemAtBegin)
    {
        // Relies on the offsets that AdjustItemContainerPosition has just written.
        const float way = Along(CenterPoint()->Position()) - m_ScrollItemContainersOffset[start];
        if (way > 0)
            m_ScrollBehaviour->MoveUpwards(WithAlong({}, way));
        else
            m_ScrollBehaviour->MoveDownwards(WithAlong({}, way));
    }
    else if (m_ScrollData->Count() - startingIndex < int(m_ItemContainers.size()))
    {
        // Too few entries follow to fill the slots, so the wanted one may not be in the first
        // slot. With 10 entries, 4 slots and a start of 8, a list that is no loop shows 6 to 9,
        // and slot 2 has to move up to the beginning.
        const Ref<SceneObject> slot = m_ItemContainers[start];
        const float inset = m_PaddingPerItem + LengthOf(SlotBounds(slot).Extents());
        m_ScrollBehaviour->MoveUpwards(WithAlong({}, Along(m_BeginClippingPoint->Position()) - inset - Along(slot->Position())));
    }
    m_ScrollBehaviour->ResetScrollState();
}

void ScrollItemController::ResetScrollItemContainerOffset()
{
    // The centring has moved the slots since their offsets were written, so these are read again,
    // and the behaviour's previous position is renewed with them.
    for (std::size_t i = 0; i < m_ItemContainers.size(); ++i)
        m_ScrollItemContainersOffset[i] = Along(m_ItemContainers[i]->Position());
    if (m_ScrollBehaviour)
        m_ScrollBehaviour->ResetScrollPreviousPosition();
}

float ScrollItemController::GetSelectedItemSpace() const
{
    // Needs a selected slot, so FindSelectedComponent must have found one before.
    const Ref<SceneObject> slot = m_ItemContainers[m_SelectedIndex];
    const Bounds bounds = SlotBounds(slot);
    return 2 * (LengthOf(bounds.Size()) + LengthOf(slot->Position() - bounds.Centre()) + m_PaddingPerItem / 2);
}
}
