/*
 * Fills the settings of the main menu tray from a JSON document.
 */
#include "game/menu/MainMenuTrayConfiguration.h"

namespace game
{
ENGINE_FIELDS(MainMenuTrayConfiguration)

void MainMenuTrayConfiguration::LoadFromJsonFile(const JSONFile& document)
{
    const Hashtable& values = document.Values();
    const ArrayList* const order = values.GetList("PackOrder");
    // Replaces all of m_Data, so a missing key falls back to its default here and keeps nothing
    // from an earlier load.
    m_Data = {.PackOrder = order ? ToList<std::string>(*order) : std::vector<std::string>(),
              .PackInsertionRatio = values.GetValue("PackInsertionRatio", 0),
              .EnablePackInjection = values.GetValue("EnablePackInjection", false),
              .OrderPacksAroundLastPlayedMap = values.GetValue("OrderPacksAroundLastPlayedMap", false)};
}
}
