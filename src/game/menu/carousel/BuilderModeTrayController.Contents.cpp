// What stands on the tables of the main menu, and what is kept of it.

#include "game/menu/carousel/BuilderModeTrayController.h"

#include "engine/base/Random.h"
#include "engine/physics/Collider.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/layout/GridLoader.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/Global.h"
#include "game/menu/MainMenuTelemetry.h"
#include "game/menu/MainMenuTrayConfiguration.h"
#include "game/menu/booklets/Booklet.h"
#include "game/menu/carousel/BuilderModeScrollData.h"
#include "game/menu/view/MainMenuUIController.h"
#include "persistence/configuration/PackDefinition.h"
#include "persistence/saving/SaveManager.h"

namespace game
{
using Global::Blueprints;
using ItemType = BuilderModeTrayDataItem::ItemType;

namespace
{
constexpr const char* IPAD_BUILDER_MODE_TRAY_DATA_ITEM_PATH = "Prefabs/BuilderModeTray/IpadBuilderModeTrayDataItem";
constexpr const char* IPHONE_BUILDE_MODE_TRAY_DATA_ITEM_PATH = "Prefabs/BuilderModeTray/IphoneBuilderModeTrayDataItem";

// Layouts of the child's own. All others come with the game, or are none yet.
bool IsKept(std::string_view id)
{
    const auto& showcases = Global::BuilderModeSaveData::SHOWCASE_BUILDER_MODE_IDS;
    return !id.empty() && id != GameConstants::DEFAULT_BUILDER_ID && id != GameConstants::EMPTY_BUILDER_ID &&
           std::ranges::find(showcases, id) == showcases.end();
}

// The layout of this id, when the child comes back from it: it goes on as it is.
Ref<BuilderMode> FindPlayed(const std::string& id)
{
    return ToolProvider::SelectedBuilderModeId() == id ? ToolProvider::GetBuilderMode(id) : Ref<BuilderMode>();
}

// Nothing lies on it. One that could not be read may hold anything.
bool IsEmpty(const std::string& id)
{
    // A layout in memory may be newer than its file, so it is asked first.
    const Ref<BuilderMode> played = FindPlayed(id);
    if (!played)
        return GridLoader::IsFileEmpty(id);
    // No pieces at all, or unknown ones, make the layout count as not empty. AddLayout then gives
    // it a table instead of deleting its file.
    const bool isRead = played->GetGridLoader()->TotalPieceCount() > 0 && !played->GetGridLoader()->HasUnknown();
    return isRead && played->SnapGridObjects().empty() && played->FreeGridObjects().empty();
}
}

// Filling the row

void BuilderModeTrayController::ClearData()
{
    // Both lists are emptied before their objects are destroyed, so nothing that runs meanwhile
    // finds a dying entry in them.
    for (const Ref<ScrollDataItem>& entry : std::exchange(GetScrollData()->ComponentList(), {}))
        if (entry)
            Destroy(entry->Owner());
    for (const Ref<SceneObject>& slot : std::exchange(m_ItemContainers, {}))
        Destroy(slot);
    // With no entry selected, the next UpdateSelectedBuilderModeId takes the new one as a change
    // and brings its layouts, even when the id is the same as before.
    m_SelectedIndex = -1;
    m_SelectedDataItem = {};
}

// Without isOverFrames no co_yield in Populate is reached, so the row is filled in one go.
void BuilderModeTrayController::PopulateScrollData(bool activateTouchControllerCollider)
{
    Start(Populate(activateTouchControllerCollider, false));
}

// Spreads the work over several frames and leaves the touch collider switched off at the end. The
// returned routine lets the caller wait for it.
StartedRoutine BuilderModeTrayController::PopulateOverFrames() { return Start(Populate(false, true)); }

// Empties the row and fills it again: layouts first, or the tutorial alone, then the booklets. The
// selection is brought up to date last, when all entries are in place.
Routine BuilderModeTrayController::Populate(bool activateTouchControllerCollider, bool isOverFrames)
{
    // While this is false SaveBuilderModeData does nothing, so a pause between two frames can't
    // write a list with half of the ids.
    m_IsPopulated = false;
    // This routine holds the old entries and would go on making layouts for them.
    m_BringingLayouts.Stop();
    const std::vector<std::string> saved = GridLoader::LoadSavedBuilderModeIds();
    // This must come before ClearData: it walks the entries to take their tables out of the slots,
    // and ClearData empties that list.
    ClearScrollController();
    ClearData();
    m_WaitingLayouts.clear();
    if (GenericFunctions::IsTutorialOver())
    {
        sFilling filling;
        for (const std::string& id : saved)
        {
            AddLayout(id, filling);
            // Only entries that make their layout at once are worth a frame. CreateDataItem
            // compares the count before the entry is added and this line afterwards, hence "less
            // than" there and "at most" here.
            if (isOverFrames && GetScrollData()->Count() <= MOST_LAYOUTS)
                co_yield NextFrame();
        }
        AddPlaceForNew(filling, saved.size());
    }
    else
        AddTutorial(saved);
    for (const auto& [pack, level] : OpenBooklets())
    {
        if (isOverFrames)
            co_yield NextFrame();
        AddBuilderTrayItem(CreateDataItemWithBooklet(pack, level));
    }

    m_IsPopulated = true;
    GetScrollData()->Initialization(true);
    ResetScrollController();
    RestHiddenTables();
    UpdateSelectedBuilderModeId();
    if (const Ref<MainMenuUIController> controls = ToolProvider::GetMainMenuUIController())
    {
        controls->m_OnAutoScrollLeftButtonfired = Bind(this, &BuilderModeTrayController::AutoScrollLeft);
        controls->m_OnAutoScrollRightButtonfired = Bind(this, &BuilderModeTrayController::AutoScrollRight);
    }
    m_TouchControllerCollider->SetEnabled(activateTouchControllerCollider);
}

// Only the tutorial's map gets a table. The other ids that exist wait in m_WaitingLayouts, from
// where SaveBuilderModeData writes them back; otherwise the first save during the tutorial would
// drop them from the list.
void BuilderModeTrayController::AddTutorial(const std::vector<std::string>& saved)
{
    const std::string tutorial = Global::FTUXData::FtuxMapName();
    AddBuilderTrayItem(CreateDataItem(tutorial));
    std::ranges::copy_if(saved, std::back_inserter(m_WaitingLayouts),
                         [&](const std::string& id) { return id != tutorial && GridLoader::DoesBuilderModeIdExist(id, true); });
}

// Those with something on them come in their order, then one empty one. Further empty ones go.
void BuilderModeTrayController::AddLayout(const std::string& id, sFilling& filling)
{
    // An id with nothing behind it is only remembered, and a later one replaces it, so at most one
    // such table is made.
    if (!GridLoader::DoesBuilderModeIdExist(id, true))
    {
        filling.m_Missing = id;
        return;
    }
    // Say A and E have pieces, B and C are empty and D is missing. A and E get tables in this
    // order, B is held back, the file of C is deleted, and AddPlaceForNew puts B and then D behind
    // E.
    if (!IsEmpty(id))
        AddBuilderTrayItem(CreateDataItem(id));
    else if (!filling.m_Empty)
        filling.m_Empty = CreateDataItem(id);
    else
        GridLoader::DeleteSaveFile(id);
}

// Closes the layouts with a place to build something new. The empty layout found by AddLayout
// serves for it, then the missing id.
void BuilderModeTrayController::AddPlaceForNew(const sFilling& filling, std::size_t savedCount)
{
    if (filling.m_Empty)
    {
        AddBuilderTrayItem(filling.m_Empty);
        m_FirstCustomMapIndex = GetScrollData()->Count();
    }
    if (!filling.m_Missing.empty())
        AddBuilderTrayItem(CreateDataItem(filling.m_Missing));
    // Only when neither was found is a table with EMPTY_BUILDER_ID added, and only while there are
    // fewer saved ids than allowed.
    if (!filling.m_Empty && filling.m_Missing.empty() && int(savedCount) < Global::BuilderModeSaveData::GetMaxNumberOfSaves())
        AddBuilderTrayItem(CreateDataItem(GameConstants::EMPTY_BUILDER_ID));
}

// By pack and level: those of a pack up to the first for which something has still to be won.
std::vector<std::pair<std::string, int>> BuilderModeTrayController::OpenBooklets() const
{
    constexpr std::string_view WITHOUT_BOOKLETS[] = {"UNLOCK_ALL", "DEFAULT_TERRAINS_AND_TRACKS", "MINI_PACK"};
    std::vector<std::pair<std::string, int>> open;
    for (const std::string& pack : PackOrder())
    {
        // A part of the name is enough to leave the pack out.
        if (std::ranges::any_of(WITHOUT_BOOKLETS, [&](std::string_view part) { return pack.find(part) != std::string::npos; }))
            continue;
        for (int level = 1; level <= Blueprints::MAX_LEVEL_BY_PACK; ++level)
        {
            // The first level whose requirements aren't met ends the pack. If they are met for 1
            // and 2 but not for 3, levels 1 and 2 are listed and 4 is not even asked for.
            if (!Blueprints::BlueprintRequirementsCompleted(Blueprints::MakeId(pack, level)))
                break;
            open.emplace_back(pack, level);
        }
    }
    return open;
}

// As the configuration lists them. Those that it doesn't know come in the middle.
std::vector<std::string> BuilderModeTrayController::PackOrder() const
{
    const std::vector<std::string>& wanted = m_Config->Data().PackOrder;
    std::vector<std::string> ordered, others;
    // Configured names without a pack are passed over, and a name listed twice counts once.
    for (const std::string& name : wanted)
        if (PackDefinition::Instance()->Contains(name) && std::ranges::find(ordered, name) == ordered.end())
            ordered.push_back(name);
    for (const auto& pack : PackDefinition::Instance()->Packs())
        if (std::ranges::find(wanted, pack->Name) == wanted.end())
            others.push_back(pack->Name);
    // With five known packs the others go in at index 3, behind the third; with four at index 2;
    // with none at index 0.
    ordered.insert(ordered.begin() + std::ptrdiff_t((ordered.size() + 1) / 2), others.begin(), others.end());
    return ordered;
}

Ref<BuilderModeTrayDataItem> BuilderModeTrayController::GetDataItem() const
{
    const Ref<BuilderModeTrayDataItem> made = Instantiate(Load<BuilderModeTrayDataItem>(
        Global::Device::HasTabletLayout() ? IPAD_BUILDER_MODE_TRAY_DATA_ITEM_PATH : IPHONE_BUILDE_MODE_TRAY_DATA_ITEM_PATH));
    // A new table would otherwise show up wherever the prefab stands until the row gives it a
    // place.
    made->Owner()->SetPosition(BuilderModeScrollData::HiddenPlace());
    return made;
}

Ref<BuilderModeTrayDataItem> BuilderModeTrayController::CreateDataItem(const std::string& builderModeId)
{
    const Ref<BuilderModeTrayDataItem> made = GetDataItem();
    // The layout being played is taken over first, however many tables there are, since loading it
    // again would lose what isn't saved. Of the rest, those made while the row has fewer than
    // MOST_LAYOUTS entries load now. Later ones only note their id, and BringNearLayouts loads
    // them when they come near.
    if (const Ref<BuilderMode> played = FindPlayed(builderModeId))
        made->InitializeWithBuilderMode(played);
    else if (GetScrollData()->Count() < MOST_LAYOUTS)
        made->Initialize(builderModeId);
    else
        made->Expect(builderModeId);
    return made;
}

Ref<BuilderModeTrayDataItem> BuilderModeTrayController::CreateDataItemWithBooklet(const std::string& storePackId, int level) const
{
    const Ref<BuilderModeTrayDataItem> made = GetDataItem();
    made->InitializeWithBooklet(storePackId, level);
    return made;
}

void BuilderModeTrayController::AddBuilderTrayItem(Ref<BuilderModeTrayDataItem> dataItem)
{
    // Keeping the world position leaves the table in its hidden place from GetDataItem.
    dataItem->Owner()->AttachKeepingWorld(GetScrollData()->Owner());
    GetScrollData()->ComponentList().push_back(dataItem);
}

void BuilderModeTrayController::FollowWithLayouts()
{
    // Only one such routine may run: an older one would still go by the distances from the former
    // table and undo the work of the new one.
    m_BringingLayouts.Stop();
    m_BringingLayouts = Start(BringNearLayouts());
}

// The selected one at once, then those around it.
Routine BuilderModeTrayController::BringNearLayouts()
{
    // Booklets are left out, so they don't use up any of the MOST_LAYOUTS places. When a booklet
    // is selected, the layouts nearest to it are the ones that load.
    std::vector<std::pair<int, Ref<BuilderModeTrayDataItem>>> byDistance;
    for (int i = 0; i < GetScrollData()->Count(); ++i)
        if (const auto item = Cast<BuilderModeTrayDataItem>(GetScrollData()->ComponentList()[i]);
            item->DataItemType() == ItemType::BUILDER_MODE)
            byDistance.emplace_back(std::abs(i - CurrentDataItemIndex()), item);
    // Pairs compare by distance first. If MOST_LAYOUTS were 3 and table 4 were selected among
    // layouts only, 4, 3 and 5 would keep their layouts and the others would give them up.
    std::ranges::sort(byDistance);

    for (std::size_t i = 0; i < byDistance.size(); ++i)
    {
        BuilderModeTrayDataItem& item = *byDistance[i].second;
        const Ref<BuilderMode> layout = item.GetBuilderMode();
        // There is work in two cases only: a near table without a layout gets one, and a far table
        // with one loses it.
        const bool isNear = i < MOST_LAYOUTS;
        // What the child has just built stays, even if it could not be saved.
        if (isNear == bool(layout) || (layout && layout == FindPlayed(item.ItemId())))
            continue;
        if (isNear)
            item.Initialize(item.ItemId());
        else
            item.DestroyBuilderMode();
        // A table whose layout has just begun to load must be active to go on, and one that has
        // lost its layout may be switched off. One change per frame spreads the cost.
        RestHiddenTables();
        co_yield NextFrame();
    }
    const auto isReady = [](const auto& entry)
    { return !entry.second || !entry.second->GetBuilderMode() || entry.second->GetBuilderMode()->IsVisualLoaded(); };
    // Tables out of sight were kept active for loading. Once each layout is loaded or gone, the
    // last call can switch them off.
    co_yield Until([=] { return std::ranges::all_of(byDistance, isReady); });
    RestHiddenTables();
}

// Keeping it

void BuilderModeTrayController::SaveBuilderModeData()
{
    // A row that is still empty knows nothing of the child's layouts.
    if (!m_IsPopulated)
        return;
    // The selected layout goes first, the others follow in the order of the row, and the waiting
    // ones come last. Showcases, the default and the empty id are not written.
    std::vector<std::string> ids;
    if (SelectedItemType() == ItemType::BUILDER_MODE && IsKept(m_SelectedBuilderModeId))
        ids.push_back(m_SelectedBuilderModeId);
    for (const Ref<ScrollDataItem>& entry : GetScrollData()->ComponentList())
    {
        const Ref<BuilderModeTrayDataItem> item = Cast<BuilderModeTrayDataItem>(entry);
        if (item && item->DataItemType() == ItemType::BUILDER_MODE && IsKept(item->ItemId()) && item->ItemId() != m_SelectedBuilderModeId)
            ids.push_back(item->ItemId());
    }
    // During the tutorial these have no table, so the loop above can't find them.
    ids.insert(ids.end(), m_WaitingLayouts.begin(), m_WaitingLayouts.end());
    GridLoader::SaveBuilderModeIds(ids);
    GridLoader::WriteUnwritten();
}

// The flag is not looked at: the layouts are saved whichever way it is called.
void BuilderModeTrayController::OnAppPause(bool) { SaveBuilderModeData(); }
void BuilderModeTrayController::OnAppQuit() { SaveBuilderModeData(); }

void BuilderModeTrayController::CreateNewBuilderMode()
{
    // A layout that already exists is simply used. Only the empty table, or an id with nothing
    // behind it, gets a new id.
    if (m_SelectedBuilderModeId != GameConstants::EMPTY_BUILDER_ID && GridLoader::DoesBuilderModeIdExist(m_SelectedBuilderModeId, false))
        return;
    const std::vector<std::string> taken = GridLoader::LoadSavedBuilderModeIds();
    // Draws again until the id is not among the saved ones, as a second layout under the same id
    // would share its file.
    do
        m_SelectedBuilderModeId = std::to_string(GlobalRandom().Int(0, 999999));
    while (std::ranges::find(taken, m_SelectedBuilderModeId) != taken.end());

    // The entry is found by its slot, because no entry carries the new id before Initialize gives
    // it one. A table must therefore be selected when this is called.
    const Ref<BuilderModeTrayDataItem> entry = EntryInSelectedSlot();
    entry->DestroyBuilderMode();
    MainMenuTelemetry::SendCreateNewSlotEvent();
    entry->Initialize(m_SelectedBuilderModeId);
}

void BuilderModeTrayController::ResetSelectedBuilderMode()
{
    const Ref<BuilderModeTrayDataItem> entry = EntryInSelectedSlot();
    const std::string id = m_SelectedBuilderModeId;
    // The entry's own id is used here, so this comes before Initialize gives it another.
    SaveManager::Instance()->Save(GameConstants::BLUEPRINT_STARTED_PARTIAL_KEY + entry->ItemId(), false);
    const bool isBlueprint = id.find(Blueprints::BlueprintBaseID) != std::string::npos;
    // The share already built has to be worked out before DestroyBuilderMode, since it is read
    // from the layout. Without a layout it is reported as 0.
    int completion = 0;
    if (const Ref<BuilderMode> layout = ToolProvider::GetBuilderMode(id))
        completion = isBlueprint ? layout->CalculateBlueprintCompletion() : layout->CalculateTerrainCoverage();
    entry->DestroyBuilderMode();
    MainMenuTelemetry::SendDeleteSlotEvent(isBlueprint, id, completion);
    // The file goes before anything is made anew, so that the old pieces are not loaded again.
    GridLoader::DeleteSaveFile(id);

    // A blueprint belongs to its booklet, which makes a fresh layout itself.
    if (isBlueprint)
        return SelectedBooklet()->GenerateBuildMode();
    // One of the child's own becomes an empty table. A showcase or the default layout keeps its id
    // and starts again under it.
    if (IsKept(id))
        m_SelectedBuilderModeId = GameConstants::EMPTY_BUILDER_ID;
    entry->Initialize(m_SelectedBuilderModeId);
}
}
