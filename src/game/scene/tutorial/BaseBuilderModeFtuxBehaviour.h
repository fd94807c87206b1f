#pragma once

#include "core/notifications/SubjectObserver.h"
#include "core/time/StoppableRoutine.h"
#include "core/time/Timer.h"
#include "game/catalogue/GameEnums.h"
#include "game/catalogue/tables/FTUXData.h"

namespace game
{
class BuilderMode;
class BuilderScrollItemController;
class FtuxProgressionPanel;
class GameUIController;
class GridObject;

// One step of the tutorial. It shows the child one thing, helps more the longer that takes, and ends by itself.
class BaseBuilderModeFtuxBehaviour : public SubjectObserver
{
    ENGINE_CLASS(BaseBuilderModeFtuxBehaviour, SubjectObserver)

public:
    // With the step that follows.
    std::function<void(eBuilderModeFTUXType)> m_OnBehaviourEnded;

    virtual eBuilderModeFTUXType FtuxType() const { return eBuilderModeFTUXType::NONE; }
    // The tray that is there when the screen opens at this step, and whether it is open.
    eGridObjectType InitialTrayType() const;
    bool OpenTrayOnStart() const;
    // Once, before all else: with the check marks that all steps share.
    void SetProgressionPanel(Ref<FtuxProgressionPanel> panel) { m_ProgressionPanel = panel; }
    // Another step has ended since the screen was opened.
    void SetFollowsAnother(bool isFollowing) { m_FollowsAnother = isFollowing; }

    // Starts the step.
    virtual void Initialize() {}
    // Whether a piece may stay where it was dropped. While it is still carried, nothing may happen.
    virtual bool ValidateDroppedGridObject(Ref<GridObject> droppedGridObject, bool preValidate);
    // On any piece of track, by its id, such as "CHUFFO_CLASSIC". It isn't new to the child.
    static void SpawnNewTrainOnGrid(const std::string& trainId);
    // No step follows.
    void ForceEndBehaviour();

protected:
    void OnCreate() override;
    void OnFrame() override;

    virtual void EndFtuxBehaviour();
    // Calls after so many seconds, instead of what the timer was waiting for.
    static void CallAfter(Timer& timer, float seconds, std::function<void()> call);
    static void StopTimer(Timer& timer);

    static bool ApplyDropRule(GridObject& droppedGridObject);
    // Says what is wrong, unless that was said a moment ago.
    void OnDroppedGridObjectValidationFailed();
    bool Refuse(bool preValidate);

    // As if the child had dropped it there.
    Ref<GridObject> SpawnGridObject(const std::string& gridObjectName, const std::string& templatePath, Vector3 spawnPosition);
    static void SpawnGearAtTile(const std::vector<Global::FTUXData::FtuxTileData>& tileDatas);
    // At the end of a demonstration.
    static void ActivateTouch();
    // Until a later step lets the child go on.
    static void RestTouch();

    static Ref<BuilderMode> Layout();
    static Ref<GameUIController> Hud();
    static Ref<BuilderScrollItemController> TrayItems();

    Ref<FtuxProgressionPanel> m_ProgressionPanel;
    bool m_FollowsAnother = false;
    Timer m_DragHintWaitTimer, m_TapHintWaitTimer, m_WaitTimer;
    bool m_FirstHintPlayed = false;

private:
    // Seconds between two such messages, and between their halves.
    static constexpr float FAIL_MESSAGE_VO_REPEAT_DELAY = 10, SECOND_FAIL_MESSAGE_DELAY = 1.5f;

    Routine PlayFailMessage();

    double m_LastTimeFailMessagePlayed = 0;
    StoppableRoutine m_FailMessageRoutine;
};
}
