#include "game/scene/hud/WonItemPopIn.h"

#include "audio/AudioManager.h"
#include "engine/tween/Motions.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/tray/BuilderScrollDataItem.h"
#include "game/builder/tray/BuilderScrollItemController.h"
#include "game/builder/tray/TrayController.h"
#include "game/builder/tray/TrayTabsController.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/trains/gears/GearController.h"
#include "game/trains/gears/GearSpawner.h"
#include "persistence/saving/SaveManager.h"
#include "ui/widgets/lists/ScrollData.h"
#include "ui/widgets/sprites/PemboSprite.h"

namespace game
{
namespace
{
bool IsTutorialOver() { return SaveManager::Instance()->Load(GameConstants::FTUX_COMPLETED_KEY, false); }
}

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

    m_DataItem = FindDataItem();
    if (!m_DataItem || !m_DataItem->IconSprite())
        return Pop();
    m_IconScale = m_DataItem->IconSprite()->Owner()->LocalScale();
    ShowIcon(0);
    m_DataItem->TryDisplayNewItemEffect(true);
    m_DelayTimer.m_OnDone = [this] { IsTutorialOver() ? ScrollToItem() : Pop(); };
    m_DelayTimer.Start(POP_DELAY);
}

Ref<BuilderScrollDataItem> WonItemPopIn::FindDataItem() const
{
    const Ref<BuilderScrollItemController> items = m_Tray ? m_Tray->ScrollItemController() : nullptr;
    const Ref<ScrollData> data = items ? items->GetScrollData() : nullptr;
    return data ? Cast<BuilderScrollDataItem>(data->GetScrollDataItemItemByItemId(m_Item)) : nullptr;
}

void WonItemPopIn::ShowIcon(float alpha)
{
    if (m_DataItem && m_DataItem->IconSprite())
        m_DataItem->IconSprite()->SetAlpha(alpha);
}

void WonItemPopIn::ScrollToItem()
{
    ShowIcon(0);
    if (m_Tray && m_Tray->ScrollItemController())
        m_Tray->ScrollItemController()->ScrollTo(SCROLL_VELOCITY, m_Item, true, false);
    m_DelayTimer.m_OnDone = [this] { Pop(); };
    m_DelayTimer.Start(POP_DELAY);
}

void WonItemPopIn::Pop()
{
    // The tray may have been filled anew.
    if (const Ref<BuilderScrollDataItem> found = FindDataItem())
        m_DataItem = found;
    ResetGears();
    const Ref<PemboSprite> icon = m_DataItem ? m_DataItem->IconSprite() : nullptr;
    if (!icon)
    {
        if (m_PayoffObject)
            Destroy(m_PayoffObject);
        return;
    }
    m_Animation.Kill();
    m_Animation = Sequence();
    if (m_PayoffObject)
        FlyIntoIcon(m_Animation);
    const auto appear = [icon, item = m_DataItem]
    {
        // The tray may have been filled anew meanwhile.
        if (!icon || !item)
            return;
        icon->Owner()->SetLocalScale({});
        icon->SetAlpha(1);
        item->TryDisplayNewItemEffect(true);
    };
    if (!m_PayoffObject)
        appear();
    else
        m_Animation.Call(appear);
    const float growth = m_PayoffObject ? 0.2f : 0.25f, swing = m_PayoffObject ? 0.5f : 0.6f;
    m_Animation.Append(ScaleTo(icon->Owner(), m_IconScale, growth))
        .Append(PunchScale(icon->Owner(), {0.5f, 0.5f, 0.5f}, swing, 5, 0.1f))
        .Call(
            [item = m_DataItem]
            {
                if (item)
                    item->TryDisplayNewItemEffect(false);
            });
}

void WonItemPopIn::FlyIntoIcon(const Sequence& animation) const
{
    constexpr float FLIGHT = 0.8f;
    constexpr Vector3 BELOW_ICON{0, -50, 10};
    if (const Ref<AudioManager> sounds = AudioManager::Instance())
        sounds->PlaySFX("QVBX_PO_FTUXRewardInPlace");
    const Ref<SceneObject> object = m_PayoffObject;
    ScaleTo(object, 0, 0.75f).Ease(eEase::IN_QUAD);
    const Vector3 place = m_DataItem->IconSprite()->Owner()->Position() + BELOW_ICON;
    animation.Append(MoveTo(object, place, FLIGHT).Ease(eEase::IN_OUT_QUAD).OnKill([object] { Destroy(object); }));
}

void WonItemPopIn::ResetGears()
{
    const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode();
    if (!builderMode || !builderMode->GetGearController() || !builderMode->GetGearSpawner())
        return;
    builderMode->GetGearController()->ResetGearController(false);
    builderMode->GetGearSpawner()->RestartTimer();
}
}
