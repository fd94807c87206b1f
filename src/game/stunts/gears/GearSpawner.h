#pragma once

#include "audio/VoiceoverResource.h"
#include "core/time/Timer.h"
#include "engine/tween/Tween.h"
#include "game/catalogue/GameEnums.h"
#include "game/stunts/gears/Gear.h"

namespace game
{
class BasicTrain;
class Board;

// Drops gears onto a layout from time to time. It has three of them, and one more that flies across the screen when a gear was
// collected.
class GearSpawner : public Component
{
    ENGINE_CLASS(GearSpawner, Component)

public:
    // When a gear begins to fall, and when it has come down.
    Event<> m_OnGearSpawn, m_OnGearSpawned;
    // One lies on the board, and can be reached; a car is at one that lies there.
    Event<Ref<Gear>> m_OnGearPlaced;
    Event<Ref<Gear>, Ref<BasicTrain>> m_OnGearMet;
    // One could come. Whoever has something better for the child sets the flag.
    Event<bool&> m_OnGearDue;
    // What was won for gears is in its tray.
    Event<> m_OnPrizeTaken;

    // Makes the gears.
    void Initialize();
    void InitializeForGameScene();
    void CleanupCallbacks();

    // The time to the next gear. Nothing before the tutorial is over.
    void StartTimer();
    void RestartTimer();
    void StopAllGearTimer();
    bool IsGearSpawnerActive() const;
    // How long that is can be set from outside.
    void UpdateGearSpawnTimes();
    void OnReturnButtonFired();

    // Where the next may fall. -1 when every place is taken.
    int GetSpawnTileIndex(bool prioritizeNonEmptyTiles) const;
    // One that is free; else one that lies somewhere moves there.
    void SpawnGearAtTile(int tileIndex);
    // Takes it off the board, and waits.
    void CollectGear(Ref<Gear> gear);
    void DestroyAllGearOnGrid();
    void ShowGearVisualOnGrid();
    void HideGearOnGrid();
    void UpdateGearsSceneEffects(bool selfUpdate, bool isGameScene);

    // How many lie or fall, and which.
    int GearsSpawned() const { return int(GearsOnGrid().size()); }
    std::vector<Ref<Gear>> GearsOnGrid() const;
    // The next that is free; none when all are on the board.
    Ref<Gear> GetRandomUnSpawnedGear() const;
    // The one that flies across the screen.
    Ref<SceneObject> GearForAnim() const { return m_GearForAnim; }

protected:
    void OnFrame() override;
    void OnDestroy() override;

private:
    static constexpr int POOL_SIZE = 3;
    // Seconds until it looks again whether a gear may come.
    static constexpr float SHORTENED_GEAR_SPAWN_DURATION = 10;
    // The same while the child carries something.
    static constexpr float HANDS_FULL_DURATION = 1;
    // Seconds after which a gear that lies there makes itself noticed.
    static constexpr float REMINDER_DURATION = 10;
    static constexpr float GEAR_SPAWN_ON_TRACK_ODDS = 0.5f;

    void UpdateTimersWithGameMode(eGameMode mode);
    float CurrentGearSpawnTimerDuration() const;
    bool CanSpawnGear() const;
    void SpawnGear();
    std::vector<int> FindTiles(bool onPiecesOnly) const;
    bool ShouldSpawnGear() const;
    Ref<Gear> GetRandomSpawnedGear() const;
    void Announce() const;
    void OnTrainPlaced(Ref<BasicTrain>) { StartTimer(); }
    void OnGearLanded(Ref<Gear> gear);
    void OnGearReached(Ref<Gear> gear, Ref<BasicTrain> train) { m_OnGearMet.Raise(gear, train); }
    void SpawnReminder();

    Ref<VoiceoverResource> m_GearSpawnRandomClip, m_GearSpawnBuildTrackClip;
    // The layout that it belongs to.
    Ref<Board> m_Board;
    Ref<SceneObject> m_GearForGridTemplate, m_GearForAnimTemplate;

    Ref<SceneObject> m_GearForAnim;
    std::vector<Ref<Gear>> m_GearsForGrid;
    Ref<Gear> m_CurrentGearToSpawn;
    Tween m_ReminderAnimation;
    Timer m_SpawnTimer, m_ReminderTimer{REMINDER_DURATION};
    // Seconds between two gears, in free layouts and in blueprints.
    float m_GearSpawnTimerDuration = 45, m_BlueprintGearSpawnTimerDuration = 60;
    bool m_IsInit = false;
};
}
