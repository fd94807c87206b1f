/*
 * Ties the speed lever to the trains of the current builder mode. Initialize subscribes to the
 * train controller and the builder camera. After that, news arrives in OnNotify, which either
 * redraws the lever or lets OnEnginesChanged choose a new target speed. The cover object also
 * serves as the stored "disabled" state, which OpenPanel reads before it wakes the lever.
 */
#include "game/scene/hud/TrainSpeedControlPanel.h"

#include "core/notifications/Notification.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/camera/BuilderCamera.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/PlayState.h"
#include "game/catalogue/tables/EventData.h"
#include "game/scene/hud/SpeedLever.h"
#include "game/trains/driving/TrainController.h"
#include "ui/widgets/buttons/UIPanel.h"

namespace game
{
ENGINE_FIELDS(TrainSpeedControlPanel, m_Panel, m_DisabledButton, m_SpeedLever)

void TrainSpeedControlPanel::Initialize()
{
    m_DisabledButton->SetActive(false);
    m_SpeedLever->Init();
    const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode();
    builderMode->GetTrainController()->RegisterObserver(this);
    RegisterObserver(builderMode->GetBuilderCamera());
    if (GenericFunctions::IsTutorialOver() && PlayState::Now().m_Mode == eGameMode::NAVIGATION_MODE)
        OpenPanel();
    else
        ClosePanel();
    NotifyObservers(sNotification(Global::EventData::TouchEvents::RESTART_INACTIVITY, Ref(this)));
}

void TrainSpeedControlPanel::OnDestroy()
{
    // Leaves all builder modes rather than just the current one, which need not be the one that
    // Initialize subscribed to.
    ToolProvider::UnRegisterObserverFromAllBuilderModes(this);
    Super::OnDestroy();
}

void TrainSpeedControlPanel::OpenPanel()
{
    m_Panel->Show();
    // A covered lever stays asleep when the panel comes in. SetDisableState(false) wakes it later.
    if (!m_DisabledButton->IsActiveSelf())
        m_SpeedLever->Activate(false);
}

void TrainSpeedControlPanel::ClosePanel()
{
    m_Panel->Hide();
    m_SpeedLever->Deactivate(false);
}

float TrainSpeedControlPanel::AnimationDuration() const { return m_Panel->IsHidden() ? 0 : m_Panel->m_AnimationDuration; }

void TrainSpeedControlPanel::SetDisableState(bool isDisabled)
{
    m_DisabledButton->SetActive(isDisabled);
    if (isDisabled)
        m_SpeedLever->Deactivate(true);
    else
        m_SpeedLever->Activate(false);
}

void TrainSpeedControlPanel::OnNotify(Ref<ISubject> subject, const Value& arguments)
{
    Super::OnNotify(subject, arguments);
    const auto news = arguments.Get<sNotification>();
    // The camera's news goes to the base class above and ends here.
    if (!news || !Cast<TrainController>(subject))
        return;
    // Speed news carries a float in slot 0. A missing value counts as 0, and any speed other than
    // 0 shows the lever as driving.
    if (news->Key == TrainController::TRAINS_ON_TRACK_UPDATED_KEY)
        OnEnginesChanged();
    else if (news->Key == TrainController::TRAIN_SPEED_CHANGED_KEY)
        m_SpeedLever->UpdateVisualOnly(news->Get<float>(0).value_or(0) != 0);
}

void TrainSpeedControlPanel::OnEnginesChanged()
{
    const Ref<TrainController> trains = ToolProvider::GetCurrentBuilderMode()->GetTrainController();
    const bool hasEngines = !trains->EnginesOnTrackIds().empty();
    // On a ride none is put there. When a wreck vanishes, the others go on or stand as the lever says.
    if (hasEngines && PlayState::Now().m_Mode == eGameMode::NAVIGATION_MODE)
        return;
    // An empty track sets the target to 0 in every mode. With engines there, this line is reached
    // only outside navigation mode.
    trains->SetTargetSpeedWithUIUpdate(hasEngines ? TrainController::GO_SPEED : 0);
    if (!GenericFunctions::IsTutorialOver())
        return;
    // An empty track puts the lever to sleep only while the panel is hidden; a visible lever keeps
    // its state.
    if (hasEngines && !m_Panel->IsHidden())
        m_SpeedLever->Activate(false);
    else if (!hasEngines && m_Panel->IsHidden())
        m_SpeedLever->Deactivate(false);
}
}
