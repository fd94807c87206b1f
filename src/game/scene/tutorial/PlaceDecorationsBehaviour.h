/*
 * Declares the step in which ground appears by itself and toys are then placed on it, built on the
 * shared behaviour for dragging items from the tray.
 */
#pragma once

#include "game/scene/tutorial/BaseDragItemFtuxBehaviour.h"

namespace game
{
// Grass grows inside the ring, and three toys find their place on it.
class PlaceDecorationsBehaviour : public BaseDragItemFtuxBehaviour
{
    ENGINE_CLASS(PlaceDecorationsBehaviour, BaseDragItemFtuxBehaviour)

public:
    eBuilderModeFTUXType FtuxType() const override { return eBuilderModeFTUXType::PLACE_DECORATIONS; }
    void Initialize() override;
    bool ValidateDroppedGridObject(Ref<GridObject> droppedGridObject, bool preValidate) override;

protected:
    void EndFtuxBehaviour() override;
    void PlayDemonstration() override;

private:
    Routine GenerateGroundGridObjects();
    // Called at the end of the routine, as it needs the ground to be complete.
    void LateInitialize();
    void OnGridObjectAttached(Ref<GridObject> gridObject) { CountAttached(gridObject, eGridObjectType::TOY); }
};
}
