#pragma once

#include <string>

namespace game
{
enum class eAgeGateLabel
{
    CHALLENGE_PROMPT,
    TITLE,
    TOP_TITLE,
    MIDDLE_TITLE,
    // Where the way leads, or why somebody asks.
    BOTTOM_TITLE,
    USER_INPUT,
};

// What stands on a gate. One without a text takes no room.
class IAgeGateLabels
{
public:
    virtual ~IAgeGateLabels() = default;
    virtual std::string GetLabel(eAgeGateLabel label) const = 0;
    virtual void SetLabel(eAgeGateLabel label, const std::string& text) = 0;
};
}
