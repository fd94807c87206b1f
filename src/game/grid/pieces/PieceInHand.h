#pragma once

#include "core/time/Timer.h"
#include "core/touch/ITouchable.h"

namespace game
{
class BoardPiece;
class GridObject;
class Tile;

// How a finger picks a piece up, carries it over the board and puts it down. Each piece has one, and tells it of its touches.
class PieceInHand
{
public:
    // How high a piece is carried above the drag plane.
    static constexpr Vector3 DRAG_OFFSET{0, 0.5f, 0};

    explicit PieceInHand(GridObject& piece) : m_Piece(piece) {}

    // The one that a finger holds, if any. Not the one that the tray's hand shows around, which makes way.
    static Ref<GridObject> FindHeld();

    // A drag begins, of the finger or out of the tray.
    void Begin()
    {
        m_LastDragPoint.reset();
        m_Grip = m_Hang = {};
    }
    // False when the finger is not for it.
    bool PickUp(const TouchEvent& event);
    void Move(const TouchEvent& event);
    void LetGo(const TouchEvent& event);
    void OnFrame();

    const TouchEvent& CurrentTouchEvent() const { return m_Touch; }
    double PickUpTime() const { return m_PickUpTime; }
    // Of the finger on the screen since then.
    Vector2 Way() const { return m_Touch.m_Position - m_InitialTouchPosition; }
    // Pixels that the finger has moved during this touch.
    float DraggedDistance() const { return m_DraggedDistance; }
    // It has reached the upper part of the screen.
    bool IsDraggedOutOfHalfScreen() const { return m_OutOfHalfScreen; }
    // Where it has been lifted from the board. Until it is put down, it belongs there: there its layout keeps it, and there it goes back
    // when something comes in between.
    struct sHome
    {
        Ref<Tile> m_Tile;
        Vector3 m_Position, m_Angles;
    };
    const std::optional<sHome>& Home() const { return m_Home; }

private:
    bool IsNewGround() const;
    // Pixels that the finger moves until it is lifted.
    float LeastWay() const;
    void Lift();
    void Carry(const TouchEvent& event);
    // On the drag plane. None beside it.
    std::optional<Vector3> PointUnder(Vector2 finger) const;
    // Gives the point under it; the last one when there is none.
    Vector3 FollowFinger(const TouchEvent& event);
    void SetGroundSolid(bool isSolid);
    bool CanStayHere() const;
    void PutDown(bool isInterrupted, bool isOverBin);
    // True when it has found its place.
    bool Drop(bool isOverBin);
    bool DropUnasked();
    std::vector<Ref<BoardPiece>> Neighbours() const;
    void PlayGarbageHint();

    GridObject& m_Piece;
    TouchEvent m_Touch;
    Vector2 m_InitialTouchPosition;
    double m_PickUpTime = 0;
    std::optional<Vector3> m_LastDragPoint;
    // From the point under the finger to its place: as it was taken, and now.
    Vector3 m_Grip, m_Hang;
    std::optional<sHome> m_Home;
    float m_DraggedDistance = 0;
    bool m_OutOfHalfScreen = false;
    bool m_IsGroundSolid = true;
    Timer m_GarbageHintTimer;
};
}
