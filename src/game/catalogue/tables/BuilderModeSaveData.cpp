/*
 * Chooses the tray layout by the shape of the screen, builds the folders of the packaged maps from
 * that choice, and tells how many layouts may be kept and which showcases are open.
 */
#include "game/catalogue/tables/BuilderModeSaveData.h"

#include "persistence/configuration/ConfigurationManager.h"
#include "ui/widgets/layout/ScaleToDevice.h"

namespace game::Global
{
namespace
{
std::string ForThisScreen(const char* folder) { return std::string(folder) + (Device::HasTabletLayout() ? "IpadMode/" : "IphoneMode/"); }
}

eBuilderTrayLayoutMode Device::BuilderTrayLayoutMode()
{
    using eRatio = ScaleToDevice::eScreenRatio;
    const eRatio ratio = ScaleToDevice::ScreenRatio();
    // The shape decides, not the kind of device: a phone of 3:2 gets the same layout as a tablet
    // of 4:3.
    return ratio == eRatio::iPhone_3_2 || ratio == eRatio::iPad_4_3 ? eBuilderTrayLayoutMode::IPAD_MODE
                                                                    : eBuilderTrayLayoutMode::IPHONE_MODE;
}

std::string BuilderModeSaveData::ShowCaseMapPath() { return ForThisScreen(SHOWCASE_MAPS_PATH); }
std::string BuilderModeSaveData::BlueprintMapPath() { return ForThisScreen(BLUEPRINT_BASE_PATH); }
// Has no folder for the screen, so both layouts share these maps.
std::string BuilderModeSaveData::IntroMapPath() { return std::string(SHOWCASE_MAPS_PATH) + "IntroMaps/"; }

int BuilderModeSaveData::GetMaxNumberOfSaves()
{
    return ConfigurationManager::Instance()->GetIntValue(MAX_NUMBER_OF_SAVES_KEY, MAX_NUMBER_OF_SAVES);
}

bool BuilderModeSaveData::IsShowcaseBuilderModeUnlocked(int showcaseIndex)
{
    // The size is unsigned, so it is cast to compare it with a signed index.
    return showcaseIndex >= 0 && showcaseIndex < int(SHOWCASE_BUILDER_MODE_IDS.size());
}
bool BuilderModeSaveData::IsShowcaseBuilderModeUnlocked(std::string_view builderModeId)
{
    return std::ranges::find(SHOWCASE_BUILDER_MODE_IDS, builderModeId) != SHOWCASE_BUILDER_MODE_IDS.end();
}
}
