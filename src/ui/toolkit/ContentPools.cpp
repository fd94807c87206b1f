/*
 * Names and dresses each instance when the pool makes it. Derived pools supply Dress, which sets
 * up a text or an image from their fields. Instances made earlier don't follow a later change of
 * these fields.
 */
#include "ui/toolkit/ContentPools.h"

namespace game
{
ENGINE_FIELDS(ContentPool, m_InstanceName, m_FillCount, m_FillInterval, m_RaycastTarget)
ENGINE_FIELDS(PUITextPool, m_FontData, m_Color)
ENGINE_FIELDS(PUIImagePool, m_PreserveAspect)

void ContentPool::OnCreate()
{
    Super::OnCreate();
    SetContainerName(std::string(GetClass().m_Name));
    // Must come before the fill, or instances made ahead could miss their name and dress.
    ActionOnCreate().Add(this, &ContentPool::OnInstanceCreated);
    if (m_FillCount > 0)
        TemporalFill(m_FillCount, m_FillInterval);
}

void ContentPool::OnDestroy()
{
    ActionOnCreate().Remove(this, &ContentPool::OnInstanceCreated);
    Super::OnDestroy();
}

void ContentPool::OnInstanceCreated(Ref<SceneObject> instance)
{
    instance->SetName(m_InstanceName);
    Dress(instance);
}

void PUITextPool::Dress(Ref<SceneObject> instance)
{
    // A template that has the component already keeps its one.
    const Ref<PUIText> text = instance->GetOrAdd<PUIText>();
    text->SetFontData(m_FontData);
    text->SetTakesTouches(m_RaycastTarget);
    text->SetColour(m_Color);
}

void PUIImagePool::Dress(Ref<SceneObject> instance)
{
    const Ref<PUIImage> image = instance->GetOrAdd<PUIImage>();
    image->SetPreservesAspect(m_PreserveAspect);
    image->SetTakesTouches(m_RaycastTarget);
}
}
