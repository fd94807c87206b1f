#pragma once

#include "engine/Engine.h"
#include "game/catalogue/GameEnums.h"

namespace game
{
class BaseBuilderModeFtuxBehaviour;
class FtuxProgressionPanel;
class GameUIController;
class GridObject;
struct sPlacement;

// Leads the child through the first steps, one at a time. Each is saved when it is done, with the layout, so that the child goes on
// there the next time.
class BuilderModeFtuxController : public Component
{
    ENGINE_CLASS(BuilderModeFtuxController, Component)

public:
    // Once, after the last step.
    std::function<void()> m_OnFtuxCompleted;

    // Finds the step to go on with. What it shows at first can be asked for then.
    void Initialize();
    eGridObjectType InitialTrayType() const;
    bool OpenTrayOnStart() const;
    void StartFtuxBehaviour(Ref<GameUIController> hud);
    void CompleteFtux();

    // Whether a step is going on, and which.
    bool FtuxActivated() const { return bool(m_CurrentBehaviour); }
    eBuilderModeFTUXType CurrentFtuxType() const;
    Ref<BaseBuilderModeFtuxBehaviour> CurrentFtuxBehaviour() const { return m_CurrentBehaviour; }

    // Whether the step lets a piece stay where it is. `preValidate`: it is still carried, and nothing may happen.
    bool ValidateDroppedGridObject(Ref<GridObject> droppedGridObject, bool preValidate) const;

protected:
    void OnFrame() override;
    void OnDestroy() override;

private:
    void SetBehaviour(Ref<BaseBuilderModeFtuxBehaviour> behaviour);
    void OnPlacement(sPlacement& placement);
    void OnGridObjectRemoved(Ref<GridObject> piece);
    void OnGoalsHighlighted(Ref<GridObject> piece, bool isHighlighted);
    void Skip();
    Ref<BaseBuilderModeFtuxBehaviour> FindBehaviour(eBuilderModeFTUXType type) const;
    void ActivateFtuxBehaviour(eBuilderModeFTUXType type);
    void OnCurrentFtuxBehaviourEnded(eBuilderModeFTUXType nextFtuxType);
    static void MarkStarterItemsAsTried();

    // One for each step.
    std::vector<Ref<BaseBuilderModeFtuxBehaviour>> m_FtuxBehaviours;
    Ref<FtuxProgressionPanel> m_FtuxProgressionPanel;

    Ref<BaseBuilderModeFtuxBehaviour> m_CurrentBehaviour;
    Ref<GameUIController> m_GameUIController;
    // Since the screen was opened.
    bool m_HasStepEnded = false;
};
}
