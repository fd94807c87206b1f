/*
 * Turns the name of a line, or a thing that has happened, into a voiceover resource and hands it
 * to the VoiceoverManager. The event methods pick a name from the tables or from what is
 * remembered in s_Spoken, then go through PlayVoiceOver, which fetches the resource from a cache
 * and notes its name as the current one. A name without a resource ends this path quietly, so
 * empty names are passed on unasked. While the app ends there is no speaker, and playing and
 * stopping do nothing.
 */
#include "game/catalogue/VOController.h"

#include "audio/AudioManager.h"
#include "audio/RandomVoiceover.h"
#include "audio/VoiceoverManager.h"
#include "audio/VoiceoverSequence.h"
#include "core/extensions/DictionaryExtensions.h"
#include "core/extensions/EnumExtensions.h"
#include "core/extensions/FixedMap.h"
#include "engine/base/Random.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/PlayState.h"

namespace game
{
namespace
{
constexpr float CHEER_VO_WAIT_TIME = 60;
constexpr float WHISTLE_CHEER_WAIT_TIME = 15;
constexpr float TOO_MANY_ENGINES_ON_TRACK_WAIT_TIME = 15;

constexpr auto TRAY_ID_TO_VO_NAMES = MakeFixedMap<eGridObjectType, std::string_view>({
    {eGridObjectType::TRAIN, "FTUX_ENGINE_TRAY_A"},
    {eGridObjectType::TRACK, "FTUX_GREENTAB_OPEN_A"},
    {eGridObjectType::STUNT, "FTUX_YELLOWTAB_OPEN_A"},
    {eGridObjectType::TOY, "FTUX_ORANGETAB_OPEN"},
    {eGridObjectType::TERRAIN, "FTUX_REDTAB_OPEN_PAINT_SEQUENCE"},
});

// Both by a part of an engine's id; the first that it contains counts, so the cowboy stands before the cow.
using Call = std::pair<std::string_view, const char*>;
constexpr Call TRAIN_NAME_TO_VO_NAME[] = {
    {"CHUFFO", "CALL_CHUFFO"}, {"WENDLE", "CALL_WENDLE"},   {"RUSKO", "CALL_RUSKO"},     {"FERROW", "CALL_FERROW"},
    {"NOBBEL", "CALL_NOBBEL"}, {"ZINNA", "CALL_ZINNA"},     {"COGWORT", "CALL_COGWORT"}, {"KAZUMO", "CALL_KAZUMO"},
    {"OBRAK", "CALL_OBRAK"},   {"VELMORE", "CALL_VELMORE"}, {"GRIMBLE", "CALL_GRIMBLE"}, {"SAFFRA", "CALL_SAFFRA"},
};
constexpr Call TRAIN_SKIN_NAME_TO_VO_NAME[] = {
    {"CLASSIC", "CALL_CLASSIC"},
    {"HERO", "CALL_HERO"},
    {"AQUATIC", "CALL_AQUATIC"},
    {"CONSTRUCTION", "CALL_CONSTRUCTION"},
    {"DINO", "CALL_DINO"},
    {"SPOOKY", "CALL_SPOOKY"},
    {"PATCHWORK", "CALL_PATCHWORK"},
    {"ANIMAL", "CALL_ANIMAL"},
    {"CHOCOLATE", "CALL_CHOCOLATE"},
    {"NEON", "CALL_NEON"},
    {"STEEL", "CALL_STEEL"},
    {"GRAFFITI", "CALL_GRAFFITI"},
    {"BUMBLEBEE", "CALL_BUMBLEBEE"},
    {"CHILLIN", "CALL_CHILLIN"},
    {"LAUNCHER", "CALL_LAUNCHER"},
    {"SPACE", "CALL_SPACE"},
    {"RACER", "CALL_RACER"},
    {"ELECTRIC", "CALL_ELECTRIFIED"},
    {"ROBOT", "CALL_ROBOT"},
    {"ADVENT", "CALL_ADVENT"},
    {"NIGHTTIME", "CALL_NIGHT_TIME"},
    {"COWBOY", "CALL_COWBOY"},
    {"COW", "CALL_COW"},
    {"MEDIEVAL", "CALL_MEDIEVAL"},
    {"WARRIOR", "CALL_WARRIOR"},
    {"SUSHI", "CALL_SUSHI"},
    {"SWEET", "CALL_SWEET"},
    {"NIGHT_TIME", "CALL_NIGHT_TIME"},
    {"RAINBOW", "CALL_RAINBOW"},
    {"BEACH", "CALL_BEACH"},
};

constexpr const char* PROGRESSION_WIN_GEAR_KEYS[] = {"PROGRESSION_WIN_GEAR_1", "PROGRESSION_WIN_GEAR_2", "PROGRESSION_WIN_GEAR_3"};
constexpr int GEARS_IN_CYCLE = 3;
constexpr int MOST_GEARS_NEEDED = 5;
constexpr const char* CALLS_TO_ACTION[] = {"AR_CALL_TO_ACTION_1", "AR_CALL_TO_ACTION_2"};

// Of a piece that comes in several directions all are called alike.
constexpr std::string_view END_TRIM_STRINGS[] = {"_HORIZONTAL", "_VERTICAL", "_LEFT", "_RIGHT", "_TOP", "_BOTTOM"};
// Keyed by the whole asset name, so a row for one direction doesn't cover the others. An empty
// line silences the thing, and a line given here still goes through the trimming of endings.
constexpr auto EXCEPTION_ITEM_NAME_VOS = MakeFixedMap<std::string_view, std::string_view>({
    {"TimberLogsVertical", "ED_TIMBER_CAMP"},
    {"StoneWall", "ED_CASTLE_WALL"},
    {"CastleWall", "ED_CURTAIN_WALL"},
    {"ShipWreck", "ED_SHIP_WRECK_FRONT"},
    {"GiantGeyserFalls", "ED_GIANT_GEYSER_FALL"},
    {"DolphinDuo", "ED_DOLPHINS_DUO"},
    {"TriceratopsSkullTunnelVertical", "ED_TRICERATOPS_SKILL_TUNNEL"},
    {"SeaSerpentHead", "ED_SEA_SERPENT_TAIL"},
    {"SeaSerpentBack", "ED_SEA_SERPENT_TAIL"},
    {"SkyscraperDropRail", "ED_SKY_JUMP"},
    {"StandardBoost", ""},
    {"BigTop", "ED_CIRCUS_TENT"},
});

// What was said in this run.
struct sSpoken
{
    // Also those that don't exist, so that nobody looks for them again.
    std::map<std::string, Ref<VoiceoverResource>> m_Resources;
    // Stays after the line has ended, so whoever wants to know what is heard now must ask
    // IsPlaying as well.
    std::string m_Current;
    std::set<eGridObjectType> m_Trays;
    // Empty until the first time, which lets the first line through without a wait.
    std::optional<double> m_LastCheer, m_LastWhistleCheer, m_LastTooManyEngines;
    int m_GearCollectedCounter = 0;
    // -1 until a gear line has been said, then the index of the last, so that the next can differ.
    int m_LastGearLine = -1;
    int m_CallsToAction = 0;
    bool m_HasTraySwipeHint = false, m_HasNoMoreTrainB = false, m_HasDriverHandleA = false;
    // Somebody cuts off the line whose end is being told.
    bool m_IsStopping = false;
};
PerRun<sSpoken> s_Spoken;

// None while the app ends.
Ref<VoiceoverManager> Speaker() { return VoiceoverManager::Instance(); }

// Plays a line that isn't heard in the tutorial, nor again before so many seconds have passed.
void PlaySeldom(const char* lineName, std::optional<double>& lastTime, float waitTime)
{
    // The bound itself is still too soon: a whistle cheer said at second 100 is refused at 115 and
    // allowed just after. A refused call leaves the time as it was, so asking often doesn't
    // prolong the silence.
    if (!GenericFunctions::IsTutorialOver() || (lastTime && GameTime() - *lastTime <= waitTime))
        return;
    lastTime = GameTime();
    VOController::PlayVoiceOver(lineName);
}

// Finds the key anywhere in the id, with capitals as they stand. From CHUFFO_SPOOKY the table of
// skins gives CALL_SPOOKY and that of names CALL_CHUFFO. With no match the answer is empty, which
// PlayVoiceOver takes as silence.
std::string FindCall(std::span<const Call> calls, std::string_view engineId)
{
    const auto found = std::ranges::find_if(calls, [&](const Call& call) { return engineId.find(call.first) != std::string_view::npos; });
    return found == calls.end() ? "" : found->second;
}

// The tutorial speaks itself, but in the steps that ask for an engine.
bool MayCallEngine()
{
    const eBuilderModeFTUXType step = PlayState::Now().m_TutorialStep;
    return step == eBuilderModeFTUXType::NONE || step == eBuilderModeFTUXType::PLACE_ENGINE ||
           step == eBuilderModeFTUXType::THIRD_PLACE_TRACKS;
}
}

Ref<VoiceoverResource> VOController::GetVOResource(const std::string& lineName)
{
    if (lineName.empty())
        return {};
    // A new name gets an empty entry, a known one is left alone. So one search tells whether to
    // load, and a load that finds nothing leaves its null as the answer for next time.
    const auto [entry, isNew] = s_Spoken->m_Resources.try_emplace(lineName);
    if (isNew)
        entry->second = Load<VoiceoverResource>(VO_Path + lineName);
    return entry->second;
}

void VOController::PlayVoiceOver(const std::string& lineName, EndCallback onEnded)
{
    PlayVoiceOver(GetVOResource(lineName), std::move(onEnded));
}

void VOController::PlayVoiceOver(Ref<VoiceoverResource> resource, EndCallback onEnded)
{
    // Leaves before the name is noted, so a missing line doesn't change CurrentVoiceOver. The
    // callback is dropped, so nothing that must happen in any case can hang on it.
    if (!resource || !Speaker())
        return;
    s_Spoken->m_Current = resource->Name();
    // A sequence reports the end of each of its lines.
    const auto onLineEnded = [onEnded](Ref<VoiceoverResource> played)
    {
        // A plain line passes on its end at once; of a sequence of three the first two ends are
        // swallowed. The callback is captured by value, as it has to outlive this method.
        const Ref<VoiceoverSequence> sequence = Cast<VoiceoverSequence>(played);
        if (onEnded && (!sequence || sequence->IsCurrentLast()))
            onEnded(played);
    };
    Speaker()->Play(resource, {.m_OnEnd = onLineEnded});
}

Ref<VoiceoverResource> VOController::PlayCustomRandomVoiceover(const std::string& lineName)
{
    // Null for a missing line and also for one that is no RandomVoiceover, so a plain line stays
    // silent here.
    const Ref<RandomVoiceover> choice = Cast<RandomVoiceover>(GetVOResource(lineName));
    if (!choice || choice->Voiceovers().empty())
        return {};
    // The upper bound isn't drawn itself: with four voiceovers the index runs from 0 to 3.
    const Ref<VoiceoverResource> line = choice->Voiceovers()[GlobalRandom().Int(0, int(choice->Voiceovers().size()))];
    PlayVoiceOver(line);
    return line;
}

void VOController::PlayVoiceOverQueuedOnce(const std::string& lineName)
{
    const Ref<VoiceoverResource> resource = GetVOResource(lineName);
    if (!resource || !Speaker())
        return;
    // What waits is a copy of the line as it is now.
    const bool wasQueueable = std::exchange(resource->m_IsQueueable, true);
    Speaker()->Play(resource);
    // The resource is shared through the cache, so the mark must be put back, or later plays of
    // the same line would be queueable as well.
    resource->m_IsQueueable = wasQueueable;
}

void VOController::PlayVOAsSFX(const std::string& lineName)
{
    const Ref<VoiceoverResource> resource = GetVOResource(lineName);
    const Ref<AudioManager> sounds = AudioManager::Instance();
    // The sound goes past the VoiceoverManager, so the switch for voiceovers is asked here.
    if (resource && sounds && sounds->IsVOEnabled())
        sounds->PlaySFX(resource->GetAudioClip());
}

float VOController::GetClipLength(const std::string& lineName)
{
    const Ref<VoiceoverResource> resource = GetVOResource(lineName);
    if (!resource)
        return 0;
    const Ref<VoiceoverSequence> sequence = Cast<VoiceoverSequence>(resource);
    if (!sequence)
        return resource->PlaybackDuration();
    // An empty entry counts as 0: lines of 2 and 1.5 seconds with an empty one between them give
    // 3.5.
    float length = 0;
    for (const Ref<VoiceoverResource>& line : sequence->Voiceovers())
        length += line ? line->PlaybackDuration() : 0;
    return length;
}

// The instance is tested first, since Speaker gives none while the app ends and is dereferenced
// here.
bool VOController::IsPlaying() { return !VoiceoverManager::IsInstanceNull() && Speaker()->IsPlaying(); }
bool VOController::IsBusy() { return !VoiceoverManager::IsInstanceNull() && Speaker()->IsBusy(); }
const std::string& VOController::CurrentVoiceOver() { return s_Spoken->m_Current; }

void VOController::StopCurrentVoiceOver()
{
    // Raised around the call, so that an end reported from within StopCurrent can be told from a
    // natural one. PlayTrainOnGridVO relies on it, and would lose its names if the flag stayed up.
    s_Spoken->m_IsStopping = true;
    if (const Ref<VoiceoverManager> speaker = Speaker())
        speaker->StopCurrent();
    s_Spoken->m_IsStopping = false;
}
void VOController::StopAllVoiceOvers()
{
    if (const Ref<VoiceoverManager> speaker = Speaker())
        speaker->Stop();
}
void VOController::PauseVOs()
{
    if (const Ref<VoiceoverManager> speaker = Speaker())
        speaker->Pause();
}
void VOController::ResumeVOs()
{
    if (const Ref<VoiceoverManager> speaker = Speaker())
        speaker->Resume();
}

void VOController::PlayTrayVO(eGridObjectType tray)
{
    if (!TRAY_ID_TO_VO_NAMES.contains(tray) || s_Spoken->m_Trays.contains(tray))
        return;
    // Another tray's introduction gives way. For anything else the tray waits until it is opened again.
    const bool isTrayTalking =
        std::ranges::any_of(TRAY_ID_TO_VO_NAMES, [](const auto& row) { return row.second == VOController::CurrentVoiceOver(); });
    if (IsPlaying() && isTrayTalking)
        StopCurrentVoiceOver();
    // Asked anew after the stop. What still speaks is left alone, and as the tray isn't noted yet,
    // its next opening tries again.
    if (IsPlaying())
        return;
    s_Spoken->m_Trays.insert(tray);
    PlayVoiceOver(std::string(TRAY_ID_TO_VO_NAMES.at(tray)));
}

std::string VOController::GetSkinVoName(std::string_view engineId) { return FindCall(TRAIN_SKIN_NAME_TO_VO_NAME, engineId); }
std::string VOController::GetEngineVOName(std::string_view engineId) { return FindCall(TRAIN_NAME_TO_VO_NAME, engineId); }

void VOController::PlayTrainOnGridVO(std::string_view engineId)
{
    // The name follows from the end of the skin line: CHUFFO_SPOOKY says CALL_SPOOKY, then
    // CALL_CHUFFO. An id without a known skin stays silent, since no first line ends.
    const std::string skin = GetSkinVoName(engineId), name = GetEngineVOName(engineId);
    // Who stops the first half wants silence, or to say something else.
    const auto sayName = [name](Ref<VoiceoverResource>)
    {
        if (!s_Spoken->m_IsStopping)
            PlayVoiceOver(name);
    };
    if (MayCallEngine())
        PlayVoiceOver(skin, sayName);
}

void VOController::PlayWhistleCheerVO() { PlaySeldom("WHISTLE_CHEER_RANDOM", s_Spoken->m_LastWhistleCheer, WHISTLE_CHEER_WAIT_TIME); }

void VOController::PlayCheerVo(bool playImmediately)
{
    constexpr const char* CHEER = "GOOD_ACTION_CHEER_RANDOM";
    if (!playImmediately)
        return PlaySeldom(CHEER, s_Spoken->m_LastCheer, CHEER_VO_WAIT_TIME);
    // Said in the tutorial and within the wait as well. The time is still noted, so an ordinary
    // cheer keeps quiet for the next 60 seconds.
    s_Spoken->m_LastCheer = GameTime();
    PlayVoiceOver(CHEER);
}

void VOController::PlayTooManyEnginesOnTrackVO()
{
    PlaySeldom("HINT_TOO_MANY_ENGINES_SEQUENCE", s_Spoken->m_LastTooManyEngines, TOO_MANY_ENGINES_ON_TRACK_WAIT_TIME);
}

bool VOController::PlayTraySwipeHint()
{
    // A call during the tutorial leaves the flag down, so the hint is kept for later and not used
    // up.
    if (s_Spoken->m_HasTraySwipeHint || !GenericFunctions::IsTutorialOver())
        return false;
    s_Spoken->m_HasTraySwipeHint = true;
    PlayVoiceOver("HINT_SWIPE_TRAY");
    return true;
}

void VOController::PlayGearCollectedVO()
{
    // A reference, so the step at the end lands in the shared record. Counts 0, 1 and 2 give a
    // gear line, silence and the line of completion, then the round starts anew.
    int& counter = s_Spoken->m_GearCollectedCounter;
    if (counter == 0)
    {
        // The first one at first, then always another.
        int& line = s_Spoken->m_LastGearLine;
        const int count = std::size(PROGRESSION_WIN_GEAR_KEYS);
        // The step is 1 or 2 among three lines, so none comes twice running: after index 2 the
        // sums 3 and 4 give 0 and 1.
        line = line < 0 ? 0 : (line + GlobalRandom().Int(1, count)) % count;
        PlayVoiceOver(PROGRESSION_WIN_GEAR_KEYS[line]);
    }
    else if (counter == GEARS_IN_CYCLE - 1)
        PlayVoiceOver("PROGRESSION_COMPLETE");
    if (++counter >= GEARS_IN_CYCLE)
        counter = 0;
}

void VOController::PlayGearsStillNeededVO(int gearsStillNeeded)
{
    // Zero, negative needs and those above 5 are met with silence.
    if (gearsStillNeeded >= 1 && gearsStillNeeded <= MOST_GEARS_NEEDED)
        PlayVoiceOver("PROGRESSION_INCOMPLETE_" + std::to_string(gearsStillNeeded));
}

void VOController::PlayGridObjectName(std::string_view assetName) { PlayVoiceOver(GetGridObjectVOName(assetName)); }

std::string VOController::GetGridObjectVOName(std::string_view assetName)
{
    // Needs a variable of its own, because the view below may point into it until the copy is
    // returned.
    const std::string usual = "ED_" + AssetNameToEnum(assetName);
    std::string_view line = GetValue(EXCEPTION_ITEM_NAME_VOS, assetName, usual);
    // One pass in the order of the table, so two endings can go: ED_WALL_TOP_LEFT loses _LEFT,
    // then _TOP, and ED_WALL is left.
    for (const std::string_view ending : END_TRIM_STRINGS)
        if (line.ends_with(ending) && line != ending)
            line.remove_suffix(ending.size());
    return std::string(line);
}

float VOController::PlayTreasureHuntCallToActionVO()
{
    // The count only grows and its remainder picks the line: 0, 1, 2 give the first, the second,
    // the first.
    const char* const line = CALLS_TO_ACTION[s_Spoken->m_CallsToAction++ % std::size(CALLS_TO_ACTION)];
    StopAllVoiceOvers();
    PlayVoiceOver(line);
    return GetClipLength(line);
}

// 0 makes the next gear say a gear line, 2 the line of completion.
void VOController::SetGearCollectedVOCounter(int gears) { s_Spoken->m_GearCollectedCounter = gears; }
// These flags are merely kept here; no other method of the class acts on them.
bool VOController::HasNoMoreTrainBPlayedThisSession() { return s_Spoken->m_HasNoMoreTrainB; }
void VOController::SetHasNoMoreTrainBPlayedThisSession(bool hasPlayed) { s_Spoken->m_HasNoMoreTrainB = hasPlayed; }
bool VOController::HasFTUXDriverHandleAPlayedThisSession() { return s_Spoken->m_HasDriverHandleA; }
void VOController::SetHasFTUXDriverHandleAPlayedThisSession(bool hasPlayed) { s_Spoken->m_HasDriverHandleA = hasPlayed; }
}
