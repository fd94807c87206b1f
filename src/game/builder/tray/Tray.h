#pragma once

#include "core/time/StoppableRoutine.h"
#include "core/time/Timer.h"
#include "game/catalogue/GameEnums.h"
#include "ui/widgets/buttons/UIPanel.h"

namespace game
{
class BuilderScrollItemController;
class BuilderTrayItemManager;
class PemboSprite;
class PemboSpriteAtlasData;

// The panel that slides in and out with the row of things. To show another kind of things it slides away, is filled and comes back;
// each kind comes back as the child has left it.
class Tray : public UIPanel
{
    ENGINE_CLASS(Tray, UIPanel)

public:
    // With another content, and open again.
    Event<> m_OnTrayRefreshed;

    using UIPanel::Initialize;
    void Initialize(eGridObjectType trayId, Ref<PemboSpriteAtlasData> atlasData, bool refreshImmediately, bool hideAtStart);
    void AssignTrayId(eGridObjectType trayId, Ref<PemboSpriteAtlasData> atlasData, bool refreshImmediately);
    void OpenTray();
    void CloseTray();
    // Away with what it shows, and back with what it has been assigned. One that is refreshed in its own place waits a little first.
    void RefreshTray(bool refreshSelf);
    void RefreshTrayIcons();

    Ref<BuilderScrollItemController> ScrollItemController() const { return m_ScrollItemController; }

    // Only while the child builds.
    void Show(bool playSFX, bool canPause, bool useUnscaledTime) override;
    using UIPanel::Hide;
    void Hide(float duration, bool playSFX, bool canPause, bool useUnscaledTime) override;

    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;

protected:
    void OnCreate() override;
    void OnFrame() override { m_WaitTimer.Update(); }
    void OnDestroy() override;

private:
    void Slide(bool isIn);
    void HideTray();
    void HideGhosts(eGridObjectType trayId) const;
    void Fill();
    void UpdateBackgroundSprite();
    void SaveTraySnappedItemIndex();
    void SnapToLastItem();
    std::string SelectedItem() const;
    void ShowGhostsOfSelectedItem() const;

    // At its first opening a tray glides back from further on, so that the child sees that there is more.
    bool IsScrollHintDue() const;
    Routine OpenTrayWithScrollHint();

    void OnPanelAnimationDone(bool isHidden);
    void OnTrayClosedRefresh(bool isHidden);
    void OnTrayClosedRefreshSelf(bool isHidden);

    Ref<BuilderScrollItemController> m_ScrollItemController;
    Ref<BuilderTrayItemManager> m_ItemManager;
    // The second can be none.
    Ref<PemboSprite> m_BackgroundSprite, m_BackgroundSpriteBottom;

    eGridObjectType m_TrayId = eGridObjectType::NONE, m_LastTrayId = eGridObjectType::NONE;
    // What lies in the row. It changes only once the tray is away.
    eGridObjectType m_FilledTrayId = eGridObjectType::NONE;
    // Until it is opened, or other things are to lie in it.
    bool m_IsClosed = false;
    Ref<PemboSpriteAtlasData> m_AtlasData;
    Timer m_WaitTimer;
    StoppableRoutine m_ScrollHint;
    // What stood in the middle when the child left each tray.
    std::map<eGridObjectType, std::string> m_SnapItems{{eGridObjectType::TERRAIN, "Water"}};
};
}
