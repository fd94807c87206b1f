#pragma once

#include "persistence/configuration/DynamicConfiguration.h"

namespace game
{
// A configuration whose document can say something else under conditions: only in one country, from a date on, and so on. Under
// "Filters" it lists kinds of conditions; see ConfigurationFilter.
class FilterableConfiguration : public DynamicConfiguration
{
    ENGINE_CLASS(FilterableConfiguration, DynamicConfiguration)

public:
    // Looks at the conditions again. What no longer holds stays until the next document.
    void ReloadOverrides();
    // The same for all that there are.
    static void UpdateFilterStatuses();

protected:
    void OnEnable() override;
    void OnDisable() override;
    void Preprocess(JSONFile& document) override;
    // Puts the values that count now into the document. What is read from it still has its old values then.
    virtual void ApplyOverrides(JSONFile& document, const Hashtable& overrides);

private:
    Hashtable ProcessFilters(const JSONFile& document);
    void FollowDeviceStatus();
    void OnDeviceStatus();

    // When it was last asked.
    bool m_WasInternalDevice = false;
};
}
