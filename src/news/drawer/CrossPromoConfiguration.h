#pragma once

#include "news/catalogue/PemboNetworkCreativesConfiguration.h"
#include "news/drawer/CrossPromoLocation.h"
#include "news/hub/configuration/PemboNetworkHubCycle.h"

namespace game
{
// One game in the drawer. All of it but its picture is read from the catalogue.
struct CrossPromoAppData
{
    AppMetadataRef AppMetadata() const { return PemboNetworkCreativesConfiguration::GetAppMetadata(AppAcronym); }
    // One of its icons, drawn anew.
    void CalculateWeightedCreative();

    // Its code.
    std::string AppAcronym;
    // The name of the icon that was drawn last.
    std::string TrayIconImagePath;
};

// The drawer's rules as they stand in its document.
struct CrossPromoRules
{
    enum class eAdTextPosition
    {
        LEFT,
        RIGHT,
    };

    static CrossPromoRules FromHashtable(const Hashtable& values);

    bool Enabled = true;
    bool SkipLandingPage = false;
    // A grown-up is asked for before the store; the question shows the game's icon, and its words come after so many seconds.
    bool ShowAgeGate = false, ShowAgeGateImage = true;
    float AgeGateMessageDisplayDelay = 1;
    // Once is enough, until the drawer goes.
    bool SuppressExitGate = true;
    // A closed drawer opens by itself after so many seconds; 0 for never.
    float AutoOpenTime = 15;
    bool AutoScrollingEnabled = true;
    int StandardImageResolution = 128;
    float CrossPromoSceneFadeInTime = 1;
    // The drawer is as large as it should be on a screen of this shape.
    float TrayTargetAspectRatio = 4.0f / 3, TrayScaler = 1;
    float TrayPopUpTime = 0.3f;
    std::string AdTextLocalizationKey = "AD_WORD", AdText{"AD"};
    eAdTextPosition AdTextPosition = eAdTextPosition::LEFT;
    // Names of the pictures that every icon is seen through, and lies on.
    std::string MaskImagePath, HighlightImagePath;
    bool HideTrayIfNoContent = false;
    bool DisableAppButtonUntilLoaded = false;
    // What the player has already is left out, or comes last.
    bool ShowInstalledApps = false, ReprioritizeInstalledApps = true;
    // 0 for all.
    int MaxNbIconInTray = 0;
    PemboNetworkHubCycle::eType CycleType = PemboNetworkHubCycle::eType::NoCycle;
    // The drawer's objects go whenever no screen wants it.
    bool DestroyCrossPromoOnDisable = true;
};

// What the drawer with the maker's other games shows, on which screens, and how it behaves.
class CrossPromoConfiguration : public FilterableConfiguration
{
    ENGINE_CLASS(CrossPromoConfiguration, FilterableConfiguration)

public:
    static constexpr const char* CONFIG_FILENAME = "PemboNetworkDrawer";
    static constexpr const char* APP_POSITION_SAVE_KEY = "PemboNetworkDrawerAppPosition";

    std::string Key() const override { return CONFIG_FILENAME; }
    void LoadFromJsonFile(const JSONFile& document) override;
    // Reads the same document again: the catalogue or the device may have changed.
    void Refresh() { LoadFromJsonFile(m_Configuration); }

    const CrossPromoRules& Rules() const { return m_Rules; }
    // None for a screen without the drawer.
    CrossPromoLocation* FindLocation(const std::string& name);
    // In the order in which they lie there. None for a game that isn't shown.
    std::vector<CrossPromoAppData>& AppDetails() { return m_AppDetails; }
    const CrossPromoAppData* Find(std::string_view app) const;

    // Addresses of all pictures that the drawer may show.
    std::vector<std::string> GetRemoteTextureUris() const;
    // The next launch begins with the next game, if they take turns.
    void SaveAppCycleSettings();

private:
    void LoadLocations(const Hashtable& values);
    void LoadApps(std::vector<std::string> apps);
    void FilterAppsByCycleType(std::vector<std::string>& apps);

    CrossPromoRules m_Rules;
    std::map<std::string, CrossPromoLocation> m_Locations;
    std::vector<CrossPromoAppData> m_AppDetails;
    // Of the game that comes first.
    int m_AppIndex = 0;
};
}
