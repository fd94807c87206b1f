/*
 * Loads the template that folder and id name together and hands out a copy of it under the
 * template's own name.
 */
#include "game/grid/pieces/BuilderItemLoader.h"

#include "game/catalogue/LayoutFiles.h"
#include "game/catalogue/tables/TrainData.h"
#include "game/grid/pieces/GridObject.h"

namespace game
{
using Global::TrainData;

Ref<GridObject> BuilderItemLoader::LoadGridObject(const std::string& itemId, const std::string& folderPath, bool ignoreLogError)
{
    // The two are joined as they are, so the folder must bring its closing slash. For the base
    // train the id stays out of the path, yet it is checked all the same.
    const std::string path = folderPath == TrainData::BASE_TRAIN_PATH ? folderPath + TrainData::BASE_TRAIN_NAME : folderPath + itemId;
    // Ids come from layout files, which anybody can write.
    const Ref<GridObject> original = LayoutFiles::IsIdSafe(itemId) ? Load<GridObject>(path) : nullptr;
    if (original)
    {
        const Ref<GridObject> made = Instantiate(original);
        made->Owner()->SetName(original->Owner()->Name());
        return made;
    }
    if (!ignoreLogError)
        LogError("Grid Object to load is null!!! Name: " + path);
    return {};
}
}
