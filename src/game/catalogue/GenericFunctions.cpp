#include "game/catalogue/GenericFunctions.h"

#include "engine/render/Painter.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "persistence/saving/SaveManager.h"

namespace game
{
void GenericFunctions::Reset()
{
    SaveManager::Instance()->Save("FTUX_COMPLETED", false);
    WinnableObjectManager::Instance()->ResetAllWinnableItemData();
    SaveManager::Instance()->Save("GameWasReset", true);
}

int GenericFunctions::GetQualityLevelIndex(std::string_view name)
{
    const auto& names = Painter::QualityNames();
    const auto found = std::ranges::find(names, name);
    return found == names.end() ? 0 : int(found - names.begin());
}
}
