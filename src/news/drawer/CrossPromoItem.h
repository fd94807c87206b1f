#pragma once

#include "engine/render/Renderer.h"
#include "news/catalogue/AppDistributor.h"
#include "news/catalogue/IconResolution.h"
#include "news/drawer/CrossPromoConfiguration.h"
#include "persistence/time/DurationTracker.h"
#include "settings/gates/AgeGate.h"
#include "ui/widgets/buttons/UIButton.h"
#include "ui/widgets/lists/ScrollDataItem.h"

namespace game
{
// What a tool may note of a picture that it fetches. The drawer itself has PemboNetworkContentProvider for that.
struct CrossPromoImageData
{
    enum class eDownloadResult
    {
        NONE,
        SUCCESS,
        ERROR,
    };

    eDownloadResult Result = eDownloadResult::NONE;
    std::string Url, Filename;
    Held<Texture> Image = Texture::Make(0, 0);
    bool IsDownloading = false, IsQueued = false;
};

// One of the maker's games in the drawer: its icon, which leads to its page in the store, behind a gate for grown-ups if the rules want
// one.
class CrossPromoItem : public Component
{
    ENGINE_CLASS(CrossPromoItem, Component)

public:
    // With the code of the game, before anything else happens.
    Event<std::string> ButtonFired;

    Ref<UIButton> Button() const { return m_Button; }
    Ref<ScrollDataItem> ParentScrollDataItem() const { return m_ParentScrollDataItem; }
    // The code of its game; empty where it stands in no list.
    std::string App() const { return m_ParentScrollDataItem ? m_ParentScrollDataItem->ItemId() : ""; }

    void SetStore(const std::string& storeKey) { m_StoreKey = storeKey; }
    // One that is missing changes nothing.
    void SetTextures(Held<Texture> icon, Held<Texture> mask, Held<Texture> highlight);
    void OpenProductPage(eStoreLoading loading);

    // How large icons should be on this screen.
    static Vector3 GetButtonResolution();
    // Of the player's account at the store, in small letters; "xx" as long as nobody knows.
    static std::string GetStoreRegionCode();

protected:
    void OnCreate() override;

private:
    void OnButtonFired();
    // To the store, or to the gate before it.
    void LeadOn();
    void ReportTap(const CrossPromoAppData& app) const;
    void ShowGate(const CrossPromoAppData& app);
    void AgeGateSucceeded();
    void OnAgeGateClosed(AgeGate::eResult result);

    Ref<UIButton> m_Button;
    Ref<Renderer> m_Image, m_Highlight;

    Ref<ScrollDataItem> m_ParentScrollDataItem;
    Held<Texture> m_AgeGateImage;
    std::string m_StoreKey;
    // How long the gate is open.
    DurationTracker m_AgeGateDurationTracker;
};
}
