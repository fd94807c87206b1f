/*
 * Keeps one place on a shelf in step with what has been won, and answers taps on it.
 * SetLockedStatus asks IsWon and keeps the answer in m_IsItemLocked, from which the sparkles, the
 * tint of the stand and the material of the icon follow. A tap makes a locked item tremble; a won
 * one goes on to ShowcaseItem, which the kinds of places extend. Initialize comes first, since the
 * sparkles are copied from the shelf it is given.
 */
#include "game/collection/shelves/ShelfItem.h"

#include "engine/tween/Motions.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/tables/RunData.h"
#include "game/collection/Collection.h"
#include "game/collection/shelves/Shelf.h"
#include "game/collection/showcases/ShowcaseManager.h"
#include "game/reports/CollectionTelemetry.h"
#include "persistence/saving/SaveManager.h"
#include "ui/flow/FlowManager.h"
#include "ui/widgets/buttons/UIButton.h"
#include "ui/widgets/sprites/PemboSprite.h"

namespace game
{
ENGINE_FIELDS(ShelfItem, m_Button, m_IconSprite, m_LockSprite, m_ItemName, m_Stand)

namespace
{
constexpr const char* LOCKED = "_Locked";
}

void ShelfItem::Initialize(std::string packName, Ref<Shelf> shelf)
{
    m_PackName = std::move(packName);
    m_Shelf = shelf;
    m_Button->ButtonFiredResponse.AddOnce(this, &ShelfItem::OnButtonTap);
    SetLockedStatus();
}

void ShelfItem::OnDestroy()
{
    if (m_Button)
        m_Button->ButtonFiredResponse.Remove(this, &ShelfItem::OnButtonTap);
    m_RotateTween.Kill();
    m_InitialMaterial = {};
}

// The key is name and suffix in one, such as "ChuffoSpookyHasBeenTried". With nothing saved, the
// item counts as never touched.
bool ShelfItem::HasBeenTried() const { return SaveManager::Instance()->Load(m_ItemName + HAS_BEEN_TRIED_KEY, false); }
void ShelfItem::SetHasBeenTried(bool hasBeenTried) { SaveManager::Instance()->Save(m_ItemName + HAS_BEEN_TRIED_KEY, hasBeenTried); }

// Won or not

bool ShelfItem::IsWon() const { return GenericFunctions::IsItemRewarded(m_ItemName); }

void ShelfItem::SetLockedStatus()
{
    // Set before the two calls below, as both read it.
    m_IsItemLocked = !IsWon();
    SetTryMeVisuals();
    SetLockedVisual();
}

void ShelfItem::UnlockAndSetVisual()
{
    GenericFunctions::SaveUnlockedItem(m_ItemName);
    SetLockedStatus();
}

void ShelfItem::FakeItemLocked()
{
    // Only the flag and the look change. The save still has the item as won, so the next
    // SetLockedStatus shows the truth again.
    m_IsItemLocked = true;
    // The member is emptied as the object goes. SetTryMeVisuals gives up while it is set, and
    // could make no new sparkles later.
    if (m_TryMeSparkles)
        Destroy(std::exchange(m_TryMeSparkles, {})->Owner());
    SetLockedVisual();
}

void ShelfItem::SetLockedVisual()
{
    TintStand();
    m_IsItemLocked ? SetLockedMaterial() : SetUnlockedMaterial();
}

void ShelfItem::TintStand()
{
    constexpr Colour WON{1, 0.953f, 0.863f}, LOCKED_STAND{0.725f, 0.706f, 0.863f};
    if (m_Stand)
        m_Stand->SetTint(m_IsItemLocked ? LOCKED_STAND : WON);
}

void ShelfItem::SetLockedMaterial()
{
    const Ref<MeshRenderer> icon = m_IconSprite->GetMeshRenderer();
    // Remembered only the first time. After that the icon may already wear the dark material, and
    // reading it again would lose the icon's own for good.
    if (!m_InitialMaterial)
        m_InitialMaterial = icon->SharedMaterial();
    // One that was never in sight has no picture yet.
    if (m_InitialMaterial)
        icon->SetSharedMaterial(Collection::GetLockedMaterial(m_InitialMaterial));
}

void ShelfItem::SetUnlockedMaterial()
{
    // With nothing remembered, SetLockedMaterial has swapped nothing, and there is nothing to put
    // back.
    if (m_InitialMaterial)
        m_IconSprite->GetMeshRenderer()->SetSharedMaterial(m_InitialMaterial);
}

void ShelfItem::FadeToWhite(float duration)
{
    constexpr Colour ALMOST_WHITE{0.95f, 0.95f, 0.95f};
    ColourTo(m_IconSprite->GetMeshRenderer()->OwnMaterial(), ALMOST_WHITE, duration);
}

void ShelfItem::FadeToRealAssets(float duration)
{
    const Ref<MeshRenderer> icon = m_IconSprite->GetMeshRenderer();
    // From white, through the material of the shadows, to its own.
    icon->SetSharedMaterial(Collection::GetLockedMaterial(icon->SharedMaterial()));
    const Ref<Material> fading = icon->OwnMaterial();
    fading->SetColour(WHITE);
    fading->SetNumber(LOCKED, 1);
    // When the number has reached 0, the remembered material takes the place of the fading one.
    // m_IsItemLocked is not touched by the fade; that is left to UnlockAndSetVisual.
    NumberTo(fading, LOCKED, 0, duration).OnComplete(this, &ShelfItem::SetUnlockedMaterial);
}

// It waits to be touched.
void ShelfItem::SetTryMeVisuals()
{
    constexpr Vector3 BEFORE{0, 0, -0.5f};
    // Sparkles are for a won item that was never tried, on a shelf that has a pattern for them.
    // One that sparkles already gets no second copy, however often the status is looked up.
    if (m_IsItemLocked || m_TryMeSparkles || HasBeenTried() || !m_Shelf || !m_Shelf->TryMeSparkles())
        return;
    m_TryMeSparkles = Instantiate(m_Shelf->TryMeSparkles(), Owner());
    m_TryMeSparkles->Owner()->SetPosition(Owner()->Position() + BEFORE);
    m_TryMeSparkles->SetEmitter(m_IconSprite->GetMeshRenderer());
    // Shelf::RefreshLook switches the pattern off, so its copy has to be switched on by itself.
    m_TryMeSparkles->Owner()->SetActive(true);
}

// Taps

void ShelfItem::OnButtonTap()
{
    // A tap that ends here leaves no trace: it is not counted, and it does not set the flag that
    // restarts the wait for the spoken hint in ShelfScrollItemController::CountToTapHint.
    if (!FlowManager::IsInstanceNull() && FlowManager::Instance()->IsBusy())
        return;
    *Global::VOData::COLLECTION_SHELF_ITEM_TAPPED = true;
    if (m_IsItemLocked)
    {
        CollectionTelemetry::OnPieceTapped(false, m_ItemName);
        return PlayLockedAnimation();
    }
    if (!CanShowcase())
        return;
    CollectionTelemetry::OnPieceTapped(true, PieceId());
    ShowcaseItem();
}

bool ShelfItem::CanShowcase() { return !ShowcaseManager::Instance()->IsShowcasing() && Collection::IsInFront(); }

void ShelfItem::ShowcaseItem()
{
    // Saved even when there are no sparkles to remove, so that SetTryMeVisuals makes none from now
    // on.
    SetHasBeenTried(true);
    if (!m_TryMeSparkles)
        return;
    m_TryMeSparkles->Stop();
    Destroy(std::exchange(m_TryMeSparkles, {})->Owner());
}

void ShelfItem::PlayLockedAnimation() { Punch(m_IconSprite); }

void ShelfItem::Punch(Ref<PemboSprite> sprite, Vector3 restAngles)
{
    constexpr Vector3 SWING{0, 0, -15};
    // A punch that began in the middle of another would swing around a tilted angle. The running
    // one is ended and the sprite put straight first, so restAngles must be the angles at which it
    // normally hangs.
    if (!m_RotateTween.IsOver())
    {
        m_RotateTween.Kill();
        sprite->Owner()->SetAngles(restAngles);
    }
    m_RotateTween = PunchTurn(sprite->Owner(), SWING, 0.5f, 10, 1);
}
}
