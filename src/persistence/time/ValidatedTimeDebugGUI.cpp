/*
 * Writes the clock's state into the text anew in each frame, so no change has to be listened for.
 */
#include "persistence/time/ValidatedTimeDebugGUI.h"

#include "persistence/time/ValidatedTime.h"

namespace game
{
ENGINE_FIELDS(ValidatedTimeDebugGUI, m_Text)

void ValidatedTimeDebugGUI::OnFrame()
{
    m_Text->SetText(ValidatedTime::Instance()->ToString());
    m_Text->SetColour(ValidatedTime::IsTrusted() ? Colour{0, 1, 0, 1} : Colour{1, 0, 0, 1});
}
}
