#pragma once

#include "audio/AudioSourceData.h"
#include "core/extensions/FixedMap.h"
#include "engine/base/PerRun.h"
#include "game/catalogue/GameEnums.h"

#include <string>
#include <string_view>

namespace game::Global
{
// Which sound goes with what. Those that are played here keep still while effects are muted.
struct SFXData
{
    // Seconds after which the noise of driving trains varies.
    static constexpr float TRAIN_NAVIGATION_SFX_DURATION = 18;

    static constexpr auto ENGINE_ARCTHE_TYPE_TO_WHISTLE_SFX = MakeFixedMap<eEngineArcheType, const char*>({
        {eEngineArcheType::FERROW, "QVBX_Whistles_Ferrow"},
        {eEngineArcheType::DORRIK, "QVBX_Whistles_Dorrik"},
        {eEngineArcheType::KAZUMO, "QVBX_Whistles_Kazumo"},
        {eEngineArcheType::COGWORT, "QVBX_Whistles_Wortle"},
        {eEngineArcheType::RUSKO, "QVBX_Whistles_Rusko"},
        {eEngineArcheType::ZINNA, "QVBX_Whistles_Zinna"},
        {eEngineArcheType::WENDLE, "QVBX_Whistles_Wendle"},
        {eEngineArcheType::FENLO, "QVBX_Whistles_Fenlo"},
        {eEngineArcheType::VELMORE, "QVBX_Whistles_Velmore"},
        {eEngineArcheType::CHUFFO, "QVA_Whistle_Chuffo"},
        {eEngineArcheType::NOBBEL, "QVBX_Whistles_Nobbel"},
        {eEngineArcheType::OBRAK, "QVBX_Whistles_Obrak"},
        {eEngineArcheType::GRIMBLE, "QVBX_Whistle_Grimble"},
        {eEngineArcheType::SAFFRA, "QVBX_Whistles_Saffra"},
    });
    static constexpr auto ENGINE_ANIMATION_TO_SFX = MakeFixedMap<eTrainAnimationId, const char*>({
        {eTrainAnimationId::JUMP_BARREL_ROLL, "QVBX_Nav_BarrelRoll"},
        {eTrainAnimationId::JUMP_FRONTFLIP, "QVBX_Nav_Flip"},
        {eTrainAnimationId::JUMP_BACKFLIP, "QVBX_Nav_Flip"},
        {eTrainAnimationId::FLAT_SPIN, "QVBX_Nav_Flip"},
        {eTrainAnimationId::JUMP_360, "QVBX_Nav_Flip"},
    });

    // By these names looping sounds are switched on and off.
    struct LoopingSFXTags
    {
        static constexpr const char* GEAR_MOVING_TAG = "GearMoving";
        static constexpr const char* TRAIN_MOVING_LAYER_1 = "TrainMovingLayer1";
        static constexpr const char* TRAIN_MOVING_LAYER_2 = "TrainMovingLayer2";
        static constexpr const char* TRAIN_MOVING_LAYER_3 = "TrainMovingLayer3";
        static constexpr const char* AR_FILLING_TARGET = "ARFillingTarget";
    };
    struct LoopSFX3DNames
    {
        static constexpr const char* GRIND_RAILS_SFX = "GrindRails";
        static constexpr const char* DINO_RAILS_SFX = "DinoRails";
        static constexpr const char* ICE_RAILS_SFX = "IceRails";
        static constexpr const char* WATER_RAILS_SFX = "WaterRails";
        static constexpr const char* UNDER_WATER_SFX = "UnderWater";
    };

    // How far sounds of the world are heard.
    struct AudioSourceDatas
    {
        static constexpr AudioSourceData DEFAULT_AUDIO_SOURCE_DATA{};
        static constexpr AudioSourceData TRAIN_STUNTS_AUDIO_SOURCE_DATA{};
        static constexpr AudioSourceData UNDER_WATER_AUDIO_SOURCE_DATA{.m_MaxDistance = 1.75f};
    };

    // What flies over the board.
    struct AerialSFXs
    {
        // At most so many seconds lie between two of these sounds.
        static constexpr float AERIAL_SFX_WAIT_TIME_CEILING_CAP = 30;
        static constexpr auto SFX_NAME_PER_STORE_PACK = MakeFixedMap<std::string_view, const char*>({
            {"COUNTRYSIDE", "QVBX_AIR_Balloon"},
            {"WINTER_WONDERLAND", "QVBX_AIR_Falcon"},
            {"SPOOKY_FOREST", "QVBX_AIR_Cat"},
            {"AQUA_PARK", "QVBX_AIR_Birds"},
            {"JURASSIC_COVE", "QVBX_AIR_Pterodactyl"},
            {"CITY_BLOCK", "QVBX_AIR_Plane"},
            {"MAGICAL_KINGDOM", "QVBX_AIR_FairyDust"},
            {"COASTER_CITY", "QVBX_AIR_Balloon"},
        });
    };

    // The noise of driving trains: three layers, of which more are heard the more trains drive.
    static void SetTrainNavigationSFX(bool playSFX, bool startAtZeroVolume, bool fadeIn);
    static void AdjustTrainNavigationSFXVolume(int trainsOnTracks, float customSFXVolume);
    // Another variation, as loud as the last.
    static void RerollTrainNavigationSFX();

    // Two bumps in turn.
    static void PlayTrainHitBumperSFX(engine::Ref<engine::Component> bumper);
    static void PlayTrayTabSFX(eGridObjectType trayType);
    // When something is placed. Engines are named by their skin, "CHUFFO_HERO", all else by asset names.
    static void PlayCreationSFX(eGridObjectType gridObjectType, std::string_view gridObjectID);
    // The surprise bag is tapped up to three times.
    static void PlayTabPayoffBagSFX(int tapNumber);
};

struct MusicData
{
    // Two pieces in turn.
    static std::string GetNextDriverModeMusic();
};
}
