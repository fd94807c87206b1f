#pragma once

#include "game/collection/rewards/Payoff.h"

namespace game
{
// The reveal of a toy, a piece of track or a stunt.
class PayoffToysAndTracks : public Payoff
{
    ENGINE_CLASS(PayoffToysAndTracks, Payoff)

protected:
    void LoadCollectionShowcase() override;
    void PlayShowCase() override;
    void PlayRewardItemVO() override;
    std::string IconName(const std::string& item) const override;
};
}
