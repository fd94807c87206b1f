#pragma once

#include "game/collection/showcases/CollectionObjectShowcase.h"

namespace game
{
// Shows an engine.
class CollectionTrainShowcase : public CollectionObjectShowcase
{
    ENGINE_CLASS(CollectionTrainShowcase, CollectionObjectShowcase)

public:
    // By its id, such as "CHUFFO_SPOOKY". One that is set up ahead is shown as preloaded.
    void SetupShowcaseTrain(const std::string& engineId);
    void ShowcaseTrain(const std::string& engineId, bool isPreloaded, bool isPayoff);

protected:
    void PlayShowcaseVO(const std::string& engineId) override;
};
}
