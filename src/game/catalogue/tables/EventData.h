/*
 * Keeps the texts of the notifications in one place, so that whoever sends one and whoever waits
 * for it use the same constant. They are grouped by what they are about: the pieces of track, the
 * train itself, and touches with the pauses between them. A constant's name and its text are not
 * always alike, and it is the text that has to match.
 */
#pragma once

// Names of what happens to trains and fingers, as notifications carry them.

namespace game::Global::EventData
{
// Much of this comes in pairs, one for the beginning and one for the end, as JumpTrigger and
// JumpEndTrigger. Others, such as BumperTrigger and StationTrigger, have no end.
struct TrackEvents
{
    static constexpr const char* BUMPER_TRIGGER = "BumperTrigger";
    static constexpr const char* SPEED_BOOST_TRIGGER = "SpeedBoostTrigger";
    static constexpr const char* WARPSPACE_GATE_BOOSTER_START = "WarpspaceGateBoosterStart";
    static constexpr const char* WARPSPACE_GATE_BOOSTER_END = "WarpspaceGateBoosterEnd";
    static constexpr const char* JUMP_TRIGGER = "JumpTrigger";
    static constexpr const char* JUMP_END_TRIGGER = "JumpEndTrigger";
    static constexpr const char* STATION_TRIGGER = "StationTrigger";
    static constexpr const char* CRASH_WALL_TRIGGER = "CrashWallTrigger";
    static constexpr const char* DROPPED_ON_TRACK = "DroppedOnTrack";
    static constexpr const char* SPIN_TRIGGER = "SpinTrigger";
    static constexpr const char* SPIN_END_TRIGGER = "SpinEndTrigger";
    static constexpr const char* SPIN_UPWARD_TRIGGER = "SpinUpwardTrigger";
    static constexpr const char* SPIN_UPWARD_END_TRIGGER = "SpinUpwardEndTrigger";
    static constexpr const char* GRIND_TRIGGER = "GrindTrigger";
    static constexpr const char* GRIND_END_TRIGGER = "GrindEndTrigger";
    // A second end for grinding, apart from GrindEndTrigger: a listener for one doesn't hear the
    // other.
    static constexpr const char* GRIND_ANIM_END_TRIGGER = "GrindAnimEndTrigger";
    static constexpr const char* SKYSCRAPER_TRIGGER = "SkyscraperTrigger";
    static constexpr const char* SKYSCRAPER_END_TRIGGER = "SkyscraperEndTrigger";
    static constexpr const char* SNOW_TRIGGER = "SnowTrigger";
    static constexpr const char* SNOW_END_TRIGGER = "SnowEndTrigger";
    static constexpr const char* WATER_TRIGGER = "WaterTrigger";
    static constexpr const char* WATER_END_TRIGGER = "WaterEndTrigger";
    // The text has no "Start" in it, unlike the name of the constant.
    static constexpr const char* WHIRLPOOL_TUBE_START_TRIGGER = "WhirlpoolTubeTrigger";
    static constexpr const char* WHIRLPOOL_TUBE_END_TRIGGER = "WhirlpoolTubeEndTrigger";
};

struct TrainEvents
{
    static constexpr const char* CRASH_TRIGGER = "CrashTrigger";
    static constexpr const char* FALL_TRIGGER = "FallTrigger";
    static constexpr const char* ATTACH_ON_TRACK_EVENT = "AttachOnTrackEvent";
    static constexpr const char* FACEOFF_EVENT = "FaceOffEvent";
    static constexpr const char* TURN_STARTED = "TurnStarted";
    // The child rides behind it, or builds again.
    static constexpr const char* ACTIVATE_NAVIGATION_MODE_KEY = "ActivateNavigationMode";
    // The counterpart of the one above. In both, the text leaves out the "KEY" of the name.
    static constexpr const char* DEACTIVATE_NAVIGATION_MODE_KEY = "DeactivateNavigationMode";
    static constexpr const char* ATTACH_TRAIN_EVENT = "AttachTrainEvent";
    static constexpr const char* WHISTLE_EVENT = "WhistleEvent";
    static constexpr const char* TRAIN_STARTED_MOVING = "TrainStartedMoving";
    static constexpr const char* TRAIN_STOPPED_MOVING = "TrainStoppedMoving";
};

// Inactivity has three texts of its own, so starting anew is told apart from a stop followed by a
// start.
struct TouchEvents
{
    static constexpr const char* SHOW_CASE_TOUCHED = "ShowCaseTouched";
    static constexpr const char* STOP_INACTIVITY = "StopInactivity";
    static constexpr const char* START_INACTIVITY = "StartInactivity";
    static constexpr const char* RESTART_INACTIVITY = "RestartInactivity";
};
}
