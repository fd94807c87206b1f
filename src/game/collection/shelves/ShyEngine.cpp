/*
 * Brings the picture of an engine to life. While it is shy, each frame moves the pupils a little
 * towards the first touch and counts down to the next blink. Duck squeezes the whole picture and
 * lets it spring back, with Crouch setting size and position together. SetShy switches the eyes
 * and the frames on and off, and stands the picture upright if a duck was under way.
 */
#include "game/collection/shelves/ShyEngine.h"

#include "engine/base/Random.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/tween/Motions.h"
#include "ui/cameras/CameraManager.h"

namespace game
{
ENGINE_FIELDS(ShyEngine, m_Eyes, m_Balls, m_Pupils, m_Foot)

void ShyEngine::SetShy(bool isShy)
{
    m_Eyes->SetActive(isShy);
    SetEnabled(isShy);
    // Only a running duck needs undoing. Without one, Crouch would move the picture to m_Place,
    // which the first Duck has yet to set.
    if (!isShy && !m_Ducking.IsOver())
    {
        m_Ducking.Kill();
        Crouch(0);
    }
}

void ShyEngine::OnFrame()
{
    Look();
    m_TimeToBlink -= FrameTime();
    if (m_TimeToBlink <= 0)
        Blink();
}

// At the finger, or else at the child.
void ShyEngine::Look()
{
    // How far away a finger is when the pupils reach the edge, and how quickly they follow.
    constexpr float FAR = 150, QUICKNESS = 12;
    // From the middle of an eyeball, whose radius is 0.185.
    constexpr float REACH = 0.08f;
    Vector2 wanted;
    if (const auto& touches = Input::Touches(); !touches.empty())
    {
        const Vector2 at = touches.front().m_Position;
        const Vector3 way = CameraManager::Instance()->GUICamera()->ScreenToWorld({at.x, at.y, 0}) - m_Eyes->Position();
        // A finger 75 units to the right gives 75 / 150 = 0.5, one at 300 gives 300 / 300 = 1. The
        // length never exceeds 1, and a finger right on the middle doesn't divide by zero.
        wanted = Vector2{way.x, way.y} / std::max(std::hypot(way.x, way.y), FAR);
    }
    // At 60 frames a second this covers 12 / 60 = 0.2 of the remaining way. The limit of 1 keeps a
    // long frame from overshooting.
    m_Look += (wanted - m_Look) * std::min(QUICKNESS * FrameTime(), 1.0f);
    for (const Ref<SceneObject>& pupil : m_Pupils)
        pupil->SetLocalPosition({m_Look.x * REACH, m_Look.y * REACH, pupil->LocalPosition().z});
}

void ShyEngine::Blink()
{
    constexpr float CLOSED = 0.08f, DURATION = 0.08f;
    m_TimeToBlink = GlobalRandom().Float(1.5f, 6);
    for (const Ref<SceneObject>& ball : m_Balls)
    {
        Tweens::Kill(ball);
        const Vector3 open = ball->LocalScale();
        // A blink that was cut short leaves the height too small. The width is not touched by
        // blinking, so it tells how high an open eye is.
        ball->SetLocalScale({open.x, open.x, open.z});
        ScaleTo(ball, eAlong::Y, CLOSED * open.x, DURATION).Loops(2, eLoop::YOYO);
    }
}

void ShyEngine::Duck()
{
    constexpr float DEPTH = 0.25f, DOWN = 0.1f, UP = 0.5f;
    // Only a picture that isn't ducking stands in its true place. A touch in the middle of a duck
    // would otherwise make the lowered position the new one.
    if (m_Ducking.IsOver())
        m_Place = Owner()->LocalPosition();
    m_Ducking.Kill();
    const auto crouch = [this](float depth, float seconds)
    {
        // Starts from the present depth, so a second duck goes on from where the first was
        // stopped.
        return Animate(
            this, [this] { return m_Depth; }, [this](float value) { Crouch(value); }, depth, seconds);
    };
    Sequence ducking;
    ducking.Append(crouch(DEPTH, DOWN).Ease(eEase::OUT_QUAD)).Append(crouch(0, UP).Ease(eEase::OUT_BACK));
    m_Ducking = ducking;
    Blink();
}

void ShyEngine::Crouch(float depth)
{
    m_Depth = depth;
    Owner()->SetLocalScale({1 + depth / 2, 1 - depth, 1});
    // Keeps the foot on the ground. At a depth of 0.25 the height is 0.75 and the foot only 68 *
    // 0.75 = 51 below the middle; moving by -68 * 0.25 = -17 makes it 68 again.
    Owner()->SetLocalPosition(m_Place + Vector3{0, m_Foot * depth, 0});
}
}
