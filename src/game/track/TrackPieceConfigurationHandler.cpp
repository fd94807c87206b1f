/*
 * Ties buttons on a piece to its paths: each starts out showing whether its path is active, and a
 * press switches the path and then the button.
 */
#include "game/track/TrackPieceConfigurationHandler.h"

#include "game/track/TrackPath.h"

namespace game
{
ENGINE_FIELDS(TrackPieceConfigurationHandler, m_Links)

void TrackPieceConfigurationHandler::OnCreate()
{
    for (const TrackHandlerLinker& link : m_Links)
    {
        link.m_Button->SetButtonState(link.m_Path->IsPathActive());
        link.m_Button->m_OnButtonTaped = [this](Ref<TrackHandlerButton> sender) { OnTrackButtonPressed(sender); };
    }
}

void TrackPieceConfigurationHandler::OnTrackButtonPressed(Ref<TrackHandlerButton> sender)
{
    for (const TrackHandlerLinker& link : m_Links)
        if (link.m_Button == sender)
        {
            link.m_Path->SetPathActive(!link.m_Path->IsPathActive());
            // The state is read back from the path, not assumed, so the button shows what the path
            // really took on.
            return sender->SetButtonState(link.m_Path->IsPathActive());
        }
}

void TrackPieceConfigurationHandler::SetVisible(bool isVisible)
{
    for (const TrackHandlerLinker& link : m_Links)
        link.m_Button->Owner()->SetActive(isVisible);
}
}
