#pragma once

#include "audio/LoopingSFXHelper.h"
#include "core/time/Timer.h"
#include "engine/tween/Tween.h"
#include "game/grid/pieces/PieceBoard.h"
#include "ui/loading/Benchmark.h"

namespace engine
{
class Shader;
}

namespace game
{
class AerialObjectsController;
class AmbienceController;
class AutoLoader;
class BuilderCamera;
class BuilderModeThemeHandler;
class GearController;
class GearSpawner;
class GridLoader;
class LoopPayoffProb;
class PhysicsController;
class RoomEnvironmentHandler;
class StationHandler;
class TrainController;
class VFXPool;
class WeatherController;

// One layout: the board with its pieces, and all that works on it, such as its trains, its gears and the camera that looks at it. The
// child builds in one at a time; others are shown in the main menu, in booklets and in the collection.
class BuilderMode : public PieceBoard
{
    ENGINE_CLASS(BuilderMode, PieceBoard)

public:
    static constexpr const char* IPAD_BUILDER_MODE_PATH = "Prefabs/BuilderMode/BuilderModeIPad";
    static constexpr const char* IPHONE_BUILDER_MODE_PATH = "Prefabs/BuilderMode/BuilderModeIPhone";

    // What each world sounds like.
    static const std::map<std::string, LoopingSFXHelper, std::less<>>& STORE_PACK_NAME_TO_SFX();
    static void StopAmbienceSFX();
    // Reads the templates, so that the first layout opens without a wait.
    static void PreloadBuilderModes();
    // Draws things over the whole layout, however far behind they stand. Nothing in the game is drawn so today.
    static const Shader* OverWorldMaterial();
    // A new layout for this device's shape. None, and an error in the log, without its template.
    static Ref<BuilderMode> GetEmptyBuilderMode();

    // In this order: first this, then one of the two that load, then the last for the layout of the game scene.
    void Initialize(const std::string& builderId, bool disableCameraOnStart, bool initializeBuilderCamera);
    void LoadGrid(bool firstInstallBlueprintSetup, bool setAsCurrentBuilderMode, bool unloadUnusedAssets,
                  const std::string& overrideLoadID = {});
    void LoadEmptyGrid();
    void InitializeForGameScene(bool playIntroSequence, float introDuration);

    void SetBuilderCameraStatus(bool isActivated);
    // Writes the layout if it has changed, and remembers which one was played last.
    void SaveGrid(bool saveGearInfo, bool saveDuringFTUX);
    void ClearGrid(bool unloadUnusedObjects);
    void OnClosingBuilderView();
    void PrepareForTransitionToMainMenu();
    // The layout of the game scene keeps its listeners unless it is told to.
    void CleanUpCallbacks(bool clearEvenIfInitializedInGameScene);
    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;

    bool IsBlueprint() const override;
    bool IsUnfinishedBlueprint() const override;
    bool IsVisualLoaded() const override;
    bool IsEngineOnTrack() const override;
    bool HasBuilderModeChanged() const override;
    void SetHasBuilderModeChanged(bool hasChanged) override;
    Benchmark::eBenchmarkQuality Quality() const { return m_Quality; }

    // What works on it. Those that stand lower ask for `Part<TrainController>()`.
    Ref<GridLoader> GetGridLoader() const { return m_GridLoader; }
    Ref<BuilderCamera> GetBuilderCamera() const { return m_BuilderCamera; }
    Ref<TrainController> GetTrainController() const { return m_TrainController; }
    // It belongs to the game's screen, which alone knows it.
    template <class Gears = GearController>
    Ref<Gears> GetGearController() const
    {
        return Part<Gears>();
    }
    Ref<GearSpawner> GetGearSpawner() const { return m_GearSpawner; }
    Ref<PhysicsController> GetPhysicsController() const { return m_PhysicsController; }
    Ref<StationHandler> GetStationHandler() const { return m_StationHandler; }
    Ref<WeatherController> GetWeatherController() const { return m_WeatherController; }
    // Only in the game scene and in the launch intro.
    Ref<AmbienceController> GetAmbienceController() const { return m_AmbienceController; }
    Ref<BuilderModeThemeHandler> ThemeHandler() const { return m_BuilderModeThemehandler; }
    Ref<SceneObject> ARShadowReceiver() const { return m_ARShadowReceiver; }

    std::vector<Ref<GridObject>>& VisibleGhostObjects() { return m_VisibleGhostObjects; }

    void OnGridObjectAttachedToGrid(Ref<GridObject> gridObject) override;
    void RemoveGridObjectFromList(Ref<GridObject> gridObject, bool updateCamera) override;
    void OnGridObjectTouched(Ref<GridObject> gridObject) override;
    void OnGridObjectDragged(Ref<GridObject> gridObject) override;
    void OnGridObjectDragEnded(Ref<GridObject> gridObject) override;
    bool IsObjectDragged(eEngineId engineID) const;
    void ClearAllDraggedObjects();
    bool CheckDecorationReachLimit(Ref<GridObject> gridObject) const;

    void UpdateCameraZoom(float customSpeedRatio) override;
    void ZoomOut(float duration, const std::function<void()>& onEnd) override;
    Vector3 LookAtPosition() const override;
    float Current01ZoomRatio() const override;

    // Each station offers another wagon, which stands ready.
    void ResetAllStationCraftRepresentation() const;
    // For developers: all that lies on the board is won, and a wagon with gold stands in its corner.
    void EarnAllItemsForThisBuilder() const;
    void CreateWagon();

    // All pieces grow out of the board, or sink into it.
    void UpdateScale(float scaleRatio);
    void UpdateAmbienceSFX();
    void StartAerialController();
    void CleanUpAerialObjects();
    // In percent.
    int CalculateBlueprintCompletion() const;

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

    std::vector<Ref<Tile>> GetTileOnScreen(const std::vector<Ref<Tile>>& tiles) const;
    std::vector<Ref<Tile>> GetAllTilesOnScreen() const;
    // Whether a place is seen between these parts of the screen's width and height.
    bool isInScreenRation(Vector3 position, float minRangeRatio, float maxRangeRatio) const;
    // The last first. Those that are gone leave the given list.
    std::vector<Ref<GridObject>> GetGridObjectInScreen(std::vector<Ref<GridObject>>& gridObjects) const;
    // Where a track could go on.
    std::vector<Ref<Tile>> GetEmptyTilesNextToBumpers() const;
    // Whether fingers move the camera.
    void SetActiveTouchHandler(bool activate);
    void EnableTerrainCastShadow();
    void DisableTerrainCastShadow();

    // The table below the layout and the room around it. The main menu hands its own over.
    Ref<SceneObject> TableTransform() const { return m_TableTransform; }
    void SetTableTransform(Ref<SceneObject> table) { m_TableTransform = table; }
    Ref<RoomEnvironmentHandler> GetRoomEnvironmentHandler() const { return m_RoomEnvironmentHandler; }
    void SetRoomEnvironmentHandler(Ref<RoomEnvironmentHandler> room) { m_RoomEnvironmentHandler = room; }
    void SetNeedRoomEnvironment(bool isNeeded) { m_NeedRoomEnvironment = isNeeded; }
    void VerifyRoomEnvironmentSetup();
    void SetRoomEnvironmentVisuals(bool setVisible);
    // The board below the pieces, with its rim.
    void ShowBoard(bool isShown) const;
    // How large its table is, where a tile measures 1.
    float TableScale() const { return m_TableContainer->LocalScale().x; }
    void UpdateRoomEnvironmentBasedOnMode(eGameMode gameMode);
    void HideCoveredRoom();
    void ActivateBuildMode(bool isActive);

    // Where its anchor was before the layout went into the room.
    Vector3 InitialBuilderModeAnchorLocalPosition() const { return m_InitialBuilderModeAnchorLocalPosition; }
    void SetInitialBuilderModeAnchorLocalPosition(Vector3 position) { m_InitialBuilderModeAnchorLocalPosition = position; }

protected:
    Ref<Component> FindPart(const Class& type) const override;
    void OnPiecesChanged() override;
    void OnCurrentChanged(bool isCurrent) override;
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    // In seconds: what a crash could cost.
    static constexpr float AUTOSAVE_INTERVAL = 1;

    void CreateBuilderCamera(bool isActivated);
    void InitializeGears();
    void FitBoard();
    void OnGridLoaded();
    bool MaySave(bool saveDuringFTUX) const;
    void Autosave();
    void OnGridPainterChangedObject();
    void OnPaintingStopped();

    void FitCamera(float customSpeedRatio = -1);

    void HighlightTileGhost(Ref<GridObject> ghost, const std::string& objectID, eGridObjectType type) const;

    Ref<GridLoader> m_GridLoader;
    Ref<GearSpawner> m_GearSpawner;
    Ref<TrainController> m_TrainController;
    Ref<WeatherController> m_WeatherController;
    Ref<PhysicsController> m_PhysicsController;
    Ref<BuilderModeThemeHandler> m_BuilderModeThemehandler;
    Ref<AutoLoader> m_LoopPayoffLoader;
    // Where table and room stand, for a layout of the child's own and for a blueprint.
    Ref<SceneObject> m_TableContainer, m_BlueprintTableContainer;
    Ref<SceneObject> m_RoomBackgroundContainer, m_BlueprintRoomBackgroundContainer;
    Ref<SceneObject> m_ARShadowReceiver;

    Ref<BuilderCamera> m_BuilderCamera;
    Ref<AmbienceController> m_AmbienceController;
    Ref<AerialObjectsController> m_AerialObjectsController;
    Ref<LoopPayoffProb> m_LoopPayoff;
    Ref<StationHandler> m_StationHandler;
    std::shared_ptr<VFXPool> m_OverLimitVFXPool;

    std::vector<Ref<GridObject>> m_VisibleGhostObjects;
    // The world that is heard.
    std::string m_CurrentAmbiencePack;
    // One for each drag that is going on.
    std::vector<std::string> m_HighlightedGhostObjectsIDs;

    Ref<SceneObject> m_TableTransform;
    Ref<RoomEnvironmentHandler> m_RoomEnvironmentHandler;
    Vector3 m_InitialBuilderModeAnchorLocalPosition, m_InitialGridVisualLocalPosition;

    Benchmark::eBenchmarkQuality m_Quality = Benchmark::eBenchmarkQuality::LOW;
    bool m_NeedRoomEnvironment = true;
    bool m_HasInitializedForGameScene = false;
    // All pieces arrive at once; they are counted when they are there.
    bool m_IsLoading = false;
    Timer m_AutosaveTimer;
};
}
