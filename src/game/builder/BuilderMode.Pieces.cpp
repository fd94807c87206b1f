// What a layout does when its pieces are placed, carried around and taken away.

#include "game/builder/BuilderMode.h"

#include "audio/AudioManager.h"
#include "core/extensions/DictionaryExtensions.h"
#include "core/extensions/EnumExtensions.h"
#include "core/extensions/ListExtensions.h"
#include "core/notifications/Notification.h"
#include "engine/tween/Motions.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/ambience/AerialObjectsController.h"
#include "game/builder/camera/BuilderCamera.h"
#include "game/builder/guide/TrackHelper.h"
#include "game/builder/painter/GridPainter.h"
#include "game/builder/set/VFXPool.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/VOController.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/pieces/BuilderItemLoader.h"
#include "game/grid/pieces/Surroundings.h"
#include "game/grid/terrains/MultiTerrainComponent.h"
#include "game/stunts/trackside/BaseStation.h"
#include "game/trains/driving/Engine.h"
#include "game/trains/driving/GridObjectVehicle.h"
#include "game/trains/driving/TrainController.h"
#include "persistence/configuration/PackDefinition.h"
#include "persistence/saving/SaveManager.h"

namespace game
{
namespace
{
constexpr const char* ARIAL_OBJECT_CONTROLLER_PATH = "Prefabs/AerialObjects/AerialObjectController";
// Seconds until another thing may fly over the board.
constexpr float AERIAL_WAIT_TIME = 45;

constexpr const char* AMBIENCE_LOOPING_SFX_TAG = "AmbienceSFX";

// Builds one entry of the sound table: "Winter" gives QVBX_AMB_Winter_START, QVBX_AMB_Winter_LOOP
// and QVBX_AMB_Winter_END. All entries share one tag, so StopAmbienceSFX can end whichever world
// is playing without knowing its name.
std::pair<std::string, LoopingSFXHelper> AmbienceSFX(const char* pack, const std::string& place)
{
    const std::string name = "QVBX_AMB_" + place;
    return {pack, {name + "_START", name + "_LOOP", name + "_END", AMBIENCE_LOOPING_SFX_TAG}};
}
}

// Pieces come and go

void BuilderMode::OnGridObjectAttachedToGrid(Ref<GridObject> gridObject)
{
    Super::OnGridObjectAttachedToGrid(gridObject);
    if (gridObject->IsSnappingToGrid())
    {
        // A board that is full of pieces is worth a cheer.
        if (m_SnapGridObjects.size() >= m_Grid->TileList().size() && IsGameSceneOpen())
            VOController::PlayCheerVo(false);
        FitCamera();
    }
    if (CheckDecorationReachLimit(gridObject))
        gridObject->StartOverLimitDeletionProcess(m_OverLimitVFXPool->GetNext());
}

void BuilderMode::RemoveGridObjectFromList(Ref<GridObject> gridObject, bool updateCamera)
{
    Super::RemoveGridObjectFromList(gridObject, updateCamera);
    // Without updateCamera the view stays where it is, until the last snapping piece has left:
    // then it is fitted all the same.
    if (gridObject->IsSnappingToGrid() && (updateCamera || m_SnapGridObjects.empty()))
        FitCamera();
}

void BuilderMode::OnPiecesChanged()
{
    // LoadGrid brings in all pieces under this flag and calls UpdateStorePackDatas once
    // afterwards, so the work for each single piece is skipped.
    if (m_IsLoading)
        return;
    Super::OnPiecesChanged();
    UpdateAmbienceSFX();
}

void BuilderMode::OnGridPainterChangedObject() { OnPiecesChanged(); }

// FitCamera does nothing while the painter is painting, so the view catches up with the painted
// pieces here.
void BuilderMode::OnPaintingStopped() { FitCamera(); }

void BuilderMode::FitCamera(float customSpeedRatio)
{
    // The board stays below the brush.
    const Ref<GridPainter> painter = ToolProvider::GetGridPainter();
    // A request that comes for a blueprint, during a load or under the brush is dropped, not
    // queued. Whoever lifts such a condition has to ask again, as OnPaintingStopped does.
    if (m_BuilderCamera && !IsBlueprint() && !m_IsLoading && !(painter && painter->IsPainting()))
        m_BuilderCamera->UpdateCamera(m_SnapGridObjects, customSpeedRatio);
}

void BuilderMode::UpdateCameraZoom(float customSpeedRatio)
{
    if (m_IsCameraAutoZooming)
        FitCamera(customSpeedRatio);
}

// Fingers carry them

void BuilderMode::OnGridObjectTouched(Ref<GridObject> gridObject)
{
    if (m_BuilderCamera)
        m_BuilderCamera->StopPinchZoom();
    Super::OnGridObjectTouched(gridObject);
}

void BuilderMode::OnGridObjectDragged(Ref<GridObject> gridObject)
{
    // A hand hint moves a piece by itself, so it must not count as a sign that the child is
    // active.
    if (!gridObject->IsHandHint())
        NotifyObservers(sNotification(Global::EventData::TouchEvents::STOP_INACTIVITY, Ref(this)));
    Hold(gridObject, eHold::CARRIED);
    m_BuilderCamera->StopPinchZoom();
    if (!IsBlueprint())
        m_BuilderCamera->DragCamera(m_SnapGridObjects.size(), DraggedGridObjects());
    m_BuilderCamera->SetHighLightedCameraStatus(true);
    Super::OnGridObjectDragged(gridObject);
}

void BuilderMode::OnGridObjectDragEnded(Ref<GridObject> gridObject)
{
    NotifyObservers(sNotification(Global::EventData::TouchEvents::START_INACTIVITY, Ref(this)));
    Super::OnGridObjectDragEnded(gridObject);
    if (!IsBlueprint())
        m_BuilderCamera->StopCameraDrag();
    // What the hand has shown changes nothing: the child sees the board from where it has brought it.
    if (!gridObject->IsSnappingToGrid() && !gridObject->IsHandHint())
        FitCamera();
    // Counted after the base class has handled the end of this drag. With two pieces in hand,
    // letting go of one leaves a count of 1, and the highlight camera stays on for the other.
    if (DraggedGridObjectsCount() == 0)
        m_BuilderCamera->SetHighLightedCameraStatus(false);
}

void BuilderMode::ZoomOut(float duration, const std::function<void()>& onEnd)
{
    m_BuilderCamera->ResetCameraToMaxZoomOut(duration, onEnd, false);
}

Vector3 BuilderMode::LookAtPosition() const { return m_BuilderCamera->GetMiddleTilePos(); }
float BuilderMode::Current01ZoomRatio() const
{
    return m_BuilderCamera ? m_BuilderCamera->Current01ZoomRatio() : Super::Current01ZoomRatio();
}

bool BuilderMode::IsObjectDragged(eEngineId engineID) const
{
    return std::ranges::any_of(DraggedGridObjects(),
                               [engineID](const Ref<GridObject>& object)
                               {
                                   // Each cast may fail: a piece that is no vehicle has no train
                                   // to look at, and a vehicle whose train is no engine gives null
                                   // as well. Only a carried engine with this very id counts.
                                   const Ref<GridObjectVehicle> vehicle = Cast<GridObjectVehicle>(object);
                                   const Ref<Engine> engine = vehicle ? Cast<Engine>(vehicle->Train()) : nullptr;
                                   return engine && engine->EngineId() == engineID;
                               });
}

// Ends all drags at once, without waiting for the fingers. Each piece is let go, loses its
// highlighted ghost and is interrupted; the camera is reset a single time after the loop, when
// nothing is carried any more.
void BuilderMode::ClearAllDraggedObjects()
{
    for (const Ref<GridObject>& object : DraggedGridObjects())
    {
        LetGo(object);
        RemoveHighlightedGridObject(object);
        // HIDE_ME adds no new highlight but has the remaining ones looked at again, so it comes
        // after this piece's own entry was removed.
        HighlightGhostObjects(HIDE_ME, object->GridObjectType());
        object->Interrupt();
    }
    if (const Ref<TrackHelper> helper = ToolProvider::GetTrackHelper())
        helper->EndDragGhostStateHint();
    if (m_BuilderCamera)
    {
        m_BuilderCamera->StopCameraDrag();
        m_BuilderCamera->SetHighLightedCameraStatus(false);
    }
}

// True makes the caller start removing the piece, so every exception is answered with false: only
// a toy dragged out of the tray, in a layout of the child's own and outside a tutorial step, is
// counted at all.
bool BuilderMode::CheckDecorationReachLimit(Ref<GridObject> gridObject) const
{
    using Global::Device;
    // What stands there already stays, also when a weaker device opens the layout.
    if (gridObject->GridObjectType() != eGridObjectType::TOY || !gridObject->IsDraggedOutOfTray() ||
        !ToolProvider::GetBuilderModeFtuxController() || IsTutorialStepActive() || IsBlueprint())
        return false;
    const int most = m_Quality == Benchmark::eBenchmarkQuality::LOW   ? Device::LOW_END_DECORATION_CAP
                     : m_Quality == Benchmark::eBenchmarkQuality::MID ? Device::MID_END_DECORATION_CAP
                                                                      : Device::HIGH_END_DECORATION_CAP;
    // The cap itself is still allowed: with a cap of 30, the number passed is 31.
    return CheckGridObjectCount(eGridObjectType::TOY, most + 1);
}

void BuilderMode::ResetAllStationCraftRepresentation() const
{
    for (const Ref<BaseStation>& station : GetAllGridObjectComponentsOfType<BaseStation>(true))
        station->ResetCraft(true);
}

void BuilderMode::EarnAllItemsForThisBuilder() const
{
    for (const auto* const pieces : {&m_SnapGridObjects, &m_FreeGridObjects})
        for (const Ref<GridObject>& piece : *pieces)
            if (piece)
                GenericFunctions::SaveUnlockedItem(piece->ObjectID());
    // Loaded again only after the loop, so that all newly saved items are taken in at once.
    WinnableObjectManager::Instance()->LoadWinnableItems();
}

void BuilderMode::CreateWagon()
{
    using Global::TrainData;
    const auto wagon = Cast<GridObjectVehicle>(BuilderItemLoader::LoadGridObject(TrainData::BASE_WAGON_NAME, TrainData::BASE_WAGON_PATH));
    wagon->SetBoard(this);
    wagon->Owner()->AttachKeepingLocal(Owner());
    wagon->Owner()->SetLocalPosition({});
    wagon->InitializeTrain("GOLD_INGOTS");
    wagon->RegisterObserver(this);
    wagon->LoadToGrid(false, false);
}

// The world that they make

const std::map<std::string, LoopingSFXHelper, std::less<>>& BuilderMode::STORE_PACK_NAME_TO_SFX()
{
    // Built on the first call and kept. The keys are compared with what MajorityItemPack returns;
    // the second text only goes into the names of the sounds, so AQUA_PARK plays
    // QVBX_AMB_WaterPark_LOOP.
    static const std::map<std::string, LoopingSFXHelper, std::less<>> s_Sounds{
        AmbienceSFX("COUNTRYSIDE", "Countryside"),      AmbienceSFX("WINTER_WONDERLAND", "Winter"), AmbienceSFX("AQUA_PARK", "WaterPark"),
        AmbienceSFX("JURASSIC_COVE", "Jurrassic"),      AmbienceSFX("SPOOKY_FOREST", "Spooky"),     AmbienceSFX("CITY_BLOCK", "City"),
        AmbienceSFX("MAGICAL_KINGDOM", "MagicKingdom"), AmbienceSFX("COASTER_CITY", "Carnival"),
    };
    return s_Sounds;
}

void BuilderMode::UpdateAmbienceSFX()
{
    // When the app ends, what the child holds is put down in silence.
    if (AudioManager::IsInstanceNull())
        return;
    const bool isHeard = IsGameSceneOpen() && ToolProvider::GetCurrentBuilderMode() == this;
    // An empty pack stands for silence: it matches no key in the table, so the search ends at
    // end() and the last line stops the sound.
    const std::string pack = isHeard ? MajorityItemPack() : "";
    const auto& sounds = STORE_PACK_NAME_TO_SFX();
    const auto sound = sounds.find(pack);
    // A pack without a sound of its own leaves the present one.
    if (!pack.empty() && sound == sounds.end())
        return;
    // The same pack is not started twice. The tag is asked too, because StopAmbienceSFX can end
    // the loop without clearing m_CurrentAmbiencePack; the sound then starts again although the
    // pack is unchanged.
    if (pack == m_CurrentAmbiencePack && (pack.empty() || AudioManager::Instance()->IsLoopingSFXPlaying(AMBIENCE_LOOPING_SFX_TAG)))
        return;
    m_CurrentAmbiencePack = pack;
    sound == sounds.end() ? StopAmbienceSFX() : sound->second.PlayLoopingSFX(true);
}

void BuilderMode::StopAmbienceSFX()
{
    if (!AudioManager::IsInstanceNull())
        AudioManager::Instance()->StopLoopingSFX(AMBIENCE_LOOPING_SFX_TAG, false);
}

void BuilderMode::StartAerialController()
{
    // A controller from an earlier opening is kept, and only gets a new timer of 45 seconds if it
    // isn't active.
    if (m_AerialObjectsController)
    {
        if (!m_AerialObjectsController->IsActive())
            m_AerialObjectsController->StartSpawnTimer(AERIAL_WAIT_TIME);
        return;
    }
    // A blueprint gets flying things only when a true value is saved under its id; without an
    // entry the default is false.
    if (!GenericFunctions::IsTutorialOver() || (IsBlueprint() && !SaveManager::Instance()->Load(m_ID, false)))
        return;
    m_AerialObjectsController = Instantiate(Load<AerialObjectsController>(ARIAL_OBJECT_CONTROLLER_PATH), Owner());
    // The middle of the board, also where that stands on a table in the room.
    m_AerialObjectsController->Owner()->SetPosition(m_Grid->GridVisual()->Owner()->Parent()->Position());
    m_AerialObjectsController->Initialize(this);
}

void BuilderMode::CleanUpAerialObjects()
{
    if (!m_AerialObjectsController)
        return;
    m_AerialObjectsController->StopAllAerialObjects();
    // The member is emptied before its object is destroyed, so a later StartAerialController finds
    // none and makes a new one.
    Destroy(std::exchange(m_AerialObjectsController, {})->Owner());
}

// All together

void BuilderMode::UpdateScale(float scaleRatio)
{
    const auto scale = [scaleRatio](const auto& pieces)
    {
        for (const Ref<GridObject>& piece : pieces)
            if (piece)
                piece->UpdateVerticalScale(scaleRatio);
    };
    scale(m_SnapGridObjects);
    scale(m_FreeGridObjects);
    for (const Ref<BasicTrain>& train : m_TrainController->TrainsOnGrid())
        if (train)
            train->GetGridObject()->UpdateVerticalScale(scaleRatio);
    scale(m_VisibleGhostObjects);
}

int BuilderMode::CalculateBlueprintCompletion() const
{
    std::vector<Ref<GridObject>> pieces = m_FreeGridObjects;
    for (std::size_t i = 0; i < m_SnapPiecesContainer->ChildCount(); ++i)
        pieces.push_back(m_SnapPiecesContainer->Child(i)->Get<GridObject>());
    // Children of the container that carry no GridObject came in as null and go here, together
    // with inactive pieces; neither may count in the total.
    std::erase_if(pieces, [](const Ref<GridObject>& piece) { return !piece || !piece->Owner()->IsActive(); });
    const auto placed = std::ranges::count_if(pieces, [](const Ref<GridObject>& piece) { return !piece->IsInGhostState(); });
    // With 8 pieces of which 3 are no ghosts, 3 / 8 * 100 is 37.5 and rounds to 38. No pieces at
    // all give 0, which also avoids dividing by zero.
    return pieces.empty() ? 0 : int(std::lround(float(placed) / float(pieces.size()) * 100));
}
}
