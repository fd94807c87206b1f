/*
 * Links the train controller, the engines and the driving camera. Initialize subscribes to the
 * controller, and each notification from it registers the engines on the grid as observers, so
 * that they hear when driving mode begins and ends.
 */
#include "game/trains/camera/NavigationHandler.h"

#include "core/notifications/Notification.h"
#include "game/catalogue/tables/EventData.h"
#include "game/grid/board/Board.h"
#include "game/trains/driving/Engine.h"
#include "game/trains/driving/TrainController.h"

namespace game
{
ENGINE_FIELDS(NavigationHandler, m_NavigationCamera)

void NavigationHandler::Initialize()
{
    m_NavigationCamera->Initialize();
    if (const Ref<TrainController> trains = Board::PartOf<TrainController>(Board::Current()))
    {
        trains->RegisterObserver(this);
        // Engines already on the grid would otherwise wait for the controller's next notification.
        TellEngines(*trains);
    }
}

void NavigationHandler::OnNotify(Ref<ISubject> subject, const Value& arguments)
{
    Super::OnNotify(subject, arguments);
    if (const Ref<TrainController> trains = Cast<TrainController>(subject))
        TellEngines(*trains);
}

void NavigationHandler::TellEngines(const TrainController& trains)
{
    for (const Ref<BasicTrain>& train : trains.TrainsOnGrid())
        if (const Ref<Engine> engine = Cast<Engine>(train))
            RegisterObserver(engine);
}

void NavigationHandler::SetReady(Ref<Engine> engine)
{
    // The camera comes first, so that it has its engine by the time observers react to the mode.
    m_NavigationCamera->SetCameraReady(engine);
    NotifyObservers(sNotification(Global::EventData::TrainEvents::ACTIVATE_NAVIGATION_MODE_KEY));
}

void NavigationHandler::DeactivateNavigationMode()
{
    m_NavigationCamera->Deactivate();
    NotifyObservers(sNotification(Global::EventData::TrainEvents::DEACTIVATE_NAVIGATION_MODE_KEY));
}
}
