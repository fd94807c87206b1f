#pragma once

#include "audio/VoiceoverResource.h"
#include "game/catalogue/GameEnums.h"

namespace game
{
// Says the right thing at the right moment: the game names a line or what has happened. What was said once and need not be
// repeated is remembered until the app ends. Lines are resources in "Voiceovers/"; one that is missing is silent, and never ends.
class VOController
{
public:
    static constexpr const char* VO_Path = "Voiceovers/";
    using EndCallback = std::function<void(Ref<VoiceoverResource>)>;

    // The callback comes when the line is over, or the last one of a sequence.
    static void PlayVoiceOver(const std::string& lineName, EndCallback onEnded = {});
    static void PlayVoiceOver(Ref<VoiceoverResource> resource, EndCallback onEnded = {});
    // Says it in one of several ways, and gives the one that was chosen. None when there is no such choice.
    static Ref<VoiceoverResource> PlayCustomRandomVoiceover(const std::string& lineName);
    // In its turn, after those that speak or wait now.
    static void PlayVoiceOverQueuedOnce(const std::string& lineName);
    // Beside whatever is said, as a sound effect.
    static void PlayVOAsSFX(const std::string& lineName);
    static Ref<VoiceoverResource> GetVOResource(const std::string& lineName);
    // In seconds; 0 for a missing line.
    static float GetClipLength(const std::string& lineName);

    static bool IsPlaying();
    // Also while a line pauses, and between two that follow each other.
    static bool IsBusy();
    // The line that was last begun here, also after its end.
    static const std::string& CurrentVoiceOver();
    static void StopCurrentVoiceOver();
    static void StopAllVoiceOvers();
    static void PauseVOs();
    static void ResumeVOs();

    // A tray was opened: each introduces itself once.
    static void PlayTrayVO(eGridObjectType tray);
    // An engine stands on the board or is shown, by its id: "Space!" "Velmore!"
    static void PlayTrainOnGridVO(std::string_view engineId);
    // The whistle was pulled; something was done well; a fourth engine was put down. Not too often, and not in the tutorial.
    static void PlayWhistleCheerVO();
    static void PlayCheerVo(bool playImmediately = false);
    static void PlayTooManyEnginesOnTrackVO();
    // True the one time that it is said.
    static bool PlayTraySwipeHint();
    static void PlayGearCollectedVO();
    static void PlayGearsStillNeededVO(int gearsStillNeeded);
    // The name of a thing, by its asset name.
    static void PlayGridObjectName(std::string_view assetName);
    // Calls to the hunt for a treasure, and answers how many seconds that takes.
    static float PlayTreasureHuntCallToActionVO();

    // The gears collected so far decide what is said of the next.
    static void SetGearCollectedVOCounter(int gears);
    // What the driving mode has said in this run.
    static bool HasNoMoreTrainBPlayedThisSession();
    static void SetHasNoMoreTrainBPlayedThisSession(bool hasPlayed);
    static bool HasFTUXDriverHandleAPlayedThisSession();
    static void SetHasFTUXDriverHandleAPlayedThisSession(bool hasPlayed);

    // The lines that call a skin and its character; empty when there are none.
    static std::string GetSkinVoName(std::string_view engineId);
    static std::string GetEngineVOName(std::string_view engineId);
    // The line that names a thing; empty for those that have none.
    static std::string GetGridObjectVOName(std::string_view assetName);
};
}
