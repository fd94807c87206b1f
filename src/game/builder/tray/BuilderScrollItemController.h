#pragma once

#include "core/time/StoppableRoutine.h"
#include "core/time/Timer.h"
#include "engine/render/ParticleSystem.h"
#include "game/catalogue/GameEnums.h"
#include "ui/widgets/lists/DraggableScrollItemController.h"

namespace game
{
class AnimatedHandPathHint;
class AutoLoader;
class BuilderDraggableItemContainer;
class BuilderScrollDataItem;
class DragHint;
class GridObject;
class Loader;
class PemboSpriteAtlasData;
class RepositionToResizeCam;
class TerrainPainterDragHint;

// The row of things in the tray: what the child owns and needs now, out of the lists of "Configs/TraysDefinition". Among the grounds
// the one in the middle is what fingers paint with.
//
// BuilderScrollItemController.cpp has what lies in the row, BuilderScrollItemController.Availability.cpp what of it can be had, and
// BuilderScrollItemController.Hints.cpp how it shows the child what to do.
class BuilderScrollItemController : public DraggableScrollItemController
{
    ENGINE_CLASS(BuilderScrollItemController, DraggableScrollItemController)

public:
    // In place of what is there. The pictures are those of the present tray.
    void PopulateScrollData(Ref<PemboSpriteAtlasData> atlas);
    void ClearData();

    // In a blueprint: greys what is no longer needed, and leads to what is. True when this tray is complete.
    bool UpdateTrayForBlueprintMode();
    // Of engines that stand on the board there is none left in the tray.
    void UpdateTrainIconAvailabilities(const std::vector<eEngineId>& engineIds);
    // The tutorial offers only what it asks for.
    void SetTrayItemAvailability(const std::string& itemId, bool isAvailable);
    bool GetTrayItemAvailability(const std::string& itemId) const;
    void SetItemTriedValue(const std::string& itemId, bool itemTried);
    // Those that show this thing hop.
    void Highlight(const std::string& itemId);

    // The hint for this kind of things is a tap on their tab.
    Event<eGridObjectType> m_OnTabHint;
    // Engines come back from the board, by their asset names, while another tray is open.
    Event<std::vector<std::string>> m_OnEnginesReturned;

    // One thing after the other pops out of the tray, and nobody can touch anything meanwhile. Nothing in the game asks for it today.
    void PlayItemShowcaseAnimation(std::function<void()> onDone);
    // All are hidden until then.
    void SetupItemShowcaseAnimation() const;

    // Hints. After a while without a touch the tray shows by itself what can be done.
    void StartHintTimer() { m_HintTimer.Start(INITIAL_HINT); }
    void StopHint(bool stopTimer);
    // A hand pulls a thing onto the board; it moves as if a finger held it.
    bool HintIsPlaying() const;
    bool HintIsDragStarted() const;
    Ref<GridObject> HintGridObject() const;
    Ref<BuilderDraggableItemContainer> HintItemContainer() const;
    // To a tile by its number, or for -1 to a place that makes sense. The thing is named, or it is the nearest before a place of the
    // tray.
    void PlayDragHint(const std::string& itemId, int destinationTileIndex, std::function<void()> onDone);
    void PlayDragHint(Vector3 approximateContainerPosition, int destinationTileIndex, std::function<void()> onDone);
    // A hand paints the ground.
    void PlayPainterHint(Vector3 start, Vector3 end, std::function<void()> onDone);
    // What the tutorial wants shaken in each tray, and the present one does it.
    std::map<eGridObjectType, std::vector<std::string>>& ShakeHintItemPerTrayType() { return m_ShakeHintItemPerTrayType; }
    void PlayShakeHints();

    // An engine comes back from the board, by its asset name: it sparkles, or flies into its tab.
    void UpdateReturnToTray(const std::string& engineId);
    // The sparkles leave the things that they play on.
    void ResetParticlesParents();

    void Initialize(bool force) override;
    // The hand may hold one beside the child's.
    int MostPulledOut() const override { return HintIsPlaying() ? 2 : 1; }
    void ScrollTo(float velocity, int index, bool scrollToClosest, bool ignoreCurrentIndex) override;
    using DraggableScrollItemController::ScrollTo;
    void NotifyObservers(const Value& arguments = {}) override;
    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    void OnDestroy() override;
    void CreateItemContainer(const std::string& name) override;
    void GetScrollDataItemColliderInfo(Ref<ScrollDataItem> dataItem, Ref<SceneObject> toBeDisplayed, Vector3& colliderSize,
                                       Vector3& colliderCenter) const override;
    void OnItemContainerTouchStart(Ref<ItemContainer> container) override;
    void OnItemContainerTouchEnd(Ref<ItemContainer> container) override;

private:
    // Seconds without a touch until a hint comes, and until the child is told to swipe.
    static constexpr float INITIAL_HINT = 10, SCROLL_DRAG_HINT_TIME = 60;

    std::vector<Ref<BuilderDraggableItemContainer>> BuilderItemContainers() const;
    std::vector<Ref<BuilderScrollDataItem>> BuilderItems() const;
    std::vector<std::string> GetAvailableSortedNames(const PemboSpriteAtlasData& atlas) const;
    void AddEntry(const std::string& name, Ref<PemboSpriteAtlasData> atlas);
    void UpdateScrollerLimits(int count);
    void MoveCovers(float outwards);
    bool AreAllVisibleItemsDisabled();
    void ScrollToNeededItem(float velocity, bool scrollToClosest);
    void UpdateTerrainForPainting();
    void TellInactivity(const char* key);
    void OnTrayStartScrolling();

    void PlayHint();
    void Demonstrate(Ref<BuilderDraggableItemContainer> slot, Vector3 goal);
    void PlayDragHintByContainer(Ref<BuilderDraggableItemContainer> container, int destinationTileIndex, std::function<void()> onDone);
    // None when there is no place that makes sense.
    std::optional<Vector3> GetEndPosition() const;
    void OnTrayScrollHintTimerDone();
    void StopSwipeHint() const;
    void ReturnToTray();
    void Sparkle(const std::string& engineId);
    Routine StartItemShowcaseAnimation();

    Ref<AutoLoader> m_HintLoader, m_TerrainPainterHintLoader;
    // Frames the ground that is painted with.
    Ref<MeshRenderer> m_PainterModeTrayBackground;
    Ref<BuilderScrollDataItem> m_DataItemTemplate;
    Ref<Loader> m_AppearingParticlesSystemLoader;
    Ref<RepositionToResizeCam> m_LeftLimitRepositionToCam, m_RightLimitRepositionToCam;

    // Pushes the row along.
    Ref<AnimatedHandPathHint> m_SwipeHint;
    Ref<DragHint> m_Hint;
    Ref<TerrainPainterDragHint> m_PainterHint;
    Timer m_HintTimer{INITIAL_HINT}, m_TrayScrollHintTimer;
    // What hops when the tutorial asks for it. Grounds never do.
    std::map<eGridObjectType, std::vector<std::string>> m_ShakeHintItemPerTrayType{
        {eGridObjectType::TRAIN, {}}, {eGridObjectType::TRACK, {}}, {eGridObjectType::STUNT, {}}, {eGridObjectType::TOY, {}}};

    // Engines on their way home, the oldest first.
    std::vector<std::string> m_AppearingItem;
    // Used in turn.
    std::vector<Ref<ParticleSystem>> m_AppearingParticles;
    std::size_t m_NbParticleStarted = 0;

    StoppableRoutine m_Showcase;
    std::function<void()> m_OnScrollerItemShowcaseAnimationDone;

    // At the edges of the screen.
    Vector3 m_InitialLeftLimitLocalPosition, m_InitialRightLimitLocalPosition;
    // Grounds are chosen in the middle.
    bool m_ShouldUpdateItemSize = false;
    // The camera hears it.
    bool m_IsInit = false;
};
}
