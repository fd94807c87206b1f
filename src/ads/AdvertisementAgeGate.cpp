/*
 * Lets the player straight through: creation counts an attempt and hides the panels, and opening
 * starts a routine that triggers the next view once the flow is idle.
 */
#include "ads/AdvertisementAgeGate.h"

#include "ads/AdvertisementHelper.h"
#include "persistence/saving/SaveManager.h"
#include "ui/flow/FlowManager.h"

namespace game
{
ENGINE_FIELDS(AdvertisementAgeGate, m_MessageBox, m_AgeGateObject)

void AdvertisementAgeGate::OnCreate()
{
    Super::OnCreate();
    AdvertisementHelper::IncreaseAttempt();
    for (const Ref<SceneObject>& panel : {m_MessageBox, m_AgeGateObject})
        if (panel)
            panel->SetActive(false);
}

void AdvertisementAgeGate::OnViewOpened()
{
    Super::OnViewOpened();
    Start(LeadOn());
}

Routine AdvertisementAgeGate::LeadOn()
{
    co_yield Until([] { return !FlowManager::Instance()->IsBusy(); });
    // A value already saved under this key is kept, even if it is false.
    if (const Ref<SaveManager> saves = SaveManager::Instance(); !saves->ContainsKey(AdvertisementHelper::PASSED_AGEGATE_KEY))
        saves->Save(AdvertisementHelper::PASSED_AGEGATE_KEY, true);
    FlowManager::Instance()->TriggerAction(NextViewKey());
}
}
