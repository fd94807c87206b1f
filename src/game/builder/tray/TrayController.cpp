/*
 * Keeps the wanted kind of things in TrayState and drives the Tray that shows them. ChangeTray
 * writes the shared state at once, hands over the atlas and lets the tray refill in place or slide
 * out and back. The tray's animation events then bring the hidden flag up to date, and its
 * refreshed event is passed on once to those who wait for it. Atlases are loaded when first needed
 * and kept.
 */
#include "game/builder/tray/TrayController.h"

#include "game/builder/ToolProvider.h"
#include "game/builder/painter/GridPainter.h"
#include "game/builder/tray/BuilderScrollItemController.h"
#include "game/builder/tray/Tray.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/PlayState.h"
#include "ui/widgets/sprites/PemboSpriteAtlasData.h"

namespace game
{
ENGINE_FIELDS(TrayController, m_Tray, m_VisualContainer)

void TrayController::PreloadAtlases()
{
    for (const auto& [tray, paths] : Global::TrayItemData::TRAY_ITEM_PATHS)
        LoadInBackground<PemboSpriteAtlasData>(paths.SpriteAtlasPath());
}

void TrayController::OnCreate()
{
    // CloseTray and ChangeTray set the hidden flag ahead of the slide; this event gives it the
    // real state when a slide has ended.
    m_Tray->PanelAnimationComplete.Add(this, &TrayController::SetHiddenVariable);
    m_Tray->m_OnTrayRefreshed.Add(this, &TrayController::OnTrayRefreshed);
}

void TrayController::Initialize(eGridObjectType initialTrayId, bool hideAtStart)
{
    TrayState::Now().m_Shown = initialTrayId;
    SetHiddenVariable(true);
    m_Tray->Initialize(initialTrayId, GetAtlasDataFromId(initialTrayId), true, hideAtStart);
}

Ref<PemboSpriteAtlasData> TrayController::GetAtlasDataFromId(eGridObjectType trayId)
{
    // A reference into the map: a new kind gets an empty entry, which the load fills in place. If
    // the load yields nothing, the next call tries again.
    Ref<PemboSpriteAtlasData>& atlas = m_TrayAtlasDictionary[trayId];
    if (!atlas)
        atlas = Load<PemboSpriteAtlasData>(Global::TrayItemData::TRAY_ITEM_PATHS.at(trayId).SpriteAtlasPath());
    return atlas;
}

bool TrayController::ObjectIsInThatTray(const std::string& itemID, eGridObjectType trayId)
{
    const Ref<PemboSpriteAtlasData> atlas = GetAtlasDataFromId(trayId);
    return atlas && atlas->Has(itemID);
}

// Handlers may ask for the next time while they are called.
void TrayController::OnTrayRefreshed() { std::exchange(m_OnTrayRefreshed, Event<>()).Raise(); }

void TrayController::OpenTray() { m_Tray->OpenTray(); }

void TrayController::CloseTray()
{
    TrayState::Now().m_IsHidden = true;
    m_Tray->CloseTray();
}

bool TrayController::ChangeTray(eGridObjectType newTrayId, bool refreshImmediately, bool refreshSelf)
{
    // One tray goes, the next one comes, and its ground rises in the middle.
    constexpr double UNTIL_BRUSH = 0.9;
    const bool isChanging = newTrayId != TrayState::Now().m_Shown || refreshSelf;
    if (isChanging)
    {
        TrayState::Now().m_Shown = newTrayId;
        TrayState::Now().m_IsHidden = true;
        m_Tray->AssignTrayId(newTrayId, GetAtlasDataFromId(newTrayId), refreshImmediately);
        if (!refreshImmediately)
            m_Tray->RefreshTray(refreshSelf);
    }
    // Outside the change on purpose of order: asking for a kind that is already shown still stops
    // the painter and clears the brush's time.
    if (const Ref<GridPainter> painter = ToolProvider::GetGridPainter(); painter && newTrayId != eGridObjectType::TERRAIN)
        painter->StopPainting();
    if (newTrayId != eGridObjectType::TERRAIN)
        PlayState::Now().m_BrushIsDue = 0;
    else if (isChanging)
        PlayState::Now().m_BrushIsDue = GameTime() + UNTIL_BRUSH;
    // Raised after the shared state is written, so handlers read the new kind there. When the tray
    // slides, the row may still hold the old things; m_OnTrayRefreshed follows once it is back.
    if (isChanging)
        m_OnTrayChanged.Raise(newTrayId);
    return isChanging;
}

void TrayController::ChangeTrayForSkin(eGridObjectType newTrayId)
{
    if (newTrayId == TrayState::Now().m_Shown)
        return;
    TrayState::Now().m_Shown = newTrayId;
    // The row is filled where it stands, and the hidden flag keeps its value, unlike in
    // ChangeTray.
    m_Tray->AssignTrayId(newTrayId, GetAtlasDataFromId(newTrayId), true);
}

void TrayController::RefreshTrayIcons() { m_Tray->RefreshTrayIcons(); }

void TrayController::SetVisualActivationStatus(bool isActivate)
{
    // Only switching on is refused; switching off goes through at any time.
    if (isActivate && Global::GearPayoffHelper::IsPlayingGearCollectionSequence())
        return;
    m_VisualContainer->SetActive(isActivate);
    if (isActivate)
        RefreshTrayIcons();
}

// To be asked before CloseTray or a change of tray: both set the flag at once, and from then on
// the answer is 0 even while the panel slides.
float TrayController::AnimationDuration() const { return TrayState::Now().m_IsHidden ? 0 : m_Tray->m_AnimationDuration; }
Ref<BuilderScrollItemController> TrayController::ScrollItemController() const { return m_Tray->ScrollItemController(); }
}
