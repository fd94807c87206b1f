/*
 * Brings together what the device and the data server say about the player, and tells the
 * telemetry. SetLocalValues takes the saved flags, the locale and the saved group;
 * LoadFromJsonFile takes the server's values and groups. Both go through the same setters, which
 * change the member, save it where needed and set the user property, so that these stay in step.
 * TakeGroups replaces the list of groups, and Join saves, lists and tells each new one. An error
 * before the first answer of the run makes the player ineligible.
 */
#include "telemetry/experiments/ABTestConfiguration.h"

#include "core/singletons/CoreServices.h"
#include "engine/data/Characters.h"
#include "localization/ILocalizationService.h"
#include "localization/StoreLocalization.h"
#include "persistence/dataserver/DataServerClient.h"
#include "persistence/device/Device.h"
#include "persistence/saving/SaveManager.h"
#include "telemetry/PemboTelemetry.h"
#include "telemetry/TelemetryText.h"
#include "telemetry/player/PemboNetworkUser.h"

namespace game
{
ENGINE_FIELDS(ABTestConfiguration)

namespace
{
using Keys = ABTestConfiguration::TelemetryUserPropertyKeys;

// For players who were here before the tests and take part in none.
constexpr const char* RESET_PROPERTIES_ON_REINSTALL[] = {
    Keys::DEVICE_LOCATION, Keys::IS_INTERNAL, Keys::IS_USER_ELIGIBLE, Keys::IS_USER_NEW, Keys::IS_USER_REINSTALL,
    Keys::LANGUAGE,        Keys::NAME,        Keys::STORE_LOCATION,   Keys::VARIANT,     Keys::AFFECTED_CONFIGS,
};

// None for what is no text.
std::optional<std::string> TextIn(const Hashtable& table, std::string_view key)
{
    const JsonValue* const value = table.Find(key);
    return value && value->As<std::string>() ? std::optional(*value->As<std::string>()) : std::nullopt;
}

// True when it is news.
template <class T, class Set>
bool Take(std::optional<T> value, T before, Set set)
{
    if (!value)
        return false;
    set(*value);
    // Compares with a copy made before set ran; by now the member itself holds the new value.
    return *value != before;
}
}

// What is known of the player

void ABTestConfiguration::SetStoreLocation(const std::string& location)
{
    m_StoreLocation = location;
    PemboTelemetry::SetUserProperty(Keys::STORE_LOCATION, location);
}

void ABTestConfiguration::SetLanguage(const std::string& language)
{
    m_Language = language;
    PemboTelemetry::SetUserProperty(Keys::LANGUAGE, language);
}

void ABTestConfiguration::SetIsUserNew(bool isNew)
{
    m_IsUserNew = isNew;
    SaveManager::Instance()->Save(IS_USER_NEW_SAVE_KEY, isNew);
    PemboTelemetry::SetUserProperty(Keys::IS_USER_NEW, TelemetryText(isNew));
}

void ABTestConfiguration::SetIsUserEligible(bool isEligible)
{
    m_IsUserEligible = isEligible;
    SaveManager::Instance()->Save(IS_USER_ELIGIBLE_SAVE_KEY, isEligible);
    PemboTelemetry::SetUserProperty(Keys::IS_USER_ELIGIBLE, TelemetryText(isEligible));
}

void ABTestConfiguration::SetIsInternal(bool isInternal)
{
    m_IsInternal = isInternal;
    PemboTelemetry::SetUserProperty(Keys::IS_INTERNAL, TelemetryText(isInternal));
}

void ABTestConfiguration::SetIsUserReinstall(bool isReinstall)
{
    m_IsUserReinstall = isReinstall;
    PemboTelemetry::SetUserProperty(Keys::IS_USER_REINSTALL, TelemetryText(isReinstall));
}

void ABTestConfiguration::SetLocalValues()
{
    ServerResponseReceived.Add(this, [this](const auto&) { m_InitialDataServerRequestReceived = true; });
    StoreLocalization::LocaleChanged().Add(this,
                                           [this](const StoreLocale&) { SetStoreLocation(StoreLocalization::GetLocale().CurrencyCode()); });
    SetStoreLocation(StoreLocalization::GetLocale().CurrencyCode());
    const auto localization = CoreServices::Get<ILocalizationService>();
    if (const auto locale = localization ? localization->GetLocale() : std::nullopt)
        SetLanguage(locale->GetLanguage().GetTag());

    const Ref<SaveManager> saves = SaveManager::Instance();
    // The keys are marked as encrypted before they are read: LoadNewness asks for an encrypted
    // key.
    saves->AddEncryptedKey(IS_USER_NEW_SAVE_KEY);
    LoadNewness();
    saves->AddEncryptedKey(IS_USER_ELIGIBLE_SAVE_KEY);
    SetIsUserEligible(saves->Load(IS_USER_ELIGIBLE_SAVE_KEY, true));
    // The "or" keeps a mark that a document has set, even if the device itself doesn't count as
    // internal.
    SetIsInternal(m_IsInternal || Device::IsInternal());
    // Subscribed before UpdateStatus asks, so that a quick answer isn't missed.
    // IsAbInformationAvailable stays false until it comes.
    Device::FileRequestComplete().AddOnce(this, &ABTestConfiguration::OnInternalFileRequestComplete);
    Device::UpdateStatus();

    if (ABTestUserGroup::HasExistingData())
    {
        // Only told, not joined: the group is saved already, and its CONFIG_ properties wait for
        // the server to name it.
        m_UserGroups = {ABTestUserGroup()};
        m_UserGroups.front().Load();
        Tell(m_UserGroups.front());
    }
    m_IsLocalValuesSet = true;
}

// The first answer stays. Without a record of the player there is none yet.
void ABTestConfiguration::LoadNewness()
{
    const Ref<PemboNetworkUser> user = PemboNetworkUser::Current();
    const Ref<SaveManager> saves = SaveManager::Instance();
    // A saved answer wins over the count of installs. Without one, 1 install means new and 2 mean
    // not new. The other branch saves nothing, so a later run can still decide.
    if (user || saves->ContainsEncryptedKey(IS_USER_NEW_SAVE_KEY))
        SetIsUserNew(saves->Load(IS_USER_NEW_SAVE_KEY, !user || user->UserTelemetry().TotalNbInstall < 2));
    else
        PemboTelemetry::SetUserProperty(Keys::IS_USER_NEW, TelemetryText(m_IsUserNew));
}

void ABTestConfiguration::OnInternalFileRequestComplete()
{
    SetIsInternal(m_IsInternal || Device::IsInternal());
    m_IsInternalSet = true;
}

void ABTestConfiguration::ClearSavedData()
{
    // The flags in memory keep their values; only their saved copies go.
    for (ABTestUserGroup& group : m_UserGroups)
        group.ClearSavedData();
    m_UserGroups.clear();
    for (const char* const key : {IS_USER_NEW_SAVE_KEY, IS_USER_ELIGIBLE_SAVE_KEY})
        SaveManager::Instance()->Remove(key);
}

// What the server says

void ABTestConfiguration::LoadFromJsonFile(const JSONFile& document)
{
    const Hashtable& values = document.Values();
    PemboTelemetry::SetUserProperty(Keys::DEVICE_LOCATION, DataServerClient::ClientCountryCode());
    // Taken before TakeGroups empties the list; a group loaded from the save counts too.
    const bool wasInGroup = !m_UserGroups.empty();
    const bool hasChanged = TakeValues(values);
    // Without an array here the groups stay; an empty array removes them from the list.
    const JsonValue* const groups = values.Find("UserGroups");
    const bool hasGroups = groups && groups->As<ArrayList>();
    if (hasGroups)
        TakeGroups(*groups->As<ArrayList>());

    // From no group to one is joining; from one group to another isn't, and is reported only if
    // one of the values changed too.
    const bool hasJoined = hasGroups && !wasInGroup && !m_UserGroups.empty();
    if (hasJoined && !m_IsUserEligible)
        PemboTelemetry::LogEvent("ABTest_JoinedWhileNotEligible");
    if (hasJoined || (hasChanged && !m_UserGroups.empty()))
        PemboTelemetry::LogEvent("ABTest_DetailsUpdated");
    // Last, so that "N/A" replaces what was told above, such as the device's location. Only the
    // telemetry is reset, not the members.
    if (!m_IsUserNew && m_UserGroups.empty())
    {
        TelemetryParameters reset;
        for (const char* const key : RESET_PROPERTIES_ON_REINSTALL)
            reset[key] = NOT_APPLICABLE_FOR_REINSTALL;
        PemboTelemetry::SetUserProperties(reset);
    }
}

bool ABTestConfiguration::TakeValues(const Hashtable& values)
{
    // The store can be named but not forgotten, eligibility taken away but not given back, a device marked but not cleared.
    const auto unless = [](auto value, auto ignored) { return value == ignored ? std::nullopt : value; };
    // With |= each Take runs, where || would skip the rest after the first change.
    bool hasChanged = false;
    hasChanged |= Take(unless(TextIn(values, "StoreLocation"), std::optional<std::string>(UNKNOWN)), m_StoreLocation,
                       [&](auto& v) { SetStoreLocation(v); });
    hasChanged |= Take(TextIn(values, "Language"), m_Language, [&](auto& v) { SetLanguage(v); });
    hasChanged |= Take(values.TryGetValue<bool>("IsUserNew"), m_IsUserNew, [&](bool v) { SetIsUserNew(v); });
    hasChanged |= Take(unless(values.TryGetValue<bool>("IsUserEligible"), std::optional(true)), m_IsUserEligible,
                       [&](bool v) { SetIsUserEligible(v); });
    hasChanged |=
        Take(unless(values.TryGetValue<bool>("IsInternal"), std::optional(false)), m_IsInternal, [&](bool v) { SetIsInternal(v); });
    return hasChanged;
}

void ABTestConfiguration::TakeGroups(const ArrayList& groups)
{
    m_UserGroups.clear();
    for (const JsonValue& element : groups)
    {
        const Hashtable* const table = element.As<Hashtable>();
        if (!table)
            continue;
        // A missing text becomes "", and IsComplete then refuses the group.
        const ABTestUserGroup group(TextIn(*table, "Name").value_or(""), TextIn(*table, "Variant").value_or(""),
                                    table->GetTexts("Configs"));
        if (group.IsComplete())
            Join(group);
    }
}

void ABTestConfiguration::Join(const ABTestUserGroup& group)
{
    // The save has one place, and so have the telemetry's name and variant: with groups A and B
    // the list holds both, those hold B.
    group.Save();
    m_UserGroups.push_back(group);
    Tell(group);
    // A configuration named "Shop" gives CONFIG_SHOP = "abTest". The set lets each key be told
    // once, though TakeGroups may join the same group again.
    for (const std::string& name : group.ConfigsAffected())
        if (const std::string key = "CONFIG_" + ToUpper(name); m_AffectedConfigs.insert(key).second)
            PemboTelemetry::SetUserProperty(key, "abTest");
}

void ABTestConfiguration::Tell(const ABTestUserGroup& group)
{
    PemboTelemetry::SetUserProperties(
        {{Keys::NAME, group.Name()}, {Keys::VARIANT, group.Variant()}, {Keys::AFFECTED_CONFIGS, group.ConfigsText()}});
}

// Who could not be reached at first stays out of tests for good: nobody knows what he has seen until then.
void ABTestConfiguration::OnServerResponseError(const DataServerRequest& request)
{
    Super::OnServerResponseError(request);
    // After one answer, later errors change nothing. The false is saved, and a server's true can't
    // undo it.
    if (!m_InitialDataServerRequestReceived)
        SetIsUserEligible(false);
}
}
