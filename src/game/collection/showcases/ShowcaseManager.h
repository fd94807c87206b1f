#pragma once

#include "core/singletons/SingletonComponent.h"

namespace game
{
class CollectionShowcase;
class CollectionToyShowcase;
class CollectionTrackAndStuntsShowcase;
class CollectionTrainShowcase;

// Knows the places where the collection shows its things large: one for engines, one for toys, one for tracks and stunts.
class ShowcaseManager : public SingletonComponent<ShowcaseManager>
{
    ENGINE_CLASS(ShowcaseManager, SingletonComponent<ShowcaseManager>)

public:
    // Each can be none.
    Ref<CollectionTrainShowcase> TrainShowcase() const { return m_TrainShowcase; }
    Ref<CollectionToyShowcase> ToyShowcase() const { return m_ToyShowcase; }
    Ref<CollectionTrackAndStuntsShowcase> TrackShowcase() const { return m_TrackStuntsShowcase; }
    Ref<CollectionTrackAndStuntsShowcase> StuntShowcase() const { return m_TrackStuntsShowcase; }

    bool IsShowcasing() const { return bool(Current()); }
    // Closes the first that shows something.
    void StopShowcase();

    // From the showcases: all else steps back.
    void OnShowCaseStart();
    void OnShowcaseStopped();

private:
    Ref<CollectionShowcase> Current() const;

    Ref<Component> m_CollectionDirectionalLight;
    Ref<CollectionTrainShowcase> m_TrainShowcase;
    Ref<CollectionToyShowcase> m_ToyShowcase;
    Ref<CollectionTrackAndStuntsShowcase> m_TrackStuntsShowcase;
};
}
