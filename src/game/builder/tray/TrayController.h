#pragma once

#include "engine/Engine.h"
#include "game/builder/tray/TrayState.h"

namespace game
{
class BuilderScrollItemController;
class PemboSpriteAtlasData;
class Tray;

// The tray at the lower edge of the screen, from which pieces are pulled onto the board. It holds one kind of things at a time.
class TrayController : public Component
{
    ENGINE_CLASS(TrayController, Component)

public:
    // Reads where the pictures of all things lie while the game starts, so that no tray keeps the child waiting.
    static void PreloadAtlases();

    // Other things lie in it from now on.
    Event<eGridObjectType> m_OnTrayChanged;
    // The tray has another content, and is open again. Handlers are called once.
    Event<> m_OnTrayRefreshed;

    void Initialize(eGridObjectType initialTrayId, bool hideAtStart);
    void OpenTray();
    void CloseTray();
    // At once, or it slides away and comes back. False when nothing changes: a tray that is open already is only filled anew when asked to.
    bool ChangeTray(eGridObjectType newTrayId, bool refreshImmediately, bool refreshSelf);
    // At once, and nobody else hears of it.
    void ChangeTrayForSkin(eGridObjectType newTrayId);
    void RefreshTrayIcons();
    // Not while a gear flies into the bag.
    void SetVisualActivationStatus(bool isActivate);
    bool ObjectIsInThatTray(const std::string& itemID, eGridObjectType trayId);

    eGridObjectType CurrentTrayID() const { return TrayState::Now().m_Shown; }
    // Closed, or about to close.
    bool IsHidden() const { return TrayState::Now().m_IsHidden; }
    // Seconds until it is closed.
    float AnimationDuration() const;
    Ref<BuilderScrollItemController> ScrollItemController() const;

protected:
    void OnCreate() override;

private:
    Ref<PemboSpriteAtlasData> GetAtlasDataFromId(eGridObjectType trayId);
    void SetHiddenVariable(bool hidden) { TrayState::Now().m_IsHidden = hidden; }
    void OnTrayRefreshed();

    Ref<Tray> m_Tray;
    // All that is seen of it.
    Ref<SceneObject> m_VisualContainer;

    std::map<eGridObjectType, Ref<PemboSpriteAtlasData>> m_TrayAtlasDictionary;
};
}
