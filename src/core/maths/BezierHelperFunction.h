#pragma once

#include "engine/base/Maths.h"

#include <functional>
#include <string>

namespace game
{
// An aid of a tool that edits paths: while its key is held, it says where the next point goes.
class BezierHelperFunction
{
public:
    using EventFunction = std::function<engine::Vector3()>;
    using PositionFunction = std::function<engine::Vector3(engine::Vector3)>;

    // One function finds a place when the key goes down, the other follows the pointer. Either may be missing.
    BezierHelperFunction(int shortcutKeyCode, std::string functionName, EventFunction eventFunction = {},
                         PositionFunction positionFunction = {});

    const std::string& FunctionName() const { return m_FunctionName; }
    int ShortcutKeyCode() const { return m_ShortcutKeyCode; }
    bool IsBeingUsed() const { return m_IsBeingUsed; }
    engine::Vector3 OutputPosition() const { return m_OutputPosition; }

    void ProcessHelperFunction(int currentlyHeldKey);
    void ProcessHelperFunction(engine::Vector3 position);
    void CheckFunctionRelease(int currentlyHeldKey);

    // False when a part of it is not a number.
    static bool IsOutputValid(engine::Vector3 output);

private:
    int m_ShortcutKeyCode;
    std::string m_FunctionName;
    EventFunction m_EventFunction;
    PositionFunction m_PositionFunction;
    bool m_IsBeingUsed = false;
    engine::Vector3 m_OutputPosition;
};
}
