/*
 * Dresses a folding booklet for one level of a pack, opens it into two pages and folds it shut
 * again. InitBooklet must come first, as pack and level make up the id by which band, picture,
 * title and marks are looked up. Open picks the tablet or phone pages, turns all parts together
 * and ends in OnOpened, which sees to the layout. Close goes back in two stages, shrinking the
 * layout and then folding the book, until OnClosed tells the listeners. m_Opened changes at the
 * start of either way and decides which calls are heeded.
 */
#include "game/menu/booklets/Booklet.h"

#include "audio/AudioManager.h"
#include "core/colour/ColorExtensions.h"
#include "core/extensions/FixedMap.h"
#include "core/files/ImageManager.h"
#include "core/singletons/CoreServices.h"
#include "engine/data/DataFolder.h"
#include "engine/text/TextMesh.h"
#include "engine/tween/Motions.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/effects/ColorRampBlendHandler.h"
#include "game/builder/layout/GridLoader.h"
#include "game/catalogue/Global.h"
#include "game/grid/board/Grid.h"
#include "localization/ILocalizationService.h"
#include "ui/widgets/sprites/PemboSprite.h"
#include "ui/widgets/text/BoundedText.h"

namespace game
{
using Global::Blueprints;

ENGINE_FIELDS(Booklet, m_BookletFrontSide, m_BookletBackSide, m_PayoffTouchBlocker, m_BookletBlueprintRenderer, m_BandFrontRenderer,
              m_BandBackRenderer, m_BandCenterRenderer, m_TitleBackgroundSprite, m_Title, m_TitleInside, m_Bag, m_BagSticker,
              m_SurpriseBagText, m_GameTitle, m_Sign, m_TitlePanelPivot, m_TitlePanel, m_LevelCounter, m_IpadGridLeft, m_IpadGridRight,
              m_IphoneGridLeft, m_IphoneGridRight, m_IpadGridLeftColorRampHandler, m_IpadGridRightColorRampHandler,
              m_IphoneGridLeftColorRampHandler, m_IphoneGridRightColorRampHandler, m_BuilderAnchorIpad, m_BuilderAnchorIphone, m_Covers)

namespace
{
// Only packs that differ from DEFAULT_BLUEPRINT_COUNT stand here. Level 2 of COASTER_CITY reads
// "2/5", and level 2 of AQUA_PARK, which is not listed, reads "2/3".
constexpr auto PACK_ID_TO_BLUEPRINT_COUNT = MakeFixedMap<std::string_view, int>({{"MAGICAL_KINGDOM", 5}, {"COASTER_CITY", 5}});
// All booklets of a pack look alike: their covers, and the panel with the title.
struct sPackLook
{
    const char* m_Panel;
    Colour m_Cover;
};
// A pack without an entry keeps the tint its covers have and gets no title panel, since DressMarks
// asks contains before it calls at.
constexpr auto PACK_LOOKS = MakeFixedMap<std::string_view, sPackLook>({
    {"COUNTRYSIDE", {"BP-Chuffo", Colour32{229, 73, 58}}},
    {"WINTER_WONDERLAND", {"BP-Winter", Colour32{62, 142, 222}}},
    {"SPOOKY_FOREST", {"BP-Spookie", Colour32{115, 80, 184}}},
    {"AQUA_PARK", {"BP-WaterParc", Colour32{47, 185, 196}}},
    {"JURASSIC_COVE", {"BP-Jurasic", Colour32{224, 120, 60}}},
    {"CITY_BLOCK", {"BP-City", Colour32{86, 114, 184}}},
    {"MAGICAL_KINGDOM", {"BP-MagicalKingdom", Colour32{216, 107, 176}}},
    {"COASTER_CITY", {"BP-CoasterCity", Colour32{239, 75, 75}}},
});
// The picture lies below its frame, though both are clear.
constexpr int COVER_QUEUE = 2998, TITLE_QUEUE = 2999;
}

std::string Booklet::BlueprintId() const { return Blueprints::MakeId(m_PackId, m_Level); }

void Booklet::OnCreate()
{
    // Both pairs are hidden, because only Open finds out which of them the layout needs.
    for (const Ref<SceneObject>& page : {m_IpadGridLeft, m_IpadGridRight, m_IphoneGridLeft, m_IphoneGridRight})
        page->SetActive(false);
}

void Booklet::OnDestroy()
{
    // The timer, the routine and the tweens work on this booklet or its parts, so they are stopped
    // before it goes. The darkening has its own line, as KillMoves leaves it out.
    StopHintTimer();
    m_BuilderModeLoadingRoutine = {};
    KillMoves();
    m_DarkenRatioTweener.Kill();
    m_Picture = {};
}

// The cover

void Booklet::InitBooklet(std::string packId, int level)
{
    m_PayoffTouchBlocker->SetActive(false);
    // StartCloseSequence brings the book back to this local position, so it must already lie in
    // its resting place when InitBooklet is called.
    m_StartPosition = Owner()->LocalPosition();
    m_PackId = std::move(packId);
    m_Level = level;
    // The Dress methods build BlueprintId from m_PackId and m_Level, so both have to be set by
    // now.
    DressBand();
    DressCover();
    DressTitle();
    DressMarks();
}

void Booklet::DressBand()
{
    const auto colours = Load<Texture>(std::string("Textures/BookletColorRamp/") + Blueprints::BannerColorPerBluePrint(BlueprintId()));
    for (const Ref<MeshRenderer>& band : {m_BandFrontRenderer, m_BandBackRenderer, m_BandCenterRenderer})
        band->OwnMaterial()->SetTexture("_RampTex", colours);
}

Held<Texture> Booklet::GetBlueprintTexture() const
{
    return ImageManager::LoadTextureFromDisk(DataFolder() / Blueprints::BLUEPRINT_SCREENSHOT_SAVE_PATH, BlueprintId());
}

void Booklet::DressCover()
{
    // The field holds the texture for as long as the cover shows it. Without a picture the
    // material is left alone, its queue included.
    m_Picture = GetBlueprintTexture();
    if (!m_Picture)
        return;
    const Ref<Material> cover = m_BookletBlueprintRenderer->OwnMaterial();
    cover->SetTexture(m_Picture);
    cover->SetQueue(COVER_QUEUE);
}

std::string Booklet::Title() const
{
    const auto texts = CoreServices::Get<ILocalizationService>();
    return texts ? texts->GetText(Blueprints::BluePrintIdToLocalizedKey(BlueprintId()), "") : "";
}

void Booklet::DressTitle()
{
    m_TitleBackgroundSprite->SwitchSprite(Blueprints::TitlecolorPerBluePrint(BlueprintId()));
    m_TitleBackgroundSprite->GetMeshRenderer()->OwnMaterial()->SetQueue(TITLE_QUEUE);
    // Title gives an empty string when there is no localization service. The check keeps that from
    // wiping the text that is already there.
    if (CoreServices::Get<ILocalizationService>())
        m_Title->UpdateText(Title());
}

void Booklet::DressMarks()
{
    // Exactly one of m_Bag and m_GameTitle is active afterwards: the bag until the blueprint is
    // rewarded, m_GameTitle from then on.
    const bool isRewarded = Blueprints::IsRewarded(BlueprintId());
    m_Bag->SetActive(!isRewarded);
    if (!isRewarded)
        m_BagSticker->SwitchSprite(REGULAR_BAG_SPRITE);
    m_GameTitle->SetActive(isRewarded);

    // Dressing the booklet a second time would otherwise put a new panel on top of the old one.
    if (m_TitlePanelContent)
        Destroy(m_TitlePanelContent);
    if (PACK_LOOKS.contains(m_PackId))
    {
        const auto& [panel, colour] = PACK_LOOKS.at(m_PackId);
        for (const Ref<MeshRenderer>& cover : m_Covers)
            cover->SetTint(colour);
        sAssignment how = sAssignment::ToParent(true, true);
        how.m_IsLocalPosition = true;
        m_TitlePanelContent = m_TitlePanel->LoadAndAssignAssetAsChildren(panel, m_TitlePanel->Owner(), how);
    }
    if (!CoreServices::Get<ILocalizationService>())
        return;
    m_TitleInside->UpdateText(Title());
    const int count = PACK_ID_TO_BLUEPRINT_COUNT.contains(m_PackId) ? PACK_ID_TO_BLUEPRINT_COUNT.at(m_PackId) : DEFAULT_BLUEPRINT_COUNT;
    m_LevelCounter->SetText(std::to_string(m_Level) + "/" + std::to_string(count));
}

void Booklet::ForceTextUpdate()
{
    DressTitle();
    m_SurpriseBagText->Refresh();
}

void Booklet::StartUpdateDarken(bool darken)
{
    // The tween before is stopped first, or two of them would write the colour of the same
    // material. The new one takes 1 second.
    m_DarkenRatioTweener.Kill();
    m_DarkenRatioTweener = ColourTo(m_BookletBlueprintRenderer->OwnMaterial(), darken ? ColorExtensions::Darken(WHITE, 0.5f) : WHITE, 1);
}

// Opening and closing

std::array<Ref<SceneObject>, 2> Booklet::Pages() const
{
    // Depends on m_IsForTablet, which Open sets, so closing shrinks the same pair that was opened.
    // The index of a page is also its index in m_PageTweeners.
    return m_IsForTablet ? std::array{m_IpadGridLeft, m_IpadGridRight} : std::array{m_IphoneGridLeft, m_IphoneGridRight};
}

std::array<Ref<ColorRampBlendHandler>, 2> Booklet::PageColours() const
{
    return m_IsForTablet ? std::array{m_IpadGridLeftColorRampHandler, m_IpadGridRightColorRampHandler}
                         : std::array{m_IphoneGridLeftColorRampHandler, m_IphoneGridRightColorRampHandler};
}

void Booklet::KillMoves()
{
    // Covers all that Open and Close set moving. Both call it before they start anything new, so a
    // booklet can be turned round halfway.
    for (const Tween& tween : {m_OpenSequence, m_CloseSequence, m_ScaleTweener, m_PageTweeners[0], m_PageTweeners[1]})
        tween.Kill();
}

void Booklet::Open(bool instantly)
{
    if (m_Opened)
        return;
    // Raised while m_Opened is still false, so a listener that asks IsOpen is told no.
    // BookletsPack uses this moment to disable all of its booklets.
    m_OnBookletOpen.Raise(this);
    const Ref<BuilderMode> played = PlayedLayout();
    // Has to be settled before PageColours and Pages are asked. A layout that is being played
    // tells its own grid size; otherwise the size is looked up by blueprint id.
    m_IsForTablet = (played ? played->GetGrid()->GridSizeParameters() : GridLoader::BlueprintSize(BlueprintId())).IsForTablet();
    const Ref<Texture> colours = Global::ThemeHelper::GetGridTextureWithId(m_PackId);
    for (const Ref<ColorRampBlendHandler>& page : PageColours())
        page->ChangeTexture(colours, true, true);
    m_Opened = true;
    m_BuilderModeLoadingRoutine.Stop();
    KillMoves();
    // Must follow KillMoves, which would stop the page tweens that are started here.
    OpenPages(instantly);
    DestroyLayout();

    // Pairs a part with its opened angles, so that the instant and the animated way share one
    // table and end in the same pose.
    struct sTurn
    {
        Ref<SceneObject> m_Part;
        Vector3 m_Angles;
    };
    const std::array turns{sTurn{Owner(), BOOKLET_OPENED_ANGLE}, sTurn{m_BookletFrontSide, FRONT_COVER_OPENED_ANGLE},
                           sTurn{m_BookletBackSide, BACK_COVER_OPENED_ANGLE}, sTurn{m_TitlePanelPivot, TITLE_PANEL_OPENED_ANGLE}};
    // The instant way sets the final pose and calls OnOpened at once, with no sequence and no
    // sound.
    if (instantly)
    {
        Owner()->SetLocalPosition(BOOKLET_OPENED_POSITION);
        for (const auto& [part, angles] : turns)
            part->SetLocalAngles(angles);
        m_Sign->SetLocalScale({1, 1, 1});
        return OnOpened();
    }
    Sequence opening;
    // The turns and the sign are joined to this move, so they all run side by side for 1 second,
    // and OnOpened comes after that.
    opening.Append(MoveLocalTo(Owner(), BOOKLET_OPENED_POSITION, BOOKLET_ANIMATION_DURATION));
    for (const auto& [part, angles] : turns)
        opening.Join(TurnTo(part, angles, BOOKLET_ANIMATION_DURATION));
    opening.Join(ScaleTo(m_Sign, {1, 1, 1}, BOOKLET_ANIMATION_DURATION));
    opening.OnComplete(this, &Booklet::OnOpened);
    m_OpenSequence = opening;
    AudioManager::Instance()->TryPlaySFX("QVBX_BP_BluePrintOpens");
}

void Booklet::OpenPages(bool instantly)
{
    constexpr float DELAY = 0.15f;
    const auto pages = Pages();
    for (std::size_t i = 0; i < pages.size(); ++i)
    {
        // The callback below runs after this pass of the loop, so it captures its own copy of the
        // reference.
        const Ref<SceneObject> page = pages[i];
        if (instantly)
        {
            page->SetActive(true);
            page->SetLocalScale(BOOKLET_SHOW_SCALE);
            continue;
        }
        // Only the height goes to 0, so the page unfolds along one axis. It stays inactive for the
        // delay of 0.15 seconds and is full after 1.15, a little later than the book itself.
        page->SetLocalScale(BOOKLET_HIDE_SCALE);
        m_PageTweeners[i] =
            ScaleTo(page, BOOKLET_SHOW_SCALE, BOOKLET_ANIMATION_DURATION).Delay(DELAY).OnStart([page] { page->SetActive(true); });
    }
}

void Booklet::OnOpened()
{
    // If the booklet no longer counts as open when the sequence ends, it folds up again and no
    // layout is made.
    if (!m_Opened)
        return StartCloseSequence();
    // The child has gone to another screen meanwhile.
    if (!Owner()->IsActive())
        return;
    // A layout is generated only if there is none to take over from play.
    if (!TakePlayedLayout())
        GenerateBuildMode();
    m_TitleInside->Owner()->SetActive(true);
    StartHintTimer(FIRST_TIME_OPEN_BOOKLET_HINT_TIME);
}

void Booklet::Close()
{
    constexpr float DURATION = 0.25f;
    if (!m_Opened)
        return;
    // IsOpen is false from here on, though m_OnBookletClose follows only about 1.25 seconds later:
    // 0.25 for the layout and 1 for the book. Clearing m_ReadyToPlay also forgets a press of play
    // that was still waiting.
    m_Opened = m_ReadyToPlay = m_BuilderModeLoaded = false;
    m_BuilderModeLoadingRoutine.Stop();
    KillMoves();
    HideMenuPanels(true);
    // Starts from the present ratio, so a layout that had only grown to 0.4 shrinks from 0.4 to 0.
    // Opening again in the meantime stops this tween through KillMoves, and the folding does not
    // begin.
    m_ScaleTweener = Animate(
                         this, [this] { return m_BuilderScaleRatio; }, [this](float ratio) { ScaleLayout(ratio); }, 0, DURATION)
                         .OnComplete(this, &Booklet::StartCloseSequence);
    m_Title->Owner()->SetActive(true);
    StopHintTimer();
}

void Booklet::StartCloseSequence()
{
    constexpr float TITLE_DURATION = 0.75f;
    // Both Close and OnOpened lead here. Stopping an earlier sequence keeps two of them from
    // moving the same parts.
    m_CloseSequence.Kill();
    Sequence closing;
    closing.Append(MoveLocalTo(Owner(), m_StartPosition, BOOKLET_ANIMATION_DURATION));
    for (const Ref<SceneObject>& part : {Owner(), m_BookletFrontSide, m_BookletBackSide})
        closing.Join(TurnTo(part, {}, BOOKLET_ANIMATION_DURATION));
    closing.Join(ScaleTo(m_Sign, {}, TITLE_DURATION));
    // OnClosed waits for the whole sequence, thus for the moves of 1 second and not for the title
    // panel, which is done after 0.75.
    closing.Join(TurnTo(m_TitlePanelPivot, {}, TITLE_DURATION)).OnComplete(this, &Booklet::OnClosed);
    m_CloseSequence = closing;
    ClosePages();
    // Close has brought the layout down to ratio 0 by now, so it does not vanish at full height.
    DestroyLayout();
}

void Booklet::ClosePages()
{
    const auto pages = Pages();
    for (std::size_t i = 0; i < pages.size(); ++i)
    {
        // The page may still be growing, and two tweens must not write one scale. It is switched
        // off only when it is flat.
        m_PageTweeners[i].Kill();
        m_PageTweeners[i] =
            ScaleTo(pages[i], BOOKLET_HIDE_SCALE, BOOKLET_ANIMATION_DURATION).OnComplete([page = pages[i]] { page->SetActive(false); });
    }
}

void Booklet::OnClosed()
{
    StopHintTimer();
    // BookletsPack enables its reached booklets again on this event, so it must come at the end of
    // each completed closing.
    m_OnBookletClose.Raise();
}
}
