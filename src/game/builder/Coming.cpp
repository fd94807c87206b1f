/*
 * Gives bodies that do nothing to methods of the layout, its screen, its camera, the ambience, the
 * weather and the themes, and to the loading of a single piece, so that their callers link. The
 * void ones return at once, without reading their arguments or changing any state. The others
 * return what an empty pair of braces makes of their type: false, zero, an empty string or list,
 * or a Ref to nothing. A function may have only one such body in the program, so whoever writes
 * one elsewhere must take its line out here in the same change.
 */
#include "game/builder/BuilderItemLoader.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/BuilderView.h"
#include "game/builder/ambience/AmbienceController.h"
#include "game/builder/ambience/WeatherController.h"
#include "game/builder/camera/BuilderCamera.h"
#include "game/builder/set/BuilderModeThemeHandler.h"

// Bodies that are still to come.

namespace game
{
// The Ref refers to nothing, so a caller has to test it before it reaches through it.
Ref<BuilderMode> BuilderMode::GetEmptyBuilderMode() { return {}; }
// The parameters have no names because nothing reads them. A body that needs them has to name
// them, and their types must go on matching the declaration.
void BuilderMode::Initialize(const std::string&, bool, bool) {}
void BuilderMode::LoadEmptyGrid() {}
void BuilderMode::InitializeForGameScene(Ref<GameUIController>, bool, float) {}
void BuilderMode::SetBuilderCameraStatus(bool) {}
// Returns nothing, so a caller can't learn from it whether anything was stored.
void BuilderMode::SaveGrid(bool, bool) {}
void BuilderMode::ClearGrid(bool) {}
void BuilderMode::OnClosingBuilderView() {}
void BuilderMode::PrepareForTransitionToMainMenu() {}
void BuilderMode::CleanUpCallbacks(bool) {}
void BuilderMode::OnNotify(Ref<ISubject>, const Value&) {}
bool BuilderMode::IsBlueprint() const { return {}; }
// False at each call, whatever was loaded before. Code that waited here for true would go on
// waiting.
bool BuilderMode::IsVisualLoaded() const { return {}; }
void BuilderMode::SetHasBuilderModeChanged(bool) {}
// Zero agrees with IsObjectDragged, which is false for every engine. A test for more than 0 or
// more than 1 dragged pieces fails with it.
int BuilderMode::DraggedGridObjectsCount() { return {}; }
void BuilderMode::OnGridObjectAttachedToGrid(Ref<GridObject>) {}
void BuilderMode::OnGridObjectDragged(Ref<GridObject>) {}
void BuilderMode::OnGridObjectDragEnded(Ref<GridObject>) {}
void BuilderMode::OnGridObjectOutsideOfGrid(Ref<GridObject>) {}
void BuilderMode::RemoveGridObjectFromList(Ref<GridObject>, bool) {}
void BuilderMode::RemoveFreeGridObjectFromList(Ref<GridObject>) {}
bool BuilderMode::IsObjectDragged(eEngineId) { return {}; }
void BuilderMode::ClearAllDraggedObjects() {}
void BuilderMode::UpdateStorePackDatas() {}
std::string BuilderMode::MajorityItemPack() const { return {}; }
bool BuilderMode::CheckDecorationReachLimit(Ref<GridObject>) const { return {}; }
// False for every type and every count, since neither is looked at; zero and negative counts get
// the same answer.
bool BuilderMode::CheckGridObjectCount(eGridObjectType, int) const { return {}; }
void BuilderMode::UpdateCameraZoom(float) {}
void BuilderMode::UpdateScale(float) {}
void BuilderMode::UpdateAmbienceSFX() {}
void BuilderMode::StartAerialController() {}
void BuilderMode::CleanUpAerialObjects() {}
int BuilderMode::CalculateTerrainCoverage() const { return {}; }
int BuilderMode::CalculateBlueprintCompletion() const { return {}; }
void BuilderMode::HighlightGhostObjects(const std::string&, eGridObjectType) {}
void BuilderMode::RemoveHighlightedGridObject(Ref<GridObject>) {}
void BuilderMode::ShowGhostObject(const std::string&, eGridObjectType) {}
void BuilderMode::ShowGhostForTile(Ref<Tile>, eGridObjectType) {}
void BuilderMode::HideVisibleGhostObjects(eGridObjectType) {}
void BuilderMode::ShowAllGhostObjects() {}
void BuilderMode::HideGhostTiles() {}
void BuilderMode::HideGhostFreeObjects() {}
// An empty list is fine to loop over, the loop just runs zero times, but taking its first element
// is undefined. Callers that pick one tile have to ask first whether there is any. The same holds
// for the other lists of tiles and pieces below.
std::vector<Ref<Tile>> BuilderMode::GetEmptyTiles() const { return {}; }
std::vector<Ref<Tile>> BuilderMode::GetTileOnScreen(const std::vector<Ref<Tile>>&) const { return {}; }
std::vector<Ref<Tile>> BuilderMode::GetAllTilesOnScreen() const { return {}; }
bool BuilderMode::isInScreenRation(Vector3, float, float) const { return {}; }
// The list comes in by a reference that could be written to, yet it stays as it was; the result is
// a separate, empty one.
std::vector<Ref<GridObject>> BuilderMode::GetGridObjectInScreen(std::vector<Ref<GridObject>>&) const { return {}; }
std::vector<Ref<Tile>> BuilderMode::GetEmptyTilesNextToBumpers() const { return {}; }
// No index is checked or refused: a negative one, or one past the last tile, gives none like any
// other.
Ref<Tile> BuilderMode::GetTileByIndex(int) const { return {}; }
void BuilderMode::SetActiveTouchHandler(bool) {}
void BuilderMode::EnableTerrainCastShadow() {}
void BuilderMode::DisableTerrainCastShadow() {}
void BuilderMode::VerifyRoomEnvironmentSetup() {}
void BuilderMode::SetRoomEnvironmentVisuals(bool) {}
void BuilderMode::UpdateRoomEnvironmentBasedOnMode(eGameMode) {}
void BuilderMode::ActivateBuildMode(bool) {}
Ref<ParticleSystem> BuilderMode::BlueprintGridObjectPlacementParticleSystem() { return {}; }
void BuilderMode::OnCreate() {}
void BuilderMode::OnFrame() {}
void BuilderMode::OnDestroy() {}

ENGINE_FIELDS(BuilderView)
void BuilderView::CloseView(const Parameters&) {}
void BuilderView::LoseFocus(const Parameters&) {}
void BuilderView::OnModeSwitch(eGameMode) {}
void BuilderView::OnIntroEnded() {}
void BuilderView::OnComingBackFromCollectionScene(Ref<SceneObject>) {}
void BuilderView::OnFtuxCompleted() {}
// Neither this nor HideInstantlyWhiteScreen touches m_WhiteScreen, so it stays as visible as it
// was before the call.
void BuilderView::FadeOutWhiteScreen() {}
void BuilderView::HideInstantlyWhiteScreen() {}
// With false, callers take the way of a screen that was not reached from the main menu.
bool BuilderView::IsComingFromMainMenu() const { return {}; }
void BuilderView::OnStart() {}
void BuilderView::OnFrame() {}
void BuilderView::OnDestroy() {}
void BuilderView::OnAppPause(bool) {}
void BuilderView::OnAppQuit() {}
void BuilderView::OnViewOpened() {}
void BuilderView::OnViewClosed() {}
void BuilderView::OnFocusGain() {}
void BuilderView::OnFocusLost() {}

ENGINE_FIELDS(BuilderCamera)
void BuilderCamera::SetHighLightedCameraStatus(bool) {}
void BuilderCamera::ForceRegisterAudioListener() {}
void BuilderCamera::CleanUpCallbacks() {}
void BuilderCamera::UpdateCamera(const std::vector<Ref<GridObject>>&, float) {}
float BuilderCamera::GetCameraZoom(bool) { return {}; }
float BuilderCamera::Current01ZoomRatio() const { return {}; }
Vector3 BuilderCamera::GetCameraPos() { return {}; }
// Zero is no use as a divisor: a caller that divides by it gets infinity, or no number at all for
// 0 / 0.
float BuilderCamera::GetDistanceRatio() { return {}; }
void BuilderCamera::CalculateMinMaxBounds(const std::vector<Ref<GridObject>>&) {}
Vector3 BuilderCamera::GetLookAtPosition(const std::vector<Ref<GridObject>>&) { return {}; }
Vector3 BuilderCamera::GetZoomedOutCameraPosition() const { return {}; }
// The function that is passed in is dropped on return without being called, so a step that a
// caller hangs on the end of the zoom doesn't run.
void BuilderCamera::ResetCameraToMaxZoomOut(float, std::function<void()>, bool) {}
void BuilderCamera::DragCamera(int, const std::vector<Ref<GridObject>>&) {}
void BuilderCamera::StopCameraDrag() {}
void BuilderCamera::ManualDragCamera(Vector2, Vector2) {}
void BuilderCamera::InitPinchZoom(const TouchEvent&, const TouchEvent&) {}
void BuilderCamera::OnPinchUpdate(const TouchEvent&) {}
void BuilderCamera::StopPinchZoom() {}
// False keeps a caller that asks first from going on to GoToShowCaseMode.
bool BuilderCamera::CanGoToShowCaseMode() const { return {}; }
void BuilderCamera::GoToShowCaseMode() {}
void BuilderCamera::ForceStopShowcase() {}
void BuilderCamera::ReturnToBuildMode() {}
void BuilderCamera::GoToPayoffMode() {}
void BuilderCamera::OnNotify(Ref<ISubject>, const Value&) {}
void BuilderCamera::OnFrame() {}
void BuilderCamera::OnDestroy() {}

ENGINE_FIELDS(AmbienceController)
void AmbienceController::Init(bool, float) {}
void AmbienceController::InitializeDelegates() {}
void AmbienceController::SetToLight(eLightType) {}
void AmbienceController::Switch() {}
void AmbienceController::SetToLightInstantly(eLightType) {}
void AmbienceController::OnGameModeSwitch(eGameMode) {}
void AmbienceController::ShowOceanAndSkyBox() {}
void AmbienceController::HideOceanAndSkyBox() {}
void AmbienceController::ForceStopWaves() {}
void AmbienceController::EnableLight() {}
void AmbienceController::DisableLight() {}
void AmbienceController::DisableShadows() {}
// Keeps no reference to the switch. Adding one twice, or removing one that was never added,
// therefore makes no difference.
void AmbienceController::AddNightTimeSwitch(Ref<NightTimeSwitch>) {}
void AmbienceController::RemoveNightTimeSwitch(Ref<NightTimeSwitch>) {}
void AmbienceController::SetInPayoffMode() {}
void AmbienceController::StartFireworks() {}
void AmbienceController::StopFireworks() {}
void AmbienceController::OnDestroy() {}

ENGINE_FIELDS(WeatherController)
void WeatherController::RemoveToWeather(Ref<WeatherComponent>) {}
void WeatherController::Enable(bool) {}
void WeatherController::Disable(bool) {}
void WeatherController::StopWeatherEffects(bool) {}
void WeatherController::PlayParticulesEffect() {}
void WeatherController::OnDestroy() {}

ENGINE_FIELDS(BuilderModeThemeHandler)
void BuilderModeThemeHandler::InitializeForGameScene(Ref<GameUIController>) {}
void BuilderModeThemeHandler::ForceRefreshColorThemedAssets() {}
void BuilderModeThemeHandler::SetCarpetColorRampBlendHandler(Ref<ColorRampBlendHandler>) {}
void BuilderModeThemeHandler::OnDestroy() {}

// None for every pair of names, so a caller must test the result before it places the piece.
Ref<GridObject> BuilderItemLoader::LoadGridObject(const std::string&, const std::string&, bool) { return {}; }

void BuilderMode::LoadGrid(bool, bool, bool, const std::string&) {}
void BuilderView::Initialize() {}
void BuilderCamera::InitializeCamera(Ref<Grid>, Ref<GridHandler>) {}
// Nothing is kept here, and RemoveToWeather takes nothing away, so the two can be called in any
// order.
void WeatherController::AddToWeather(Ref<WeatherComponent>) {}
void BuilderModeThemeHandler::Initialize(Ref<BuilderMode>) {}
}
