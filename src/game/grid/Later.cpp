// The rest of what stands on the board, until its files have come.
#include "app/loading/AutoLoader.h"
#include "game/grid/pieces/GridObject.h"
#include "game/grid/pieces/GridObjectComponent.h"
#include "game/grid/pieces/GridObjectTouchHandler.h"
#include "game/grid/pieces/GridObjectVehicle.h"
#include "game/grid/pieces/MultiGridObject.h"
#include "game/grid/pieces/GridObjectHighlightManager.h"
#include "game/grid/terrains/TerrainComponent.h"
#include "game/grid/terrains/MultiTerrainComponent.h"
#include "game/grid/terrains/TerrainHelper.h"
#include "game/grid/terrains/GridPainter.h"
#include "game/grid/stunts/RampComponent.h"
#pragma clang diagnostic ignored "-Wunused-parameter"
#pragma clang diagnostic ignored "-Wunused-private-field"
namespace game
{
ENGINE_FIELDS(GridObject, m_GridAnchor, m_ObjectAnchor, m_SnapToGrid, m_AssociateToTile, m_GearSpawnable, m_OrientToTrack, m_TouchHandler, m_GridObjectComponents, m_TerrainComponent, m_GridObjectType)
void GridObject::SetBuilderMode(Ref<BuilderMode> builderMode) {}
// For a bool the empty braces mean false, so the object counts as outside the grid wherever it
// stands.
bool GridObject::IsWithinGridBounds() const { return {}; }
// The Ref is empty whatever type is asked for, so a caller has to test it before use.
Ref<GridObjectComponent> GridObject::GetGridComponent(const Class& type) const { return {}; }
void GridObject::Initialize() {}
// No object is created, and the caller gets an empty Ref.
Ref<GridObject> GridObject::GetClone() { return {}; }
void GridObject::CheckCurrentParent() {}
void GridObject::UpdateVerticalScale(float scaleRatio) {}
// Neither the subject nor the arguments are read, so a notification leaves the object as it is.
void GridObject::OnNotify(Ref<ISubject> subject, const Value& arguments) {}
void GridObject::ActivateTouchCollider(bool isActive) {}
// Answers false for every touch, without reading the event.
bool GridObject::OnTouchBegan(const TouchEvent& event) { return {}; }
void GridObject::OnTouchMoved(const TouchEvent& event) {}
void GridObject::OnTouchEnded(const TouchEvent& event) {}
void GridObject::OnGridObjectClicked() {}
// None of the three flags is kept, so nothing later can depend on them.
void GridObject::SetInDraggingMode(bool isDragged, bool isSpawnedFromTray, bool isTerrainSwapper) {}
void GridObject::UpdateCameraDragging() {}
void GridObject::ScaleUpOnTouch() {}
void GridObject::ResetScale() {}
// Reports nothing back, whereas SnapToGrid has a result that a caller can test.
void GridObject::LoadToGrid(bool force, bool consideredAsPreplaced) {}
// False with or without force, so a caller must not take a forced call for a successful one.
bool GridObject::SnapToGrid(bool force, bool consideredAsPreplaced) { return {}; }
bool GridObject::BlueprintSnapToGrid(bool force, bool consideredAsPreplaced) { return {}; }
// The tile is not stored, so this call makes no tie between it and the object.
void GridObject::AttachToTile(Ref<Tile> targetTile, bool showTerrain, bool forced) {}
void GridObject::OnRemovedFromGrid() {}
void GridObject::HandleComponentsPlacing() {}
void GridObject::HandleComponentsRemoval() {}
void GridObject::SendTelemetryEventItemUsed(bool consideredAsPreplaced) {}
void GridObject::DoTerrainSwap(Ref<GridObject> target) {}
void GridObject::UpdateTerrain(Ref<TerrainComponent> newTerrain, bool disableAutoLoader) {}
void GridObject::SetToGhostState() {}
void GridObject::RemoveGhostState() {}
void GridObject::SetGhostHighlight(bool highlighted) {}
// The callback is not called, neither at once nor after the delay, so a next step must not hang on
// it. It is passed by value, and that copy ends with the call.
void GridObject::HideGhost(float delay, std::function<void()> callback, const std::vector<eGridObjectType>& typesOfObjectToHide) {}
// As with HideGhost, the callback is not called, and the list of types makes no difference.
void GridObject::ShowGhost(float delay, std::function<void()> callback, const std::vector<eGridObjectType>& typesOfObjectToShow) {}
void GridObject::SetToRedMaterial() {}
void GridObject::SetToBaseMaterial() {}
void GridObject::TryObjectHighlight() {}
void GridObject::AddHighlight() {}
void GridObject::SetHighlightColor(Colour color, bool updateColor) {}
void GridObject::RemoveHighlight() {}
void GridObject::SetHighLightLayerStatus(bool setToHighLightLayer) {}
void GridObject::EnableTerrainCastShadow() {}
void GridObject::DisableTerrainCastShadow() {}
// Neither flag leads to destruction here: the object still exists when the call returns.
void GridObject::StartDeletionProcess(bool destroyImmmediately, bool wasDroppedOnGarbageBin) {}
// The particle system is neither played nor kept.
void GridObject::StartOverLimitDeletionProcess(Ref<ParticleSystem> overLimitParticleSystem) {}
void GridObject::DestroyGridObject() {}
bool GridObject::CanContainsTreasure() const { return {}; }
void GridObject::OnTreasureAnchored(Ref<TreasureAnchor> treasureAnchor) {}
void GridObject::OnTreasureUnanchored() {}
void GridObject::OnTreasureFound() {}
void GridObject::OnCreate() {}
void GridObject::OnStart() {}
void GridObject::OnFrame() {}
void GridObject::OnDestroy() {}
void GridObject::OnAllObjectsLoaded() {}
// Returns a default Vector3 and not defaultPosition, so a caller who wants that as a fallback has
// to apply it himself.
Vector3 GridObject::GetObjectDropPosition(Ref<Tile> targetTile, Vector3 defaultPosition) const { return {}; }
// The result does not depend on the touch: two different events give the same vector.
Vector3 GridObject::DragOnConstructionPlane(const TouchEvent& event) { return {}; }
void GridObject::CreateGhostGridObject(Ref<Tile> targetTile) {}
// The list of types comes as a pointer and so can be null; it is not dereferenced here.
void GridObject::ResetGhostTweener(Vector3 initScale, const std::vector<eGridObjectType>* types) {}
bool GridObject::SnappedObjectHasVisibleObjectOfType(const Class& type) const { return {}; }
// An empty list, so a loop over the result makes no pass and needs no check before it.
std::vector<Ref<GridObjectComponent>> GridObject::GetGridComponents(const Class& type) const { return {}; }
// The function passed in is not called, so a caller that gathers something through it ends with
// what it began with.
void GridObject::TellComponents(const std::function<void(GridObjectComponent&)>& tell) const {}
ENGINE_FIELDS(GridObjectComponent, m_AutoLoader, m_AssociatedGridObject)
bool GridObjectComponent::HasVisuals() const { return {}; }
void GridObjectComponent::OnGridObjectPlaced(Ref<GridHandler> gridHandler) {}
void GridObjectComponent::OnGridObjectRemoved(Ref<GridHandler> gridHandler) {}
void GridObjectComponent::SetInDraggingMode(bool isDragged, bool isSpawnedFromTray) {}
// The colour is not stored, so RemoveHighlight has none to take back.
void GridObjectComponent::AddHighlight(Colour color, bool updateColor) {}
void GridObjectComponent::RemoveHighlight() {}
void GridObjectComponent::SetHighLightLayerStatus(bool setToHighLightLayer) {}
void GridObjectComponent::SetGhostMode(bool ghostMode) {}
void GridObjectComponent::SetGhostHighlight(bool highlighted) {}
void GridObjectComponent::SetToRedMaterial() {}
void GridObjectComponent::SetToBaseMaterial() {}
void GridObjectComponent::UpdateGhostVisuals() {}
void GridObjectComponent::SaveComponentMaterials() {}
void GridObjectComponent::GetAllChildRenderers() {}
void GridObjectComponent::OnNotify(Ref<ISubject> subject, const Value& arguments) {}
void GridObjectComponent::OnCreate() {}
void GridObjectComponent::OnDestroy() {}
void GridObjectComponent::OnAutoLoaderCompletion() {}
void GridObjectComponent::LogMissingReference(std::string_view type) const {}
void GridObjectComponent::ShowMaterial(Renderer& renderer, Ref<Material> material) {}
// An empty list of materials is no special case, since the renderer is not touched.
void GridObjectComponent::ShowMaterials(Renderer& renderer, const std::vector<Held<Material>>& materials) {}
void GridObjectComponent::CollectRenderers() {}
void GridObjectComponent::RecordMaterials() {}
// Highlighted or not, the Ref is empty, so there is no material to tell the two apart by.
Ref<Material> GridObjectComponent::GhostMaterial(bool isHighlighted) const { return {}; }
// The co_return makes this a coroutine. With empty braces it would be an ordinary function that
// runs off its end without returning its Routine, which is undefined. It has no wait in it.
Routine GridObjectComponent::WaitForAutoLoadersAndSetGhostVisuals() { co_return; }
ENGINE_FIELDS(GridObjectTouchHandler, m_Collider)
void GridObjectTouchHandler::Initialize(Ref<GridObject> gridObject) {}
void GridObjectTouchHandler::UnregisterTouchComponent() {}
void GridObjectTouchHandler::ActivateCollider(bool isActive) {}
// False for every touch, the same answer as GridObject::OnTouchBegan gives.
bool GridObjectTouchHandler::OnTouchBegan(const TouchEvent& event) { return {}; }
void GridObjectTouchHandler::OnTouchMoved(const TouchEvent& event) {}
void GridObjectTouchHandler::OnTouchEnded(const TouchEvent& event) {}
void GridObjectTouchHandler::OnDestroy() {}
ENGINE_FIELDS(GridObjectVehicle)
bool GridObjectVehicle::HasTrainPhysicallyMoved() const { return {}; }
// The id comes by reference and is not copied, so the caller's string need not outlive the call.
void GridObjectVehicle::InitializeTrain(const std::string& trainId) {}
void GridObjectVehicle::SnapVehicleToNearestTrack() {}
// The Ref is empty for every id, so it has to be tested before a call is chained to it.
Ref<GridObjectVehicle> GridObjectVehicle::SpawnNewTrainOnGrid(const std::string& trainId) { return {}; }
bool GridObjectVehicle::OnTouchBegan(const TouchEvent& event) { return {}; }
void GridObjectVehicle::OnTouchMoved(const TouchEvent& event) {}
void GridObjectVehicle::OnTouchEnded(const TouchEvent& event) {}
void GridObjectVehicle::ScaleUpOnTouch() {}
// False for all combinations of the two flags, as in GridObject.
bool GridObjectVehicle::SnapToGrid(bool force, bool consideredAsPreplaced) { return {}; }
void GridObjectVehicle::SendTelemetryEventItemUsed(bool consideredAsPreplaced) {}
void GridObjectVehicle::DestroyGridObject() {}
void GridObjectVehicle::OnDestroy() {}
ENGINE_FIELDS(MultiGridObject, m_TileAnchors)
MultiGridObject::GridObjectBounds MultiGridObject::GetGridObjectBounds() const { return {}; }
// A list without entries. IsMultiGridObjectOnGrid answers false for it, as for other lists.
std::vector<Vector3> MultiGridObject::GetAllGridPositions() const { return {}; }
bool MultiGridObject::IsMultiGridObjectOnGrid(const std::vector<Vector3>& allGridPositions) const { return {}; }
// False, in agreement with GridObject::IsWithinGridBounds.
bool MultiGridObject::IsWithinGridBounds() const { return {}; }
void MultiGridObject::StartDeletionProcess(bool destroyImmmediately, bool wasDroppedOnGarbageBin) {}
bool MultiGridObject::SnapToGrid(bool force, bool consideredAsPreplaced) { return {}; }
bool MultiGridObject::BlueprintSnapToGrid(bool force, bool consideredAsPreplaced) { return {}; }
void MultiGridObject::AttachToTile(Ref<Tile> targetTile, bool showTerrain, bool forced) {}
void MultiGridObject::UpdateTerrain(Ref<TerrainComponent> newTerrain, bool disableAutoLoader) {}
void MultiGridObject::AddHighlight() {}
void MultiGridObject::OnRemovedFromGrid() {}
// The Ref is empty, so a caller has to test it before reaching for a terrain through it.
Ref<MultiTerrainComponent> MultiGridObject::Ground() const { return {}; }
void MultiGridObject::ClearAssociatedTiles() {}
void MultiGridObject::Cover(Ref<Tile> tile) {}
ENGINE_FIELDS(GridObjectHighlightManager, m_CorrectColor, m_WrongColor, m_RedMaterial, m_TerrainRedMaterial)
Ref<GridObjectHighlight> GridObjectHighlightManager::StartHighlight(Ref<GridObject> gridObject) { return {}; }
// Needs no StartHighlight before it, and calling it twice is the same as calling it once.
void GridObjectHighlightManager::StopHighlight(Ref<GridObject> gridObject) {}
void GridObjectHighlightManager::OnCreate() {}
void GridObjectHighlightManager::OnFrame() {}
void GridObjectHighlightManager::OnDestroy() {}
ENGINE_FIELDS(TerrainComponent, m_ObjectAnchor, m_TerrainVisualAnchor, m_Collider, m_ParticleSystemOnDrag, m_DragOutOfTrayEffect)
void TerrainComponent::ShowVisual(bool isShown) {}
void TerrainComponent::OnGridObjectPlaced(Ref<GridHandler> gridHandler) {}
void TerrainComponent::OnGridObjectRemoved(Ref<GridHandler> gridHandler) {}
void TerrainComponent::SetInDraggingMode(bool isDragged, bool isSpawnedFromTray) {}
void TerrainComponent::SetParentGridObject(Ref<GridObject> gridObject) {}
void TerrainComponent::TurnOnWeatherParticles() {}
void TerrainComponent::UpdateTerrainMesh() {}
void TerrainComponent::OnNewTerrainDragged(Vector3 nextPosition) {}
void TerrainComponent::OnNewTerrainGridObjectTouchEnd() {}
void TerrainComponent::SetCastsShadow(bool casts) {}
void TerrainComponent::MoveHome() {}
void TerrainComponent::EndPreview() {}
// Keeps no record of the preview, so EndPreview has nothing to undo and the order of the two does
// not matter.
void TerrainComponent::StartPreview(Ref<GridObject> snapped) {}
void TerrainComponent::PlaceDragOutEffect(Vector3 finger) {}
// Ends without a wait. The co_return is needed for the same reason as in
// WaitForAutoLoadersAndSetGhostVisuals.
Routine TerrainComponent::RestartDragOutEffect() { co_return; }
ENGINE_FIELDS(MultiTerrainComponent, m_TerrainComponents)
Ref<TerrainComponent> MultiTerrainComponent::GetTerrainFromWorldPosition(Vector3 position, bool removeFromList) { return {}; }
// The index is not used to reach into m_TerrainComponents, so a negative or too large one gives
// the same empty Ref as a valid one.
Ref<TerrainComponent> MultiTerrainComponent::GetTerrainFromTileIndex(int tileIndex) const { return {}; }
void MultiTerrainComponent::UpdateTerrains(Ref<TerrainComponent> newTerrain, bool updateOriginalTerrainComponent) {}
// The index is not looked at here either, so it needs no range check before the call.
void MultiTerrainComponent::UpdateTerrain(Ref<TerrainComponent> newTerrain, int terrainIndex) {}
void MultiTerrainComponent::PreviewTerrains(Ref<TerrainComponent> newTerrain) {}
void MultiTerrainComponent::ResetTerrains() {}
// No tweens come back and the callback is not called, so a caller who waits for either has nothing
// to wait for.
std::vector<Tween> MultiTerrainComponent::HideGhost(float delay, std::function<void()> callback) { return {}; }
// The same as HideGhost: an empty list, and a callback that is not called.
std::vector<Tween> MultiTerrainComponent::ShowGhost(float delay, std::function<void()> callback) { return {}; }
void MultiTerrainComponent::OnNotify(Ref<ISubject> subject, const Value& arguments) {}
void MultiTerrainComponent::OnGridObjectPlaced(Ref<GridHandler> gridHandler) {}
void MultiTerrainComponent::OnGridObjectRemoved(Ref<GridHandler> gridHandler) {}
void MultiTerrainComponent::SetParentGridObject(Ref<GridObject> gridObject) {}
void MultiTerrainComponent::AddHighlight(Colour color, bool updateColor) {}
void MultiTerrainComponent::RemoveHighlight() {}
void MultiTerrainComponent::SetHighLightLayerStatus(bool setToHighLightLayer) {}
void MultiTerrainComponent::ScalePunchGhostVisuals() {}
void MultiTerrainComponent::SetToRedMaterial() {}
void MultiTerrainComponent::SetToBaseMaterial() {}
void MultiTerrainComponent::UpdateGhostVisuals() {}
void MultiTerrainComponent::OnStart() {}
void MultiTerrainComponent::OnCreate() {}
// The function passed in is called for no terrain, as with GridObject::TellComponents.
void MultiTerrainComponent::TellTerrains(const std::function<void(TerrainComponent&)>& tell) const {}
// Gives 0 for every position and margin. As an index, 0 also stands for a first entry, so it is no
// mark for none.
int MultiTerrainComponent::FindAt(Vector3 position, float margin) const { return {}; }
// The Ref is empty for every terrain type, so test it before placing the clone.
Ref<GridObject> TerrainHelper::GetTerrainGridObjectClone(eTerrainType terrainType) { return {}; }
ENGINE_FIELDS(GridPainter, m_Collider, m_SourceContainer)
void GridPainter::Initialize(Ref<BuilderMode> builderMode) {}
void GridPainter::CleanUp() {}
// The id is not kept, so StopPainting has nothing to end and may come without a start.
void GridPainter::StartPainting(const std::string& itemID, bool isTerrain) {}
void GridPainter::StopPainting() {}
bool GridPainter::OnTouchBegan(const TouchEvent& event) { return {}; }
void GridPainter::OnTouchMoved(const TouchEvent& event) {}
void GridPainter::OnTouchEnded(const TouchEvent& event) {}
void GridPainter::OnHintTouchStarted(const TouchEvent& event) {}
void GridPainter::OnHintTouchMoved(const TouchEvent& event) {}
void GridPainter::OnHintTouchEnded(const TouchEvent& event) {}
void GridPainter::OnStart() {}
void GridPainter::OnDestroy() {}
void GridPainter::ActivatePainter(bool isActive) {}
void GridPainter::DropPaintedGridObject() {}
// Returns a fresh TouchEvent with default values; nothing of the event passed in is carried over,
// shifted or not.
TouchEvent GridPainter::TakeTouch(const TouchEvent& event, bool isShifted) { return {}; }
// False for every touch, so a caller that draws on true does not draw.
bool GridPainter::CheckForDraw(const TouchEvent& event) { return {}; }
void GridPainter::PlayPaintingSound() {}
void GridPainter::StopPaintingSound() {}
// For an enum the empty braces give the value 0, whether or not an enumerator has that number.
eTerrainType GridPainter::PaintedType() const { return {}; }
// The tile is a reference, so the caller must have one, while the Ref that comes back is empty.
Ref<GridObject> GridPainter::MakeClone(const Tile& tile) const { return {}; }
void GridPainter::DrawTerrain(Ref<Tile> tile) {}
void GridPainter::DrawBlueprintTerrain(Ref<Tile> tile) {}
void GridPainter::RepositionRoamingObjects(Ref<Tile> tile) {}
void GridPainter::DrawHintTerrain(Ref<Tile> tile) {}
void GridPainter::RemoveHintTerrains() {}
ENGINE_FIELDS(RampComponent, m_JumpDirection, m_SmallJumpConnector, m_BigJumpConnector, m_RampEdgeAnchor)
void RampComponent::InitializeJump() {}
void RampComponent::OnJumpTriggered(Ref<BasicTrain> train, Ref<TrackEvent> trackEvent) {}
void RampComponent::OnLaunchTriggered(Ref<BasicTrain> train, Ref<TrackEvent> trackEvent) {}
// Gives the enum's value 0 without asking the train, so all trains have the same type of jump.
eJumpType RampComponent::GetJumpType(Ref<BasicTrain> train) const { return {}; }
// An empty shared_ptr, which equals nullptr and must not be dereferenced, so callers have to test
// it.
std::shared_ptr<JumpData> RampComponent::GetJumpData(eJumpType jumpType) const { return {}; }
// The landing ramp and the flat flag make no difference: the pointer is empty with them and
// without.
std::shared_ptr<JumpData> RampComponent::GetJumpToJumpData(Ref<Tile> tile, eJumpType jumpType, Ref<RampComponent> landingRamp, bool isForcedFlat) const { return {}; }
std::shared_ptr<JumpData> RampComponent::GetJumpToTrackJumpData(Ref<Tile> tile, eJumpType jumpType) const { return {}; }
// The default is empty, too, so a caller that falls back on it still has to be ready for no data.
std::shared_ptr<JumpData> RampComponent::GetDefaultJumpData(eJumpType jumpType) const { return {}; }
void RampComponent::OnTrainEndJump(Ref<BasicTrain> train) {}
void RampComponent::CheckLanding(Ref<BasicTrain> driver, bool hasLandedOnFlat) {}
void RampComponent::EnableTrackEvents() {}
// Keeps no count against EnableTrackEvents, so the two can be called in whatever order and number.
void RampComponent::DisableTrackEvents() {}
void RampComponent::OnCreate() {}
void RampComponent::OnDestroy() {}
// Empty for every type of jump. LengthRatio takes its path by reference, so this result has to be
// tested before it is passed on.
Ref<CustomTrackPath> RampComponent::FlatPath(eJumpType jumpType) const { return {}; }
// The ratio is 0 for every path: a length multiplied by it becomes 0, and a caller must not divide
// by it.
float RampComponent::LengthRatio(const CustomTrackPath& path) const { return {}; }
}
