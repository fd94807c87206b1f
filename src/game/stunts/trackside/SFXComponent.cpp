#include "game/stunts/trackside/SFXComponent.h"

#include "audio/AudioManager.h"
#include "game/builder/ToolProvider.h"
#include "game/scene/hud/GameUIController.h"
#include "game/trains/camera/NavigationCamera.h"
#include "game/trains/camera/NavigationHandler.h"
#include "game/trains/driving/Engine.h"
#include "game/trains/zones/TrackEvent.h"

namespace game
{
ENGINE_FIELDS(SFXComponent, m_OnlyTriggerInFirstPerson, m_Trigger, m_OnTriggerClips)

bool IsHeardDriver(Ref<BasicTrain> train, bool onlyInFirstPerson)
{
    if (!train || !train->IsDriver())
        return false;
    if (!onlyInFirstPerson)
        return true;
    const Ref<GameUIController> screen = ToolProvider::GetGameUIController();
    const Ref<NavigationHandler> navigation = screen ? screen->GetNavigationHandler() : nullptr;
    const Ref<NavigationCamera> camera = navigation ? navigation->GetNavigationCamera() : nullptr;
    return camera && camera->IsNavigationModeActive() && Ref<BasicTrain>(camera->SelectedTrain()) == train;
}

void SFXComponent::OnCreate()
{
    if (m_Trigger)
        m_Trigger->Initialize([this](Ref<BasicTrain> train, Ref<TrackEvent> trackEvent) { OnTrainEntered(train, trackEvent); });
}

void SFXComponent::OnTrainEntered(Ref<BasicTrain> train, Ref<TrackEvent>)
{
    if (IsHeardDriver(train, m_OnlyTriggerInFirstPerson))
        TriggerSFX();
}

void SFXComponent::TriggerSFX() { AudioManager::Instance()->PlayRandomSFX(m_OnTriggerClips); }
}
