/*
 * Lists m_SubjectsList, inherited from Observing, as a field of Observer.
 */
#include "core/notifications/Observer.h"

namespace game
{
ENGINE_FIELDS(Observer, m_SubjectsList)
}
