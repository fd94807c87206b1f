#pragma once

#include "game/scene/tutorial/BaseDragItemFtuxBehaviour.h"

namespace game
{
// Three stunts take the place of straight track.
class PlaceStuntsFtuxBehaviour : public BaseDragItemFtuxBehaviour
{
    ENGINE_CLASS(PlaceStuntsFtuxBehaviour, BaseDragItemFtuxBehaviour)

public:
    eBuilderModeFTUXType FtuxType() const override { return eBuilderModeFTUXType::PLACE_STUNTS_TRAY; }
    void Initialize() override;

protected:
    void EndFtuxBehaviour() override;
    void PlayDemonstration() override;
    void PlayTrayItemHint() override;

private:
    void OnGridObjectAttached(Ref<GridObject> gridObject);
    // Each stunt is there once.
    void CheckItemAvailabilities();
};
}
