#pragma once

#include "ui/widgets/lists/DraggableItemContainerManager.h"

namespace game
{
// Turns what is pulled out of the tray into a real piece. Its copy stays in the tray.
class BuilderTrayItemManager : public DraggableItemContainerManager
{
    ENGINE_CLASS(BuilderTrayItemManager, DraggableItemContainerManager)

public:
    // Where the templates of the present tray lie.
    void SetGridObjectPath(std::string folder) { m_GridObjectPath = std::move(folder); }
    Ref<SceneObject> Clone(Ref<SceneObject> objToClone) override;

private:
    std::string m_GridObjectPath;
};
}
