#pragma once

#include "core/singletons/SingletonComponent.h"
#include "settings/notices/RateThisAppConfiguration.h"

namespace game
{
class AppDistributionPlatform;

// Asks parents now and then how they like the game: only after the child has played for a while, and never again once they have said so.
class RateThisAppManager : public SingletonComponent<RateThisAppManager>
{
    ENGINE_CLASS(RateThisAppManager, SingletonComponent<RateThisAppManager>)

public:
    RateThisAppManager();
    ~RateThisAppManager() override;

    // The child has built, driven and come back once more. Whether the question comes now.
    bool TriggerPopup();
    // Parents want to rate: the page of the store opens.
    void HandleRateItPressed();

    // A rule of the game's own; at first it always holds.
    static std::function<bool()>& HasCompletedInitialCondition();

    bool IsAppRated() const;
    int GameLoopsCompletedLifetime() const;
    int GameLoopsCompletedThisSession() const { return m_GameLoopsThisSession; }
    int TriggersThisSession() const { return m_TriggersThisSession; }
    std::string Describe() const override;

    // Of the family's account with the store, in small letters; "xx" when unknown.
    static std::string GetStoreRegionCode();

protected:
    void Initialize() override;
    void OnDestroy() override;

private:
    bool ShouldShowRateThisApp() const;
    void TriggerRateThisApp();
    void OpenRateThisAppUrl() const;

    Held<RateThisAppConfiguration> m_Config;
    std::unique_ptr<AppDistributionPlatform> m_Platform;
    int m_GameLoopsThisSession = 0, m_TriggersThisSession = 0;
};
}
