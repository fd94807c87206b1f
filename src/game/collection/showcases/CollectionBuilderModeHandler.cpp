/*
 * Runs the showcase of one collection item on an empty builder board of its own. The item's name
 * is looked up in CollectionData, which gives the preset and the path; the preset then builds the
 * layout on the board that ToolProvider holds as current. Starting adds physics, camera, train
 * speed and sound; stopping takes these back and clears the layout. The chosen preset is the
 * shared state: while it is empty, no showcase can start.
 */
#include "game/collection/showcases/CollectionBuilderModeHandler.h"

#include "audio/AudioManager.h"
#include "engine/render/MeshRenderer.h"
#include "engine/tween/Motions.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/camera/BuilderCamera.h"
#include "game/catalogue/CollectionData.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/collection/showcases/CollectionPreset.h"
#include "game/grid/board/Grid.h"
#include "game/trains/contacts/PhysicsController.h"
#include "game/trains/driving/TrainController.h"
#include "ui/cameras/CameraManager.h"
#include "ui/flow/FlowManager.h"
#include "ui/loading/AutoLoader.h"

namespace game
{
using ePreset = CollectionBuilderModePresets::ePreset;

ENGINE_FIELDS(CollectionBuilderModeHandler, m_CollectionBuildeModePresets, m_ShowCaseCamera, m_ShowcaseAudioListener)

void CollectionBuilderModeHandler::OnCreate()
{
    m_ShowcaseAudioListener->SetEnabled(false);
    // Read before any zoom has changed it, because ZoomIn widens the view and needs this value to
    // come back to.
    m_FieldOfView = m_ShowCaseCamera->FieldOfView();
    if (!FlowManager::IsInstanceNull())
        return m_ShowCaseCamera->SetEnabled(false);
    // The scene was started by itself.
    CameraManager::Instance()->MainCamera()->SetEnabled(false);
    IntializeBuilderMode();
    AutoLoader::SetCanAutoLoadAsync(false);
}

void CollectionBuilderModeHandler::IntializeBuilderMode()
{
    m_BuilderMode = BuilderMode::GetEmptyBuilderMode();
    m_BuilderMode->Initialize("CollectionBuilderMode", false, true);
    m_BuilderMode->LoadEmptyGrid();
    // CollectionPreset finds the board through ToolProvider, both to build and to clear, so this
    // has to be set before a track is created.
    ToolProvider::SetCurrentBuilderMode(m_BuilderMode);
    m_BuilderMode->Owner()->AttachKeepingWorld(Owner());
    m_BuilderMode->GetBuilderCamera()->Owner()->SetActive(false);
    // The little layouts stand for themselves, without a board around them.
    for (const Ref<MeshRenderer>& board : m_BuilderMode->GetGrid()->GridVisual()->Owner()->Parent()->GetAllBelow<MeshRenderer>(true))
        board->SetEnabled(false);
    CollectionData::Initialize(false);
}

void CollectionBuilderModeHandler::ClearPreset()
{
    if (m_CurrentCollectionPreset)
        m_CurrentCollectionPreset->ClearTrack();
    m_CurrentCollectionPreset = {};
}

void CollectionBuilderModeHandler::SetupShowcaseMode(const std::string& objectId)
{
    if (!m_BuilderMode)
        IntializeBuilderMode();
    // Cleared before the lookup, so that an item without a layout leaves none behind and
    // StartShowcase returns false for it.
    ClearPreset();

    // Of an item with several parts, one stands for all.
    std::string shown = objectId;
    const ePreset id = CollectionData::GetPresetForObject(shown);
    const std::string folder = CollectionData::GetTemplatePathForItem(shown);
    if (id == ePreset::NOT_FOUND)
        return LogError("Showcase Preset not found for : " + objectId + ". Make sure item is present in CollectionData");
    const Ref<CollectionPreset> preset = m_CollectionBuildeModePresets->GetPresetByID(id);
    if (!preset || folder.empty())
        return;
    m_CurrentCollectionPreset = preset;
    preset->CreateTrack(folder + shown, GenericFunctions::GetTerrainTypeForItem(shown), GenericFunctions::GetTrainArchetypeForItem(shown));
}

bool CollectionBuilderModeHandler::StartShowcase(const std::string& objectId, bool isPreloaded)
{
    constexpr float TRAIN_SPEED = 1.5f;
    if (!isPreloaded)
        SetupShowcaseMode(objectId);
    // A preloaded showcase relies on an earlier SetupShowcaseMode. If that found nothing, this
    // returns before physics, camera or sound are touched.
    if (!m_CurrentCollectionPreset)
        return false;
    PhysicsController::SetPhysicsEnabled(true);
    PlaceCamera(objectId);
    ZoomIn();
    const Ref<TrainController> trains = m_BuilderMode->GetTrainController();
    trains->SetTargetSpeedWithUIUpdate(TRAIN_SPEED);
    ToolProvider::SetAudioListener(eAudioListenerType::NONE);
    m_ShowcaseAudioListener->SetEnabled(true);
    if (!trains->EnginesOnTrackIds().empty())
        AudioManager::Instance()->PlayLoopingSFX(TRAIN_SFX_LOOPING_TAG, "QVBX_Nav_Layer_1", 1);
    return true;
}

void CollectionBuilderModeHandler::PlaceCamera(const std::string& objectId)
{
    const Vector3 above = objectId.find("Skyscraper") != std::string::npos ? Vector3{0, 1.3f, 0} : Vector3{0, 0.3f, 0};
    m_RotationPoint = m_BuilderMode->GetBuilderCamera()->GetLookAtPosition(m_BuilderMode->SnapGridObjects());
    const Ref<SceneObject> camera = m_ShowCaseCamera->Owner();
    m_ShowCaseCamera->SetEnabled(true);
    // The camera keeps its direction and steps back along it from a point above the layout. With a
    // zoom value of 7.5 it stands 7.5 units from a spot 0.3 above the rotation point, or 1.3 for a
    // skyscraper.
    camera->SetPosition(m_RotationPoint + above - camera->Forward() * m_CurrentCollectionPreset->ZoomValue());
}

// The layout comes out of the distance. The child may turn it meanwhile, so the camera stays where it is.
void CollectionBuilderModeHandler::ZoomIn()
{
    constexpr float WIDE = 130, DURATION = 0.5f;
    // A zoom that is still running would go on setting the field of view against the new one.
    m_ZoomTween.Kill();
    m_ShowCaseCamera->SetFieldOfView(WIDE);
    m_ZoomTween = FieldOfViewTo(m_ShowCaseCamera, m_FieldOfView, DURATION).Ease(eEase::OUT_BACK);
}

// Circling the camera by the negative angle makes the layout seem to turn by the positive one.
void CollectionBuilderModeHandler::RotateCamera(float angle) { m_ShowCaseCamera->Owner()->TurnAround(m_RotationPoint, {0, 1, 0}, -angle); }

void CollectionBuilderModeHandler::StopShowcase()
{
    PhysicsController::SetPhysicsEnabled(false);
    // There is no board yet if nothing was ever set up. The speed goes to zero while the train is
    // still there, before ClearPreset removes it.
    if (m_BuilderMode)
        m_BuilderMode->GetTrainController()->SetTargetSpeedWithUIUpdate(0);
    ClearPreset();
    m_ShowCaseCamera->SetEnabled(false);
    ToolProvider::SetAudioListener(eAudioListenerType::GUI_CAMERA);
    m_ShowcaseAudioListener->SetEnabled(false);
    AudioManager::Instance()->RemoveLoopingSFX(TRAIN_SFX_LOOPING_TAG);
}
}
