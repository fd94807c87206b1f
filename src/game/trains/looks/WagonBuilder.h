#pragma once

#include "game/catalogue/GameEnums.h"
#include "game/trains/looks/TrainBuilder.h"

namespace game
{
// Gives a wagon its load, and the colours that go with it.
class WagonBuilder : public TrainBuilder
{
    ENGINE_CLASS(WagonBuilder, TrainBuilder)

public:
    void Initialize(const std::string& wagonId) override;
    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;

protected:
    void OnCreate() override;

private:
    void ColorWagon(const std::vector<Ref<Renderer>>& parts) const;

    // For wagons that stand in a scene from the start.
    bool InitOnAwake = false;
    eWagonId m_WagonId = eWagonId::NONE;

    eWagonId m_TrainId = eWagonId::NONE;
};
}
