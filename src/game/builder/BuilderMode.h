#pragma once

#include "app/device/Benchmark.h"
#include "audio/LoopingSFXHelper.h"
#include "core/notifications/SubjectObserver.h"
#include "core/time/Timer.h"
#include "engine/render/ParticleSystem.h"
#include "engine/tween/Tween.h"
#include "game/catalogue/GameEnums.h"

namespace game
{
class AerialObjectsController;
class AmbienceController;
class AutoLoader;
class BuilderCamera;
class BuilderModeThemeHandler;
class GameUIController;
class GearController;
class GearSpawner;
class Grid;
class GridHandler;
class GridLoader;
class GridMeshChanger;
class GridObject;
class LoopPayoffProb;
class PhysicsController;
class RoomEnvironmentHandler;
class StationHandler;
class Tile;
class TrainController;
class VFXPool;
class WeatherController;

// One layout, and all that works on it: its board, its pieces, its trains, the camera that looks at it. The child builds in one at
// a time; others are shown in the main menu, in booklets and in the collection.
class BuilderMode : public SubjectObserver
{
    ENGINE_CLASS(BuilderMode, SubjectObserver)

public:
    static constexpr const char* IPAD_BUILDER_MODE_PATH = "Prefabs/BuilderMode/BuilderModeIPad";
    static constexpr const char* IPHONE_BUILDER_MODE_PATH = "Prefabs/BuilderMode/BuilderModeIPhone";

    // How many pieces of one pack lie on the board.
    struct StorePackData
    {
        std::string m_PackName;
        int m_ItemsOnGrid = 0;
    };
    // In the order in which each pack's first piece was placed.
    using StorePackDatas = std::vector<StorePackData>;

    // What each world sounds like. Each has a tag of its own, so that one fades out while the next fades in.
    static const std::map<std::string, LoopingSFXHelper, std::less<>>& STORE_PACK_NAME_TO_SFX();
    static void StopAmbienceSFX();
    // Reads the templates, so that the first layout opens without a wait.
    static void PreloadBuilderModes();
    // A new layout for this device's shape. None, and an error in the log, without its template.
    static Ref<BuilderMode> GetEmptyBuilderMode();

    Event<Ref<GridObject>> m_OnGridObjectAttached, m_OnGridObjectDragged, m_OnGridObjectRemoved;
    // Whenever the pieces of each pack have been counted.
    Event<> m_OnStoreDataUpdated;

    // In this order: first this, then one of the two that load, then the last for the layout of the game scene.
    void Initialize(const std::string& builderId, bool disableCameraOnStart, bool initializeBuilderCamera);
    void LoadGrid(bool firstInstallBlueprintSetup, bool setAsCurrentBuilderMode, bool unloadUnusedAssets,
                  const std::string& overrideLoadID = {});
    void LoadEmptyGrid();
    void InitializeForGameScene(Ref<GameUIController> gameUIController, bool playIntroSequence, float introDuration);

    void SetBuilderCameraStatus(bool isActivated);
    // Writes the layout if it has changed, and remembers which one was played last.
    void SaveGrid(bool saveGearInfo, bool saveDuringFTUX);
    void ClearGrid(bool unloadUnusedObjects);
    void OnClosingBuilderView();
    void PrepareForTransitionToMainMenu();
    // The layout of the game scene keeps its listeners unless it is told to.
    void CleanUpCallbacks(bool clearEvenIfInitializedInGameScene);
    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;

    const std::string& ID() const { return m_ID; }
    bool IsBlueprint() const;
    // Every piece can be seen.
    bool IsVisualLoaded() const;
    // Building, not driving.
    bool IsBuildModeActive() const { return m_IsBuildModeActive; }
    bool CanEditGrid() const { return m_CanEditGrid; }
    void SetCanEditGrid(bool canEdit) { m_CanEditGrid = canEdit; }
    bool ShowTrackID() const { return m_ShowTrackID; }
    // Whether there is something to write.
    bool HasBuilderModeChanged() const { return m_HasBuilderModeChanged; }
    void SetHasBuilderModeChanged(bool hasChanged);
    // The camera moves so that all pieces are in sight.
    bool IsCameraAutoZooming() const { return m_IsCameraAutoZooming; }
    void SetIsCameraAutoZooming(bool isZooming) { m_IsCameraAutoZooming = isZooming; }
    Benchmark::eBenchmarkQuality Quality() const { return m_Quality; }

    Ref<Grid> GetGrid() const { return m_Grid; }
    Ref<GridHandler> GetGridHandler() const { return m_GridHandler; }
    Ref<GridLoader> GetGridLoader() const { return m_GridLoader; }
    Ref<GridMeshChanger> GetGridMeshChanger() const { return m_GridMeshChanger; }
    Ref<BuilderCamera> GetBuilderCamera() const { return m_BuilderCamera; }
    Ref<TrainController> GetTrainController() const { return m_TrainController; }
    Ref<GearController> GetGearController() const { return m_GearController; }
    Ref<GearSpawner> GetGearSpawner() const { return m_GearSpawner; }
    Ref<PhysicsController> GetPhysicsController() const { return m_PhysicsController; }
    std::shared_ptr<StationHandler> GetStationHandler() const { return m_StationHandler; }
    Ref<WeatherController> GetWeatherController() const { return m_WeatherController; }
    // Only in the game scene and in the launch intro.
    Ref<AmbienceController> GetAmbienceController() const { return m_AmbienceController; }
    Ref<BuilderModeThemeHandler> ThemeHandler() const { return m_BuilderModeThemehandler; }
    Ref<LoopPayoffProb> LoopPayoff() const { return m_LoopPayoff; }
    Ref<SceneObject> ARShadowReceiver() const { return m_ARShadowReceiver; }

    // Pieces that lie on tiles hang below the first, those that stand free below the second.
    Ref<SceneObject> SnapPiecesContainer() const { return m_SnapPiecesContainer; }
    Ref<SceneObject> FreeStylePiecesContainer() const { return m_FreeStylePiecesContainer; }
    std::vector<Ref<GridObject>>& SnapGridObjects() { return m_SnapGridObjects; }
    std::vector<Ref<GridObject>>& FreeGridObjects() { return m_FreeGridObjects; }
    std::vector<Ref<GridObject>>& VisibleGhostObjects() { return m_VisibleGhostObjects; }
    // Those under a finger. They enter and leave themselves.
    std::vector<Ref<GridObject>>& TouchedGridObject();
    int DraggedGridObjectsCount();

    // Pieces tell where they are.
    void OnGridObjectAttachedToGrid(Ref<GridObject> gridObject);
    void OnGridObjectDragged(Ref<GridObject> gridObject);
    void OnGridObjectDragEnded(Ref<GridObject> gridObject);
    // It falls off the table, or shakes its head in a blueprint where it doesn't belong.
    void OnGridObjectOutsideOfGrid(Ref<GridObject> gridObject);
    void RemoveGridObjectFromList(Ref<GridObject> gridObject, bool updateCamera);
    void RemoveFreeGridObjectFromList(Ref<GridObject> gridObject);
    bool IsObjectDragged(eEngineId engineID);
    void ClearAllDraggedObjects();

    // Counts the pieces of each pack anew.
    void UpdateStorePackDatas();
    int CountOfPack(std::string_view packName) const;
    // The pack with most pieces; of several the one that was there first. Empty for a layout without any.
    std::string MajorityItemPack() const;
    bool CheckDecorationReachLimit(Ref<GridObject> gridObject) const;
    // Whether there are at least so many of this type.
    bool CheckGridObjectCount(eGridObjectType type, int objectNumber) const;
    // Moves the camera until all pieces are in sight. -1 for its usual speed.
    void UpdateCameraZoom(float customSpeedRatio);
    Colour GetHighlightColor(bool inGridBounds) const { return inGridBounds ? m_WithinBounds : m_OutsideBounds; }
    // All pieces grow out of the board, or sink into it.
    void UpdateScale(float scaleRatio);
    void UpdateAmbienceSFX();
    void StartAerialController();
    void CleanUpAerialObjects();
    // In percent.
    int CalculateTerrainCoverage() const;
    int CalculateBlueprintCompletion() const;
    // Of the pieces on tiles, or of those that stand free.
    template <class T, class Piece = GridObject>
    std::vector<Ref<T>> GetAllGridObjectComponentsOfType(bool isSnapped) const
    {
        std::vector<Ref<T>> all;
        for (const Ref<Piece>& piece : isSnapped ? m_SnapGridObjects : m_FreeGridObjects)
            if (piece)
                if (const Ref<T> component = piece->template GetGridComponent<T>())
                    all.push_back(component);
        return all;
    }

    // Ghosts are the pieces that a blueprint still lacks. In place of an id: nothing more is highlighted, those that are there are
    // looked at again.
    static constexpr const char* HIDE_ME = "HideMe";
    void HighlightGhostObjects(const std::string& objectID, eGridObjectType type);
    void RemoveHighlightedGridObject(Ref<GridObject> gridObject);
    void ShowGhostObject(const std::string& objectID, eGridObjectType type);
    void ShowGhostForTile(Ref<Tile> tile, eGridObjectType type);
    void HideVisibleGhostObjects(eGridObjectType type);
    void ShowAllGhostObjects();
    void HideGhostTiles();
    void HideGhostFreeObjects();

    std::vector<Ref<Tile>> GetEmptyTiles() const;
    std::vector<Ref<Tile>> GetTileOnScreen(const std::vector<Ref<Tile>>& tiles) const;
    std::vector<Ref<Tile>> GetAllTilesOnScreen() const;
    // Whether a place is seen between these parts of the screen's width and height.
    bool isInScreenRation(Vector3 position, float minRangeRatio, float maxRangeRatio) const;
    // The last first. Those that are gone leave the given list.
    std::vector<Ref<GridObject>> GetGridObjectInScreen(std::vector<Ref<GridObject>>& gridObjects) const;
    // Where a track could go on.
    std::vector<Ref<Tile>> GetEmptyTilesNextToBumpers() const;
    // From 1 on.
    Ref<Tile> GetTileByIndex(int index) const;
    // Whether fingers move the camera.
    void SetActiveTouchHandler(bool activate);
    void EnableTerrainCastShadow();
    void DisableTerrainCastShadow();

    // The table below the layout and the room around it. The main menu hands its own over.
    Ref<SceneObject> TableTransform() const { return m_TableTransform; }
    void SetTableTransform(Ref<SceneObject> table) { m_TableTransform = table; }
    Ref<RoomEnvironmentHandler> GetRoomEnvironmentHandler() const { return m_RoomEnvironmentHandler; }
    void SetRoomEnvironmentHandler(Ref<RoomEnvironmentHandler> room) { m_RoomEnvironmentHandler = room; }
    bool NeedRoomEnvironment() const { return m_NeedRoomEnvironment; }
    void SetNeedRoomEnvironment(bool isNeeded) { m_NeedRoomEnvironment = isNeeded; }
    void VerifyRoomEnvironmentSetup();
    void SetRoomEnvironmentVisuals(bool setVisible);
    // The board below the pieces, with its rim.
    void ShowBoard(bool isShown) const;
    void UpdateRoomEnvironmentBasedOnMode(eGameMode gameMode);
    void HideCoveredRoom();
    void ActivateBuildMode(bool isActive);

    // Where its anchor was before the layout went into the room.
    Vector3 InitialBuilderModeAnchorLocalPosition() const { return m_InitialBuilderModeAnchorLocalPosition; }
    void SetInitialBuilderModeAnchorLocalPosition(Vector3 position) { m_InitialBuilderModeAnchorLocalPosition = position; }
    // Played where a piece of a blueprint has found its place. It waits far away.
    Ref<ParticleSystem> BlueprintGridObjectPlacementParticleSystem();
    void PlayPlacementParticles(const GridObject& piece);

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    // After a change to the layout, in seconds: what a crash could cost. While a finger is at work it waits, and looks again so soon.
    static constexpr float AUTOSAVE_DELAY = 2, AUTOSAVE_RETRY = 0.1f;

    void CreateBuilderCamera(bool isActivated);
    void InitializeGears();
    void OnGridLoaded();
    void SaveWhenIdle();
    void OnGridPainterChangedObject();

    void GridObjectFall(Ref<GridObject> gridObject);
    // A piece where the blueprint doesn't have it.
    void GridObjectJiggle(Ref<GridObject> gridObject);
    static bool IsOverShownGround(Ref<Tile> tile);
    // After something has come or gone.
    void OnPiecesChanged();
    void FitCamera(float customSpeedRatio = -1);

    void HighlightTileGhost(Ref<GridObject> ghost, const std::string& objectID, eGridObjectType type) const;

    std::string m_ID = "DefaultBuilder";
    Ref<Grid> m_Grid;
    Ref<GridHandler> m_GridHandler;
    Ref<GridLoader> m_GridLoader;
    Ref<GridMeshChanger> m_GridMeshChanger;
    Ref<GearSpawner> m_GearSpawner;
    Ref<GearController> m_GearController;
    Ref<TrainController> m_TrainController;
    Ref<WeatherController> m_WeatherController;
    Ref<PhysicsController> m_PhysicsController;
    Ref<BuilderModeThemeHandler> m_BuilderModeThemehandler;
    Ref<AutoLoader> m_LoopPayoffLoader;
    Ref<SceneObject> m_SnapPiecesContainer, m_FreeStylePiecesContainer;
    // Where table and room stand, for a layout of the child's own and for a blueprint.
    Ref<SceneObject> m_TableContainer, m_BlueprintTableContainer;
    Ref<SceneObject> m_RoomBackgroundContainer, m_BlueprintRoomBackgroundContainer;
    Ref<SceneObject> m_ARShadowReceiver;
    // A dragged piece glows so.
    Colour m_WithinBounds{0, 1, 0, 1}, m_OutsideBounds{1, 0, 0, 1};
    bool m_CanEditGrid = true, m_ShowTrackID = true;

    Ref<BuilderCamera> m_BuilderCamera;
    Ref<AmbienceController> m_AmbienceController;
    Ref<AerialObjectsController> m_AerialObjectsController;
    Ref<LoopPayoffProb> m_LoopPayoff;
    std::shared_ptr<StationHandler> m_StationHandler;
    std::shared_ptr<VFXPool> m_OverLimitVFXPool;
    Ref<ParticleSystem> m_BlueprintPayoffParticleSystem;
    Ref<GameUIController> m_GameUIControllerToListen;

    std::vector<Ref<GridObject>> m_SnapGridObjects, m_FreeGridObjects, m_DraggedGridObject, m_TouchedGridObject, m_VisibleGhostObjects;
    StorePackDatas m_StorePackDatas;
    // The world that is heard.
    std::string m_CurrentAmbiencePack;
    // One for each drag that is going on.
    std::vector<std::string> m_HighlightedGhostObjectsIDs;

    Ref<SceneObject> m_TableTransform;
    Ref<RoomEnvironmentHandler> m_RoomEnvironmentHandler;
    Vector3 m_InitialBuilderModeAnchorLocalPosition, m_InitialGridVisualLocalPosition;

    Benchmark::eBenchmarkQuality m_Quality = Benchmark::eBenchmarkQuality::LOW;
    bool m_IsBuildModeActive = false, m_IsCameraAutoZooming = true, m_NeedRoomEnvironment = true;
    bool m_HasInitializedForGameScene = false;
    // All pieces arrive at once; they are counted when they are there.
    bool m_IsLoading = false;
    bool m_HasBuilderModeChanged = false;
    Timer m_AutosaveTimer;
};
}
