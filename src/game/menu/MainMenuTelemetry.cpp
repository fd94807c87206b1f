/*
 * Records one stay in the main menu and sends telemetry about it and about layouts that are
 * created or deleted. s_Visit holds the stay: OnMainMenuEntered starts it afresh with the current
 * time, OnUserScrolled counts in it, and the close event reads it without clearing it. The figures
 * for the layout events are gathered at the moment of sending. Without a SaveManager nothing is
 * sent or changed by the Send methods.
 */
#include "game/menu/MainMenuTelemetry.h"

#include "core/extensions/StringExtensions.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/layout/GridLoader.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/Global.h"
#include "game/reports/InGameTelemetry.h"
#include "game/reports/RTKTelemetry.h"
#include "persistence/configuration/PackDefinition.h"
#include "persistence/saving/SaveManager.h"
#include "ui/flow/FlowManager.h"

#include <cmath>

namespace game
{
namespace
{
using Global::Blueprints;

constexpr const char *GRID = "grid", *BLUEPRINT = "blueprint";

struct sVisit
{
    int m_NumberOfUserScrolls = 0;
    // Whole seconds of the game's clock.
    int m_EnteredMainMenuTime = 0;
};
PerRun<sVisit> s_Visit;

// Rounded, not cut off: 12.6 becomes 13. Both ends of a stay are rounded before they are
// subtracted, so its length can be off by up to a second.
int Now() { return int(std::nearbyint(GameTime())); }

// Why the menu was left, and with what.
std::pair<std::string, std::string> ExitReason()
{
    const std::string action = FlowManager::IsInstanceNull() ? "" : FlowManager::Instance()->LastUsedActionKey;
    if (action == GameConstants::GO_TO_GAME_SCENE || action == GameConstants::GO_TO_GAME_SCENE_LOADING)
    {
        const std::string& layout = ToolProvider::SelectedBuilderModeId();
        // A blueprint is named by its id. For any other layout the word "grid" is sent twice and
        // its id is left out.
        return Blueprints::Contains(layout) ? std::pair(BLUEPRINT, layout) : std::pair(GRID, std::string(GRID));
    }
    if (action == GameConstants::GO_TO_SETTINGS)
        return {"settings", "settings"};
    if (action == GameConstants::GO_TO_COLLECTION)
        return {"collection", "collection"};
    // Any other way out is sent with both strings empty.
    return {};
}

// Of each pack up to the first that the child doesn't have yet.
int CountAcquiredBlueprints()
{
    int count = 0;
    // Levels count from 1 and stop at the first gap: with 1, 2 and 4 acquired, a pack adds 2. A
    // pack whose name contains one of the three words fails at level 1 and adds nothing.
    for (const PackDefinition::PackRef& pack : PackDefinition::Instance()->Packs())
        for (int level = 1; !ContainsAnyOf(pack->Name, {"UNLOCK_ALL", "DEFAULT_TERRAINS_AND_TRACKS", "MINI_PACK"}) &&
                            level <= Blueprints::MAX_LEVEL_BY_PACK && Blueprints::IsAquired(Blueprints::MakeId(pack->Name, level));
             ++level)
            ++count;
    return count;
}

int CountSavedLayouts()
{
    return int(std::ranges::count_if(GridLoader::LoadSavedBuilderModeIds(),
                                     [](const std::string& id) { return GridLoader::DoesBuilderModeIdExist(id, false); }));
}
}

void MainMenuTelemetry::Init() { *s_Visit = {}; }
void MainMenuTelemetry::OnMainMenuEntered() { *s_Visit = {0, Now()}; }
void MainMenuTelemetry::OnUserScrolled() { ++s_Visit->m_NumberOfUserScrolls; }

void MainMenuTelemetry::SendMainMenuCloseEvent(bool)
{
    if (SaveManager::IsInstanceNull())
        return;
    const auto [reason, detail] = ExitReason();
    RTKTelemetry::CloseMainMenu(reason, detail, std::to_string(Now() - s_Visit->m_EnteredMainMenuTime),
                                std::to_string(s_Visit->m_NumberOfUserScrolls));
}

void MainMenuTelemetry::SendCreateNewSlotEvent()
{
    if (SaveManager::IsInstanceNull())
        return;
    const int layouts = CountSavedLayouts();
    // The first figure is the number of free slots: a limit of 10 with 3 saved layouts would give
    // 7.
    RTKTelemetry::CreateNewSlot(std::to_string(Global::BuilderModeSaveData::GetMaxNumberOfSaves() - layouts),
                                std::to_string(InGameTelemetry::GetNumberOfCompletedBlueprints()),
                                std::to_string(CountAcquiredBlueprints()), std::to_string(layouts));
}

void MainMenuTelemetry::SendDeleteSlotEvent(bool isBlueprint, std::string_view id, int completion)
{
    if (SaveManager::IsInstanceNull())
        return;
    InGameTelemetry::ResetBlueprintCompletionStatus(id);
    // This deletion is included in the total, so the first one ever is sent as 1.
    const int cleared = SaveManager::Instance()->Load(TOTAL_MAP_CLEARED_SAVE_KEY, 0) + 1;
    SaveManager::Instance()->Save(TOTAL_MAP_CLEARED_SAVE_KEY, cleared);
    RTKTelemetry::DeleteSlot(isBlueprint ? BLUEPRINT : GRID, isBlueprint ? std::string(id) : GRID, std::to_string(completion),
                             std::to_string(cleared));
    InGameTelemetry::ResetMapEdits(id);
}
}
