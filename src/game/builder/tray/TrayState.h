#pragma once

#include "engine/base/PerRun.h"
#include "game/catalogue/GameEnums.h"

namespace game
{
// What the tray of the game's screen does at the moment, for those who lie in it or stand beside it. The tray, its tabs and the bin
// write it.
struct TrayState
{
    static TrayState& Now();

    // What lies in it. NONE without a tray.
    eGridObjectType m_Shown = eGridObjectType::NONE;
    // Closed, or about to close.
    bool m_IsHidden = false;
    // While it comes, and while it is there. A finger that still rests on one of its things when it goes has lost that.
    bool m_CanDragOutBuilderItem = true;
    // Whether a tap on a tab changes it.
    bool m_IsListeningToTabs = false;
    // The bin is in its place.
    bool m_IsGarbageActive = false;
};

inline TrayState& TrayState::Now()
{
    static PerRun<TrayState> s_Now;
    return *s_Now;
}
}
