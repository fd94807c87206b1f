#pragma once

#include "engine/Engine.h"
#include "engine/render/ParticleSystem.h"

namespace game
{
class ShelfItem;

// The shelf of one world, with a place for each thing that can be won there. When all of them have been won, its boards are golden.
class Shelf : public Component
{
    ENGINE_CLASS(Shelf, Component)

public:
    const std::string& PackName() const { return m_PackName; }
    const std::vector<Ref<ShelfItem>>& ShelfItems() const { return m_ShelfItems; }
    // Each thing that the child has never touched gets a copy.
    Ref<ParticleSystem> TryMeSparkles() const { return m_TryMeSparkles; }

    // One that only fills the list stays empty.
    void Initialize(bool isDummy);
    // The list has switched on all that hangs here; some of it shouldn't be seen.
    void RefreshLook();

    bool AreAllItemsUnlocked() const { return !ItemAvailableForUnlock(); }
    bool ItemAvailableForUnlock() const;
    // Seen from the next Initialize on.
    void UnlockAllItems();
    void SetShelfToGold() { SetGold(true); }
    void SetShelfToDefaultColor() { SetGold(false); }

    // For tools that lay shelves out. All places below it from now on, hidden ones too.
    void GetAllShelfItems();
    // Its boards are the pictures named "Sprite" from now on, and the golden ones those named "GoldSprite".
    void GetAllShelfPemboSprites();

protected:
    void OnCreate() override;

private:
    void UpdateOffsetBasedOnScaling();
    void SetGold(bool isGold);

    std::string m_PackName;
    std::vector<Ref<ShelfItem>> m_ShelfItems;
    Ref<ParticleSystem> m_TryMeSparkles;
    // In pairs.
    std::vector<Ref<SceneObject>> m_ShelvesSprites, m_GoldShelvesSprites;
    Ref<SceneObject> m_UnlockedDisplayContainer;
    // The shelf has another size on some screens, and its touch area moves with it.
    bool m_IsScaledToScreen = false;

    Vector3 m_InitialColliderCentre;
    bool m_IsGold = false;
};
}
