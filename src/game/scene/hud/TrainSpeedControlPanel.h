#pragma once

#include "core/notifications/SubjectObserver.h"

namespace game
{
class SpeedLever;
class UIPanel;

// Brings the lever in while the child drives. The trains of the layout start when the first engine is put on the track.
class TrainSpeedControlPanel : public SubjectObserver
{
    ENGINE_CLASS(TrainSpeedControlPanel, SubjectObserver)

public:
    void Initialize();
    void OpenPanel();
    void ClosePanel();
    // 0 while it is hidden.
    float AnimationDuration() const;
    // Covered, as long as the tutorial decides when trains run.
    void SetDisableState(bool isDisabled);
    Ref<SpeedLever> GetSpeedLever() const { return m_SpeedLever; }

    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;

protected:
    void OnDestroy() override;

private:
    void OnEnginesChanged();

    Ref<UIPanel> m_Panel;
    Ref<SceneObject> m_DisabledButton;
    Ref<SpeedLever> m_SpeedLever;
};
}
