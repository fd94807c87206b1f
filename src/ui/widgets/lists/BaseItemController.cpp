/*
 * Shows the entries of a ScrollData in slots, scene objects that each carry an ItemContainer and a
 * BoxCollider. SetScrollData runs the whole path: it makes sure that slots exist, clears them of
 * the old data, fits their number to the new entries and has InitContainers fill them, slot i with
 * entry i. A picture, m_ToBeDisplayed, is moved and not copied, so it has to leave a slot before
 * the slot is destroyed or filled anew. News from slots arrives in HandleItemContainerTouchEvents,
 * which calls the touch hooks or passes a button to the observers.
 */
#include "ui/widgets/lists/BaseItemController.h"

#include "audio/AudioManager.h"
#include "core/extensions/SceneObjectExtensions.h"
#include "engine/physics/Collider.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Layers.h"
#include "telemetry/PemboTelemetry.h"
#include "ui/widgets/buttons/UIButton.h"
#include "ui/widgets/lists/ItemContainer.h"
#include "ui/widgets/lists/ScrollData.h"
#include "ui/widgets/lists/ScrollDataItem.h"

namespace game
{
ENGINE_FIELDS(BaseItemController, m_InitialScrollData, m_ItemContainersParent, m_NbItemContainer, m_BeginClippingPoint, m_EndClippingPoint,
              m_CenterPoint, m_IsVertical, m_FirstItemAtBegin, m_FixedPadding, m_FixedColliderSize, m_LayerMask, m_TouchPriority,
              m_HandleMultipleTouch, m_AllowInputOnControllerMove, m_MoveThreshold, m_DetectsButtonsInItemContainer, m_LogButtonEvents,
              m_SFXSelectionItems)

namespace
{
// Also of one that is out of sight at the moment.
Bounds BoundsOf(const Collider& collider)
{
    // The cast only serves to read the box; nothing is changed through it. A box is worked out
    // from its own centre, size and placement, other colliders give their world bounds.
    const auto* const box = Cast<BoxCollider>(const_cast<Collider*>(&collider));
    return box ? MoveBounds(Bounds::Around(box->Centre(), box->Size()), box->Owner()->Placement()) : collider.WorldBounds();
}
}

// Slots are made even when there is no data. The old data must be cleared while m_ScrollData still
// points to it, because its entries are walked to take their pictures back, and the number of
// slots must be settled before they are filled.
void BaseItemController::SetScrollData(Ref<ScrollData> data)
{
    Initialize(false);
    if (!data)
        return;
    ClearScrollController();
    m_ScrollData = data;
    m_ScrollData->Initialization(true);
    AdjustNbItemContainer();
    InitContainers(0, false);
}

void BaseItemController::Initialize(bool force)
{
    if (m_IsInitialized && !force)
        return;
    // Set before the work, so that a call coming back here from an override returns at once.
    m_IsInitialized = true;
    // When forced, pictures must leave the old slots before CreateItemContainers destroys them.
    ClearScrollController();
    CreateItemContainers();
    if (m_ScrollData)
        m_ScrollData->Initialization(true);
}

Ref<ScrollDataItem> BaseItemController::GetSelectedComponent()
{
    Initialize(false);
    if (m_SelectedIndex == -1)
        FindSelectedComponent();
    // An empty list gives none, although the index has become 0 by then.
    return m_ScrollData && m_SelectedIndex < m_ScrollData->Count() ? m_ScrollData->ComponentList()[m_SelectedIndex] : Ref<ScrollDataItem>();
}

// Places

Vector3 BaseItemController::WithAlong(Vector3 point, float along) const
{
    // The reverse of Along: in a horizontal list 30 along puts x at -30, from which Along gives 30
    // again.
    return m_IsVertical ? Vector3{point.x, along, point.z} : Vector3{-along, point.y, point.z};
}

Bounds BaseItemController::SlotBounds(Ref<SceneObject> slot)
{
    const Ref<Collider> collider = slot->Get<Collider>();
    return collider ? BoundsOf(*collider) : Bounds{slot->Position(), slot->Position()};
}

Ref<SceneObject> BaseItemController::CenterPoint()
{
    // Worked out once, at the first request; setting other clipping points later does not move it.
    if (!m_CenterPoint)
    {
        m_CenterPoint = World::Current().Create("CenterPoint", m_BeginClippingPoint->Parent());
        m_CenterPoint->SetPosition(Lerp(m_BeginClippingPoint->Position(), m_EndClippingPoint->Position(), 0.5f));
        m_CenterPoint->SetAngles({});
    }
    return m_CenterPoint;
}

Ref<SceneObject> BaseItemController::ItemContainersParent()
{
    if (!m_ItemContainersParent)
        m_ItemContainersParent = World::Current().Create("ItemContainer", Owner());
    return m_ItemContainersParent;
}

// Slots

void BaseItemController::CreateItemContainers()
{
    // The member is emptied before the first slot is destroyed, so nothing called meanwhile finds
    // a dying slot in it.
    for (const Ref<SceneObject>& slot : std::exchange(m_ItemContainers, {}))
        Destroy(slot);
    m_NbItemContainer = std::max(m_NbItemContainer, 0);
    IncreaseContainerSize(m_NbItemContainer);
}

// The new slot is empty, and its place in the list is the index by which it is filled later.
void BaseItemController::CreateItemContainer(const std::string& name)
{
    const Ref<SceneObject> slot = World::Current().Create(name, ItemContainersParent());
    const Ref<ItemContainer> container = slot->AddComponent<ItemContainer>();
    container->m_IsVertical = m_IsVertical;
    container->m_MoveThreshold = m_MoveThreshold;
    container->SetScrollController(this);
    container->SetTouchPriority(m_TouchPriority);
    container->SetHandleMultipleTouch(m_HandleMultipleTouch);
    slot->AddComponent<BoxCollider>();
    m_ItemContainers.push_back(slot);
}

// Surplus slots go first, then missing ones are made; the number asked for counts only when
// neither is needed. With a limit of 10, four entries cut ten slots to 4, and 25 entries later
// bring them back to 10.
void BaseItemController::AdjustNbItemContainer(int newNbItemContainerAmount)
{
    if (!m_ScrollData)
        return;
    const int entries = m_ScrollData->Count(), slots = int(m_ItemContainers.size());
    if (entries < slots)
        ReduceContainerSize(entries);
    else if (slots < std::min(entries, m_NbItemContainer))
        IncreaseContainerSize(std::min(entries, m_NbItemContainer));
    else if (newNbItemContainerAmount >= 0)
    {
        AdjustContainerSize(newNbItemContainerAmount);
        m_NbItemContainer = newNbItemContainerAmount;
    }
}

void BaseItemController::AdjustContainerSize(int count)
{
    if (count < int(m_ItemContainers.size()))
        ReduceContainerSize(count);
    else
        IncreaseContainerSize(count);
}

void BaseItemController::ReduceContainerSize(int count)
{
    // Taken from the end, so the slots that remain keep their indexes. Each gives up its picture
    // before it is destroyed.
    while (int(m_ItemContainers.size()) > count)
    {
        RemoveScrollDataItem(m_ItemContainers.back()->Get<ItemContainer>());
        Destroy(m_ItemContainers.back());
        m_ItemContainers.pop_back();
    }
}

void BaseItemController::IncreaseContainerSize(int count)
{
    // Numbers go on from the present size: from 4 slots to 6 makes ItemContainer4 and
    // ItemContainer5. A smaller count makes none.
    for (int i = int(m_ItemContainers.size()); i < count; ++i)
        CreateItemContainer("ItemContainer" + std::to_string(i));
    SetLayerMask();
}

void BaseItemController::SetLayerMask(const std::string& layer)
{
    // The exchange returns the old name, so slots are touched only when the name changes.
    if (std::exchange(m_LayerMask, layer) != layer)
        SetLayerMask();
}

void BaseItemController::SetLayerMask()
{
    // An empty name leaves the slots on the layer they have.
    if (m_LayerMask.empty())
        return;
    for (const Ref<SceneObject>& slot : m_ItemContainers)
        slot->SetLayer(LayerNumber(m_LayerMask));
}

// Entries in slots

void BaseItemController::ClearScrollController()
{
    // Goes through the entries and not the slots, so pictures that no slot shows are hidden as
    // well.
    if (m_ScrollData)
        for (const Ref<ScrollDataItem>& item : m_ScrollData->ComponentList())
            if (item && item->m_ToBeDisplayed)
            {
                item->m_ToBeDisplayed->AttachKeepingWorld(item->Owner());
                item->m_ToBeDisplayed->SetActiveOfAll(false);
            }
    // The pictures are back with their entries by now; this makes the slots forget them.
    for (const Ref<SceneObject>& slot : m_ItemContainers)
        UpdateItemContainerData(slot->Get<ItemContainer>(), nullptr);
}

void BaseItemController::InitContainers(int startItemIndex, bool)
{
    for (const Ref<SceneObject>& slot : m_ItemContainers)
        slot->SetActiveOfAll(true);
    if (!m_ScrollData || m_ScrollData->Count() == 0)
        return;
    // The selection is looked for last, once the slots are filled and placed, so an override can
    // go by where they stand.
    m_SelectedIndex = -1;
    UpdateAllContainerImages(startItemIndex);
    AdjustItemContainerPosition();
    FindSelectedComponent();
}

void BaseItemController::UpdateAllContainerImages(int)
{
    for (int i = 0; i < int(m_ItemContainers.size()); ++i)
        UpdateContainerImage(i);
}

void BaseItemController::UpdateContainerImage(int index)
{
    ShowInSlot(index, index);
    // With both fixed sizes at 0 the box keeps the size it has; one of them is enough to have it
    // fitted.
    if (m_FixedColliderSize != Vector2())
        AdjustItemObjectsColliderSize(m_ItemContainers[index], m_ItemContainers[index]->Get<ItemContainer>()->GetScrollDataItem());
}

void BaseItemController::ShowInSlot(int index, int dataIndex)
{
    // An index past the last entry leaves the slot as it is.
    if (!m_ScrollData || dataIndex >= m_ScrollData->Count())
        return;
    const Ref<SceneObject> slot = m_ItemContainers[index];
    const Ref<ItemContainer> container = slot->Get<ItemContainer>();
    // Has to run while the container still holds its old entry, which UpdateItemContainerData
    // replaces at the end.
    container->AssignItemAsScrollDataItemChild();
    const Ref<ScrollDataItem> item = m_ScrollData->ComponentList()[dataIndex];
    if (!item)
        return UpdateItemContainerData(container, item);

    // The last entry is hidden before the new one is shown; if both are the same, it ends up
    // visible and not hidden.
    if (const Ref<ScrollDataItem> last = container->GetScrollDataItem())
        m_ScrollData->SetComponentVisible(last, false);
    if (item->m_ToBeDisplayed)
    {
        item->m_ToBeDisplayed->AttachKeepingWorld(slot);
        item->m_ToBeDisplayed->SetLocalPosition({});
        // With m_ShowInTray off the picture still hangs in the slot, but is set as not visible.
        m_ScrollData->SetComponentVisible(item, item->m_ShowInTray);
    }
    UpdateItemContainerData(container, item);
}

void BaseItemController::UpdateItemContainerData(Ref<ItemContainer> container, Ref<ScrollDataItem> dataItem)
{
    if (!container)
        return;
    container->SetScrollDataItem(dataItem);
    container->SetItem(dataItem ? dataItem->m_ToBeDisplayed : nullptr);
    // An emptied slot loses its entry and picture, but keeps the id and sounds of the last one
    // until it is filled again.
    if (!dataItem)
        return;
    container->m_ItemId = dataItem->ItemId();
    container->SetDetectButtons(m_DetectsButtonsInItemContainer);
    container->m_SFXTouchBegin = dataItem->m_SFXTouchBegin;
    container->m_SFXTouchEnded = dataItem->m_SFXTouchEnded;
    container->m_SFXTap = dataItem->m_SFXTap;
}

void BaseItemController::RemoveScrollDataItem(Ref<ItemContainer> container)
{
    // A slot without a picture is left alone, even if it has an entry.
    if (!container || !container->Item() || !container->GetScrollDataItem())
        return;
    // Held here because the last call below takes it out of the container.
    const Ref<SceneObject> item = container->Item();
    container->AssignItemAsScrollDataItemChild();
    item->SetLocalPosition({});
    item->SetActive(false);
    UpdateItemContainerData(container, nullptr);
}

// How large they are

void BaseItemController::GetScrollDataItemColliderInfo(Ref<ScrollDataItem> dataItem, Ref<SceneObject> toBeDisplayed, Vector3& colliderSize,
                                                       Vector3& colliderCenter) const
{
    // Such an entry takes no width or height; depth and centre stay as they came in.
    if (dataItem && !dataItem->m_ShowInTray)
    {
        colliderSize.x = colliderSize.y = 0;
        return;
    }
    const auto measure = [&](Vector3 size)
    {
        // Each direction is decided by itself: a fixed size of 120 by 0 and a measured 80 by 60
        // give 120 by 60.
        colliderSize.x = m_FixedColliderSize.x > 0 ? m_FixedColliderSize.x : size.x;
        colliderSize.y = m_FixedColliderSize.y > 0 ? m_FixedColliderSize.y : size.y;
    };
    // The entry's own collider comes first, then the box on its picture, and the renderers only if
    // there is neither.
    if (dataItem && dataItem->m_ItemCollider)
    {
        const Bounds bounds = BoundsOf(*dataItem->m_ItemCollider);
        measure(bounds.Size());
        const Ref<BoxCollider> box = Cast<BoxCollider>(dataItem->m_ItemCollider);
        colliderCenter = box ? box->Centre() : bounds.Centre();
    }
    else if (const Ref<BoxCollider> box = toBeDisplayed ? toBeDisplayed->Get<BoxCollider>() : Ref<BoxCollider>())
    {
        // The box's size is multiplied by the picture's local scale: 2 wide at a scale of 3 counts
        // as 6.
        measure(box->Size() * toBeDisplayed->LocalScale());
        colliderCenter = box->Centre();
    }
    else if (toBeDisplayed)
    {
        // Takes the largest width and the largest height, which may come from different renderers:
        // 40 by 10 and 20 by 30 give 40 by 30. Gaps between them don't count.
        Vector3 largest;
        for (const Ref<Renderer>& renderer : toBeDisplayed->GetAllBelow<Renderer>(true))
            largest = Vector3::Max(largest, renderer->WorldBounds().Size());
        measure(largest);
    }
}

void BaseItemController::AdjustItemObjectsColliderSize(Ref<SceneObject> slot, Ref<ScrollDataItem> dataItem)
{
    const Ref<BoxCollider> box = slot->Get<BoxCollider>();
    if (!box)
        return;
    // Starts from the present values, so depth stays as it is, and so does all the rest where
    // nothing can be measured.
    Vector3 size = box->Size(), centre = box->Centre();
    GetScrollDataItemColliderInfo(dataItem, dataItem ? dataItem->m_ToBeDisplayed : nullptr, size, centre);
    box->SetSize(size);
    box->SetCentre(centre);
}

void BaseItemController::PlayRandomSelectionSFX()
{
    if (const Ref<AudioManager> sounds = AudioManager::Instance())
        sounds->PlayRandomSFX(m_SFXSelectionItems);
}

// Touches

void BaseItemController::HandleItemContainerTouchEvents(Ref<ItemContainer> container, const Value& arguments)
{
    // With a button among the arguments the news is about that button, and the slot's own touch
    // state is not looked at.
    if (const auto button = arguments.Get<Ref<UIButton>>())
    {
        // Logged only when it fires, under the id of the entry in the slot; observers hear of its
        // other states too.
        if (m_LogButtonEvents && (*button)->State() == eButtonState::BUTTON_FIRE)
            PemboTelemetry::LogEvent(container->m_ItemId);
        return OnItemContainerButtonClick(*button);
    }
    switch (container->TouchState())
    {
    case eTouchState::TOUCH_START:
        return OnItemContainerTouchStart(container);
    case eTouchState::TOUCH_MOVE:
        return OnItemContainerTouchMoved(container);
    case eTouchState::TOUCH_END:
        return OnItemContainerTouchEnd(container);
    // A failed touch calls none of the hooks, so an override that began something at the start
    // isn't told of it here.
    case eTouchState::TOUCH_FAIL:
        return;
    }
}

void BaseItemController::OnItemContainerButtonClick(Ref<UIButton> button) { NotifyObservers(button); }
}
