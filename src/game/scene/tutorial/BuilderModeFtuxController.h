#pragma once

#include "game/catalogue/GameEnums.h"

#include "engine/Engine.h"

namespace game
{
class BuilderScrollItemController;
class GameUIController;
class GridObject;

// Leads the child through the first steps.
class BuilderModeFtuxController : public Component
{
    ENGINE_CLASS(BuilderModeFtuxController, Component)

public:
    std::function<void()> m_OnFtuxCompleted;

    // Finds the step to go on with.
    virtual void Initialize() {}
    virtual eGridObjectType InitialTrayType() const { return eGridObjectType::TRAIN; }
    virtual bool OpenTrayOnStart() const { return true; }
    virtual void StartFtuxBehaviour([[maybe_unused]] Ref<GameUIController> hud, [[maybe_unused]] Ref<BuilderScrollItemController> tray) {}

    // Whether a step is going on, and which.
    bool FtuxActivated() const { return m_CurrentFtuxType != eBuilderModeFTUXType::NONE; }
    eBuilderModeFTUXType CurrentFtuxType() const { return m_CurrentFtuxType; }
    // Whether the step lets a piece stay where it is. `preValidate`: it is still carried.
    virtual bool ValidateDroppedGridObject(Ref<GridObject>, [[maybe_unused]] bool preValidate) { return true; }

protected:
    eBuilderModeFTUXType m_CurrentFtuxType = eBuilderModeFTUXType::NONE;
};
}
