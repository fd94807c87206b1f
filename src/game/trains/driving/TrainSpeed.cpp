/*
 * Turns the lever's way for a frame into the way one train really goes. Update() boils cars and
 * boosts down to one factor, the track has its own, and Way() multiplies them in and lets the pace
 * creep towards the result. PassTime() and UpdateOnTrack() must be called as time goes by, or
 * holds, boosts and the track's factor stand still.
 */
#include "game/trains/driving/TrainSpeed.h"

#include "engine/base/Numbers.h"
#include "game/catalogue/tables/TrainData.h"

#include <algorithm>

namespace game
{
using Speed = Global::TrainData::Speed;

float TrainSpeed::Way(float given, float seconds, bool isInStunt)
{
    // In tiles a second, for each second. Stunts are built for quicker changes.
    constexpr float PULL = 6, PULL_IN_STUNTS = 24;
    const float way = given * m_TrackFactor * (m_OnlyTrackCounts ? 1 : m_Factor);
    if (seconds <= 0)
        return way;
    m_Given = given / seconds;
    // From a stand to 3 tiles a second takes half a second, in a stunt an eighth.
    m_Pace = MoveTowards(m_Pace, way / seconds, (isInStunt ? PULL_IN_STUNTS : PULL) * seconds);
    // So much of the room in a second, but no more than there is.
    constexpr float NEARING = 10;
    // With 0.1 tiles of room the pace is at most 1. In frames longer than a tenth of a second 1 /
    // seconds is the smaller, so the step cannot go beyond the room.
    if (isInStunt)
        m_Pace = std::min(m_Pace, m_Room * std::min(NEARING, 1 / seconds));
    return m_Pace * seconds;
}

void TrainSpeed::Follow(float way, float seconds)
{
    if (seconds > 0)
        m_Given = m_Pace = way / seconds;
}

// The same reason again replaces the seconds left. FOREVER is infinite, so PassTime() cannot wear
// it down.
void TrainSpeed::Hold(std::string_view reason, float seconds) { m_Holds.insert_or_assign(std::string(reason), seconds); }

void TrainSpeed::Release(std::string_view reason)
{
    if (const auto hold = m_Holds.find(reason); hold != m_Holds.end())
        m_Holds.erase(hold);
}

bool TrainSpeed::PassTime(float seconds)
{
    for (auto& [reason, left] : m_Holds)
        left -= seconds;
    std::erase_if(m_Holds, [](const auto& hold) { return hold.second <= 0; });
    return FadeBoosts(seconds);
}

// What the train is made of, and what gives it wings

void TrainSpeed::SetCars(int engines, int wagons)
{
    m_IsPulled = false;
    m_Engines = engines;
    m_Wagons = wagons;
    Update();
}

void TrainSpeed::SetPulled()
{
    m_IsPulled = true;
    Update();
}

void TrainSpeed::Update()
{
    m_Factor = 1;
    if (m_IsPulled)
        return;
    float boost = 0;
    for (const SpeedBoostData& data : m_Boosts)
        boost += data.m_SpeedBoostFactor;
    const float pull = float(std::max(m_Engines - 1, 0)) * Speed::ENGINE_SPEED_UP_FACTOR;
    const float load = float(m_Wagons) * Speed::WAGON_SLOW_DOWN_FACTOR + float(m_Toys) * Speed::TOY_SLOW_DOWN_FACTOR;
    // Clamped before the boost comes on top, so that a heavy load cannot eat it up: where 1 + pull
    // - load is -0.5 the cars give 0, and a boost of 0.5 still makes 0.5.
    const float factor = std::clamp(1 + pull - load, 0.0f, Speed::MAX_SPEED_FACTOR_NO_BOOST);
    m_Factor = std::clamp(factor + boost, 0.0f, Speed::MAX_SPEED_FACTOR_WITH_BOOST);
}

bool TrainSpeed::Boost()
{
    const bool hasRoom = m_Boosts.size() < Speed::MAX_NUMER_OF_BOOSTS;
    if (hasRoom)
        m_Boosts.emplace_back();
    else
        std::ranges::min_element(m_Boosts, {}, &SpeedBoostData::m_Duration)->Reset();
    return hasRoom;
}

bool TrainSpeed::ClearBoosts() { return !std::exchange(m_Boosts, {}).empty(); }

bool TrainSpeed::FadeBoosts(float seconds)
{
    if (m_Boosts.empty())
        return false;
    for (SpeedBoostData& boost : m_Boosts)
    {
        boost.m_Duration -= seconds;
        // Full strength until the last BOOST_SPEED_UP_EXPIRED_DURATION seconds, then evenly down:
        // with half of them left, half the boost.
        boost.m_SpeedBoostFactor = Speed::BOOST_SPEED_UP_FACTOR * Clamp01(boost.m_Duration / Speed::BOOST_SPEED_UP_EXPIRED_DURATION);
    }
    std::erase_if(m_Boosts, [](const SpeedBoostData& boost) { return boost.m_Duration <= 0; });
    Update();
    return m_Boosts.empty();
}

// The track

void TrainSpeed::ChangeOnTrack(float factor, float seconds)
{
    m_WantedTrackFactor = factor;
    m_TrackSeconds = seconds;
}

void TrainSpeed::ForgetTrack()
{
    m_TrackFactor = m_WantedTrackFactor = 1;
    m_TrackFactorVelocity = 0;
    m_TrackSeconds = 0.3f;
    m_OnlyTrackCounts = false;
}

void TrainSpeed::UpdateOnTrack(float seconds)
{
    m_TrackFactor = SmoothDamp(m_TrackFactor, m_WantedTrackFactor, m_TrackFactorVelocity, m_TrackSeconds, seconds);
}
}
