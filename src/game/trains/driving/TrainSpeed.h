#pragma once

#include "game/trains/driving/SpeedBoostData.h"

#include <algorithm>
#include <limits>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace game
{
// How fast one train runs: the lever's speed, times what its cars, its boosts, toys in the way and the track make of it. It starts and
// stops softly, and stands as long as somebody holds it.
class TrainSpeed
{
public:
    static constexpr float FOREVER = std::numeric_limits<float>::infinity();

    // 0 to 2.25, without the track's part. 0 while the train is held.
    float Factor() const { return IsHeld() ? 0 : m_Factor; }
    // The way of so many seconds, out of what the lever gives for them.
    float Way(float given, float seconds, bool isInStunt);
    // It runs up softly to whoever is that far before it, and behind him as fast as he does.
    void SetRoomInStunt(float room) { m_Room = std::max(room, 0.0f); }
    // A pulled car runs as fast as the first one.
    void Follow(float way, float seconds);
    void Stop() { m_Pace = 0; }
    // Tiles a second, before all factors. In a stunt the train goes on with what it was given last.
    float Given() const { return m_Given; }
    // One that has lost its leader.
    void GoOnAs(const TrainSpeed& leader) { m_Given = leader.m_Given; }

    // Whoever stops a train says why, and for how many seconds; or lets it go for the same reason.
    void Hold(std::string_view reason, float seconds = FOREVER);
    void Release(std::string_view reason);
    void ReleaseAll() { m_Holds.clear(); }
    bool IsHeld() const { return !m_Holds.empty(); }

    void SetCars(int engines, int wagons);
    // Only the first car has a say.
    void SetPulled();
    void SetToysInTheWay(int count) { m_Toys = count; }

    // False when it has as many boosts as it can take: then the one that would end first begins anew.
    bool Boost();
    // Whether there were any.
    bool ClearBoosts();
    // Holds run out, and boosts fade. Whether the last boost has just ended.
    bool PassTime(float seconds);

    // What a piece of track asks for, such as the way up a tower, within so many seconds. It can be all that counts.
    void ChangeOnTrack(float factor, float seconds);
    void SetOnlyTrackCounts(bool isOnly) { m_OnlyTrackCounts = isOnly; }
    void ForgetTrack();
    void UpdateOnTrack(float seconds);
    float TrackFactor() const { return m_TrackFactor; }

private:
    void Update();
    bool FadeBoosts(float seconds);

    // Seconds left, by the reason.
    std::map<std::string, float, std::less<>> m_Holds;
    bool m_IsPulled = false;
    int m_Engines = 1, m_Wagons = 0, m_Toys = 0;
    // The oldest first.
    std::vector<SpeedBoostData> m_Boosts;
    float m_Factor = 1;

    float m_TrackFactor = 1, m_WantedTrackFactor = 1, m_TrackFactorVelocity = 0, m_TrackSeconds = 0.3f;
    bool m_OnlyTrackCounts = false;
    // Tiles a second: what the lever gave, and how fast it ran in the last frame.
    float m_Given = 0, m_Pace = 0;
    float m_Room = std::numeric_limits<float>::infinity();
};
}
