/*
 * Declares the step that brings an engine onto the track, which ends on news from the train
 * controller and not on a count of attached pieces.
 */
#pragma once

#include "game/scene/tutorial/BaseDragItemFtuxBehaviour.h"

namespace game
{
// The first engine comes onto the track.
class PlaceEngineFtuxBehaviour : public BaseDragItemFtuxBehaviour
{
    ENGINE_CLASS(PlaceEngineFtuxBehaviour, BaseDragItemFtuxBehaviour)

public:
    eBuilderModeFTUXType FtuxType() const override { return eBuilderModeFTUXType::PLACE_ENGINE; }
    void Initialize() override;
    bool ValidateDroppedGridObject(Ref<GridObject> droppedGridObject, bool preValidate) override;
    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;

protected:
    void EndFtuxBehaviour() override;
    void PlayDemonstration() override;
    // Left empty on purpose: one engine is all this step asks for, so no check marks are shown.
    void TryOpenFtuxProgressionPanel() override {}
};
}
