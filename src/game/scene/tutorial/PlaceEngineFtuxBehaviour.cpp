/*
 * Waits for the first engine to get onto the track. It watches the train controller from
 * Initialize on, and the first update that names an engine stops the hint and ends the step after
 * a short pause. Until then drops are accepted only where something already lies on the tile.
 */
#include "game/scene/tutorial/PlaceEngineFtuxBehaviour.h"

#include "core/notifications/Notification.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/tray/BuilderScrollItemController.h"
#include "game/catalogue/VOController.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/Tile.h"
#include "game/grid/pieces/GridObject.h"
#include "game/trains/driving/TrainController.h"

namespace game
{
ENGINE_FIELDS(PlaceEngineFtuxBehaviour)

void PlaceEngineFtuxBehaviour::Initialize()
{
    Super::Initialize();
    // A line that is still being said is left to finish.
    if (!VOController::IsPlaying())
        VOController::PlayVoiceOver("FTUX_ENGINE_TRAY_SEQUENCE");
    Layout()->GetTrainController()->RegisterObserver(this);
}

void PlaceEngineFtuxBehaviour::EndFtuxBehaviour()
{
    Layout()->GetTrainController()->UnregisterObserver(this);
    Super::EndFtuxBehaviour();
}

void PlaceEngineFtuxBehaviour::OnNotify(Ref<ISubject> subject, const Value& arguments)
{
    constexpr float PAUSE = 1.5f;
    Super::OnNotify(subject, arguments);
    const auto news = arguments.Get<sNotification>();
    // Updates with no engine on the track, or with no list at all, change nothing.
    if (!news || news->Key != TrainController::TRAINS_ON_TRACK_UPDATED_KEY ||
        news->Get<std::vector<eEngineId>>(0).value_or(std::vector<eEngineId>()).empty())
        return;
    // Done at once and not only at the end, so that another update during the pause of 1.5 seconds
    // doesn't start it over.
    Layout()->GetTrainController()->UnregisterObserver(this);
    StopDragHint();
    CallAfter(m_WaitTimer, PAUSE, [this] { EndFtuxBehaviour(); });
}

bool PlaceEngineFtuxBehaviour::ValidateDroppedGridObject(Ref<GridObject> droppedGridObject, bool preValidate)
{
    const Ref<Tile> tile = Layout()->GetGridHandler()->GetTileFromWorldPosition(droppedGridObject->Owner()->Position());
    if (!tile || !tile->SnappedObject())
        return Refuse(preValidate);
    return Super::ValidateDroppedGridObject(droppedGridObject, preValidate);
}

void PlaceEngineFtuxBehaviour::PlayDemonstration() { TrayItems()->PlayDragHint("ChuffoClassic", -1, ActivateTouch); }
}
