#pragma once

#include "engine/Engine.h"

namespace game
{
class AdStatusListener;
class AppsQueryService;
class IAppDistributor;
class PemboNetworkConfiguration;
class PemboNetworkUser;

// Found through CoreServices.
class IPemboNetworkService
{
public:
    virtual ~IPemboNetworkService() = default;
    virtual void LoadProfile() = 0;
    virtual void SaveUserData() = 0;
    virtual void Initialize(const std::string& projectID) = 0;
};

// The maker's games as one: who plays them, where their pictures are, and the way to the store.
class PemboNetworkService : public Object, public IPemboNetworkService
{
public:
    PemboNetworkService();
    ~PemboNetworkService() override;

    // None until the profile is loaded.
    static Ref<PemboNetworkUser> User();
    // These two none until it is initialized.
    static Ref<PemboNetworkConfiguration> Configuration();
    static IAppDistributor* Distributer();

    // The user's, without a name; empty as long as there is none, and whether it was made in this run.
    static std::string GetUserID();
    static bool IsNewUUIDCreated();
    // The codes of the maker's other games on this device, with commas between them.
    static std::string ListOfInstalledApps();

    void LoadProfile() override;
    void SaveUserData() override;
    void Initialize(const std::string& projectID) override;

private:
    void ListenToAdvertisements();
    void OnAdSeenByUser(Ref<AdStatusListener> listener);
    static void LogInitEvents();
    void OnConfigUpdated();

    std::unique_ptr<AppsQueryService> m_QueryService;
};
}
