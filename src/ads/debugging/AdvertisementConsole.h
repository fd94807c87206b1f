#pragma once

#include "engine/Engine.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/ScrollView.h"
#include "engine/canvas/Text.h"
#include "engine/canvas/Toggle.h"

namespace game
{
// Shows developers why advertisements come, or don't. It is there on their devices only; elsewhere nothing is recorded.
class AdvertisementConsole : public Component
{
    ENGINE_CLASS(AdvertisementConsole, Component)

public:
    enum class eLevel
    {
        SUCCESS,
        INFO,
        WARNING,
        ERROR,
    };

    // From the start of the advertisements.
    static void Load();
    static void LogMessage(eLevel level, const std::string& log);
    static void LogServiceResponse(const std::string& message) { LogMessage(eLevel::INFO, "|-> SDK response: " + message); }
    static void ClearConsole();
    // Whether its window is open.
    static bool ShowGUIConsole();
    static void ToggleGUIConsole(bool show);
    static void SetToggleButtonVisibility(bool isVisible);

protected:
    void OnCreate() override;

private:
    void AddRow(eLevel level, const std::string& log);
    void RemoveRows();
    // Only the toggle that has changed counts.
    void Filter(const Toggle& toggle);
    void ScrollToBottom();

    Ref<Text> m_GridTemplate;
    Ref<RectTransform> m_GridParent;
    Ref<ScrollView> m_ConsoleScrollRect;
    Ref<Button> m_ClearButton, m_ToggleButton;
    // Named after the levels, and "All".
    std::vector<Ref<Toggle>> m_Toggles;
    Ref<SceneObject> m_Window;

    std::vector<std::pair<eLevel, Ref<Text>>> m_Rows;
};
}
