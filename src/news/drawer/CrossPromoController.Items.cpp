/*
 * Fills the drawer's row with games. DownloadTextures asks for the pictures, and when they have
 * come OnDownloadComplete loads the configuration again, makes or updates an item for each game
 * whose icon is there, and shows just those. Items stay in m_CrossPromoItems once made; a game
 * that drops out is only switched off. At the end OnContentChanged compares the content before and
 * after and moves the drawer to a fitting state. Taps are noted for telemetry and for the list
 * that is handed out on hiding.
 */
#include "news/drawer/CrossPromoController.h"

#include "core/extensions/StringExtensions.h"
#include "news/DrawerUserActivity.h"
#include "news/catalogue/PemboNetworkContentProvider.h"
#include "news/catalogue/PemboNetworkCreativesConfiguration.h"
#include "news/drawer/CrossPromoDrawer.h"
#include "news/drawer/CrossPromoItem.h"
#include "settings/gates/AgeGateTelemetry.h"
#include "ui/widgets/lists/ScrollData.h"
#include "ui/widgets/lists/ScrollDataItem.h"
#include "ui/widgets/lists/ScrollItemController.h"

// The games in the drawer.

namespace game
{
// An empty drawer counts as filled too, unless the rules hide it for lack of content.
bool CrossPromoController::TrayHasContent() const { return m_TrayHasContent || !CrossPromoDrawer::Instance()->Rules().HideTrayIfNoContent; }

void CrossPromoController::DownloadTextures()
{
    const Ref<CrossPromoConfiguration> configuration = CrossPromoDrawer::Instance()->Configuration();
    // Without internet there was no catalogue yet.
    if (configuration->AppDetails().empty())
        configuration->Refresh();
    // Without a catalogue nobody knows yet what will be shown.
    if (PemboNetworkCreativesConfiguration::AppNames().empty())
        return;
    const std::vector<std::string> uris = configuration->GetRemoteTextureUris();
    const Ref<PemboNetworkContentProvider> pictures = PemboNetworkContentProvider::Instance();
    // What nobody shows goes once all have spoken, also when this list is empty.
    pictures->QueueCachedAssetsCleanup(PemboNetworkContentProvider::eClient::DRAWER, uris);
    // With no addresses OnDownloadComplete isn't called from here, so the row stays as it is.
    if (uris.empty())
        return;
    pictures->Download(uris, Bind(this, &CrossPromoController::OnDownloadComplete));
}

void CrossPromoController::OnDownloadComplete()
{
    const Ref<CrossPromoConfiguration> configuration = CrossPromoDrawer::Instance()->Configuration();
    // What is installed and where its turn is may have changed.
    configuration->Refresh();
    // This must follow the refresh, as it counts on from the index and the list that were just
    // made. The order used below is not changed by it.
    configuration->SaveAppCycleSettings();

    // Taken before m_TrayHasContent is overwritten, because OnContentChanged needs the old answer
    // beside the new one.
    const bool hadContent = TrayHasContent();
    std::vector<std::string> displayed;
    // By reference, since FillItem writes the drawn icon into the entry.
    for (CrossPromoAppData& app : configuration->AppDetails())
        if (FillItem(app))
            displayed.push_back(app.AppAcronym);
    m_TrayHasContent = !displayed.empty();
    DrawerUserActivity::AddTelemetry("nb_icons_displayed", std::to_string(displayed.size()));
    DrawerUserActivity::AddTelemetry("list_icons_displayed", Join(displayed, ","));
    UpdateScrollData(displayed);
    OnContentChanged(hadContent);
}

Ref<CrossPromoItem> CrossPromoController::FindItem(std::string_view app) const
{
    const auto found = std::ranges::find_if(m_CrossPromoItems, [app](const Ref<CrossPromoItem>& item) { return item->App() == app; });
    return found == m_CrossPromoItems.end() ? nullptr : *found;
}

// A game without its icon is not shown; it comes when there is one.
bool CrossPromoController::FillItem(CrossPromoAppData& app)
{
    const AppMetadataRef metadata = app.AppMetadata();
    const Ref<PemboNetworkContentProvider> pictures = PemboNetworkContentProvider::Instance();
    // The draw comes first because the texture is looked up under the name that it leaves in the
    // entry.
    app.CalculateWeightedCreative();
    const Held<Texture> icon = pictures->GetTextureForUri(app.TrayIconImagePath);
    if (!metadata || !icon)
        return false;
    const CrossPromoRules& rules = CrossPromoDrawer::Instance()->Rules();
    // An item from an earlier filling is used again, which keeps one item and one tap handler for
    // each game.
    const Ref<CrossPromoItem> known = FindItem(app.AppAcronym), item = known ? known : AddItem(app.AppAcronym);
    item->SetStore(metadata->StoreKey);
    item->SetTextures(icon, pictures->GetTextureForUri(rules.MaskImagePath), pictures->GetTextureForUri(rules.HighlightImagePath));
    return true;
}

Ref<CrossPromoItem> CrossPromoController::AddItem(const std::string& app)
{
    const Ref<ScrollData> row = m_ScrollItemController->GetScrollData();
    const Ref<SceneObject> entry = Instantiate(Load<SceneObject>("Prefabs/CrossPromoScrollDataItem"), row->Owner());
    entry->Get<ScrollDataItem>()->SetItemId(app);
    row->SetComponentVisible(entry->Get<ScrollDataItem>(), false);
    const Ref<CrossPromoItem> item = entry->GetBelow<CrossPromoItem>(true);
    item->ButtonFired.Add(this, &CrossPromoController::OnIconItemFired);
    m_CrossPromoItems.push_back(item);
    return item;
}

void CrossPromoController::UpdateScrollData(const std::vector<std::string>& displayed)
{
    const Ref<ScrollData> row = m_ScrollItemController->GetScrollData();
    // A copy, since the row's own list is renewed below. The row is reset only if its entries
    // differ, so a filling with the same games doesn't disturb it.
    const auto before = row->ComponentList();
    for (const Ref<CrossPromoItem>& item : m_CrossPromoItems)
        item->ParentScrollDataItem()->Owner()->SetActive(std::ranges::find(displayed, item->App()) != displayed.end());
    row->RefreshComponentList();
    if (row->ComponentList() != before)
        ResetRow();
}

int CrossPromoController::CountActiveItems() const
{
    // Goes by the entry's own switch, which UpdateScrollData sets, and not by whether the tray can
    // be seen.
    return int(std::ranges::count_if(m_CrossPromoItems, [](const Ref<CrossPromoItem>& item)
                                     { return item->ParentScrollDataItem()->Owner()->IsActiveSelf(); }));
}

void CrossPromoController::OnContentChanged(bool hadContent)
{
    // Content that was there and still is needs no change. An inactive drawer, or one hidden on
    // this screen, is left alone as well.
    if (!m_IsActive || IsHiddenHere() || (hadContent && TrayHasContent()))
        return;
    // Forced, because the state may already be the wanted one and the tray would then not hear
    // that there are games now.
    if (TrayHasContent())
        return ChangeState(m_State == eState::SHOW ? eState::SHOW : eState::HIDE_WITH_TRAY_BUTTON, true);
    // The report counts the tapped games, so it must come before hiding empties their list.
    if (m_State == eState::SHOW)
        ReportClosing(eTelemetryCloseReason::automatic);
    ChangeState(eState::HIDE_WITHOUT_TRAY_BUTTON);
}

void CrossPromoController::OnIconItemFired(std::string app)
{
    if (app.empty())
        return;
    const auto place = std::ranges::find_if(m_CrossPromoItems, [&app](const Ref<CrossPromoItem>& item) { return item->App() == app; });
    // Counted from 1 in the order in which the items were made, with those that are switched off.
    // With A, B and C made and B off, C is at 3.
    const std::string position = std::to_string(place - m_CrossPromoItems.begin() + 1);
    // A game tapped twice before the drawer hides is in the list twice.
    m_CurrentAppNamesTapped.push_back(app);
    DrawerUserActivity::AddTelemetry("app_position", position);
    DrawerUserActivity::AddDrawerAppTappedPosition(position);
    AgeGateTelemetry::AddProperty("parent_position_number", position);
}
}
