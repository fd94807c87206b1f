#include "game/builder/BuilderMode.h"

namespace game
{
ENGINE_FIELDS(BuilderMode, m_ID, m_SnapPiecesContainer, m_FreeStylePiecesContainer, m_TableContainer, m_BlueprintTableContainer,
              m_RoomBackgroundContainer, m_BlueprintRoomBackgroundContainer, m_ARShadowReceiver, m_WithinBounds, m_OutsideBounds,
              m_CanEditGrid, m_ShowTrackID)

namespace
{
constexpr const char* AMBIENCE_LOOPING_SFX_TAG = "AmbienceSFX";

LoopingSFXHelper AmbienceSFX(const std::string& place)
{
    const std::string name = "QVBX_AMB_" + place;
    return {name + "_START", name + "_LOOP", name + "_END", AMBIENCE_LOOPING_SFX_TAG};
}
}

const std::map<std::string, LoopingSFXHelper, std::less<>>& BuilderMode::STORE_PACK_NAME_TO_SFX()
{
    static const std::map<std::string, LoopingSFXHelper, std::less<>> s_Sounds{
        {"COUNTRYSIDE", AmbienceSFX("Countryside")},      {"WINTER_WONDERLAND", AmbienceSFX("Winter")},
        {"AQUA_PARK", AmbienceSFX("WaterPark")},          {"JURASSIC_COVE", AmbienceSFX("Jurrassic")},
        {"SPOOKY_FOREST", AmbienceSFX("Spooky")},         {"CITY_BLOCK", AmbienceSFX("City")},
        {"MAGICAL_KINGDOM", AmbienceSFX("MagicKingdom")}, {"COASTER_CITY", AmbienceSFX("Carnival")},
    };
    return s_Sounds;
}

void BuilderMode::PreloadBuilderModes()
{
    for (const char* const path : {IPAD_BUILDER_MODE_PATH, IPHONE_BUILDER_MODE_PATH})
        if (!Load<BuilderMode>(path))
            LogError("There is no place to build in, \"" + std::string(path) + "\"");
}

std::vector<Ref<GridObject>>& BuilderMode::TouchedGridObject()
{
    std::erase(m_TouchedGridObject, nullptr);
    return m_TouchedGridObject;
}
}
