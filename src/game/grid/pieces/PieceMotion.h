#pragma once

#include "engine/Engine.h"

namespace game
{
class BoardPiece;

// Makes pieces move like toys: carried, they sway after the finger; let go, they drop, are squashed and bounce, and their neighbours
// hop. Only what can be seen moves. The piece itself, its track and its place on the board, stays where it belongs.
class PieceMotion : public Component
{
    ENGINE_CLASS(PieceMotion, Component)

public:
    static constexpr const char* DUST_PATH = "Prefabs/VFX/Dust";

    // It has been carried so far since the last time.
    static void Sway(BoardPiece& object, Vector3 way);
    static void StopSwaying(BoardPiece& object);
    // It has just taken its place on the board, beside these.
    static void Land(BoardPiece& object, const std::vector<Ref<BoardPiece>>& neighbours);

protected:
    void OnFrame() override;
    void OnDisable() override;

private:
    // A visible part, and how it stands by itself.
    struct sPart
    {
        Ref<SceneObject> m_Object;
        Vector3 m_Position, m_Scale;
        Quaternion m_Rotation;
        bool m_IsGround;
    };
    static PieceMotion& Of(BoardPiece& object);
    static void PuffDust(BoardPiece& object);

    void Take();
    void Drop(float height, float squash, float delay);
    void Pose(float height, float stretch);
    void Restore();

    std::vector<sPart> m_Parts;
    // In the world, as the slope of what points up, and how fast that changes.
    Vector2 m_Lean, m_LeanSpeed, m_Way;
    float m_Height = 0, m_Squash = 0;
    // Since it was let go; below 0 it waits.
    float m_FallTime = 0;
    bool m_IsFalling = false;
};
}
