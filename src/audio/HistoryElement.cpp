/*
 * Fills a row with the name of the voiceover's resource and the local time of the call, skipping
 * missing texts.
 */
#include "audio/HistoryElement.h"

#include "engine/data/Dates.h"

namespace game
{
ENGINE_FIELDS(HistoryElement, m_VOName, m_TimeStamp)

void HistoryElement::Setup(const ManagedVoiceover& voiceover)
{
    if (m_VOName)
        m_VOName->SetText(voiceover.Resource()->Name());
    if (m_TimeStamp)
        m_TimeStamp->SetText(DateText(ToLocal(UtcNow()), "HH:mm:ss"));
}
}
