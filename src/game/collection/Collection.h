#pragma once

#include "core/time/StoppableRoutine.h"
#include "core/time/Timer.h"
#include "engine/tween/Tween.h"
#include "ui/flow/View.h"
#include "ui/widgets/layout/WhiteScreen.h"

namespace game
{
class Payoff;
class PayoffSkin;
class PayoffToysAndTracks;
class ShelfItem;
class ShelfScrollItemController;
class ShelfScrollerDataItem;
class TouchBlocker;
class UIButton;
class UIPanel;

// Here stands everything that was won, on a shelf for each world. Who comes with a full bag opens it here, and sees the prize fly to
// its place.
//
// Collection.cpp has the visit, Collection.Reward.cpp the reveal. A prize is saved before it is shown: whatever happens meanwhile,
// it belongs to the child.
class Collection : public View
{
    ENGINE_CLASS(Collection, View)

public:
    // What has not been won yet is drawn with this. One for each material, as long as a collection is there.
    static Ref<Material> GetLockedMaterial(Ref<Material> material);
    // Of the shelf of a pack; empty for none.
    static std::string_view ShelfOfPack(std::string_view packId);
    // A child is on its way there: the pictures of the shelves that it sees first are read meanwhile.
    static void ExpectVisit();
    // No card lies above it.
    static bool IsInFront();

    Ref<ShelfScrollItemController> ShelfTrayController() const { return m_ShelfTrayController; }
    Ref<UIPanel> Panel() const { return m_Panel; }

    void OnViewLoaded(const Parameters& parameters) override;
    void GainFocus(const Parameters& parameters) override;
    void CloseView(const Parameters& parameters) override;

    // For testers: the narrator names everything that is no engine. What has no name goes to the log.
    void DebugVerifyAllItemVos() const;

    // The way back. While something is shown large, it only closes that.
    void OnButtonFired();

protected:
    void OnStart() override;
    void OnFrame() override { m_SimulateTapTimer.Update(); }
    void OnDestroy() override;

    void StartClosingSequence() override;
    void OnFocusGain() override;
    void OnFocusLost() override;
    void OnViewClosed() override;

private:
    static constexpr Colour LOCKED_COLOR{0.216f, 0.216f, 0.388f};
    static constexpr const char* SHADER_NAME = "PemboStudios/UnlitBlendLocked";
    static constexpr float PAYOFF_OBJECT_MOVING_DELAY = 0.5f, PAYOFF_OBJECT_MOVING_DURATION = 0.75f;
    static constexpr float DELAY_FOR_INITIAL_BACKBUTTON_HINT = 2, DELAY_FOR_BACKBUTTON_HINT = 15;
    static constexpr float SCROLL_TOUCH_BLOCKER_LOCAL_Z_OFFSET_GAINFOCUS = -150, SCROLL_TOUCH_BLOCKER_LOCAL_Z_OFFSET_LOSSFOCUS = -45;
    static constexpr float TIME_BETWEEN_TAPS = 0.5f;

    static PerRun<std::map<Ref<Material>, Held<Material>>> s_LockedMaterials;

    std::vector<Ref<ShelfScrollerDataItem>> Shelves() const;
    void SetBackKey(void (Collection::*handler)());
    void AdjustScrollTouchBlockerPosition(bool hasFocus);
    static void ShowHubButton();
    bool IsComingFrom(std::string_view viewKey) const { return m_FromKey.find(viewKey) != std::string::npos; }

    // A visit
    void StartVisit();
    void PlayWelcome() const;
    void ScrollToNews();
    Routine WaitAndScroll(std::string shelf);
    void ScrollToShelf(const std::string& shelf);

    // The reveal
    bool IsRewardWaiting() const;
    void StartReward();
    Ref<Payoff> ChoosePayoff() const;
    void SaveReward();
    // Once: what comes next, and whether a booklet can be opened now.
    void AdvanceProgress();
    void HideFromShelves(const std::string& item);
    void OpenBag();
    void MoveObjectToShelfItem();
    void FlyToShelf();
    void ShineAtShelf();
    void UpdateShelfItemVisuals();
    Routine WaitForPayoffEnd();
    void OpenBookletPayoff(const std::string& blueprintId);
    Routine ShowBooklet(std::string blueprintId);
    void RefreshBookletItems();
    void OnPayoffDone();
    Routine WaitToReturn();
    void HintAtBackButton();
    void StopReveal();

    Ref<ShelfScrollItemController> m_ShelfTrayController;
    Ref<UIButton> m_BackButton;
    Ref<UIPanel> m_Panel;
    // Keeps fingers from the shelves.
    Ref<TouchBlocker> m_TouchblockerForScroll;
    Ref<PayoffSkin> m_PayoffSkin;
    Ref<PayoffToysAndTracks> m_PayoffToysAndTracks;
    // Shines behind the place at which a prize lands.
    Ref<SceneObject> m_GodLightEffect;
    Ref<WhiteScreen> m_WhiteScreen;
    Ref<SceneObject> m_GlowHint;

    // The screen that the child comes from.
    std::string m_FromKey;
    // The reveal that goes on or is over; none on a visit.
    Ref<Payoff> m_Payoff;
    // The place of the prize; none for one that is on no shelf.
    Ref<ShelfItem> m_UnlockedItem;
    // Until the prize leaves for its shelf.
    bool m_IsPayingOff = false;
    bool m_IsProgressDue = false;
    // It got its last piece by this prize; empty for none.
    std::string m_CompletedBlueprint;
    bool m_BlueprinPayoffTriggered = false;
    Timer m_SimulateTapTimer{TIME_BETWEEN_TAPS};
    Tween m_GotoShelfSequence, m_GodLightSequence, m_UnlockedItemAnimationSequence, m_MoveZ;
};
}
