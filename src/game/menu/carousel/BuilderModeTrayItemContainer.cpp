/*
 * Poses a table anew in each late frame by where its container stands, and slides the container
 * aside and back. The two don't disturb each other: the slide moves the container in the world,
 * the pose only changes the item's local values. While paused, or without an entry or item, the
 * pose stays as it was.
 */
#include "game/menu/carousel/BuilderModeTrayItemContainer.h"

#include "core/time/PauseManager.h"
#include "engine/tween/Motions.h"
#include "game/menu/carousel/BuilderModeTrayController.h"

namespace game
{
ENGINE_FIELDS(BuilderModeTrayItemContainer)

void BuilderModeTrayItemContainer::OnLateFrame()
{
    const Ref<BuilderModeTrayDataItem> entry = Cast<BuilderModeTrayDataItem>(GetScrollDataItem());
    if (PauseManager::IsPaused() || !entry || !Item())
        return;
    const Ref<BuilderModeTrayController> carousel = Cast<BuilderModeTrayController>(ScrollController());
    const AnchorTable& anchors = entry->DataItemType() == BuilderModeTrayDataItem::ItemType::BOOKLET
                                     ? carousel->BookletsAnchorItemTransformDatas()
                                     : carousel->AnchorItemTransformDatas();
    const AnchorItemTransformData place = anchors.At(Owner()->Position().x);
    Item()->SetLocalPosition(place.m_LocalPosition);
    Item()->SetLocalAngles(place.m_LocalEulerAngles);
    Item()->SetLocalScale(place.m_LocalScale);
    m_ItemId = entry->ItemId();
}

void BuilderModeTrayItemContainer::SetGoToStoreOffset(Vector3 centerPosition, bool immediate, float duration)
{
    // ResetGoToStoreOffset comes back to this place, so it needs a call of this method before it.
    m_CachedPosition = Owner()->Position();
    // With the centre at x 0, a container at -300 goes to -800 and one at 300 to 800. One exactly
    // at the centre goes right.
    const float way = m_CachedPosition.x < centerPosition.x ? -GO_TO_STORE_X_OFFSET : GO_TO_STORE_X_OFFSET;
    MoveTo(m_CachedPosition + Vector3{way, 0, 0}, immediate, duration, eEase::LINEAR);
}

void BuilderModeTrayItemContainer::ResetGoToStoreOffset(bool immediate, float duration)
{
    MoveTo(m_CachedPosition, immediate, duration, eEase::OUT_QUAD);
}

void BuilderModeTrayItemContainer::MoveTo(Vector3 place, bool immediate, float duration, eEase ease)
{
    // A slide still under way would pull the container off its new course, also after an immediate
    // move.
    m_Move.Kill();
    if (immediate)
        Owner()->SetPosition(place);
    else
        m_Move = engine::MoveTo(Owner(), place, duration).Ease(ease);
}

void BuilderModeTrayItemContainer::OnDestroy()
{
    m_Move.Kill();
    Super::OnDestroy();
}
}
