#pragma once

#include "engine/Engine.h"

namespace game
{
// A named way from one screen to another, with its flags and what it hands to the screen that it opens.
class ActionNode
{
public:
    static constexpr const char* ACTION_PARAM = "ACTION";
    static constexpr const char* FROM_PARAM = "FROM";

    ActionNode() = default;
    // Carries its own key as the parameter "ACTION".
    ActionNode(std::string key, std::string view);

    const Value* GetParameter(std::string_view parameterKey) const;
    // The first value of a key stays.
    void AddParameter(const std::string& parameterKey, Value value);

    std::string Key;
    // The screen that it opens; with none it closes the top one.
    std::string View;
    // Behind the loading screen, with the departing screens destroyed before the next is loaded.
    bool Loading = false;
    // Above the current screen, which stays.
    bool Popup = false;
    // Anew, even when the screen is already open.
    bool Reload = false;
    // The screen is moved to the depth of its place on the stack.
    bool Reposition = true;
    // A pop-up dims what lies behind it.
    bool Overlay = true;
    // Asked for in the middle of a change of screens, it waits instead of being refused.
    bool Queue = false;
    bool UnstackAllPopup = false;
    bool UnstackPreviousPopup = false;
    Parameters m_Parameters;
};

// A screen, with the ways that lead on from it.
class ViewNode
{
public:
    static constexpr float OVERLAY_OFFSET = 1;

    const ActionNode* GetAction(std::string_view actionKey) const;
    const Value* GetParameter(std::string_view parameterKey) const;
    // The first of a key stays.
    void AddAction(std::shared_ptr<const ActionNode> action);
    void AddParameter(const std::string& parameterKey, Value value);

    std::string Key;
    // Of its scene, and of that scene's root object.
    std::string Name;
    // What the back key does.
    std::string DefaultAction;
    // The back key asks whether to leave the app.
    bool ExitsOnBack = false;
    // How far behind the screen the dimming lies.
    std::optional<float> OverlayOffset = OVERLAY_OFFSET;
    std::string ContextName;
    bool TrackTelemetry = true;
    bool ClearActionQueue = false;
    Parameters m_Parameters;
    // Shared with the screens that inherit them.
    std::map<std::string, std::shared_ptr<const ActionNode>, std::less<>> m_Actions;
};
}
