#include "game/trains/camera/NavigationHandler.h"

#include "core/notifications/Notification.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/trains/driving/Engine.h"
#include "game/trains/driving/TrainController.h"

namespace game
{
ENGINE_FIELDS(NavigationHandler, m_NavigationCamera)

void NavigationHandler::Initialize()
{
    m_NavigationCamera->Initialize();
    const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode();
    if (!builderMode)
        return;
    for (const Ref<BasicTrain>& train : builderMode->GetTrainController()->TrainsOnGrid())
        if (const Ref<Engine> engine = Cast<Engine>(train))
            RegisterObserver(engine);
}

void NavigationHandler::SetReady(Ref<Engine> engine)
{
    m_NavigationCamera->SetCameraReady(engine);
    NotifyObservers(sNotification(ACTIVATE_NAVIGATION_MODE_KEY));
}

void NavigationHandler::DeactivateNavigationMode()
{
    m_NavigationCamera->Deactivate();
    NotifyObservers(sNotification(DEACTIVATE_NAVIGATION_MODE_KEY));
}
}
