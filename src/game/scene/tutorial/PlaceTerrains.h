#pragma once

#include "game/scene/tutorial/BaseDragItemFtuxBehaviour.h"

namespace game
{
// Three strokes of the brush colour the ground.
class PlaceTerrains : public BaseDragItemFtuxBehaviour
{
    ENGINE_CLASS(PlaceTerrains, BaseDragItemFtuxBehaviour)

public:
    eBuilderModeFTUXType FtuxType() const override { return eBuilderModeFTUXType::PLACE_TERRAINS; }
    void Initialize() override;
    bool ValidateDroppedGridObject(Ref<GridObject> droppedGridObject, bool preValidate) override;

protected:
    void EndFtuxBehaviour() override;
    void PlayDemonstration() override;

private:
    void OnPaintingStarted();
    void OnPaintingStopped();

    bool m_PaintingStarted = false;
};
}
