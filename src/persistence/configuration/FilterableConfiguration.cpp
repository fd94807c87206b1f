/*
 * Writes the values that hold under the present conditions over those of the document before it is
 * adopted. Preprocess, called by Reload, collects them with ProcessFilters and hands them to
 * ApplyOverrides. Filters go from the lowest priority to the highest, so for the same key the
 * highest wins. UpdateFilterStatuses has the enabled configurations repeat this on the document
 * they hold, and a device whose internal status changes leads to a new Load.
 */
#include "persistence/configuration/FilterableConfiguration.h"

#include "core/log/Depembo.h"
#include "persistence/configuration/ConfigurationFilter.h"
#include "persistence/device/Device.h"

namespace game
{
ENGINE_FIELDS(FilterableConfiguration)

namespace
{
constexpr std::string_view DEPEMBO_TAG = "FilterConfiguration";

PerRun<Event<>> s_ReloadRequired;

// {"RegionFilter": {"Priority": 2, "Content": [entries]}}, or the entries alone as they once stood there.
struct sListedFilter
{
    // Both members point into the document, so it must neither change nor go away while the sorted
    // map is in use.
    std::string_view m_Name;
    const ArrayList* m_Entries;
};

// From the lowest priority to the highest. Of two that are equal the later one makes room below.
std::map<int, sListedFilter> SortByPriority(const Hashtable& filters, const std::string& documentName)
{
    std::map<int, sListedFilter> sorted;
    for (const auto& [name, value] : filters)
    {
        if (name.empty() || value.IsNull())
            continue;
        // A value that is no table is taken as the entries themselves, with priority 0.
        const Hashtable* const table = value.As<Hashtable>();
        if (!table)
            Depembo::LogWarning(DEPEMBO_TAG, documentName + ": \"" + name + "\" has no priority and may come in the wrong order");
        const JsonValue* const content = table ? table->Find("Content") : &value;
        int priority = table ? table->TryGetValue<int>("Priority").value_or(0) : 0;
        // Filters of priority 2, 2 and 1, met in this order, end up at 2, 1 and 0: the second
        // gives way to 1, and the third finds that taken.
        while (sorted.contains(priority))
            --priority;
        sorted[priority] = {name, content ? content->As<ArrayList>() : nullptr};
    }
    return sorted;
}
}

void FilterableConfiguration::OnEnable()
{
    DynamicConfiguration::OnEnable();
    s_ReloadRequired->AddOnce(this, &FilterableConfiguration::ReloadOverrides);
}

void FilterableConfiguration::OnDisable()
{
    s_ReloadRequired->Remove(this, &FilterableConfiguration::ReloadOverrides);
    DynamicConfiguration::OnDisable();
}

void FilterableConfiguration::UpdateFilterStatuses() { s_ReloadRequired->RaiseGuarded("the conditions of a configuration"); }

void FilterableConfiguration::ReloadOverrides()
{
    if (m_Configuration.Values().empty())
        return;
    // A copy, because Adopt needs the present document whole in case the reading fails.
    JSONFile document = m_Configuration;
    Preprocess(document);
    // Adopt and not Reload: the fields are read again, but Updated isn't raised.
    Adopt(std::move(document));
}

// ProcessFilters has returned before ApplyOverrides starts, so nothing points into the document
// any more when it changes.
void FilterableConfiguration::Preprocess(JSONFile& document) { ApplyOverrides(document, ProcessFilters(document)); }

void FilterableConfiguration::ApplyOverrides(JSONFile& document, const Hashtable& overrides)
{
    // An override replaces the whole top-level value; tables inside aren't merged.
    for (const auto& [key, value] : overrides)
        document.Values()[key] = value;
}

Hashtable FilterableConfiguration::ProcessFilters(const JSONFile& document)
{
    Hashtable overrides;
    const JsonValue* const member = document.Values().Find("Filters");
    const Hashtable* const filters = member ? member->As<Hashtable>() : nullptr;
    if (!filters)
        return overrides;
    for (const auto& [priority, listed] : SortByPriority(*filters, document.FileKey()))
    {
        const ConfigurationFilter* const filter = ConfigurationFilter::Find(listed.m_Name);
        if (!filter)
            Depembo::LogError(DEPEMBO_TAG, document.FileKey() + ": there is no filter \"" + std::string(listed.m_Name) + "\"");
        // Entries are null when the content is missing or no list. This comes after the log, so an
        // unknown name is reported in that case too.
        if (!filter || !listed.m_Entries)
            continue;
        if (filter->m_Name == ConfigurationFilter::INTERNAL_DEVICE)
            FollowDeviceStatus();
        for (const auto& [key, value] : filter->GetOverrides(*listed.m_Entries))
            overrides[key] = value;
    }
    return overrides;
}

// Whether this is one of the maker's devices may turn out later, when their network has been found.
void FilterableConfiguration::FollowDeviceStatus()
{
    // The status is noted and the handler added before UpdateStatus, so that a request that
    // completes at once is compared correctly.
    m_WasInternalDevice = Device::IsInternal();
    Device::FileRequestComplete().AddOnce(this, &FilterableConfiguration::OnDeviceStatus);
    Device::UpdateStatus();
}

void FilterableConfiguration::OnDeviceStatus()
{
    // Removed before Load, which can lead back to FollowDeviceStatus and add the handler anew;
    // removing it afterwards would undo that.
    Device::FileRequestComplete().Remove(this, &FilterableConfiguration::OnDeviceStatus);
    // An unchanged status ends the round. Loading in any case could ask, complete and load again
    // without end.
    if (Device::IsInternal() != m_WasInternalDevice)
        Load();
}
}
