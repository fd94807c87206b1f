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
#include "game/builder/set/VFXPool.h"
#include "game/builder/tray/BuilderScrollItemController.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/VOController.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/terrains/MultiTerrainComponent.h"
#include "game/scene/BuilderView.h"
#include "game/scene/tutorial/BuilderModeFtuxController.h"
#include "game/trains/driving/Engine.h"
#include "game/trains/driving/GridObjectVehicle.h"
#include "game/trains/driving/TrainController.h"
#include "persistence/configuration/PackDefinition.h"
#include "persistence/saving/SaveManager.h"
#include "telemetry/InGameTelemetry.h"

namespace game
{
namespace
{
constexpr const char* ARIAL_OBJECT_CONTROLLER_PATH = "Prefabs/AerialObjects/AerialObjectController";
constexpr const char* BLUEPRINT_PAYOFF_PARTICLES_PATH = "Prefabs/Blueprint/GridObjectPlacementPayoff";
// Where the particles wait.
constexpr Vector3 FAR_AWAY{50000, 0, 0};
// All have it, so it makes no world.
constexpr const char* STARTER_PACK = "DEFAULT_TERRAINS_AND_TRACKS";
// A board that is full of pieces is worth a cheer.
constexpr std::size_t IPAD_MAX_SNAPPED_GRID_OBJECT = 54, IPHONE_MAX_SNAPPED_GRID_OBJECT = 40;

constexpr Vector3 FALL{0, -10, 0};
constexpr float FALL_SECONDS = 1, FALL_FROM_GHOST_SECONDS = 0.6f;
constexpr float JIGGLE_OFFSET_Y = 0.2f;
// Seconds until another thing may fly over the board.
constexpr float AERIAL_WAIT_TIME = 45;

constexpr const char* AMBIENCE_LOOPING_SFX_TAG = "AmbienceSFX";

std::pair<std::string, LoopingSFXHelper> AmbienceSFX(const char* pack, const std::string& place)
{
    const std::string name = "QVBX_AMB_" + place;
    return {pack, {name + "_START", name + "_LOOP", name + "_END", AMBIENCE_LOOPING_SFX_TAG + place}};
}

// The world that a piece comes from. Empty for those that belong to none.
std::string PackOf(GridObject& piece)
{
    if (piece.GridObjectType() == eGridObjectType::TERRAIN)
    {
        const Ref<TerrainComponent> terrain = piece.GetTerrainComponent();
        return terrain ? GetValue(Global::BuilderModeSaveData::TERRAIN_TYPES_TO_PACKS, terrain->TerrainType(), "") : "";
    }
    const auto pack = PackDefinition::Instance()->GetPackForItem(AssetNameToEnum(piece.ObjectID()));
    return pack && pack->Name != STARTER_PACK ? pack->Name : "";
}

std::size_t CountOf(const std::vector<Ref<GridObject>>& pieces, eGridObjectType type)
{
    return std::ranges::count_if(pieces, [type](const Ref<GridObject>& piece) { return piece && piece->GridObjectType() == type; });
}
}

std::vector<Ref<GridObject>>& BuilderMode::TouchedGridObject()
{
    std::erase(m_TouchedGridObject, nullptr);
    return m_TouchedGridObject;
}

int BuilderMode::DraggedGridObjectsCount()
{
    std::erase(m_DraggedGridObject, nullptr);
    return int(m_DraggedGridObject.size());
}

// Pieces come and go

void BuilderMode::OnGridObjectAttachedToGrid(Ref<GridObject> gridObject)
{
    SetHasBuilderModeChanged(true);
    if (gridObject->IsSnappingToGrid())
    {
        m_SnapGridObjects.push_back(gridObject);
        const std::size_t most = Global::Device::IsTablet() ? IPAD_MAX_SNAPPED_GRID_OBJECT : IPHONE_MAX_SNAPPED_GRID_OBJECT;
        if (m_SnapGridObjects.size() >= most && BuilderView::IsOpen())
            VOController::PlayCheerVo(false);
        FitCamera();
    }
    else
        AddIfNewAndValid(m_FreeGridObjects, gridObject);
    OnPiecesChanged();
    m_OnGridObjectAttached.Raise(gridObject);
    if (CheckDecorationReachLimit(gridObject))
        gridObject->StartOverLimitDeletionProcess(m_OverLimitVFXPool->GetNext());
}

void BuilderMode::RemoveGridObjectFromList(Ref<GridObject> gridObject, bool updateCamera)
{
    SetHasBuilderModeChanged(true);
    if (gridObject->IsSnappingToGrid())
    {
        RemoveIfExists(m_SnapGridObjects, gridObject);
        if (updateCamera || m_SnapGridObjects.empty())
            FitCamera();
    }
    else
        RemoveFreeGridObjectFromList(gridObject);
    OnPiecesChanged();
    m_OnGridObjectRemoved.Raise(gridObject);
}

void BuilderMode::RemoveFreeGridObjectFromList(Ref<GridObject> gridObject) { RemoveIfExists(m_FreeGridObjects, gridObject); }

void BuilderMode::OnPiecesChanged()
{
    if (m_IsLoading)
        return;
    UpdateStorePackDatas();
    UpdateAmbienceSFX();
}

void BuilderMode::OnGridPainterChangedObject()
{
    SetHasBuilderModeChanged(true);
    OnPiecesChanged();
}

void BuilderMode::FitCamera(float customSpeedRatio)
{
    if (m_BuilderCamera && !IsBlueprint() && !m_IsLoading)
        m_BuilderCamera->UpdateCamera(m_SnapGridObjects, customSpeedRatio);
}

void BuilderMode::UpdateCameraZoom(float customSpeedRatio)
{
    if (m_IsCameraAutoZooming)
        FitCamera(customSpeedRatio);
}

// Fingers carry them

void BuilderMode::OnGridObjectDragged(Ref<GridObject> gridObject)
{
    const Ref<BuilderScrollItemController> tray = ToolProvider::GetTrayItems();
    if (!tray || !tray->HintIsPlaying())
        NotifyObservers(sNotification(Global::EventData::TouchEvents::STOP_INACTIVITY, Ref(this)));
    AddIfNewAndValid(m_DraggedGridObject, gridObject);
    if (!IsBlueprint())
        m_BuilderCamera->DragCamera(m_SnapGridObjects.size(), m_DraggedGridObject);
    m_BuilderCamera->SetHighLightedCameraStatus(true);
    m_OnGridObjectDragged.Raise(gridObject);
}

void BuilderMode::OnGridObjectDragEnded(Ref<GridObject> gridObject)
{
    NotifyObservers(sNotification(Global::EventData::TouchEvents::START_INACTIVITY, Ref(this)));
    // Engines don't tell where they are put.
    SetHasBuilderModeChanged(true);
    RemoveIfExists(m_DraggedGridObject, gridObject);
    if (!IsBlueprint())
        m_BuilderCamera->StopCameraDrag();
    if (!gridObject->IsSnappingToGrid())
        FitCamera();
    if (DraggedGridObjectsCount() == 0)
        m_BuilderCamera->SetHighLightedCameraStatus(false);
}

bool BuilderMode::IsObjectDragged(eEngineId engineID)
{
    return std::ranges::any_of(m_DraggedGridObject,
                               [engineID](const Ref<GridObject>& object)
                               {
                                   const Ref<GridObjectVehicle> vehicle = Cast<GridObjectVehicle>(object);
                                   const Ref<Engine> engine = vehicle ? Cast<Engine>(vehicle->Train()) : nullptr;
                                   return engine && engine->EngineId() == engineID;
                               });
}

void BuilderMode::ClearAllDraggedObjects()
{
    for (const Ref<GridObject>& object : std::exchange(m_DraggedGridObject, {}))
        if (object)
        {
            RemoveHighlightedGridObject(object);
            object->StartDeletionProcess(true, false);
        }
    if (const Ref<TrackHelper> helper = ToolProvider::GetTrackHelper())
        helper->EndDragGhostStateHint();
    if (m_BuilderCamera)
    {
        m_BuilderCamera->StopCameraDrag();
        m_BuilderCamera->SetHighLightedCameraStatus(false);
    }
}

// Those that can't stay

void BuilderMode::OnGridObjectOutsideOfGrid(Ref<GridObject> gridObject)
{
    if (!gridObject)
        return;
    RemoveGridObjectFromList(gridObject, true);
    const Ref<Tile> tile = IsBlueprint() ? m_GridHandler->GetTileFromWorldPosition(gridObject->Owner()->Position()) : nullptr;
    if (tile && (gridObject->GridObjectType() != eGridObjectType::TOY || IsOverShownGround(tile)))
        GridObjectJiggle(gridObject);
    else
        GridObjectFall(gridObject);
}

bool BuilderMode::IsOverShownGround(Ref<Tile> tile)
{
    Ref<TerrainComponent> ground = tile->SnappedObject() ? tile->SnappedObject()->GetTerrainComponent() : nullptr;
    if (const auto grounds = Cast<MultiTerrainComponent>(ground); grounds && grounds->Owner()->IsActive())
        ground = grounds->GetTerrainFromWorldPosition(tile->Owner()->Position(), false);
    return ground && ground->Owner()->IsActive();
}

void BuilderMode::GridObjectFall(Ref<GridObject> gridObject)
{
    const Ref<Tile> tile = gridObject->AssociatedTile();
    MoveBy(gridObject->Owner(), FALL, tile && tile->IsInGhostState() ? FALL_FROM_GHOST_SECONDS : FALL_SECONDS)
        .Ease(eEase::IN_QUAD)
        .OnComplete(gridObject, &GridObject::DestroyGridObject);
}

void BuilderMode::GridObjectJiggle(Ref<GridObject> gridObject)
{
    const Ref<SceneObject> object = gridObject->Owner();
    object->SetPosition(object->Position() + Vector3{0, JIGGLE_OFFSET_Y, 0});
    const auto lean = [&](float degrees, float seconds, eEase ease) { return TurnWorldBy(object, {0, 0, degrees}, seconds).Ease(ease); };
    Sequence()
        .Append(lean(15, 0.1f, eEase::LINEAR))
        .Append(lean(-30, 0.2f, eEase::OUT_QUAD))
        .Append(lean(30, 0.2f, eEase::OUT_QUAD))
        .Append(lean(-15, 0.1f, eEase::OUT_QUAD))
        .Append(ScaleTo(object, 0, 0.2f))
        .OnComplete(gridObject, &GridObject::DestroyGridObject);
    AudioManager::Instance()->PlaySFX("QVBX_BP_WrongPiece");
    InGameTelemetry::OnPieceMissplaced();
}

bool BuilderMode::CheckDecorationReachLimit(Ref<GridObject> gridObject) const
{
    using Global::Device;
    const Ref<BuilderModeFtuxController> tutorial = ToolProvider::GetBuilderModeFtuxController();
    if (gridObject->GridObjectType() != eGridObjectType::TOY || !tutorial || tutorial->FtuxActivated() || IsBlueprint())
        return false;
    const int most = m_Quality == Benchmark::eBenchmarkQuality::LOW   ? Device::LOW_END_DECORATION_CAP
                     : m_Quality == Benchmark::eBenchmarkQuality::MID ? Device::MID_END_DECORATION_CAP
                                                                      : Device::HIGH_END_DECORATION_CAP;
    return CheckGridObjectCount(eGridObjectType::TOY, most + 1);
}

bool BuilderMode::CheckGridObjectCount(eGridObjectType type, int objectNumber) const
{
    return int(CountOf(m_SnapGridObjects, type) + CountOf(m_FreeGridObjects, type)) >= objectNumber;
}

// The world that they make

void BuilderMode::UpdateStorePackDatas()
{
    m_StorePackDatas.clear();
    for (const Ref<GridObject>& piece : m_SnapGridObjects)
    {
        const std::string pack = piece ? PackOf(*piece) : "";
        if (pack.empty())
            continue;
        const auto known = std::ranges::find(m_StorePackDatas, pack, &StorePackData::m_PackName);
        if (known == m_StorePackDatas.end())
            m_StorePackDatas.push_back({pack, 1});
        else
            ++known->m_ItemsOnGrid;
    }
    m_OnStoreDataUpdated.Raise();
}

int BuilderMode::CountOfPack(std::string_view packName) const
{
    const auto known = std::ranges::find(m_StorePackDatas, packName, &StorePackData::m_PackName);
    return known == m_StorePackDatas.end() ? 0 : known->m_ItemsOnGrid;
}

std::string BuilderMode::MajorityItemPack() const
{
    const auto most = std::ranges::max_element(m_StorePackDatas, {}, &StorePackData::m_ItemsOnGrid);
    return most == m_StorePackDatas.end() ? "" : most->m_PackName;
}

const std::map<std::string, LoopingSFXHelper, std::less<>>& BuilderMode::STORE_PACK_NAME_TO_SFX()
{
    static const std::map<std::string, LoopingSFXHelper, std::less<>> s_Sounds{
        AmbienceSFX("COUNTRYSIDE", "Countryside"),      AmbienceSFX("WINTER_WONDERLAND", "Winter"), AmbienceSFX("AQUA_PARK", "WaterPark"),
        AmbienceSFX("JURASSIC_COVE", "Jurrassic"),      AmbienceSFX("SPOOKY_FOREST", "Spooky"),     AmbienceSFX("CITY_BLOCK", "City"),
        AmbienceSFX("MAGICAL_KINGDOM", "MagicKingdom"), AmbienceSFX("COASTER_CITY", "Carnival"),
    };
    return s_Sounds;
}

void BuilderMode::UpdateAmbienceSFX()
{
    const bool isHeard = BuilderView::IsOpen() && ToolProvider::GetCurrentBuilderMode() == this;
    const std::string pack = isHeard ? MajorityItemPack() : "";
    const auto& sounds = STORE_PACK_NAME_TO_SFX();
    const auto sound = sounds.find(pack);
    // A pack without a sound of its own leaves the present one.
    if (!pack.empty() && sound == sounds.end())
        return;
    const Ref<AudioManager> audio = AudioManager::Instance();
    if (pack == m_CurrentAmbiencePack && (pack.empty() || audio->IsLoopingSFXPlaying(sound->second.m_TagName)))
        return;
    if (const auto old = sounds.find(std::exchange(m_CurrentAmbiencePack, pack)); old != sounds.end())
        audio->StopLoopingSFX(old->second.m_TagName, true);
    if (sound == sounds.end())
        return;
    // It may still be fading out.
    audio->RemoveLoopingSFX(sound->second.m_TagName);
    sound->second.PlayLoopingSFX(false);
}

void BuilderMode::StopAmbienceSFX()
{
    for (const auto& [pack, sound] : STORE_PACK_NAME_TO_SFX())
        sound.StopLoopingSFX();
}

void BuilderMode::StartAerialController()
{
    if (m_AerialObjectsController)
    {
        if (!m_AerialObjectsController->IsActive())
            m_AerialObjectsController->StartSpawnTimer(AERIAL_WAIT_TIME);
        return;
    }
    if (!GenericFunctions::IsTutorialOver() || (IsBlueprint() && !SaveManager::Instance()->Load(m_ID, false)))
        return;
    m_AerialObjectsController = Instantiate(Load<AerialObjectsController>(ARIAL_OBJECT_CONTROLLER_PATH), Owner());
    m_AerialObjectsController->Owner()->SetPosition(m_Grid->GridMiddlePoint());
    m_AerialObjectsController->Initialize(this);
}

void BuilderMode::CleanUpAerialObjects()
{
    if (!m_AerialObjectsController)
        return;
    m_AerialObjectsController->StopAllAerialObjects();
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

int BuilderMode::CalculateTerrainCoverage() const
{
    const float tiles = float(m_GridHandler->GridTiles().size());
    return tiles == 0 ? 0 : int(std::lround((tiles - float(GetEmptyTiles().size())) / tiles * 100));
}

int BuilderMode::CalculateBlueprintCompletion() const
{
    std::vector<Ref<GridObject>> pieces = m_FreeGridObjects;
    for (std::size_t i = 0; i < m_SnapPiecesContainer->ChildCount(); ++i)
        pieces.push_back(m_SnapPiecesContainer->Child(i)->Get<GridObject>());
    std::erase_if(pieces, [](const Ref<GridObject>& piece) { return !piece || !piece->Owner()->IsActive(); });
    const auto placed = std::ranges::count_if(pieces, [](const Ref<GridObject>& piece) { return !piece->IsInGhostState(); });
    return pieces.empty() ? 0 : int(std::lround(float(placed) / float(pieces.size()) * 100));
}

Ref<ParticleSystem> BuilderMode::BlueprintGridObjectPlacementParticleSystem()
{
    if (!m_BlueprintPayoffParticleSystem)
    {
        m_BlueprintPayoffParticleSystem = Instantiate(Load<ParticleSystem>(BLUEPRINT_PAYOFF_PARTICLES_PATH), Owner());
        m_BlueprintPayoffParticleSystem->Owner()->SetPosition(FAR_AWAY);
    }
    return m_BlueprintPayoffParticleSystem;
}

void BuilderMode::PlayPlacementParticles(const GridObject& piece)
{
    const Ref<ParticleSystem> particles = BlueprintGridObjectPlacementParticleSystem();
    particles->Owner()->SetPosition(piece.Owner()->Position() + Vector3{0, 0.5f, 0});
    particles->Play();
}
}
