#pragma once

#include "news/hub/configuration/PemboNetworkHubCycle.h"
#include "persistence/configuration/FilterableConfiguration.h"

namespace game
{
// How a button of one kind comes and changes its picture.
enum class eAnimationType
{
    Simple,
    Complex,
};

// Where the button to the maker's other games hangs, which of them it shows, and how it moves.
class PemboNetworkHubButtonConfiguration : public FilterableConfiguration
{
    ENGINE_CLASS(PemboNetworkHubButtonConfiguration, FilterableConfiguration)

public:
    static constexpr const char* CONFIG_FILENAME = "PemboNetworkHubButton";

    // A screen with the button.
    struct LocationEntry
    {
        // How long each game stays, and the first one longer. At 0 seconds the first one stays for good.
        int AppCycleTimeInSecs = 5, CycleStartDelayInSecs = 10;
        bool EnabledForFreeUser = false, EnabledForPaidUser = false;
        // Of its own place, "x,y" in percent.
        std::string ButtonOffsetPercentage = "0,0";
        // Names of kinds that take turns.
        std::vector<std::string> ButtonTypes{"Complex"};

        static LocationEntry FromHashtable(const Hashtable& table);
        bool operator==(const LocationEntry&) const = default;
    };

    std::string Key() const override { return CONFIG_FILENAME; }
    void LoadFromJsonFile(const JSONFile& document) override;

    // A grown-up is asked for before a store, or before the card with the games.
    bool ShowExitGate() const { return m_ShowExitGate; }
    bool UseButtonAgeGate() const { return m_UseButtonAgeGate; }
    int StandardImageResolution() const { return m_StandardImageResolution; }
    int FetchFromServerInHours() const { return m_FetchFromServerInHours; }
    PemboNetworkHubCycle::eType CycleType() const { return m_CycleType; }
    // Names of pictures.
    const std::string& Mask() const { return m_Mask; }
    const std::string& Outline() const { return m_Outline; }
    // Codes of games.
    const std::vector<std::string>& Apps() const { return m_Apps; }
    // None for a screen without the button.
    const LocationEntry* FindLocation(const std::string& name) const;
    // All screens of a table such as "Locations", for tools.
    static std::vector<LocationEntry> GetLocationEntries(const Hashtable& table);

    // Addresses of all pictures that the button may show.
    std::vector<std::string> TextureUris() const { return GetRemoteTextureUris(m_Apps, m_Mask, m_Outline); }
    static std::vector<std::string> GetRemoteTextureUris(const std::vector<std::string>& apps, const std::string& mask,
                                                         const std::string& outline);
    // One of a game's icons; empty for an unknown game.
    static std::string ExpandIconName(std::string_view app);

    // The complex ones take turns; of the simple ones each comes once before any comes again.
    std::string GetComplexAnimation();
    std::string GetRandomSimpleAnimation();

protected:
    void ApplyOverrides(JSONFile& document, const Hashtable& overrides) override;

private:
    struct ButtonType
    {
        std::string Name;
        bool IsUsed = false;
    };
    void LoadApps(const Hashtable& values);

    bool m_ShowExitGate = true, m_UseButtonAgeGate = false;
    int m_StandardImageResolution = 128, m_FetchFromServerInHours = 24;
    PemboNetworkHubCycle::eType m_CycleType = PemboNetworkHubCycle::eType::NoCycle;
    std::string m_Mask, m_Outline;
    std::vector<std::string> m_Apps;
    std::vector<ButtonType> m_SimpleAnimations{{"Icon_Sparkle"}};
    std::vector<std::string> m_ComplexAnimations{"Blurb_Wave"};
    std::size_t m_ComplexAnimationIndex = 0;
    std::map<std::string, LocationEntry> m_Locations;
};
}
