#pragma once

#include "core/json/JsonValue.h"
#include "core/notifications/SubjectObserver.h"
#include "game/catalogue/GameEnums.h"
#include "game/catalogue/LayoutFiles.h"
#include "game/grid/board/GridTileConfiguration.h"

#include <filesystem>
#include <future>

namespace game
{
class Board;
class GridObject;
class MultiTerrainComponent;
class Tile;

// Brings a layout onto the board and keeps it in a file. A layout is found by its id: the child's own in a file of that name;
// greetings, showcases, the tutorial and blueprints among the packaged maps, until the child has changed them.
//
// Observers hear "GridLoaded", once for each load, when everything can be seen.
class GridLoader : public SubjectObserver, public LayoutFiles
{
    ENGINE_CLASS(GridLoader, SubjectObserver)

public:
    static constexpr const char* GRID_LOADED = "GridLoaded";

    // The layout of the set, or that of another id. A layout that is there stays unless forced. `firstInstallBlueprintSetup` builds a
    // blueprint as it should become.
    void LoadGrid(bool forceReload, bool firstInstallBlueprintSetup, bool unloadUnusedAssets, const std::string& overrideLoadID = {});
    // A board without anything on it.
    void LoadEmptyGrid();
    void ClearGrid(bool unloadUnusedAssets);
    // Writes the layout's file. When that fails the old one stays.
    bool SaveGrid(bool saveGearInfo);
    // The same while the game goes on, however slow the disk is. Called again and again, it writes whatever has changed, and tries
    // again what couldn't be written. True when there was something to write.
    bool KeepUp();
    // Waits for what is on its way.
    void FinishWriting();
    // Whether the file lacks something. Nobody has to tell of a change: what lies on the board is compared with what was written last.
    bool HasChanged() const { return m_Written != Fingerprint(); }
    void SetChanged(bool hasChanged);

    // Whether a layout that can be read has nothing on its board.
    static bool IsFileEmpty(const std::string& id);
    // Of the board that a blueprint is rebuilt on.
    static GridSize BlueprintSize(const std::string& id);
    // Whether everything can be seen.
    bool IsVisualLoaded() const { return m_VisualLoaded && m_Loaded; }
    bool IsBlueprint() const { return m_IsBlueprint; }
    // Whether its file tells of things that this version doesn't know.
    bool HasUnknown() const { return !m_Unknown.empty(); }
    // Tiles and pieces of the last layout: what a blueprint's progress is measured by.
    int TotalPieceCount() const { return m_TotalPieceCount; }

    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;

protected:
    void OnFrame() override { CheckVisuals(); }
    void OnDestroy() override;

private:
    static GridSize SizeOf(const Hashtable& layout);
    // Where a layout comes from. Empty when there is none.
    static Hashtable FindLayout(const std::string& id);
    static Hashtable FindGuide(const std::string& id, const Hashtable& begun);
    static std::string GetGearTileIndexSaveKey(int gearIndex) { return "GearSpawnedTileNumber" + std::to_string(gearIndex); }

    // Reading it.
    void MakeEmptyBoard();
    void LoadData(const Hashtable& layout, bool initializeGrid, bool isGhost, bool unloadUnusedAssets);
    Ref<GridObject> MakeObject(const std::string& id, eGridObjectType type);
    // Each places what an entry tells. False when it tells of something unknown.
    bool LoadTile(Ref<Tile> tile, const Hashtable& entry, bool isGhost);
    void LoadTerrain(Ref<GridObject> object, const Hashtable& entry, bool isGhost);
    void LoadTerrainOfTile(Ref<MultiTerrainComponent> terrains, int index, const Hashtable& entry);
    bool LoadFreeGridObject(const Hashtable& entry, bool isGhost);
    bool LoadTrain(const Hashtable& entry);
    void CountGears();
    void RestoreGears(const Hashtable& layout);
    void CheckVisuals();
    void StopObserving(Ref<GridObject> object);
    void StopObserving();

    // Writing it.
    std::string ToText(bool saveGearInfo);
    // Another one for each layout. The places of trains that run don't count.
    std::size_t Fingerprint() const;
    static Ref<GridObject> PieceOn(Ref<Tile> tile, const std::vector<Ref<GridObject>>& held);
    void StoreTiles(Hashtable& layout) const;
    void StoreFreeObjects(Hashtable& layout) const;
    void StoreTrains(Hashtable& layout) const;
    // Behind the entries of this kind that are there.
    int StoreUnknown(Hashtable& layout, const std::string& kind, int count) const;
    void StoreGears(Hashtable& layout) const;

    Ref<Board> m_BuilderMode;
    bool m_Loaded = false;
    bool m_VisualLoaded = false;
    bool m_IsBlueprint = false;
    int m_TotalPieceCount = 0;
    // Entries of the file that only a newer version understands. They go back into it, unless something stands in their place by then.
    Hashtable m_Unknown;
    // What is in the file, or on its way there. None when nobody knows.
    std::optional<std::size_t> m_Written;
    // The reason when it failed.
    std::future<std::string> m_Writing;
    bool m_HasFailed = false;
    // Those that can't be fully seen yet.
    std::vector<Ref<GridObject>> m_ObservedGridObjects;
};
}
