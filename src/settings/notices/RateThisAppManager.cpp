/*
 * Counts the loops of the game and decides after each one whether to ask for a rating.
 * TriggerPopup counts first, in memory and in the save, and then checks the rules, so the loop
 * just ended is part of both sums. The asking itself goes through the platform object made in
 * Initialize. Once parents say yes, HandleRateItPressed saves a mark that keeps TriggerPopup from
 * asking again.
 */
#include "settings/notices/RateThisAppManager.h"

#include "device/PemboInternetReachability.h"
#include "engine/data/Characters.h"
#include "engine/device/DeviceFacts.h"
#include "localization/StoreLocalization.h"
#include "persistence/saving/SaveManager.h"
#include "settings/notices/AppDistributionPlatform.h"
#include "telemetry/PemboTelemetry.h"

namespace game
{
ENGINE_FIELDS(RateThisAppManager)

namespace
{
constexpr const char *IS_APP_RATED = "IsAppRated", *LOOPS_COMPLETE = "RateThisAppLoopsComplete";

PerRun<std::function<bool()>> s_HasCompletedInitialCondition([] { return std::function<bool()>([] { return true; }); });
}

RateThisAppManager::RateThisAppManager() = default;
RateThisAppManager::~RateThisAppManager() = default;

std::function<bool()>& RateThisAppManager::HasCompletedInitialCondition() { return *s_HasCompletedInitialCondition; }

void RateThisAppManager::Initialize()
{
    Super::Initialize();
    m_Config = MakeAsset<RateThisAppConfiguration>();
    // The rules are loaded before the platform object receives them.
    m_Config->Load();
    m_Platform = AppDistributionPlatform::Create(m_Config);
}

void RateThisAppManager::OnDestroy()
{
    m_Config = {};
    Super::OnDestroy();
}

bool RateThisAppManager::IsAppRated() const { return SaveManager::Instance()->Load(IS_APP_RATED, false); }

int RateThisAppManager::GameLoopsCompletedLifetime() const { return SaveManager::Instance()->Load(LOOPS_COMPLETE, 0); }

bool RateThisAppManager::TriggerPopup()
{
    ++m_GameLoopsThisSession;
    // With limits of 6 in all and 2 in this run, a save of 5 and one earlier loop in this run
    // become 6 and 2 here, which is just enough.
    SaveManager::Instance()->Save(LOOPS_COMPLETE, GameLoopsCompletedLifetime() + 1);
    if (!ShouldShowRateThisApp())
        return false;
    TriggerRateThisApp();
    return true;
}

// Whoever says yes needs a page to go to.
bool RateThisAppManager::ShouldShowRateThisApp() const
{
    // The first rule that fails ends the check. The loop limits may be met exactly, but the number
    // of questions must stay below its limit: with a limit of 1 a second question is refused, and
    // with 0 even the first.
    return PemboInternetReachability::Instance()->IsInternetReachable() && HasCompletedInitialCondition()() && m_Config->ShowToPaid() &&
           !m_Config->Url().empty() && GameLoopsCompletedLifetime() >= m_Config->MinLoopsLifetime() &&
           m_GameLoopsThisSession >= m_Config->MinLoopsSession() && m_TriggersThisSession < m_Config->MaxPerSession() && !IsAppRated();
}

void RateThisAppManager::TriggerRateThisApp()
{
    m_Platform->TriggerRating();
    // Counts the asking, whatever parents answer, so a dialog that is merely closed uses up the
    // run's share as well.
    ++m_TriggersThisSession;
}

void RateThisAppManager::OpenRateThisAppUrl() const { m_Platform->OpenProductPage(AppFacts().m_Identifier); }

void RateThisAppManager::HandleRateItPressed()
{
    OpenRateThisAppUrl();
    // Saying yes is enough: nothing here learns whether a rating was really given.
    SaveManager::Instance()->Save(IS_APP_RATED, true);
    PemboTelemetry::LogEvent("RateThisApp");
}

std::string RateThisAppManager::GetStoreRegionCode() { return ToLower(StoreLocalization::GetLocale().CountryCode()); }

std::string RateThisAppManager::Describe() const
{
    return "[RateThisAppManager:\nGameLoopsCompletedLifetime=" + std::to_string(GameLoopsCompletedLifetime()) +
           "\nGameLoopsCompletedThisSession=" + std::to_string(m_GameLoopsThisSession) +
           "\nTriggersThisSession=" + std::to_string(m_TriggersThisSession) + "]";
}
}
