/*
 * Decides whether widgets may react by asking the groups from an object upwards, and has the
 * widgets below refresh when the answer may have changed.
 */
#include "engine/canvas/CanvasGroup.h"

#include "engine/canvas/Selectable.h"

namespace engine
{
ENGINE_FIELDS(CanvasGroup, m_Alpha, m_IsInteractable, m_BlocksRaycasts, m_IgnoresParentGroups)

void CanvasGroup::SetInteractable(bool isInteractable)
{
    m_IsInteractable = isInteractable;
    TellWidgets();
}

void CanvasGroup::TellWidgets() const
{
    for (const Ref<Selectable>& widget : Owner()->GetAllBelow<Selectable>())
        widget->Refresh();
}

bool CanvasGroup::AllowsInteraction(Ref<SceneObject> object)
{
    for (Ref<SceneObject> above = object; above; above = above->Parent())
        if (const Ref<CanvasGroup> group = above->Get<CanvasGroup>(); group && group->IsEnabled())
        {
            // Tested before the parents are ignored, so a group that ignores them can still refuse
            // by itself.
            if (!group->m_IsInteractable)
                return false;
            if (group->m_IgnoresParentGroups)
                return true;
        }
    return true;
}
}
