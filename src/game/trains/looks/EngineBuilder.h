#pragma once

#include "game/catalogue/GameEnums.h"
#include "game/trains/looks/TrainBuilder.h"

namespace game
{
class TrainFaceController;
class TrainWheelAnimator;

// Gives an engine the body of its character, a skin, a face and four wheels.
class EngineBuilder : public TrainBuilder
{
    ENGINE_CLASS(EngineBuilder, TrainBuilder)

public:
    // Throws std::invalid_argument when no engine has this name.
    void Initialize(const std::string& engineId) override;
    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;

protected:
    void OnCreate() override;

private:
    void UpdateSkin();
    void LoadWheels(eEngineId engineId);

    Ref<TrainFaceController> m_TrainFaceController;
    // For engines that stand in a scene from the start.
    bool InitOnAwake = false;
    eEngineId m_EngineId = eEngineId::NONE;

    Ref<Loader> m_FrontLeftWheelLoader, m_FrontRightWheelLoader, m_BackLeftWheelLoader, m_BackRightWheelLoader;
    Ref<TrainWheelAnimator> m_FrontLeftWheelAnimator, m_FrontRightWheelAnimator, m_BackLeftWheelAnimator, m_BackRightWheelAnimator;

    // This car's own copy: a crash wall may paint it.
    Held<Material> m_SkinMaterial;
};
}
