#pragma once

#include "game/collection/shelves/ShelfItem.h"

// The kinds of places on a shelf.

namespace game
{
// An engine. In its own colours it belongs to the child from the start.
class ShelfTrainItem : public ShelfItem
{
    ENGINE_CLASS(ShelfTrainItem, ShelfItem)

public:
    void SetLockedVisual() override;

protected:
    bool IsWon() const override;
    void ShowcaseItem() override;
    void PlayLockedAnimation() override;
};

class ShelfToyItem : public ShelfItem
{
    ENGINE_CLASS(ShelfToyItem, ShelfItem)

protected:
    void ShowcaseItem() override;
};

class ShelfTrackItem : public ShelfItem
{
    ENGINE_CLASS(ShelfTrackItem, ShelfItem)

protected:
    void ShowcaseItem() override;
};

class ShelfStuntsItem : public ShelfItem
{
    ENGINE_CLASS(ShelfStuntsItem, ShelfItem)

protected:
    void ShowcaseItem() override;
};

// A booklet. It counts as won when all has been won that its layout needs.
class ShelfBookletItem : public ShelfItem
{
    ENGINE_CLASS(ShelfBookletItem, ShelfItem)

public:
    // Such as "COUNTRYSIDE_Blueprint1".
    std::string BlueprintID() const;

    void SetLockedVisual() override;

protected:
    bool IsWon() const override;
    std::string PieceId() const override { return BlueprintID(); }
    void ShowcaseItem() override;
    void PlayLockedAnimation() override;

private:
    int m_BookletId = 1;
};
}
