#pragma once

#include "audio/AudioListeners.h"
#include "engine/base/Enum.h"

// What the parts of the game share in kinds and modes. Layouts store some of them as numbers and saved games others by name,
// so neither may change.

namespace game
{
// The kinds of things that a layout is made of; also the tray that holds them.
enum class eGridObjectType
{
    NONE,
    TRAIN,
    TRACK,
    STUNT,
    TOY,
    TERRAIN,
    WAGON,
};

// What the child does in the game scene.
enum class eGameMode
{
    BUILD_MODE,
    NAVIGATION_MODE,
    SHOW_CASE_MODE,
    INTRO_MODE,
    AR_MODE,
    OUTRO_MODE,
};

// The little worlds that greet the child.
enum class eTheme
{
    COUNTRY_SIDE,
    JURASSIC,
    BEACH,
    SPOOKY,
    CITY,
    WINTER,
    MAGIC,
    COASTER,
};

// The ground of a tile. There is no "none": 0 is water. Saved layouts keep these numbers, so a new one comes last.
enum class eTerrainType
{
    WATER,
    SHORT_GREEN_GRASS,
    LONG_DARK_GRASS,
    WHITE_SNOW,
    ICE,
    DEAD_LEAVES,
    GREEN_SWAMP,
    WASTELAND,
    LAVA,
    LIGHT_BLUE_CAKE_ICING,
    PINK_JELLY,
    COBBLESTONE,
    ASPHALT,
    SAND,
    BEACH_WATER,
    GHOST,
    FANTASY_GRASS,
    MAGICAL_WATER,
    CONFETTI_ASPHALT,
    BOARDWALK,
};

// The light over a layout.
enum class eLightType
{
    DAY,
    NIGHT,
};

// The little layouts on which the collection shows tracks and stunts.
enum class eCollectionPreset
{
    SIX_TILE_LOOP,
    EIGHT_TILE_LOOP,
    FIVE_TILE_STRAIGHT,
    SEVEN_TILE_STRAIGHT,
    STUNT_TILE,
    NOT_FOUND,
    FIVE_TILE_STRAIGHT_JUMP,
};

// What falls from the sky over a ground.
enum class eWeatherType
{
    NONE,
    SNOW,
    BUBBLE,
    WASTELAND,
    LAVA,
    CONFETTI,
    DEAD_LEAVES,
    GREEN_SWAMP,
    BEACH_WATER,
    CLOVER,
    FANTASY,
    COASTER,
};

// What a wagon carries.
enum class eWagonId
{
    NONE,
    SILVER_INGOTS,
    GOLD_INGOTS,
    ICE_BLOCKS,
    TIMBER_LOGS,
    MAIL_COACH,
    PURPLE_CRYSTAL,
    BLUE_CRYSTAL,
    GREEN_CRYSTAL,
    ORANGE_CRYSTAL,
    RED_CRYSTAL,
    ICE_CREAM,
    GIFT_BOX,
    CAKE,
};

// An engine's mood.
enum class eFaceType
{
    NONE,
    JOY,
    ANNOYED,
    SUPRISED,
    NEUTRAL,
};

enum class eTrainAnimationId
{
    NONE,
    IDLE,
    DRIVING,
    FLAT_SPIN,
    JUMP_360,
    JUMP_BACKFLIP,
    JUMP_BARREL_ROLL,
    JUMP_FRONTFLIP,
    JUMP_NOTHING,
    GRIND_LEFT,
    GRIND_END,
};

// What engines burst through.
enum class eCrashWallType
{
    ENGINE_WASH,
    PAINT_WORKSHOP,
    ICEWALL,
    WINDMILL,
    PREHISTORIC_RHINO,
    WATER_BALLOONS,
    PILE_OF_DEAD_LEAVES,
    DELIVERY_BOXES,
    MAGICAL_TOADSTOOL,
};

// Tablets are screens of 4:3 and 3:2, phones all others.
enum class eBuilderTrayLayoutMode
{
    IPAD_MODE,
    IPHONE_MODE,
};

// The steps of the tutorial, in order.
enum class eBuilderModeFTUXType
{
    NONE,
    PLACE_ENGINE,
    TAP_TRACKS_TRAY,
    FIRST_PLACE_TRACKS,
    SECOND_PLACE_TRACKS,
    THIRD_PLACE_TRACKS,
    TAP_STUNTS_TRAY,
    PLACE_STUNTS_TRAY,
    TAP_DECORATION_TRAY,
    PLACE_DECORATIONS,
    TAP_TERRAIN_TRAY,
    PLACE_TERRAINS,
    FREE_FORM,
};

// What the surprise bag holds.
enum class eRewardType
{
    NONE,
    TRAIN_SKIN,
    TOY_TRACK,
};

// What comes after the tutorial, and how fast things are won. Both can be chosen from outside.
enum class eFtuxCompletionConfigurationType
{
    NONE,
    A,
    B,
    C,
};
enum class eProgressionSpeedConfigurationType
{
    NONE,
    A,
    B,
};

// The engines as characters.
enum class eEngineArcheType
{
    NONE,
    CHUFFO,
    DORRIK,
    WENDLE,
    VELMORE,
    FENLO,
    OBRAK,
    RUSKO,
    FERROW,
    KAZUMO,
    ZINNA,
    NOBBEL,
    COGWORT,
    GRIMBLE,
    SAFFRA,
};

// Their skins, which are collected one by one. Each begins with the name of its character.
enum class eEngineId
{
    NONE,
    CHUFFO_CLASSIC,
    CHUFFO_AQUATIC,
    CHUFFO_CONSTRUCTION,
    CHUFFO_HERO,
    CHUFFO_SPOOKY,
    WENDLE_CLASSIC,
    WENDLE_DINO,
    WENDLE_SPOOKY,
    WENDLE_ANIMAL,
    WENDLE_CHOCOLATE,
    OBRAK_CLASSIC,
    OBRAK_AQUATIC,
    OBRAK_GRAFFITI,
    OBRAK_HERO,
    OBRAK_NIGHTTIME,
    VELMORE_CLASSIC,
    VELMORE_AQUATIC,
    VELMORE_LAUNCHER,
    VELMORE_SPACE,
    VELMORE_SPOOKY,
    RUSKO_CLASSIC,
    RUSKO_DINO,
    RUSKO_NEON,
    RUSKO_BUMBLEBEE,
    RUSKO_STEEL,
    FERROW_CLASSIC,
    FERROW_CHILLIN,
    FERROW_GRAFFITI,
    FERROW_SPACE,
    FERROW_RACER,
    KAZUMO_ANIMAL,
    KAZUMO_CLASSIC,
    KAZUMO_ELECTRIC,
    KAZUMO_HERO,
    KAZUMO_PATCHWORK,
    ZINNA_ANIMAL,
    ZINNA_CLASSIC,
    ZINNA_CONSTRUCTION,
    ZINNA_NIGHTTIME,
    ZINNA_ROBOT,
    NOBBEL_ADVENT,
    NOBBEL_CLASSIC,
    NOBBEL_GRAFFITI,
    NOBBEL_NEON,
    NOBBEL_ROBOT,
    COGWORT_CLASSIC,
    COGWORT_AQUATIC,
    COGWORT_ELECTRIC,
    COGWORT_NEON,
    COGWORT_SPACE,
    GRIMBLE_CLASSIC,
    GRIMBLE_HERO,
    GRIMBLE_COWBOY,
    GRIMBLE_WARRIOR,
    GRIMBLE_MEDIEVAL,
    GRIMBLE_SUSHI,
    GRIMBLE_COW,
    SAFFRA_CLASSIC,
    SAFFRA_SWEET,
    SAFFRA_SPOOKY,
    SAFFRA_NIGHT_TIME,
    SAFFRA_RAINBOW,
    SAFFRA_BEACH,
    SAFFRA_COWBOY,
};
}

template <>
inline constexpr engine::sEnumRange engine::ENUM_RANGE<game::eEngineId>{0, 127};
