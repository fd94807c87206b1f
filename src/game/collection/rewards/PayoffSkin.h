/*
 * Overrides the steps that Payoff leaves open, so that an engine gets the train showcase and its
 * own spoken lines.
 */
#pragma once

#include "game/collection/rewards/Payoff.h"

namespace game
{
// The reveal of an engine.
class PayoffSkin : public Payoff
{
    ENGINE_CLASS(PayoffSkin, Payoff)

protected:
    void OnStart() override;
    void LoadCollectionShowcase() override;
    void PlayShowCase() override;
    void PlayRewardItemVO() override;

private:
    void FindShowcase();
    Routine PlayNewTrainUnlockedVo();
};
}
