#pragma once

#include "engine/tween/Tween.h"
#include "game/menu/carousel/AnchorItemTransformData.h"
#include "ui/widgets/lists/ItemContainer.h"

namespace game
{
class BuilderModeTrayController;

// The place of a table in the main menu's row. It leans and shifts the table by how far it is from the middle.
class BuilderModeTrayItemContainer : public ItemContainer
{
    ENGINE_CLASS(BuilderModeTrayItemContainer, ItemContainer)

public:
    static constexpr float GO_TO_STORE_X_OFFSET = 500;

    // Away from the middle one, which the child enters; and back.
    void SetGoToStoreOffset(Vector3 centerPosition, bool immediate, float duration);
    void ResetGoToStoreOffset(bool immediate, float duration);

protected:
    // After the list has moved.
    void OnLateFrame() override;
    void OnDestroy() override;

private:
    void MoveTo(Vector3 place, bool immediate, float duration, eEase ease);

    Vector3 m_CachedPosition;
    Tween m_Move;
};
}
