#pragma once

#include "engine/Engine.h"
#include "game/catalogue/GameEnums.h"

namespace game
{
class BaseBuilderModeFtuxBehaviour;
class BuilderScrollItemController;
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
    void StartFtuxBehaviour(Ref<GameUIController> hud, Ref<BuilderScrollItemController> tray);
    void CompleteFtux();

    // Whether a step is going on, and which.
    bool FtuxActivated() const { return bool(m_CurrentBehaviour); }
    eBuilderModeFTUXType CurrentFtuxType() const;
    Ref<BaseBuilderModeFtuxBehaviour> CurrentFtuxBehaviour() const { return m_CurrentBehaviour; }
    // NONE until one has ended since the screen was opened.
    eBuilderModeFTUXType LastCompletedFtuxBehaviourTypeThisGameSession() const { return m_LastCompletedFtuxTypeInThisGameSession; }

    // What the steps work with.
    Ref<game::GameUIController> GetGameUIController() const { return m_GameUIController; }
    Ref<game::BuilderScrollItemController> GetBuilderScrollItemController() const { return m_BuilderScrollItemController; }
    Ref<game::FtuxProgressionPanel> GetFtuxProgressionPanel() const { return m_FtuxProgressionPanel; }

    // Puts an engine on any piece of track, by its id, such as "CHUFFO_CLASSIC".
    void SpawnNewTrainOnGrid(const std::string& trainId) const;
    // Whether the step lets a piece stay where it is. `preValidate`: it is still carried, and nothing may happen.
    bool ValidateDroppedGridObject(Ref<GridObject> droppedGridObject, bool preValidate) const;
    // A piece leaves the tray, or is let go: the places light up that wait for it.
    void UpdateGhostGridObjectHighlights(const std::string& gridObjectId, bool isActivated) const;

protected:
    void OnDestroy() override;

private:
    void SetBehaviour(Ref<BaseBuilderModeFtuxBehaviour> behaviour);
    void OnPlacement(sPlacement& placement);
    void OnGridObjectRemoved(Ref<GridObject> piece);
    Ref<BaseBuilderModeFtuxBehaviour> FindBehaviour(eBuilderModeFTUXType type) const;
    void ActivateFtuxBehaviour(eBuilderModeFTUXType type);
    void OnCurrentFtuxBehaviourEnded(eBuilderModeFTUXType nextFtuxType);
    static void MarkStarterItemsAsTried();

    // One for each step.
    std::vector<Ref<BaseBuilderModeFtuxBehaviour>> m_FtuxBehaviours;
    Ref<game::FtuxProgressionPanel> m_FtuxProgressionPanel;

    Ref<BaseBuilderModeFtuxBehaviour> m_CurrentBehaviour;
    Ref<game::GameUIController> m_GameUIController;
    Ref<game::BuilderScrollItemController> m_BuilderScrollItemController;
    eBuilderModeFTUXType m_LastCompletedFtuxTypeInThisGameSession = eBuilderModeFTUXType::NONE;
};
}
