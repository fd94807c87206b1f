#pragma once

#include "game/catalogue/GameEnums.h"
#include "game/trains/driving/BasicTrain.h"

namespace game
{
class TrainCameraAnchors;

// A car with a face, which pulls the others. The child can ride behind it.
class Engine : public BasicTrain
{
    ENGINE_CLASS(Engine, BasicTrain)

public:
    // Of its body and of the camera's places: seen from above it is a little larger.
    static constexpr float BUILDER_SCALE = 1.15f, NAVIGATION_SCALE = 1;

    // Throws std::invalid_argument when no engine has this name.
    void SetTrainId(const std::string& trainId) override;
    eEngineId EngineId() const { return m_EngineId; }

    Ref<TrainCameraAnchors> GetTrainCameraAnchors() const { return m_TrainCameraAnchors; }
    // Where the driving camera stood when something began.
    Vector3 OnCollisionBumpingCameraPosition() const { return m_OnCollisionBumpingCameraPosition; }
    Vector3 OnJumpStartFarCameraPosition() const { return m_OnJumpStartFarCameraPosition; }
    Vector3 OnGrindStartFarCameraPosition() const { return m_OnGrindStartFarCameraPosition; }

    bool MoveBy(float distance) override;
    void TurnAround(const std::string& trigger) override;
    void OnJumpLanding() override;
    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;

protected:
    void OnCreate() override;
    void OnJumpStart() override;
    void OnGrindStart(const std::string& grindName) override;

private:
    void UpdateLookAtAnchor();
    void SetScale(float scale);

    eEngineId m_EngineId = eEngineId::NONE;
    Ref<TrainCameraAnchors> m_TrainCameraAnchors;
    // So far ahead on the track lies what the camera looks at.
    float m_LookAtAnchorDistance = 0.7f;
    Vector3 m_OnCollisionBumpingCameraPosition, m_OnJumpStartFarCameraPosition, m_OnGrindStartFarCameraPosition;
};
}
