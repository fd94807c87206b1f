/*
 * Sets up one shelf with the places on it, and switches between its plain and its golden boards.
 * Initialize hands each place the pack name and the shelf itself, lets it find out whether it has
 * been won, and then chooses the boards from the answers. RefreshLook later repeats the visible
 * part from what was remembered, without asking again what has been won.
 */
#include "game/collection/shelves/Shelf.h"

#include "engine/physics/Collider.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/collection/shelves/ShelfItem.h"
#include "ui/widgets/sprites/PemboSprite.h"

namespace game
{
ENGINE_FIELDS(Shelf, m_PackName, m_ShelfItems, m_TryMeSparkles, m_ShelvesSprites, m_GoldShelvesSprites, m_UnlockedDisplayContainer,
              m_IsScaledToScreen)

void Shelf::OnCreate()
{
    // Kept as it was before scaling, so that UpdateOffsetBasedOnScaling can run again and again
    // without multiplying its own result.
    if (const Ref<BoxCollider> box = Get<BoxCollider>())
        m_InitialColliderCentre = box->Centre();
}

void Shelf::Initialize(bool isDummy)
{
    if (isDummy)
        return;
    UpdateOffsetBasedOnScaling();
    if (m_UnlockedDisplayContainer)
        m_UnlockedDisplayContainer->SetActive(true);
    for (const Ref<ShelfItem>& item : m_ShelfItems)
        if (item)
            item->Initialize(m_PackName, this);
    // Has to follow the loop: before its first Initialize a place still reads as not locked, and
    // the shelf would come out golden. A shelf without places turns golden, too.
    SetGold(AreAllItemsUnlocked());
}

void Shelf::RefreshLook()
{
    // This one is the pattern that the places copy; only the copies are to be seen.
    if (m_TryMeSparkles)
        m_TryMeSparkles->Owner()->SetActive(false);
    SetGold(m_IsGold);
    for (const Ref<ShelfItem>& item : m_ShelfItems)
        if (item)
            item->SetLockedVisual();
}

void Shelf::UpdateOffsetBasedOnScaling()
{
    const Ref<BoxCollider> box = Get<BoxCollider>();
    if (!m_IsScaledToScreen || !box)
        return;
    const Vector3 scale = Owner()->LocalScale();
    // Depth is left alone: at a scale of 0.8 a centre of (0, 50, 2) moves to (0, 40, 2).
    box->SetCentre(m_InitialColliderCentre * Vector3{scale.x, scale.y, 1});
}

bool Shelf::ItemAvailableForUnlock() const
{
    return std::ranges::any_of(m_ShelfItems, [](const Ref<ShelfItem>& item) { return item && item->IsItemLocked(); });
}

void Shelf::UnlockAllItems()
{
    for (const Ref<ShelfItem>& item : m_ShelfItems)
        if (item)
            GenericFunctions::SaveUnlockedItem(item->ItemName());
}

void Shelf::SetGold(bool isGold)
{
    m_IsGold = isGold;
    for (const Ref<SceneObject>& board : m_ShelvesSprites)
        board->SetActive(!isGold);
    for (const Ref<SceneObject>& board : m_GoldShelvesSprites)
        board->SetActive(isGold);
}

void Shelf::GetAllShelfItems() { m_ShelfItems = Owner()->GetAllBelow<ShelfItem>(true); }

void Shelf::GetAllShelfPemboSprites()
{
    m_ShelvesSprites.clear();
    m_GoldShelvesSprites.clear();
    for (const Ref<PemboSprite>& sprite : Owner()->GetAllBelow<PemboSprite>(true))
        if (sprite->Owner()->Name() == "Sprite")
            m_ShelvesSprites.push_back(sprite->Owner());
        else if (sprite->Owner()->Name() == "GoldSprite")
            m_GoldShelvesSprites.push_back(sprite->Owner());
}
}
