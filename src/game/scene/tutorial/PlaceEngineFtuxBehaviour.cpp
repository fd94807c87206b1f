#include "game/scene/tutorial/PlaceEngineFtuxBehaviour.h"

#include "audio/PlaySound.h"
#include "core/notifications/Notification.h"
#include "core/touch/TouchManager.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/tray/BuilderScrollItemController.h"
#include "game/catalogue/Global.h"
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
    if (!VOController::IsPlaying())
        VOController::PlayVoiceOver("FTUX_ENGINE_TRAY_SEQUENCE");
    Layout()->GetTrainController()->RegisterObserver(this);
    TouchManager::Instance()->OnTouchBegan.AddOnce(this, &PlaceEngineFtuxBehaviour::OnFingerDown);
    TouchManager::Instance()->OnTouchEnded.AddOnce(this, &PlaceEngineFtuxBehaviour::OnFingerUp);
}

void PlaceEngineFtuxBehaviour::OnDestroy()
{
    StopListeningToTaps();
    Super::OnDestroy();
}

// Taps

void PlaceEngineFtuxBehaviour::StopListeningToTaps()
{
    if (TouchManager::IsInstanceNull())
        return;
    TouchManager::Instance()->OnTouchBegan.Remove(this, &PlaceEngineFtuxBehaviour::OnFingerDown);
    TouchManager::Instance()->OnTouchEnded.Remove(this, &PlaceEngineFtuxBehaviour::OnFingerUp);
}

void PlaceEngineFtuxBehaviour::OnFingerUp(TouchEvent touch)
{
    // A tap on the engine puts it onto the track, and ends all this.
    constexpr float TAP = 20, PAUSE = 0.1f;
    if (Vector2::Distance(touch.m_Position, m_FingerDown) < TAP)
        CallAfter(m_TapHintWaitTimer, PAUSE, [this] { AnswerTap(); });
}

// First the engine toots and hops. Who goes on tapping is shown at once where it belongs.
void PlaceEngineFtuxBehaviour::AnswerTap()
{
    if (m_TapCount++ == 0)
    {
        PlaySound(Global::SFXData::ENGINE_ARCTHE_TYPE_TO_WHISTLE_SFX.at(eEngineArcheType::CHUFFO));
        PlayTrayItemHint();
    }
    else if (!TrayItems()->HintIsPlaying() && Layout()->DraggedGridObjectsCount() == 0)
        PlayDemonstration();
}

// The engine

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
    if (!news || news->Key != TrainController::TRAINS_ON_TRACK_UPDATED_KEY ||
        news->Get<std::vector<eEngineId>>(0).value_or(std::vector<eEngineId>()).empty())
        return;
    Layout()->GetTrainController()->UnregisterObserver(this);
    StopListeningToTaps();
    StopTimer(m_TapHintWaitTimer);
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
