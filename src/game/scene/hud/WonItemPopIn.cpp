/*
 * Brings a won item into its tray in timed steps. Start opens the matching tray and tab, the delay
 * timer leads on to ScrollToItem and Pop, and the end of the flight calls Appear. Until then the
 * item's icon is kept transparent. The steps look the item up anew by its id, because the tray's
 * contents may change in between. Update has to be called regularly, as it drives the timer and
 * keeps the icon hidden.
 */
#include "game/scene/hud/WonItemPopIn.h"

#include "audio/PlaySound.h"
#include "engine/tween/Motions.h"
#include "game/builder/tray/BuilderScrollDataItem.h"
#include "game/builder/tray/BuilderScrollItemController.h"
#include "game/builder/tray/TrayController.h"
#include "game/builder/tray/TrayTabsController.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/grid/board/Board.h"
#include "game/stunts/gears/GearSpawner.h"
#include "ui/widgets/lists/ScrollData.h"
#include "ui/widgets/sprites/PemboSprite.h"

namespace game
{
WonItemPopIn::WonItemPopIn() { m_DelayTimer.m_IsHandlingPauseManager = true; }

void WonItemPopIn::Start(const std::string& item, Ref<SceneObject> payoffObject, Ref<TrayController> tray, Ref<TrayTabsController> tabs)
{
    m_Item = item;
    m_PayoffObject = payoffObject;
    m_Tray = tray;
    const eGridObjectType type = GenericFunctions::GetItemType(item);
    tray->SetVisualActivationStatus(true);
    tray->ChangeTrayForSkin(type);
    tray->OpenTray();
    tabs->SwitchToTab(type, false, false);

    // With no place in the tray there is nothing to wait for: Pop restarts the gears and destroys
    // the payoff object.
    if (!FindDataItem())
        return Pop();
    m_IsAwaited = true;
    HideAwaited();
    // In the tutorial the item pops after one delay of 1 second. Otherwise the tray scrolls first
    // and a second delay follows, 2 seconds in all.
    m_DelayTimer.m_OnDone = [this] { GenericFunctions::IsTutorialOver() ? ScrollToItem() : Pop(); };
    m_DelayTimer.Start(POP_DELAY);
}

Ref<BuilderScrollDataItem> WonItemPopIn::FindDataItem() const
{
    const Ref<BuilderScrollItemController> items = m_Tray ? m_Tray->ScrollItemController() : nullptr;
    const Ref<ScrollData> data = items ? items->GetScrollData() : nullptr;
    const auto item = data ? Cast<BuilderScrollDataItem>(data->GetScrollDataItemItemByItemId(m_Item)) : nullptr;
    // An item without an icon counts as not found, so callers may use IconSprite() without
    // checking it.
    return item && item->IconSprite() ? item : nullptr;
}

void WonItemPopIn::Update()
{
    m_DelayTimer.Update();
    // The tray may have been filled anew.
    if (m_IsAwaited)
        HideAwaited();
}

void WonItemPopIn::HideAwaited()
{
    const Ref<BuilderScrollDataItem> item = FindDataItem();
    if (!item)
        return;
    item->IconSprite()->SetAlpha(0);
    item->TryDisplayNewItemEffect(true);
}

void WonItemPopIn::ScrollToItem()
{
    // The child may have opened another tray.
    if (FindDataItem())
        m_Tray->ScrollItemController()->ScrollTo(SCROLL_VELOCITY, m_Item, true, false);
    // Set even if the item wasn't found, because Pop still has to restart the gears and remove the
    // payoff object.
    m_DelayTimer.m_OnDone = [this] { Pop(); };
    m_DelayTimer.Start(POP_DELAY);
}

void WonItemPopIn::Pop()
{
    constexpr float FLIGHT = 0.8f;
    constexpr Vector3 BELOW_ICON{0, -50, 10};
    // Comes before the branch, so the gears go on whether or not anything flies.
    ResetGears();
    const Ref<BuilderScrollDataItem> item = FindDataItem();
    if (!item || !m_PayoffObject)
    {
        Destroy(m_PayoffObject);
        return Appear(0.25f, 0.6f);
    }
    PlaySound("QVBX_PO_FTUXRewardInPlace");
    // Shrinks to nothing in 0.75 seconds, just before the flight of 0.8 seconds ends.
    ScaleTo(m_PayoffObject, 0, 0.75f).Ease(eEase::IN_QUAD);
    // The kill handler holds the prize itself and doesn't go through this object, whose destructor
    // kills the flight.
    m_Flight = MoveTo(m_PayoffObject, item->IconSprite()->Owner()->Position() + BELOW_ICON, FLIGHT)
                   .Ease(eEase::IN_OUT_QUAD)
                   .OnKill([prize = m_PayoffObject] { Destroy(prize); })
                   .OnComplete([this] { Appear(0.2f, 0.5f); });
}

void WonItemPopIn::Appear(float growth, float swing)
{
    // Must be cleared first, or the next Update would make the icon transparent again.
    m_IsAwaited = false;
    const Ref<BuilderScrollDataItem> item = FindDataItem();
    if (!item)
        return;
    const Ref<SceneObject> icon = item->IconSprite()->Owner();
    // Read before the scale is set to zero, so the icon grows back to its own size.
    const Vector3 scale = icon->LocalScale();
    icon->SetLocalScale({});
    item->IconSprite()->SetAlpha(1);
    Sequence()
        .Append(ScaleTo(icon, scale, growth))
        .Append(PunchScale(icon, {0.5f, 0.5f, 0.5f}, swing, 5, 0.1f))
        .Call([item] { item->TryDisplayNewItemEffect(false); });
}

void WonItemPopIn::ResetGears()
{
    const Ref<GearSpawner> gears = Board::PartOf<GearSpawner>(Board::Current());
    if (!gears)
        return;
    gears->m_OnPrizeTaken.Raise();
    gears->RestartTimer();
}
}
