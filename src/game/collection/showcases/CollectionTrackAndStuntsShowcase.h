#pragma once

#include "game/collection/showcases/CollectionShowcase.h"

namespace game
{
class CollectionBuilderModeHandler;

// Shows a piece of track or a stunt as what it is for: in a little layout with an engine that runs through it.
class CollectionTrackAndStuntsShowcase : public CollectionShowcase
{
    ENGINE_CLASS(CollectionTrackAndStuntsShowcase, CollectionShowcase)

public:
    // By its asset name. One that is set up ahead is shown as preloaded.
    void SetupShowcaseTrackOrStunt(const std::string& itemId);
    void ShowcaseTrackOrStunt(const std::string& itemId, bool isPreloaded, bool isPayoff);

protected:
    Routine Showcase(Ref<SceneObject> spawnedObject) override;
    void RotateShowcasedObject(float angle) override;
    void StopShowcaseRoutine() override;

private:
    Ref<CollectionBuilderModeHandler> m_BuilderModeHandler;
};
}
