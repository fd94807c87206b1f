#pragma once

#include "engine/Engine.h"
#include "engine/canvas/Button.h"

namespace game
{
// A button for testers, in the lower left corner: it empties the device's own cloud store, and asks to close the app.
class PNCloudStorageDebugButtons : public Component
{
    ENGINE_CLASS(PNCloudStorageDebugButtons, Component)

public:
    static void ShowMessageBox(const std::string& message, const std::string& title = {}, bool isLocalized = false);

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void OnPressed();

    bool m_ShowOnProdBuild = false;
    Ref<Button> m_Button;
};
}
