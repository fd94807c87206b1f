#pragma once

#include "engine/Engine.h"

namespace game
{
class BuilderScrollItemController;
enum class eGridObjectType;

// The tray at the lower edge of the screen, from which pieces are pulled onto the board.
class TrayController : public Component
{
    ENGINE_CLASS(TrayController, Component)

public:
    // The tray has another content, and is open again. Handlers are called once.
    Event<> m_OnTrayRefreshed;

    void Initialize(eGridObjectType initialTrayId, [[maybe_unused]] bool hideAtStart) { m_CurrentTrayId = initialTrayId; }
    void OpenTray() { m_IsHidden = false; }
    void CloseTray() { m_IsHidden = true; }
    // Whether it did.
    bool ChangeTray(eGridObjectType newTrayId, [[maybe_unused]] bool refreshImmediately, [[maybe_unused]] bool refreshSelf)
    {
        const bool hasChanged = std::exchange(m_CurrentTrayId, newTrayId) != newTrayId;
        if (hasChanged)
            std::exchange(m_OnTrayRefreshed, Event<>()).Raise();
        return hasChanged;
    }
    void ChangeTrayForSkin(eGridObjectType newTrayId) { m_CurrentTrayId = newTrayId; }
    void RefreshTrayIcons() {}
    void SetVisualActivationStatus([[maybe_unused]] bool isActivate) {}
    bool ObjectIsInThatTray([[maybe_unused]] const std::string& itemID, [[maybe_unused]] eGridObjectType trayId) { return false; }

    eGridObjectType CurrentTrayID() const { return m_CurrentTrayId; }
    bool IsHidden() const { return m_IsHidden; }
    float AnimationDuration() const { return 0; }
    Ref<BuilderScrollItemController> ScrollItemController() const;

private:
    eGridObjectType m_CurrentTrayId{};
    bool m_IsHidden = false;
};
}
