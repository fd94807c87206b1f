#pragma once

#include "game/builder/camera/BuilderCamera.h"
#include "tests/support/RailwayTest.h"

namespace game
{
// A new board of 8 × 5 tiles, on which a finger builds.
class BoardTest : public RailwayTest
{
protected:
    BoardTest()
    {
        OpenEmpty({8, 5});
        // The whole board is seen, and doesn't come nearer for the first pieces.
        Layout()->SetIsCameraAutoZooming(false);
        Run(2);
    }

    // As the tray does it: a new piece hangs on the finger that has pulled it out.
    Ref<GridObject> TakeOutOfTray(const std::string& id);
    void CarryTo(Ref<GridObject> piece, Vector3 place);
    void LetGo(Ref<GridObject> piece);
    // All three.
    Ref<GridObject> Drop(const std::string& id, Vector3 place);
    Ref<GridObject> Drop(const std::string& id, int column, int row) { return Drop(id, Above(column, row)); }

    // On the screen.
    void Tap(Ref<GridObject> piece) { Touch("tap " + Text(OnScreen(piece->Owner()->Position() + Vector3{0, 0.2f, 0}))); }
    void Drag(Vector2 from, Vector2 to);
    void Drag(Vector3 from, Vector3 to) { Drag(OnScreen(from), OnScreen(to)); }
    static std::string Text(Vector2 point);

    TouchEvent m_Finger;
};
}
