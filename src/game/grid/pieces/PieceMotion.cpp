/*
 * Sways, drops and squashes the visible parts of a piece around the rest poses that they had when
 * the motion began. The static calls fetch the component through Of, which wakes it and records
 * the parts; they then leave a way or a drop behind, which OnFrame turns into lean, height and
 * stretch for Pose. Once all is still it disables itself, and OnDisable puts the parts back and
 * forgets them.
 */
#include "game/grid/pieces/PieceMotion.h"

#include "core/time/PauseManager.h"
#include "engine/render/ParticleSystem.h"
#include "game/grid/board/Board.h"
#include "game/grid/terrains/TerrainComponent.h"
#include "ui/loading/AutoLoader.h"

#include <numbers>

namespace game
{
ENGINE_FIELDS(PieceMotion)

namespace
{
// A carried toy is a pendulum: it leans so much for each unit a second that the finger moves, swings with this stiffness, and comes to
// rest with this damping.
constexpr float LEAN = 0.05f, MOST_LEAN = 0.35f, STIFFNESS = 160, DAMPING = 14;
constexpr float STILL = 0.002f;

constexpr float FALL_SECONDS = 0.12f, BOUNCE_SECONDS = 0.45f;
// OnFrame also uses this height to tell a fall from a hop, so HOP_HEIGHT must stay below it.
constexpr float LANDING_HEIGHT = 0.5f, LANDING_SQUASH = 0.15f;
// Those beside it.
constexpr float HOP_HEIGHT = 0.05f, HOP_SQUASH = 0.04f;
constexpr float DUST_SECONDS = 2;

Routine Settle(Ref<ParticleSystem> dust)
{
    co_yield Seconds(DUST_SECONDS);
    if (dust)
        Destroy(dust->Owner());
}
}

PieceMotion& PieceMotion::Of(BoardPiece& object)
{
    const Ref<PieceMotion> motion = object.Owner()->GetOrAdd<PieceMotion>();
    motion->Take();
    return *motion;
}

void PieceMotion::Sway(BoardPiece& object, Vector3 way)
{
    // A resting finger must not wake the component or add one.
    if (way == Vector3())
        return;
    PieceMotion& motion = Of(object);
    motion.m_Way += {way.x, way.z};
}

void PieceMotion::StopSwaying(BoardPiece& object)
{
    if (const Ref<PieceMotion> motion = object.Get<PieceMotion>())
        motion->SetEnabled(false);
}

void PieceMotion::Land(BoardPiece& object, const std::vector<Ref<BoardPiece>>& neighbours)
{
    Of(object).Drop(object.IsSnappingToGrid() ? LANDING_HEIGHT : 0, LANDING_SQUASH, 0);
    PuffDust(object);

    // The delay is as long as the fall, so they hop at the moment when the piece touches down.
    for (const Ref<BoardPiece>& neighbour : neighbours)
        Of(*neighbour).Drop(HOP_HEIGHT, HOP_SQUASH, FALL_SECONDS);
}

void PieceMotion::PuffDust(BoardPiece& object)
{
    const auto original = Load<ParticleSystem>(DUST_PATH);
    const Ref<Board> board = object.GetBoard();
    if (!original || !board)
        return;
    const Ref<ParticleSystem> dust = Instantiate(original, board->Owner());
    dust->Owner()->SetPosition(object.Owner()->Position());
    dust->Play();
    board->Start(Settle(dust));
}

void PieceMotion::Take()
{
    SetEnabled(true);
    // Parts already recorded are kept. Recording them again in mid-sway would make the leaning
    // pose their rest pose.
    const Ref<BoardPiece> object = Get<BoardPiece>();
    // Of a car only the chassis would move, and fall through its body.
    if (!m_Parts.empty() || object->IsCar())
        return;
    const Ref<TerrainComponent> ground = object->GetTerrainComponent();
    for (const Ref<AutoLoader>& loader : Owner()->GetAllBelow<AutoLoader>(true))
    {
        const Ref<SceneObject> part = loader->Owner();
        const bool isGround = ground && (part == ground->Owner() || part->IsBelow(ground->Owner()));
        // What lies below a recorded part moves along with it and would otherwise be moved twice.
        const bool isInAnother = std::ranges::any_of(m_Parts, [&](const sPart& other) { return part->IsBelow(other.m_Object); });
        if (!isInAnother && part != Owner())
            m_Parts.push_back({part, part->LocalPosition(), part->LocalScale(), part->LocalRotation(), isGround});
    }
}

void PieceMotion::Drop(float height, float squash, float delay)
{
    m_Height = height;
    m_Squash = squash;
    m_FallTime = -delay;
    m_IsFalling = true;
    // Posed at once, so that it isn't seen lying in its place before the first frame of the fall.
    Pose(delay > 0 ? 0 : height, 1);
}

void PieceMotion::OnFrame()
{
    if (PauseManager::IsPaused())
        return;
    const float time = FrameTime();
    // 0.2 units in 0.02 seconds are 10 a second and ask for a lean of 0.5. Steepness is then about
    // 1.43 and brings it back to 0.35, in the same direction.
    const Vector2 wanted = m_Way / time * LEAN;
    const float steepness = std::max(1.0f, wanted.Length() / MOST_LEAN);
    m_Way = {};
    // The damping is too weak to stop it at once, so it swings past its goal. The capped step
    // keeps a long frame from flinging it.
    m_LeanSpeed += ((wanted / steepness - m_Lean) * STIFFNESS - m_LeanSpeed * DAMPING) * std::min(time, 0.03f);
    m_Lean += m_LeanSpeed * std::min(time, 0.03f);

    float height = 0, stretch = 1;
    if (m_IsFalling)
    {
        m_FallTime += time;
        // Bounce stays below 0 until the fall is over. At 0 a landing piece is squashed to 0.85 of
        // its height; at 0.25 the cosine is -1 and it stretches to about 1.04, and so on, ever
        // weaker.
        const float fall = m_FallTime / FALL_SECONDS, bounce = (m_FallTime - FALL_SECONDS) / BOUNCE_SECONDS;
        // Neighbours are thrown up before they fall.
        if (m_FallTime > 0 && fall < 1)
            height = m_Height * (m_Height < LANDING_HEIGHT ? 4 * fall * (1 - fall) : 1 - fall * fall);
        else if (bounce >= 0)
            stretch = 1 - m_Squash * std::exp(-5 * bounce) * std::cos(bounce * 4 * std::numbers::pi_v<float>);
        m_IsFalling = bounce < 1;
    }
    if (!m_IsFalling && m_Lean.Length() < STILL && m_LeanSpeed.Length() < STILL)
        return SetEnabled(false);
    Pose(height, stretch);
}

void PieceMotion::OnDisable() { Restore(); }

// It leans as a whole, but the ground takes no part in a landing. Nothing gets larger by it: what is flat is wide.
void PieceMotion::Pose(float height, float stretch)
{
    const Quaternion lean = Quaternion::FromTo({0, 1, 0}, Vector3{m_Lean.x, 1, m_Lean.y}.Normalized());
    const Vector3 foot = Owner()->Position();
    const float width = 1 + (1 - stretch) * 0.5f;
    for (const sPart& part : m_Parts)
    {
        if (!part.m_Object)
            continue;
        const Ref<SceneObject> parent = part.m_Object->Parent();
        // Worked out from the rest position each time, in the world around the piece's foot, so
        // that errors don't add up over the frames.
        const Vector3 place = parent->ToLocal(foot + lean * (parent->ToWorld(part.m_Position) - foot));
        part.m_Object->SetLocalPosition(part.m_IsGround ? place : place + Vector3{0, height, 0});
        part.m_Object->SetLocalScale(part.m_IsGround ? part.m_Scale : part.m_Scale * Vector3{width, stretch, width});
        part.m_Object->SetLocalRotation(parent->Rotation().Inverse() * lean * parent->Rotation() * part.m_Rotation);
    }
}

void PieceMotion::Restore()
{
    for (const sPart& part : m_Parts)
        if (part.m_Object)
        {
            part.m_Object->SetLocalPosition(part.m_Position);
            part.m_Object->SetLocalScale(part.m_Scale);
            part.m_Object->SetLocalRotation(part.m_Rotation);
        }
    // With the list empty, the next Take records the parts as they stand then.
    m_Parts.clear();
    m_Lean = m_LeanSpeed = m_Way = {};
    m_IsFalling = false;
}
}
