/*
 * Picks clip names from tables and hands them to the AudioManager; where there is none, nothing
 * sounds. Clips for tabs, creation and the bag go through Play, while the noise of driving is
 * three loops under fixed tags: SetTrainNavigationSFX starts them, AdjustTrainNavigationSFXVolume
 * balances them and RerollTrainNavigationSFX swaps them. The noise, the bumper and the driver
 * music share s_Last, which remembers what each gave last.
 */
#include "game/catalogue/tables/SFXData.h"

#include "audio/AudioManager.h"
#include "core/extensions/DictionaryExtensions.h"
#include "engine/base/Random.h"

namespace game::Global
{
namespace
{
// The order counts: the place of a tag here is also the column of its clip in a variation, and the
// number of trains it takes to hear it, less one.
constexpr const char* LAYERS[] = {
    SFXData::LoopingSFXTags::TRAIN_MOVING_LAYER_1,
    SFXData::LoopingSFXTags::TRAIN_MOVING_LAYER_2,
    SFXData::LoopingSFXTags::TRAIN_MOVING_LAYER_3,
};
// One row for each variation, one column for each layer. The first layer is the same in all rows,
// so a lone train sounds alike whichever is chosen.
constexpr std::array<const char*, 3> TRAIN_NAVIGATION_SFX_VARIATIONS[] = {
    {"QVBX_Nav_Layer_1", "QVBX_Nav_Layer_2", "QVBX_Nav_Layer_3"},
    {"QVBX_Nav_Layer_1", "QVBX_Nav_Layer_2_2", "QVBX_Nav_Layer_3_2"},
    {"QVBX_Nav_Layer_1", "QVBX_Nav_Layer_2_3", "QVBX_Nav_Layer_3_3"},
    {"QVBX_Nav_Layer_1", "QVBX_Nav_Layer_2_4", "QVBX_Nav_Layer_3_4"},
};

constexpr auto TRAY_TAB_BUTTON_TYPE_TO_SFX = MakeFixedMap<eGridObjectType, const char*>({
    {eGridObjectType::TRAIN, "QVBX_UI_BlueTab"},
    {eGridObjectType::TRACK, "QVBX_UI_GreenTab"},
    {eGridObjectType::STUNT, "QVBX_UI_YellowTab"},
    {eGridObjectType::TOY, "QVBX_UI_OrangeTab"},
    {eGridObjectType::TERRAIN, "QVBX_UI_RedTab"},
});

// By a part of the skin's id. The first that fits counts, so the cowboy stands before the cow.
constexpr std::pair<std::string_view, const char*> TRAIN_SKIN_NAME_TO_CREATION_SFX_NAME[] = {
    {"CLASSIC", "QVBX_Builder_EngineOn"},        {"HERO", "QVBX_Builder_HeroSkin"},
    {"AQUATIC", "QVBX_Builder_AquaticSkin"},     {"CONSTRUCTION", "QVBX_Builder_ConstructionSkin"},
    {"DINO", "QVBX_Builder_DinoSkin"},           {"SPOOKY", "QVBX_Builder_SpookySkin"},
    {"ANIMAL", "QVBX_Builder_AnimalSkin"},       {"CHOCOLATE", "QVBX_Builder_ChocoSkin"},
    {"NEON", "QVBX_Builder_NeonSkin"},           {"STEEL", "QVBX_Builder_SteelSkin"},
    {"GRAFFITI", "QVBX_Builder_GraffitiSkin"},   {"BUMBLEBEE", "QVBX_Builder_BumblebeeSkin"},
    {"CHILLIN", "QVBX_Builder_ChillSkin"},       {"LAUNCHER", "QVBX_Builder_LauncherSkin"},
    {"SPACE", "QVBX_Builder_SpaceSkin"},         {"RACER", "QVBX_Builder_RacerSkin"},
    {"ELECTRIC", "QVBX_Builder_ElectricSkin"},   {"ROBOT", "QVBX_Builder_RobotSkin"},
    {"ADVENT", "QVBX_Builder_AdventSkin"},       {"NIGHTTIME", "QVBX_Builder_NightimeSkin"},
    {"PATCHWORK", "QVBX_Builder_PatchworkSkin"}, {"COWBOY", "QVBX_Builder_CowboySkin"},
    {"WARRIOR", "QVBX_Builder_WarriorSkin"},     {"MEDIEVAL", "QVBX_Builder_MedievalSkin"},
    {"SUSHI", "QVBX_Builder_SushiSkin"},         {"COW", "QVBX_Builder_CowSkin"},
    {"SWEET", "QVBX_Builder_SweetSkin"},         {"RAINBOW", "QVBX_Builder_RainbowSkin"},
    {"BEACH", "QVBX_Builder_BeachSkin"},
};
constexpr auto GRID_OBJECT_TYPE_TO_CREATION_SFX_NAME = MakeFixedMap<eGridObjectType, const char*>({
    {eGridObjectType::TRACK, "QVBX_Builder_TileDrop"},
    {eGridObjectType::TOY, "QVBX_Builder_DecoOn"},
});
constexpr auto OBJECT_ID_TO_CREATION_SFX_NAME = MakeFixedMap<std::string_view, const char*>({
    {"FloatingIslands", "QVBX_Builder_FloatingIslandOn"},
    {"Carousel", "QVBX_Builder_Carousel"},
    {"PopcornMachine", "QVBX_Deco_Popcorn"},
});
constexpr const char* TAPS_ON_BAG[] = {"QVBX_PO_BagTap_1", "QVBX_PO_BagTap_2", "QVBX_PO_BagTap_3"};

struct sLastPlayed
{
    // -1 until a variation has been chosen, so that the first choice is free among all rows.
    int m_Variation = -1;
    // Both flags are flipped before they are read, so starting at true makes the first clip of
    // each pair come first.
    bool m_IsSecondBump = true;
    bool m_IsSecondMusic = true;
};
PerRun<sLastPlayed> s_Last;

// A null clip is allowed and stays silent, so lookups can pass on their result unchecked.
void Play(const char* clip)
{
    const Ref<AudioManager> sounds = AudioManager::Instance();
    if (clip && sounds && !sounds->IsSFXMuted())
        sounds->PlaySFX(clip);
}

int NextVariation()
{
    // Any but the last.
    const int count = std::size(TRAIN_NAVIGATION_SFX_VARIATIONS), last = s_Last->m_Variation;
    // A step of 1 to count - 1, wrapped round, can't land on the last row again. With 4 rows and
    // last = 2, steps 1, 2 and 3 give rows 3, 0 and 1.
    const int next = last < 0 ? GlobalRandom().Int(0, count) : (last + GlobalRandom().Int(1, count)) % count;
    return s_Last->m_Variation = next;
}

const char* CreationSound(eGridObjectType type, std::string_view id)
{
    if (type == eGridObjectType::TRAIN)
    {
        const auto skin = std::ranges::find_if(TRAIN_SKIN_NAME_TO_CREATION_SFX_NAME,
                                               [&](const auto& row) { return id.find(row.first) != std::string_view::npos; });
        // A skin that fits no row is placed without a sound.
        return skin == std::end(TRAIN_SKIN_NAME_TO_CREATION_SFX_NAME) ? nullptr : skin->second;
    }
    // The object's own sound goes before that of its type: a toy called Carousel gets
    // QVBX_Builder_Carousel, a toy not listed by name QVBX_Builder_DecoOn.
    return GetValue(OBJECT_ID_TO_CREATION_SFX_NAME, id, GetValue(GRID_OBJECT_TYPE_TO_CREATION_SFX_NAME, type));
}
}

void SFXData::SetTrainNavigationSFX(bool playSFX, bool startAtZeroVolume, bool fadeIn)
{
    const Ref<AudioManager> sounds = AudioManager::Instance();
    if (!sounds)
        return;
    // Running layers are stopped before anything else is decided, so a call with playSFX false
    // just ends the noise, and a new start never meets old loops under the same tags.
    for (const char* const layer : LAYERS)
        if (sounds->IsLoopingSFXPlaying(layer))
            sounds->StopLoopingSFX(layer, false);
    if (!playSFX || sounds->IsSFXMuted())
        return;
    const auto& clips = TRAIN_NAVIGATION_SFX_VARIATIONS[NextVariation()];
    // The loop is filed under the tag of its layer, not under its clip, so volumes can be changed
    // without knowing which variation plays.
    for (std::size_t i = 0; i < clips.size(); ++i)
        sounds->PlayLoopingSFX(LAYERS[i], clips[i], startAtZeroVolume ? 0 : 1, fadeIn);
}

// Layers that aren't heard are turned down to 0 rather than stopped, so they can come in again
// without a restart. With 2 trains, layers 1 and 2 get customSFXVolume and layer 3 gets 0; a
// fourth train would change nothing.
void SFXData::AdjustTrainNavigationSFXVolume(int trainsOnTracks, float customSFXVolume)
{
    const Ref<AudioManager> sounds = AudioManager::Instance();
    if (!sounds)
        return;
    const int heard = sounds->IsSFXMuted() ? 0 : trainsOnTracks;
    for (int i = 0; i < int(std::size(LAYERS)); ++i)
        sounds->ChangeLoopingSFXVolume(LAYERS[i], i < heard ? customSFXVolume : 0);
}

// Works only while all three layers are running, so noise that has been stopped isn't started
// again by a reroll.
void SFXData::RerollTrainNavigationSFX()
{
    const Ref<AudioManager> sounds = AudioManager::Instance();
    // Muted, another one could not begin.
    if (!sounds || sounds->IsSFXMuted() ||
        !std::ranges::all_of(LAYERS, [&](const char* layer) { return sounds->IsLoopingSFXPlaying(layer); }))
        return;
    // The volumes must be read before SetTrainNavigationSFX, which stops the loops they belong to.
    std::array<float, std::size(LAYERS)> volumes{};
    std::ranges::transform(LAYERS, volumes.begin(), [&](const char* layer) { return sounds->GetLoopingSFXVolume(layer); });
    // Silent until each has its volume, since the device may take something in between.
    SetTrainNavigationSFX(true, true, false);
    for (std::size_t i = 0; i < volumes.size(); ++i)
        sounds->ChangeLoopingSFXVolume(LAYERS[i], volumes[i]);
}

void SFXData::PlayTrainHitBumperSFX(Ref<Component> bumper)
{
    const Ref<AudioManager> sounds = AudioManager::Instance();
    if (!sounds || sounds->IsSFXMuted())
        return;
    // Flipped only after the check for muting, so a bump that isn't heard doesn't use up its turn.
    s_Last->m_IsSecondBump = !s_Last->m_IsSecondBump;
    sounds->Play3DSFXAtPosition(bumper, bumper->Owner()->Position(),
                                s_Last->m_IsSecondBump ? "QVBX_Nav_BufferHit_2" : "QVBX_Nav_BufferHit_1",
                                AudioSourceDatas::DEFAULT_AUDIO_SOURCE_DATA);
}

void SFXData::PlayTrayTabSFX(eGridObjectType trayType) { Play(GetValue(TRAY_TAB_BUTTON_TYPE_TO_SFX, trayType)); }

void SFXData::PlayCreationSFX(eGridObjectType gridObjectType, std::string_view gridObjectID)
{
    if (gridObjectType != eGridObjectType::NONE)
        Play(CreationSound(gridObjectType, gridObjectID));
}

void SFXData::PlayTabPayoffBagSFX(int tapNumber)
{
    // Taps count from 1 and the array from 0; any number outside 1 to 3 is silent.
    if (tapNumber >= 1 && tapNumber <= int(std::size(TAPS_ON_BAG)))
        Play(TAPS_ON_BAG[tapNumber - 1]);
}

std::string MusicData::GetNextDriverModeMusic()
{
    // The turn passes with each call, whether or not the caller plays the piece.
    s_Last->m_IsSecondMusic = !s_Last->m_IsSecondMusic;
    return s_Last->m_IsSecondMusic ? "RT_Driver_Mode_2" : "RT_Driver_Mode_1";
}
}
