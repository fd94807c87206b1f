#pragma once

#include "core/notifications/SubjectObserver.h"

namespace game
{
class GridObject;
class ScrollData;
enum class eGridObjectType;

// The row of pieces in the tray.
class BuilderScrollItemController : public SubjectObserver
{
    ENGINE_CLASS(BuilderScrollItemController, SubjectObserver)

public:
    // A hand shows how a piece is dragged onto the board; the piece moves as if a finger held it.
    bool HintIsPlaying() const { return false; }
    bool HintIsDragStarted() const { return false; }
    Ref<GridObject> HintGridObject() const { return {}; }
    void StartHintTimer() {}
    void StopHint([[maybe_unused]] bool stopTimer) {}
    void ScrollTo([[maybe_unused]] float velocity, [[maybe_unused]] const std::string& name, [[maybe_unused]] bool scrollToClosest,
                  [[maybe_unused]] bool ignoreCurrentIndex)
    {
    }
    // For the tutorial: a hand that pulls a thing to a tile, by its number, or to a free place for -1; and one that paints.
    void PlayDragHint([[maybe_unused]] const std::string& itemId, [[maybe_unused]] int tileIndex, [[maybe_unused]] std::function<void()> onDone)
    {
    }
    void PlayDragHint([[maybe_unused]] Vector3 slotPosition, [[maybe_unused]] int tileIndex, [[maybe_unused]] std::function<void()> onDone) {}
    void PlayPainterHint([[maybe_unused]] Vector3 start, [[maybe_unused]] Vector3 end, [[maybe_unused]] std::function<void()> onDone) {}
    // What shakes in each tray.
    std::map<eGridObjectType, std::vector<std::string>>& ShakeHintItemPerTrayType() { return m_ShakeHintItemPerTrayType; }
    void PlayShakeHints() {}
    void SetTrayItemAvailability([[maybe_unused]] const std::string& itemId, [[maybe_unused]] bool isAvailable) {}
    void SetItemTriedValue([[maybe_unused]] const std::string& itemId, [[maybe_unused]] bool isTried) {}
    Ref<ScrollData> GetScrollData() const { return {}; }
    bool IsScrolling() const { return false; }
    // Lights up all that show this piece.
    void Highlight([[maybe_unused]] const std::string& itemID) {}

private:
    std::map<eGridObjectType, std::vector<std::string>> m_ShakeHintItemPerTrayType;
};
}
