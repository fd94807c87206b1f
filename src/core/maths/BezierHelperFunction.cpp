/*
 * Follows one key through its press, the pointer's moves and its release. The press may find a
 * place, moves renew it while the aid is in use, and another held key ends the use.
 */
#include "core/maths/BezierHelperFunction.h"

namespace game
{
BezierHelperFunction::BezierHelperFunction(int shortcutKeyCode, std::string functionName, EventFunction eventFunction,
                                           PositionFunction positionFunction)
    : m_ShortcutKeyCode(shortcutKeyCode), m_FunctionName(std::move(functionName)), m_EventFunction(std::move(eventFunction)),
      m_PositionFunction(std::move(positionFunction))
{
}

void BezierHelperFunction::ProcessHelperFunction(int currentlyHeldKey)
{
    if (currentlyHeldKey != m_ShortcutKeyCode)
        return;
    if (m_EventFunction)
        m_OutputPosition = m_EventFunction();
    // An event function reports that it found no place by a part that is not a number. Without
    // such a function the key alone is enough.
    m_IsBeingUsed = !m_EventFunction || IsOutputValid(m_OutputPosition);
}

void BezierHelperFunction::ProcessHelperFunction(engine::Vector3 position)
{
    if (!m_IsBeingUsed)
        return;
    // A place from the position function is taken as it comes; only the kept one is tested.
    if (m_PositionFunction)
        m_OutputPosition = m_PositionFunction(position);
    else
        m_IsBeingUsed = IsOutputValid(m_OutputPosition);
}

void BezierHelperFunction::CheckFunctionRelease(int currentlyHeldKey)
{
    if (currentlyHeldKey != m_ShortcutKeyCode)
        m_IsBeingUsed = false;
}

bool BezierHelperFunction::IsOutputValid(engine::Vector3 output)
{
    return !std::isnan(output.x) && !std::isnan(output.y) && !std::isnan(output.z);
}
}
