#pragma once

#include "core/notifications/SubjectObserver.h"

namespace game
{
class GridObject;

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
    bool IsScrolling() const { return false; }
    // Lights up all that show this piece.
    void Highlight([[maybe_unused]] const std::string& itemID) {}
};
}
