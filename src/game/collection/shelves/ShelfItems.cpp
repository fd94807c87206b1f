/*
 * Holds what differs between the kinds of places: when they count as won, how they look while
 * locked, and where a tap leads. Each ShowcaseItem first calls the base, which marks the item as
 * tried and takes its sparkles away. Engines, toys, tracks and stunts then open their showcase,
 * while a booklet only trembles. ShelfItem::OnButtonTap has checked before that the item is won
 * and that no other showcase is open.
 */
#include "game/collection/shelves/ShelfItems.h"

#include "core/extensions/EnumExtensions.h"
#include "game/catalogue/VOController.h"
#include "game/catalogue/tables/Blueprints.h"
#include "game/collection/showcases/CollectionToyShowcase.h"
#include "game/collection/showcases/CollectionTrackAndStuntsShowcase.h"
#include "game/collection/showcases/CollectionTrainShowcase.h"
#include "game/collection/showcases/ShowcaseManager.h"
#include "ui/widgets/sprites/PemboSprite.h"

namespace game
{
ENGINE_FIELDS(ShelfTrainItem)
ENGINE_FIELDS(ShelfToyItem)
ENGINE_FIELDS(ShelfTrackItem)
ENGINE_FIELDS(ShelfStuntsItem)
ENGINE_FIELDS(ShelfBookletItem, m_BookletId)

// Engines

bool ShelfTrainItem::IsWon() const { return m_ItemName.find("Classic") != std::string::npos || ShelfItem::IsWon(); }

void ShelfTrainItem::SetLockedVisual()
{
    // An engine is in sight even when locked, as the base darkens its icon; a lock picture, where
    // there is one, stays hidden.
    m_IconSprite->Owner()->SetActive(true);
    if (m_LockSprite)
        m_LockSprite->Owner()->SetActive(false);
    ShelfItem::SetLockedVisual();
}

void ShelfTrainItem::ShowcaseItem()
{
    ShelfItem::ShowcaseItem();
    // This showcase takes the enum form of the name, the others below the asset name as it is.
    ShowcaseManager::Instance()->TrainShowcase()->ShowcaseTrain(AssetNameToEnum(m_ItemName), false, false);
}

void ShelfTrainItem::PlayLockedAnimation() { Punch(m_IconSprite, {0, 1, 0}); }

// Toys, tracks and stunts

void ShelfToyItem::ShowcaseItem()
{
    ShelfItem::ShowcaseItem();
    ShowcaseManager::Instance()->ToyShowcase()->ShowcaseToy(m_ItemName, false, false);
}

void ShelfTrackItem::ShowcaseItem()
{
    ShelfItem::ShowcaseItem();
    ShowcaseManager::Instance()->TrackShowcase()->ShowcaseTrackOrStunt(m_ItemName, false, false);
}

void ShelfStuntsItem::ShowcaseItem()
{
    ShelfItem::ShowcaseItem();
    ShowcaseManager::Instance()->StuntShowcase()->ShowcaseTrackOrStunt(m_ItemName, false, false);
}

// Booklets

std::string ShelfBookletItem::BlueprintID() const { return Global::Blueprints::MakeId(m_PackName, m_BookletId); }
// Worked out from the blueprint's requirements each time the status is looked up, and not from a
// reward saved under the item's name.
bool ShelfBookletItem::IsWon() const { return Global::Blueprints::BlueprintRequirementsCompleted(BlueprintID()); }

void ShelfBookletItem::SetLockedVisual()
{
    // The base is left out on purpose: locked and won are two pictures here, of which one is
    // active at a time, and no material is swapped.
    TintStand();
    m_LockSprite->Owner()->SetActive(m_IsItemLocked);
    m_IconSprite->Owner()->SetActive(!m_IsItemLocked);
}

// Its place to be opened is the main menu.
void ShelfBookletItem::ShowcaseItem()
{
    ShelfItem::ShowcaseItem();
    Punch(m_IconSprite);
}

void ShelfBookletItem::PlayLockedAnimation()
{
    Punch(m_LockSprite);
    // Each tap shakes the lock, but quick taps don't pile up voices: the line is left out while
    // another is playing.
    if (!VOController::IsPlaying())
        VOController::PlayVoiceOver("BLUEPRINT_BOOK_NEED_MORE_PIECES_A");
}
}
