/*
 * Lists m_SubjectsList, inherited from Observing, as a field of SubjectObserver.
 */
#include "core/notifications/SubjectObserver.h"

namespace game
{
ENGINE_FIELDS(SubjectObserver, m_SubjectsList)
}
