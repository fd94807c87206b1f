#pragma once

#include "core/touch/SecondTap.h"
#include "engine/tween/Tween.h"
#include "ui/widgets/lists/DraggableItemContainer.h"

namespace game
{
class BuilderMode;
class BuilderScrollDataItem;
class DraggableScrollItemController;
class GridObject;
enum class eEngineId;

// A slot of the tray. Pulled out, it becomes the real thing under the finger: it makes the piece, hands it all that the finger does,
// and goes when the piece is let go. A tap puts an engine on the track, or takes it home, and chooses a ground.
class BuilderDraggableItemContainer : public DraggableItemContainer
{
    ENGINE_CLASS(BuilderDraggableItemContainer, DraggableItemContainer)

public:
    // What was pulled out and is still carried.
    Ref<GridObject> DraggedGridObject() const { return m_GridObject; }
    Ref<BuilderScrollDataItem> BuilderItem() const;
    // The engine that it shows; NONE for all else.
    eEngineId Engine() const;
    // From its template in this folder. None without one.
    Ref<GridObject> CreateGridObject(const std::string& folderPath);
    // The hand carries it, not the child: the slot, until the hand lets go, and what comes out of it.
    bool IsCarriedByHint() const { return m_IsCarriedByHint; }
    void SetCarriedByHint(bool isCarried) { m_IsCarriedByHint = isCarried; }
    void SetGridObjectAsHint(bool isHint);

    // A hop, for the child to see which one is meant.
    virtual void Highlight();
    void PlayShakeHint();
    void StopShakeHint();
    void SetItemAvailability(bool isAvailable);

    bool OnTouchBegan(const TouchEvent& event) override;
    void OnTouchMoved(const TouchEvent& event) override;
    void OnTouchEnded(const TouchEvent& event) override;

protected:
    void OnDestroy() override;
    void OnScrollDataItemChanged(Ref<ScrollDataItem> dataItem) override;
    void DestroyDraggableContainer() override;
    void Clone() override;

private:
    // One thing at a time, beside the one that the hand shows around.
    bool IsCloneable() const;
    static bool CanHandleInput();
    bool IsFourthEngine() const;
    // Whether the finger has only tapped so far.
    bool IsTap(const TouchEvent& event);
    Ref<DraggableScrollItemController> List() const;

    void StopHighlight();
    void HandOver(const TouchEvent& event);
    // The ghosts that wait for the piece light up, or go dark again.
    void HighlightGoals(bool isHighlighted) const;
    void LetGo(const TouchEvent& event);
    // The piece can't be dropped any more.
    void GiveUp();

    void OnContainerClicked();
    void OnEngineClicked();

    Ref<GridObject> m_GridObject;
    bool m_IsCarriedByHint = false;
    // The piece has the finger.
    bool m_GridObjectOnTouchBegun = false;
    // May still be a tap.
    bool m_IsTouched = false;
    SecondTap m_SecondTap;
    Tween m_HighlightTweener;
    Tween m_ShakeHintSequence;
};
}
