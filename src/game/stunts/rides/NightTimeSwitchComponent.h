#pragma once

#include "game/trains/zones/StuntComponent.h"

namespace game
{
class DayAndNight;
class NightTimeSwitch;
class TrackPieceComponent;

// A piece of track that turns day into night and back, when it is placed and when it is tapped.
class NightTimeSwitchComponent : public StuntComponent
{
    ENGINE_CLASS(NightTimeSwitchComponent, StuntComponent)

public:
    Ref<NightTimeSwitch> GetNightTimeSwitch() const { return m_NightTimeSwitch; }

    void Initialize() override;
    // Trains leave the light as it is.
    void OnTriggered(Ref<BasicTrain>, Ref<TrackEvent>) {}
    void OnLoadingDone(Ref<SceneObject> visual);
    void OnGridObjectPlaced(Ref<GridHandler> gridHandler) override;
    void OnClicked() override;
    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;

private:
    void Toggle();

    Ref<TrackEvent> m_Trigger;
    // It brings the lever along.
    Ref<TrackPieceComponent> m_TrackPieceComponent;
    bool m_IsLoaded = false;
    Ref<NightTimeSwitch> m_NightTimeSwitch;
};
}
