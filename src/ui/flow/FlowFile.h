#pragma once

#include "ui/flow/FlowNodes.h"

namespace game
{
// How screens lie behind one another. A flow file changes those that it names.
struct sFlowSettings
{
    static constexpr float LOADING_DEPTH = -75;
    static constexpr float OVERLAY_DEPTH = -2.9f;
    static constexpr float POPUP_DEPTH = -3;
    static constexpr float POPUP_DEPTH_OFFSET = -1;

    bool m_ClearActionQueue = true;
    float m_LoadingDepth = LOADING_DEPTH;
    float m_OverlayDepth = OVERLAY_DEPTH;
    float m_PopupDepth = POPUP_DEPTH;
    // Added once for every screen that lies below.
    float m_PopupDepthOffset = POPUP_DEPTH_OFFSET;
    float m_OverlayOffset = 0;
    bool m_HasOverlayOffset = false;
};

// All screens of the app, and the actions that can be triggered from any of them.
struct sFlowManagerXMLData
{
    std::map<std::string, std::shared_ptr<const ViewNode>, std::less<>> views;
    std::map<std::string, std::shared_ptr<const ActionNode>, std::less<>> flowActions;
};

// Reads the text of a flow file. An error in it is logged and leaves the flow empty, and the settings read before it.
sFlowManagerXMLData ReadFlow(std::string_view text, sFlowSettings& settings);
}
