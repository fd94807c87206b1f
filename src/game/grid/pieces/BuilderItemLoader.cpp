#include "game/grid/pieces/BuilderItemLoader.h"

#include "game/catalogue/LayoutFiles.h"
#include "game/grid/pieces/GridObject.h"

namespace game
{
Ref<GridObject> BuilderItemLoader::LoadGridObject(const std::string& itemId, const std::string& folderPath, bool ignoreLogError)
{
    const std::string path = folderPath == TRAINS_FOLDER ? TRAINS_FOLDER + std::string("BaseTrain") : folderPath + itemId;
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
