#pragma once

#include "engine/Engine.h"
#include "game/menu/carousel/BuilderModeTrayDataItem.h"

namespace game
{
class BombDeletionBehaviour;
class ButtonGlowHint;
class NewGridButtonController;
class UIButton;
class UIPanel;
class UIScaleButtonPanel;

// The buttons before the tables of the main menu. It shows those that fit the table in the middle, and hands each press on.
class MainMenuUIController : public Component
{
    ENGINE_CLASS(MainMenuUIController, Component)

public:
    using ItemType = BuilderModeTrayDataItem::ItemType;
    // Until then a booklet has opened.
    static constexpr float BOOKLET_OPENING_DURATION = 1;

    // One listener each.
    std::function<void()> m_OnPlayButtonFired, m_OnNewButtonFired, m_OnSettingsButtonFired, m_OnCollectionButtonFired;
    std::function<void()> m_OnAutoScrollLeftButtonfired, m_OnAutoScrollRightButtonfired;
    // Of keys that a menu may have besides. This one has neither.
    std::function<void()> m_OnBackButtonFired, m_OnPlayBluePrintFired;

    void Initialize();
    // Only those that belong to the table, or all with the button to the other games.
    void HidePanels(bool builderModeRelatedOnly, bool forceHideHubButton);
    // Nothing before the tutorial is over.
    void ShowPanels(const std::string& selectedItemId, ItemType selectedItemType, bool isBookletAndAlreadyOpened);
    bool IsBombPanelShown() const;
    // A layout of the child's own, with something on its board. Before any other the key is a plus.
    static bool IsPlayable(const std::string& id);
    // An arrow rests where no further table stands.
    void SetArrows(bool isLeftFree, bool isRightFree);

    // For a menu with a shade over its picture.
    void SetDarken(bool isVisible);
    // For a booklet with a key of its own.
    void OnPlayBluePrintFired();

    // For booklets, which show the bomb when their layout is there.
    Ref<game::BombDeletionBehaviour> GetBombDeletionBehaviour() const { return m_BombDeletionBehaviour; }
    Ref<UIPanel> BombPanel() const { return m_BombButtonPanel; }
    Ref<UIPanel> CollectionPanel() const { return m_CollectionPanel; }

    // The bag has arrived: what was won is shown in the collection.
    void OnBagMoveDone();

protected:
    void OnCreate() override { SetDarken(false); }
    void OnDestroy() override;

private:
    void ShowPlayButton(const std::string& builderModeId, float delay);
    void ShowNewGridButton();
    void HideBomb();
    void HideBack();

    void OnPlayButtonFired();
    void OnNewButtonFired();
    void OnSettingsButtonFired();
    void OnCollectionButtonFired();
    void OnBackButtonFired();
    void OnAutoScrollLeftButtonFired();
    void OnAutoScrollRightButtonFired();

    Ref<UIScaleButtonPanel> m_PlayButtonPanel;
    Ref<NewGridButtonController> m_NewGridButtonController;
    Ref<game::BombDeletionBehaviour> m_BombDeletionBehaviour;
    Ref<UIPanel> m_BombButtonPanel, m_SettingsPanel, m_CollectionPanel;
    // Carries the arrows.
    Ref<UIPanel> m_SubmissionButtonPanel;
    Ref<UIButton> m_PlayButton, m_SettingsButton, m_CollectionButton, m_AutoScrollLeft, m_AutoScrollRight;
    Ref<ButtonGlowHint> m_CollectionNewItemEffect;
    // Not every menu has these.
    Ref<UIPanel> m_BackPanel;
    Ref<UIButton> m_BackButton;
    Ref<SceneObject> m_Darken;

    bool m_IsHidden = false;
};
}
