/*
 * Links a piece of track to the light over the board. It listens to the piece's loader, finds the
 * lever in the loaded visual and hands it to DayAndNight; placing or tapping the piece then asks
 * DayAndNight to switch. The lever itself isn't turned from here.
 */
#include "game/stunts/rides/NightTimeSwitchComponent.h"

#include "core/notifications/Notification.h"
#include "game/grid/board/Board.h"
#include "game/stunts/rides/NightTimeSwitch.h"
#include "game/track/TrackPieceComponent.h"
#include "ui/loading/AutoLoader.h"

namespace game
{
ENGINE_FIELDS(NightTimeSwitchComponent, m_Trigger, m_TrackPieceComponent)

namespace
{
// Looked up at each use, so it follows the current board. Null when there is none, which the
// callers check.
Ref<DayAndNight> Ambience() { return Board::PartOf<DayAndNight>(Board::Current()); }
}

void NightTimeSwitchComponent::Initialize()
{
    CallOnEachCar({m_Trigger}, &NightTimeSwitchComponent::OnTriggered);
    if (m_TrackPieceComponent && m_TrackPieceComponent->GetAutoLoader())
        m_TrackPieceComponent->GetAutoLoader()->RegisterObserver(this);
}

void NightTimeSwitchComponent::OnNotify(Ref<ISubject> subject, const Value& arguments)
{
    Super::OnNotify(subject, arguments);
    const auto news = arguments.Get<sNotification>();
    // Both the key and the sender have to fit, so that only the piece's own loader counts.
    if (news && news->Key == AutoLoader::AUTO_LOAD_COMPLETE_KEY && m_TrackPieceComponent &&
        Cast<AutoLoader>(subject) == m_TrackPieceComponent->GetAutoLoader())
        OnLoadingDone(news->Get<Ref<SceneObject>>(0).value_or(nullptr));
}

void NightTimeSwitchComponent::OnLoadingDone(Ref<SceneObject> visual)
{
    m_IsLoaded = true;
    // Without a lever the piece still counts as loaded and can switch the light.
    m_NightTimeSwitch = visual ? visual->GetBelow<NightTimeSwitch>(true) : nullptr;
    if (const Ref<DayAndNight> ambience = Ambience(); ambience && m_NightTimeSwitch)
        ambience->AddNightTimeSwitch(m_NightTimeSwitch);
}

void NightTimeSwitchComponent::OnGridObjectPlaced(Ref<GridHandler> gridHandler)
{
    Super::OnGridObjectPlaced(gridHandler);
    Toggle();
}

void NightTimeSwitchComponent::OnClicked()
{
    Super::OnClicked();
    Toggle();
}

void NightTimeSwitchComponent::Toggle()
{
    // Before the visual has come, neither placing nor tapping has an effect on the light.
    if (const Ref<DayAndNight> ambience = Ambience(); ambience && m_IsLoaded)
        ambience->Switch();
}
}
