/*
 * Keeps a model of a named asset under its owner and scales it in and out. SetCraft and the grid
 * event both go through LoadCraft, which puts the model there at scale zero, and GrowCraft, which
 * tweens it up. ShrinkCraft tweens it down and then destroys it.
 */
#include "game/stunts/trackside/StationCraftLoader.h"

#include "core/extensions/EnumExtensions.h"
#include "engine/tween/Motions.h"

namespace game
{
ENGINE_FIELDS(StationCraftLoader, m_Loader, m_ShrinkDelay, m_ShrinkTime)

void StationCraftLoader::OnCreate()
{
    if (!m_Loader)
        m_Loader = Get<Loader>();
}

void StationCraftLoader::SetCraft(bool isAttachedToGrid, const std::string& craftId)
{
    m_CraftId = EnumToAssetName(craftId);
    LoadCraft();
    if (isAttachedToGrid)
        GrowCraft();
}

void StationCraftLoader::LoadCraft()
{
    // A shrink left running would end by destroying whatever model the field holds by then, which
    // would be the new one.
    m_ScaleTween.Kill();
    Destroy(m_CraftRepresentation);
    m_CraftRepresentation = m_Loader->LoadAndAssignAssetAsChildren(m_CraftId, Owner(), sAssignment::ToParent(true, true));
    if (m_CraftRepresentation)
        m_CraftRepresentation->SetLocalScale({0, 0, 0});
}

void StationCraftLoader::OnGridObjectAttachedToGrid()
{
    if (!m_CraftRepresentation)
        LoadCraft();
    GrowCraft();
}

void StationCraftLoader::GrowCraft()
{
    m_ScaleTween.Kill();
    if (!m_CraftRepresentation)
        return;
    m_CraftRepresentation->SetLocalScale({0, 0, 0});
    m_ScaleTween = ScaleTo(m_CraftRepresentation, 1, m_ShrinkTime);
}

void StationCraftLoader::ShrinkCraft()
{
    m_ScaleTween.Kill();
    // The field is emptied before the model is destroyed, so the next attach finds none and loads
    // it again from m_CraftId.
    if (m_CraftRepresentation)
        m_ScaleTween = ScaleTo(m_CraftRepresentation, 0, m_ShrinkTime)
                           .Delay(m_ShrinkDelay)
                           .OnComplete([this] { Destroy(std::exchange(m_CraftRepresentation, {})); });
}
}
