/*
 * Makes the copy that stands in a list for a slot being pulled out, and keeps the pulled-out
 * originals until they are destroyed. Clone instantiates the slot, has HandOver pass on the entry
 * and settings, tells the list of the exchange and then raises the event. The entry itself is not
 * duplicated: LeadToCopy makes its references point into the copy.
 */
#include "ui/widgets/lists/DraggableItemContainerManager.h"

#include "core/extensions/ListExtensions.h"
#include "ui/widgets/lists/DraggableItemContainer.h"
#include "ui/widgets/lists/DraggableScrollItemController.h"
#include "ui/widgets/lists/ScrollDataItem.h"

namespace game
{
ENGINE_FIELDS(DraggableItemContainerManager)

namespace
{
// Parts are matched by index, so both trees must have the same components and children in the same
// order. That holds for a fresh copy that nothing has changed yet.
void Pair(const Copying& copying, const SceneObject& original, SceneObject& copy)
{
    copying.Pair(original, copy);
    const auto parts = original.GetAll<Component>(), counterparts = copy.GetAll<Component>();
    for (std::size_t i = 0; i < parts.size(); ++i)
        copying.Pair(*parts[i], *counterparts[i]);
    for (std::size_t i = 0; i < original.ChildCount(); ++i)
        Pair(copying, *original.Child(i), *copy.Child(i));
}

// An entry refers to its picture, and to parts of it. All of that is found in the copy from now on.
void LeadToCopy(Ref<ScrollDataItem> entry, Ref<SceneObject> original, Ref<SceneObject> copy)
{
    const Copying copying;
    Pair(copying, *original, *copy);
    // Walks the entry's member table and rewrites references in place, at the entry's address plus
    // the member's offset. Members whose type has no m_Lead stay as they are.
    for (const sClassMember& member : entry->GetClass().Members(*entry))
        if (member.m_Type && member.m_Type->m_Lead)
            member.m_Type->m_Lead(copying, reinterpret_cast<char*>(&*entry) + member.m_Offset);
}
}

Ref<SceneObject> DraggableItemContainerManager::Clone(Ref<SceneObject> objToClone)
{
    if (!objToClone)
        return {};
    const Ref<SceneObject> copy = Instantiate(objToClone, Owner());
    copy->SetName(objToClone->Name());
    const Ref<ItemContainer> source = objToClone->Get<ItemContainer>(), container = copy->Get<ItemContainer>();
    if (source->GetScrollDataItem())
        HandOver(source, container);
    // The copy takes the position before the original is shifted. From z = 0 the copy gets 0 and
    // the original -0.01; the other way round both would be at the same depth.
    copy->SetLocalPosition(objToClone->LocalPosition());
    copy->SetLocalScale(objToClone->LocalScale());
    objToClone->SetLocalPosition(objToClone->LocalPosition() - Vector3{0, 0, DRAGGABLE_ITEM_CONTAINER_ZOFFSET});

    OnClone(source, container);
    if (m_ScrollController)
        m_ScrollController->UpdateItemContainersList(copy, objToClone);
    AddIfNewAndValid(m_CurrentDraggableItemContainers, objToClone);
    OnItemCloned(copy);
    return copy;
}

void DraggableItemContainerManager::HandOver(Ref<ItemContainer> source, Ref<ItemContainer> copy)
{
    const Ref<ScrollDataItem> entry = source->GetScrollDataItem();
    // Must come first: SetScrollDataItem gathers buttons below m_ToBeDisplayed and SetItem stores
    // it, and both need the copy's picture.
    LeadToCopy(entry, source->Owner(), copy->Owner());
    copy->SetScrollDataItem(entry);
    copy->SetItem(entry->m_ToBeDisplayed);
    copy->SetDetectButtons(source->DetectButtons());
    copy->SetScrollController(source->ScrollController());
    if (const auto list = Cast<DraggableScrollItemController>(m_ScrollController))
        copy->SetHandleMultipleTouch(list->HandleMultipleTouch());
    const auto from = Cast<DraggableItemContainer>(source), to = Cast<DraggableItemContainer>(copy);
    if (from && to)
        to->SetItemContainersManager(from->ItemContainersManager());
}

void DraggableItemContainerManager::DestroyDraggableItemContainer(Ref<SceneObject> container)
{
    // The list is emptied before the loop, so it doesn't change under it. A container that isn't
    // kept here is left alone.
    if (!container)
        for (const Ref<SceneObject>& each : std::exchange(m_CurrentDraggableItemContainers, {}))
            Destroy(each);
    else if (std::erase(m_CurrentDraggableItemContainers, container) > 0)
        Destroy(container);
}

bool DraggableItemContainerManager::IsManaged(Ref<SceneObject> container) const
{
    return container && std::ranges::find(m_CurrentDraggableItemContainers, container) != m_CurrentDraggableItemContainers.end();
}
}
