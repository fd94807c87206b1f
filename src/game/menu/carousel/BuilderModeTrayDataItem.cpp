/*
 * Puts a layout or a booklet on one table of the row and keeps id, collider and table in step with
 * it. Become runs first, because the later steps read the type and id it sets. A layout is then
 * loaded by a routine over several frames and moved onto the table by Attach; one that is handed
 * over ready skips the loading. GenerateTable comes last, since the carpet is handled differently
 * when a layout is there.
 */
#include "game/menu/carousel/BuilderModeTrayDataItem.h"

#include "core/extensions/SceneObjectExtensions.h"
#include "engine/physics/Collider.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/effects/ColorRampBlendHandler.h"
#include "game/builder/layout/GridLoader.h"
#include "game/builder/set/BuilderModeThemeHandler.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/Global.h"
#include "game/grid/board/Grid.h"
#include "game/menu/booklets/Booklet.h"
#include "game/menu/view/MainMenuView.h"
#include "game/trains/driving/TrainController.h"

namespace game
{
ENGINE_FIELDS(BuilderModeTrayDataItem, m_BuilderModeContainer, m_BookletContainer, m_BuilderModeCollider, m_BookletCollider,
              m_BuilderModeTableAnchor, m_BookletTableAnchor)

namespace
{
constexpr const char* BOOKLET_PATH = "Prefabs/Booklet/Booklets/BaseBooklet";
}

// Once there is a layout its own ID counts. It can differ from the assigned one, as an empty
// assigned id is loaded as DEFAULT_BUILDER_ID.
const std::string& BuilderModeTrayDataItem::ItemId() const
{
    if (m_ItemType != ItemType::BUILDER_MODE)
        return m_ItemId;
    return m_BuilderMode ? m_BuilderMode->ID() : m_AssignedBuilderModeId;
}

// Only the other kind's collider is switched off here; its own keeps the state it had.
void BuilderModeTrayDataItem::Become(ItemType type, const std::string& itemId)
{
    m_ItemType = type;
    m_ItemId = m_AssignedBuilderModeId = itemId;
    const bool isLayout = type == ItemType::BUILDER_MODE;
    (isLayout ? m_BookletCollider : m_BuilderModeCollider)->SetEnabled(false);
    m_ItemCollider = isLayout ? m_BuilderModeCollider : m_BookletCollider;
}

void BuilderModeTrayDataItem::Initialize(const std::string& builderModeId)
{
    Become(ItemType::BUILDER_MODE, builderModeId);
    GenerateBuilderMode();
    GenerateTable();
}

void BuilderModeTrayDataItem::InitializeWithBuilderMode(Ref<game::BuilderMode> builderMode)
{
    Become(ItemType::BUILDER_MODE, builderMode->ID());
    m_BuilderMode = builderMode;
    Attach();
    // The table changes hands: the layout gives up its reference, and GenerateTable uses this one
    // instead of making another.
    if (const Ref<SceneObject> table = builderMode->TableTransform())
    {
        m_TableTransform = table;
        builderMode->SetTableTransform({});
    }
    GenerateTable();
}

void BuilderModeTrayDataItem::InitializeWithBooklet(const std::string& storePackName, int level)
{
    Become(ItemType::BOOKLET, Global::Blueprints::MakeId(storePackName, level));
    m_Booklet = Instantiate(Load<Booklet>(BOOKLET_PATH), m_BookletContainer);
    ResetLocalValues(m_Booklet->Owner());
    m_Booklet->InitBooklet(storePackName, level);
    GenerateTable();
}

// The layout

void BuilderModeTrayDataItem::GenerateBuilderMode()
{
    // Does nothing when a layout is there or still loading, so repeated calls never start a second
    // load.
    if (!m_BuilderMode && m_BuilderModeLoadingRoutine.IsOver())
        m_BuilderModeLoadingRoutine = Start(GenerateBuilderModeRoutine());
}

Routine BuilderModeTrayDataItem::GenerateBuilderModeRoutine()
{
    const std::string id = m_AssignedBuilderModeId.empty() ? GameConstants::DEFAULT_BUILDER_ID : m_AssignedBuilderModeId;
    m_BuilderMode = BuilderMode::GetEmptyBuilderMode();
    m_BuilderMode->Initialize(id, true, true);
    if (GridLoader::DoesBuilderModeIdExist(id, false))
    {
        // Places lie on a diagonal: place 3 gives (300, 300, 0). The counter moves on before the
        // first wait, so the next load gets another place.
        const int place = MainMenuView::LoadingPositionIndex();
        m_BuilderMode->Owner()->SetPosition(Vector3{1, 1, 0} * (float(place) * BUILDER_MODE_LOADING_POSITION_OFFSET));
        MainMenuView::SetLoadingPositionIndex(place + 1);
        m_BuilderMode->LoadGrid(false, true, true);

        // Each car takes a frame to find its place on the track.
        const Ref<TrainController> trains = m_BuilderMode->GetTrainController();
        // The cars are counted once, before the first wait: one engine and three wagons make 5
        // frames.
        for (int left = trains->NumbreEnginOnGrid() + trains->NumbreWagonOnGrid() + 1; left > 0; --left)
            co_yield EndOfFrame();
    }
    else
        m_BuilderMode->LoadEmptyGrid();
    Attach();
}

void BuilderModeTrayDataItem::Attach()
{
    const Ref<SceneObject> layout = m_BuilderMode->Owner();
    // The board tells its middle as the world sees it.
    layout->AttachKeepingLocal({});
    ResetLocalValues(layout);
    // Measured while the layout hangs on nothing and its local values are reset, so that the
    // loading place is not in it and it can serve as a local offset below.
    const Vector3 middle = m_BuilderMode->GetGrid()->GridMiddlePoint();
    // All stand on the same table, which is made for boards of this screen. The middle lies half a tile behind the real one.
    const float scale = m_BuilderModeTableAnchor->LocalScale().x / m_BuilderMode->TableScale();
    // An anchor scale of 3 and a table scale of 6 give 0.5, and the container then moves 0.25
    // along z.
    m_BuilderModeContainer->SetLocalScale({scale, scale, scale});
    m_BuilderModeContainer->SetLocalPosition({0, 0, scale / 2});
    layout->AttachKeepingLocal(m_BuilderModeContainer);
    layout->SetLocalPosition(-middle);
}

void BuilderModeTrayDataItem::DestroyBuilderMode()
{
    // Stopped first, or the routine could go on with a layout that is gone.
    m_BuilderModeLoadingRoutine.Stop();
    if (!m_BuilderMode)
        return;
    m_BuilderMode->ClearGrid(true);
    // The member is emptied, so ItemId falls back to the assigned id and GenerateBuilderMode can
    // load again.
    Destroy(std::exchange(m_BuilderMode, {})->Owner());
}

// The table

void BuilderModeTrayDataItem::GenerateTable()
{
    if (!m_TableTransform)
        m_TableTransform = Instantiate(Load<SceneObject>(GameConstants::TABLE_TEMPLATE_LOAD_PATH));
    m_TableCarpetColorRampBlendHandler = m_TableTransform->Get<ColorRampBlendHandler>();
    m_TableTransform->AttachKeepingLocal(m_ItemType == ItemType::BUILDER_MODE ? m_BuilderModeTableAnchor : m_BookletTableAnchor);
    ResetLocalValues(m_TableTransform);

    if (m_BuilderMode)
        m_BuilderMode->ThemeHandler()->SetCarpetColorRampBlendHandler(m_TableCarpetColorRampBlendHandler);
    else
        m_TableCarpetColorRampBlendHandler->ChangeTexture(Global::ThemeHelper::GetCarpetTextureWithId(ItemId()), true, true);
}
}
