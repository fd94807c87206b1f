#pragma once

#include "game/scene/tutorial/BaseBuilderModeFtuxBehaviour.h"

namespace game
{
// A step in which the child pulls things out of the tray. Who hesitates sees them shake, hears what to do, and a hand shows it.
class BaseDragItemFtuxBehaviour : public BaseBuilderModeFtuxBehaviour
{
    ENGINE_CLASS(BaseDragItemFtuxBehaviour, BaseBuilderModeFtuxBehaviour)

public:
    void Initialize() override;

protected:
    void OnCreate() override;
    void OnFrame() override;
    void EndFtuxBehaviour() override;

    // The hand, one turn after the other.
    void StartDragHint();
    void StopDragHint() { StopTimer(m_DragHintWaitTimer); }
    virtual void PlayDemonstration() {}
    void OnGridObjectDragged(Ref<GridObject> gridObject);

    void StartShakeHints(float delay);
    void StopShakeHints() { StopTimer(m_TrayItemShakeHintTimer); }
    virtual void PlayTrayItemHint();

    // So many things are asked for, and ticked off.
    static constexpr int PROGRESSION_TOTAL_COUNT = 3;
    virtual void TryOpenFtuxProgressionPanel();
    void OnNewStepCompleted();
    // A piece of this tray was placed. Ends the step when all are there; true when it counted.
    bool CountAttached(Ref<GridObject> gridObject, eGridObjectType tray);

    bool m_ShouldPlayFirstHint = true;
    int m_CurrentProgressionIndex = 0;

private:
    // Seconds of hesitation: until the first turn, between others, and after each.
    static constexpr float FIRST_TIME_HINT_START_DELAY = 5, DRAG_HINT_WAIT_DURATION = 6, DRAG_HINT_WAIT_AFTER_HINT_DURATION = 10;
    // Until something is said, and said again.
    static constexpr float FIRST_HINT_TIME = 5, OTHER_HINT_TIME = 20;
    static constexpr float SHAKE_HINT_WAIT_TIME = 3.5f;

    void OnDragHintTimerDone();
    void SayHint();
    void OnShakeTimerDone();
    Routine EndFtuxBehaviourSequence();
    float PlayFtuxBehaviourCompletionVO() const;
    Routine HideProgressionPanel();

    // Below 0 while a hint is being said.
    float m_VoHintTimeCounter = 0;
    Timer m_TrayItemShakeHintTimer;
    std::vector<Ref<GridObject>> m_AttachedGridObjects;
    std::optional<StoppableRoutine> m_EndFtuxBehaviourRoutine;
};
}
