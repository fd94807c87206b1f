#pragma once

#include "game/catalogue/GameEnums.h"
#include "game/trains/driving/BasicTrain.h"

namespace game
{
// A car that carries something and has to be pulled or pushed. Without an engine in its convoy it stands still.
class Wagon : public BasicTrain
{
    ENGINE_CLASS(Wagon, BasicTrain)

public:
    // Heard when a wagon is coupled.
    static constexpr const char* COUPLING_CLIP_NAME = "QVBX_Nav_Connect";

    // Its station can make a new one.
    Event<Ref<Wagon>> m_OnGone;

    // Throws std::invalid_argument when no wagon has this name.
    void SetTrainId(const std::string& trainId) override;

    bool MoveBy(float distance) override;
    void Instant180() override;

protected:
    void OnDestroy() override;

private:
    eWagonId m_WagonId = eWagonId::NONE;
};
}
