#pragma once

#include "core/touch/ITouchable.h"
#include "game/scene/tutorial/BaseDragItemFtuxBehaviour.h"

namespace game
{
// The first engine comes onto the track. It answers whoever taps anywhere.
class PlaceEngineFtuxBehaviour : public BaseDragItemFtuxBehaviour
{
    ENGINE_CLASS(PlaceEngineFtuxBehaviour, BaseDragItemFtuxBehaviour)

public:
    eBuilderModeFTUXType FtuxType() const override { return eBuilderModeFTUXType::PLACE_ENGINE; }
    void Initialize() override;
    bool ValidateDroppedGridObject(Ref<GridObject> droppedGridObject, bool preValidate) override;
    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;

protected:
    void OnDestroy() override;
    void EndFtuxBehaviour() override;
    void PlayDemonstration() override;
    void TryOpenFtuxProgressionPanel() override {}

private:
    void OnFingerDown(TouchEvent touch) { m_FingerDown = touch.m_Position; }
    void OnFingerUp(TouchEvent touch);
    void AnswerTap();
    void StopListeningToTaps();

    Vector2 m_FingerDown;
    int m_TapCount = 0;
};
}
