#pragma once

#include "core/time/Timer.h"
#include "engine/render/MeshRenderer.h"
#include "engine/tween/Tween.h"
#include "ui/loading/Loader.h"

namespace engine
{
class TextMesh;
}

namespace game
{
class BoundedText;
class BuilderMode;
class ColorRampBlendHandler;
class MainMenuUIController;
class PemboSprite;

// A booklet with the plan of a little world to rebuild. Closed, its cover shows what that will look like. It falls open into two
// pages of squares, out of which the layout grows, as far as the child has come; and the game leads on into it.
//
// Booklet.cpp has the book itself, Booklet.Layout.cpp the layout on its pages.
class Booklet : public Component
{
    ENGINE_CLASS(Booklet, Component)

public:
    // It begins to open, and has closed.
    Event<Ref<Booklet>> m_OnBookletOpen;
    Event<> m_OnBookletClose;

    // Dresses it for a level of a pack, from 1 on.
    void InitBooklet(std::string packId, int level);
    // Such as "COUNTRYSIDE_Blueprint1".
    std::string BlueprintId() const;
    // Fits its texts anew, after its size has changed.
    void ForceTextUpdate();
    // What the layout will look like. None when the picture has not been taken.
    Held<Texture> GetBlueprintTexture() const;

    void Open(bool instantly);
    void Close();
    bool IsOpen() const { return m_Opened; }
    // The layout anew, after it was begun from the start.
    void GenerateBuildMode();
    // The child wants to build it. One that is still opening leads there when it is ready.
    void OnPlayButtonFire();

    // For packs of booklets, which open one at a time, and darken those that are still to come.
    bool GetEnable() const { return m_Enable; }
    void SetEnable(bool isEnabled) { m_Enable = isEnabled; }
    void StartUpdateDarken(bool darken);

protected:
    void OnCreate() override;
    void OnFrame() override { m_OpenBookletHintTimer.Update(); }
    void OnDestroy() override;

private:
    static constexpr Vector3 BOOKLET_OPENED_ANGLE{0, 90, 0}, BOOKLET_OPENED_POSITION{1.23f, 0, -3.15f};
    static constexpr Vector3 FRONT_COVER_OPENED_ANGLE{0, 0, 270}, BACK_COVER_OPENED_ANGLE{0, 0, 90}, TITLE_PANEL_OPENED_ANGLE{0, 0, 90};
    static constexpr Vector3 BOOKLET_SHOW_SCALE{1, 1, 1}, BOOKLET_HIDE_SCALE{1, 0, 1};
    static constexpr float BOOKLET_ANIMATION_DURATION = 1;
    static constexpr int DEFAULT_BLUEPRINT_COUNT = 3;
    static constexpr float FIRST_TIME_OPEN_BOOKLET_HINT_TIME = 10, OPEN_BOOKLET_HINT_TIME = 20;
    static constexpr const char* REGULAR_BAG_SPRITE = "StickerEmpty";

    // The cover
    void DressBand();
    void DressCover();
    void DressTitle();
    void DressMarks();
    std::string Title() const;

    // Opening and closing
    std::array<Ref<SceneObject>, 2> Pages() const;
    std::array<Ref<ColorRampBlendHandler>, 2> PageColours() const;
    void KillMoves();
    void OpenPages(bool instantly);
    void ClosePages();
    void OnOpened();
    void StartCloseSequence();
    void OnClosed();

    // The layout
    Ref<SceneObject> BuilderAnchor() const;
    Routine LoadLayout();
    void DestroyLayout();
    // The one that the child comes back from. None when it comes from elsewhere.
    Ref<BuilderMode> PlayedLayout() const;
    bool TakePlayedLayout();
    // While its layout is played, a board is in its place.
    void ShowBook(bool isShown);
    void ScaleLayout(float ratio);
    void ScaleUpLayout();
    void OnLayoutShown();
    void ShowBomb();
    void HideMenuPanels(bool layoutRelatedOnly) const;
    void GoToGame();
    void StartHintTimer(float seconds);
    void StopHintTimer();
    void OnHintTimerDone();

    Ref<SceneObject> m_BookletFrontSide, m_BookletBackSide;
    // What has the colour of the pack.
    std::vector<Ref<MeshRenderer>> m_Covers;
    Ref<SceneObject> m_PayoffTouchBlocker;
    Ref<MeshRenderer> m_BookletBlueprintRenderer;
    Ref<MeshRenderer> m_BandFrontRenderer, m_BandBackRenderer, m_BandCenterRenderer;
    Ref<PemboSprite> m_TitleBackgroundSprite;
    Ref<BoundedText> m_Title, m_TitleInside, m_SurpriseBagText;
    // There is still something to win; there was.
    Ref<SceneObject> m_Bag, m_GameTitle;
    Ref<PemboSprite> m_BagSticker;
    // As large as nothing while the booklet is closed: it would stick out at the back.
    Ref<SceneObject> m_Sign;
    Ref<SceneObject> m_TitlePanelPivot;
    Ref<Loader> m_TitlePanel;
    Ref<TextMesh> m_LevelCounter;
    // Those of tablets and of phones.
    Ref<SceneObject> m_IpadGridLeft, m_IpadGridRight, m_IphoneGridLeft, m_IphoneGridRight;
    Ref<ColorRampBlendHandler> m_IpadGridLeftColorRampHandler, m_IpadGridRightColorRampHandler;
    Ref<ColorRampBlendHandler> m_IphoneGridLeftColorRampHandler, m_IphoneGridRightColorRampHandler;
    Ref<SceneObject> m_BuilderAnchorIpad, m_BuilderAnchorIphone;

    std::string m_PackId;
    int m_Level = 1;
    Vector3 m_StartPosition;
    Held<Texture> m_Picture;
    Ref<SceneObject> m_TitlePanelContent;
    bool m_Opened = false;
    // The pages are as large as the layout, which may have been begun on another screen.
    bool m_IsForTablet = false;
    // Play was pressed; the layout is there.
    bool m_ReadyToPlay = false, m_BuilderModeLoaded = false;
    Ref<BuilderMode> m_BuilderMode;
    StartedRoutine m_BuilderModeLoadingRoutine;
    // How high its pieces are.
    float m_BuilderScaleRatio = 1;
    Timer m_OpenBookletHintTimer;
    Tween m_OpenSequence, m_CloseSequence, m_ScaleTweener;
    std::array<Tween, 2> m_PageTweeners;

    bool m_Enable = true;
    Tween m_DarkenRatioTweener;
};
}
