#pragma once

#include "settings/gates/legacy/NumberAgeGateView.h"

namespace game
{
// The older question before advertisements. It no longer asks: who comes here has passed, unless a newer gate knows better, and goes on
// to the main menu.
class AdvertisementAgeGate : public BirthYearAgeGateView
{
    ENGINE_CLASS(AdvertisementAgeGate, BirthYearAgeGateView)

public:
    static constexpr const char* DEFAULT_NEXT_VIEW_KEY = "GO_TO_MAIN_MENU";

    virtual std::string NextViewKey() const { return DEFAULT_NEXT_VIEW_KEY; }

protected:
    void OnCreate() override;
    void OnViewOpened() override;

private:
    Routine LeadOn();

    Ref<SceneObject> m_MessageBox, m_AgeGateObject;
};
}
