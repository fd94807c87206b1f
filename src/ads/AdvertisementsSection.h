#pragma once

#include "settings/screen/sections/ToggleSwitchSection.h"
#include "ui/flow/ViewComponent.h"

namespace game
{
// News about the maker's other games, where parents may switch them off.
class AdvertisementsSection : public ToggleSwitchSection
{
    ENGINE_CLASS(AdvertisementsSection, ToggleSwitchSection)

protected:
    bool IsSectionEnabled() const override;
    bool LoadState() const override;
    void SaveState(bool isOn) override;
};

// Brings their row back with the screen: what was decided above it may allow them again. The screen hides the row where they aren't.
class AdvertisementsSectionViewComponent : public ViewComponent
{
    ENGINE_CLASS(AdvertisementsSectionViewComponent, ViewComponent)

public:
    void OnFocusGain() override;

private:
    Ref<RectTransform> m_SectionContainer;
};
}
