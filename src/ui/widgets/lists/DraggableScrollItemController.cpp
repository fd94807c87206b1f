/*
 * Builds the slots of a list whose entries can be pulled out, or plain ones when
 * m_ItemContainerIsDraggable is off. Initialize links the manager to this list before the base
 * class runs; the manager needs that link to exchange a slot for its copy. CreateItemContainer
 * makes a slot's object, and AddItemContainer sets it up and enters it in m_ItemContainers.
 */
#include "ui/widgets/lists/DraggableScrollItemController.h"

#include "engine/physics/Collider.h"
#include "ui/widgets/lists/DraggableItemContainer.h"
#include "ui/widgets/lists/DraggableItemContainerManager.h"

namespace game
{
ENGINE_FIELDS(DraggableScrollItemController, m_ItemDragDeltaTolerance, m_ItemContainersManager, m_ItemContainerIsDraggable,
              m_AutoDestroyDraggableItemContainer, m_HandleTouchesOutOfBounds)

void DraggableScrollItemController::Initialize(bool force)
{
    if ((!m_IsInitialized || force) && m_ItemContainersManager)
        m_ItemContainersManager->SetScrollController(this);
    Super::Initialize(force);
}

void DraggableScrollItemController::CreateItemContainer(const std::string& name)
{
    if (!m_ItemContainerIsDraggable)
        return Super::CreateItemContainer(name);
    const Ref<SceneObject> parent = m_ItemContainersManager ? m_ItemContainersManager->Owner() : Owner();
    AddItemContainer(World::Current().Create(name, parent)->AddComponent<DraggableItemContainer>());
}

void DraggableScrollItemController::AddItemContainer(Ref<DraggableItemContainer> container)
{
    // The slot picks the axis of its tolerance by this, so it must match the list. These are
    // copies: later changes to the list's fields don't reach existing slots.
    container->m_IsVertical = m_IsVertical;
    container->m_DragDeltaTolerance = m_ItemDragDeltaTolerance;
    container->m_AutoDestroy = m_AutoDestroyDraggableItemContainer;
    container->m_HandleTouchesOutOfBounds = m_HandleTouchesOutOfBounds;
    container->SetScrollController(this);
    container->SetItemContainersManager(m_ItemContainersManager);
    container->SetTouchPriority(m_TouchPriority);
    container->SetHandleMultipleTouch(m_HandleMultipleTouch);
    container->Owner()->AddComponent<BoxCollider>();
    m_ItemContainers.push_back(container->Owner());
}
}
