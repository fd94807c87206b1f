#pragma once

#include "game/collection/showcases/CollectionObjectShowcase.h"

namespace game
{
class ToyGridObject;

// Shows a toy. Toys are of very different sizes; each is placed so that it fills the picture and no more.
class CollectionToyShowcase : public CollectionObjectShowcase
{
    ENGINE_CLASS(CollectionToyShowcase, CollectionObjectShowcase)

public:
    // By its asset name. Of a toy with several parts one is chosen. One that is set up ahead is shown as preloaded.
    void SetupToyShowCase(const std::string& toyId);
    void ShowcaseToy(const std::string& toyId, bool isPreloaded, bool isPayoff);

protected:
    Routine Showcase(Ref<SceneObject> spawnedObject) override;

private:
    void PlaceWhenLoaded();
    // All that can be seen of the toy is there.
    void OnAutoLoaderItemLoaded(Ref<SceneObject> loaded);
    void PlaceBySize(SceneObject& toy) const;
    // Some don't go by their size.
    void PlaceException(std::string_view toyId) const;

    // The part that is shown.
    std::string m_ToyId;
};

// The side of a box that is neither its longest nor its shortest; 0 when there is none.
float GetMedianDimension(Vector3 size);
}
