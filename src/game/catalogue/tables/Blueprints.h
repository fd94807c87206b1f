#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace game::Global
{
// The little worlds that the child rebuilds from a booklet. One can be opened once all that it needs has been won, and who
// completes it wins a skin for an engine.
struct Blueprints
{
    // An id is the name of a pack, this, and the level: "COUNTRYSIDE_Blueprint1".
    static constexpr const char* BlueprintBaseID = "_Blueprint";
    static constexpr int MAX_LEVEL_BY_PACK = 5;
    static constexpr const char* BLUEPRINT_SCREENSHOT_SAVE_PATH = "Blueprints/Screenshots";

    // All of them, pack by pack.
    static const std::vector<std::string>& BlueprintIds();
    // One of each pack that has so many levels.
    static std::vector<std::string> BlueprintsOfLevel(int level);
    static bool Contains(std::string_view blueprintId);
    // Of a pack and a level, whether there is such a blueprint or not.
    static std::string MakeId(std::string_view packId, int level);

    // Each is empty for an id that is none of a blueprint. Items and skins stand as "STANDARD_LOOP_VERTICAL".
    static const char* BluePrintIdToLocalizedKey(std::string_view blueprintId);
    static std::span<const char* const> BlueprintsRequirements(std::string_view blueprintId);
    static const char* TrainSkinPerBluePrint(std::string_view blueprintId);
    // The colours of the booklet's band, in "Textures/BookletColorRamp/", and the sprite behind its title.
    static const char* BannerColorPerBluePrint(std::string_view blueprintId);
    static const char* TitlecolorPerBluePrint(std::string_view blueprintId);
    // Skins that are won without a blueprint, in the order in which they come.
    static std::span<const char* const> NonBlueprintItems();

    // Whether all that it needs has been won.
    static bool BlueprintRequirementsCompleted(std::string_view blueprintId);
    // How far a pack has come, from 1: the first booklet is always there.
    static int CurrentBlueprintLevel(std::string_view packId);

    // Whether it was completed once.
    static bool IsRewarded(std::string_view blueprintId);
    static void SetRewarded(std::string_view blueprintId, bool isRewarded);
    // Whether its booklet has been shown to the child. The menu, which does that, reports it too.
    static bool IsAquired(std::string_view blueprintId);
    static void SetAquired(std::string_view blueprintId, bool isAcquired);

    // Those that can be opened and have not been shown yet. The first of a pack doesn't count when one pack is asked about.
    static std::vector<std::string> GetBlueprintCompletedButNotAquired();
    static std::vector<std::string> GetBlueprintCompletedButNotAquiredbyPack(std::string_view packId);
};
}
