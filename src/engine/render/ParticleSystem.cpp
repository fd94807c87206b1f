/*
 * Makes particles, moves them and draws them as loose triangles. Each frame OnFrame first moves
 * those in flight and removes the old ones. While the system plays, Emit then turns the time that
 * passed into a number of particles owed, and Add makes them where PickPlace puts them. Particles
 * are kept in the world if m_IsInWorld is set, and otherwise in the space of their object, so Add,
 * LocalBounds and Draw each have to convert. Stopping ends only the making: those in flight live
 * on until their time is up or they are cleared.
 */
#include "engine/render/ParticleSystem.h"

#include "engine/base/Angles.h"
#include "engine/base/Reused.h"
#include "engine/render/Camera.h"
#include "engine/render/DrawList.h"
#include "engine/render/MeshRenderer.h"

#include <numbers>

namespace engine
{
ENGINE_FIELDS(ParticleSystem, m_Duration, m_Delay, m_IsLooping, m_PlaysAtOnce, m_Rate, m_Bursts, m_Most, m_Emitter, m_Radius, m_Angle,
              m_Surface, m_SurfaceRenderer, m_Lifetime, m_Speed, m_Size, m_Colour, m_Palette, m_AnglesFrom, m_AnglesTo, m_SpinFrom,
              m_SpinTo, m_Colours, m_Growth, m_Gravity, m_Drag, m_IsInWorld, m_Texture, m_Shape)

namespace
{
// Draw divides the age by the lifetime, so a lifetime of 0 must not get through.
constexpr float SHORTEST_LIFE = 0.001f;

// Its own, so that sparks change nothing of the game's luck.
PerRun<Random> s_Random;

// Bright in the middle, and gone at the edge.
PerRun<Held<Texture>> s_Dot(
    []
    {
        constexpr int SIZE = 32;
        std::vector<Colour32> pixels;
        for (int y = 0; y < SIZE; ++y)
            for (int x = 0; x < SIZE; ++x)
            {
                // 0 in the middle and 1 at the rim, measured from the middles of the pixels, so
                // that the dot is even on all sides.
                const float away = Vector2{float(x) + 0.5f - SIZE / 2, float(y) + 0.5f - SIZE / 2}.Length() / (SIZE / 2);
                // Full up to 0.375 of the way out, then falling smoothly: at 0.6875 the ratio is
                // 0.5 and so is the alpha. The corners lie beyond 1 and are cut to 0.
                const float ratio = std::clamp((1 - away) * 1.6f, 0.0f, 1.0f);
                pixels.push_back(WHITE.WithAlpha(ratio * ratio * (3 - 2 * ratio)).ToBytes());
            }
        const Held<Texture> dot = Texture::Make(SIZE, SIZE);
        dot->SetPixels(SIZE, SIZE, std::move(pixels));
        return dot;
    });

// An even height and an even turn spread directions evenly over a sphere, as slices of equal
// height have equal area. Picking two angles evenly would crowd the poles.
Vector3 PickDirection(Random& random)
{
    const float height = random.Float(-1, 1), turn = random.Float(0, 2 * std::numbers::pi_v<float>), width = std::sqrt(1 - height * height);
    return {width * std::cos(turn), height, width * std::sin(turn)};
}

// Picks each axis by itself, so the results fill a box and not just the line between its ends.
Vector3 PickBetween(Vector3 from, Vector3 to, Random& random)
{
    return {random.Float(from.x, to.x), random.Float(from.y, to.y), random.Float(from.z, to.z)};
}
}

// Takes a list of two numbers, or one number for both ends: 3 becomes 3 to 3.
void ReadValue(const Source& source, sSpread& value)
{
    if (source.IsList())
        return ReadNumbers(source, "[lowest, highest]", {&value.m_From, &value.m_To});
    ReadValue(source, value.m_From);
    value.m_To = value.m_From;
}

// Playing

template <class Call>
void ParticleSystem::ForAll(bool withBelow, Call call)
{
    if (!withBelow)
        return call(*this);
    for (const Ref<ParticleSystem>& system : Owner()->GetAllBelow<ParticleSystem>(true))
        call(*system);
}

void ParticleSystem::Play(bool withBelow)
{
    ForAll(withBelow,
           [](ParticleSystem& system)
           {
               // One that plays already goes on undisturbed. Otherwise its time, its debt and its
               // delay begin anew, while particles still in flight stay.
               if (std::exchange(system.m_IsPlaying, true))
                   return;
               system.m_Time = system.m_Owed = 0;
               system.m_Waiting = system.m_Delay;
           });
}

void ParticleSystem::Stop(bool withBelow)
{
    // OnFrame goes on moving what is in flight.
    ForAll(withBelow, [](ParticleSystem& system) { system.m_IsPlaying = false; });
}

void ParticleSystem::Clear(bool withBelow)
{
    // One that is playing goes on making new ones.
    ForAll(withBelow, [](ParticleSystem& system) { system.m_Particles.clear(); });
}

void ParticleSystem::StopAndClear(bool withBelow)
{
    Stop(withBelow);
    Clear(withBelow);
}

bool ParticleSystem::IsAlive(bool withBelow) const
{
    // Playing counts even without particles, as during the delay.
    if (m_IsPlaying || !m_Particles.empty())
        return true;
    const auto below = withBelow ? Owner()->GetAllBelow<ParticleSystem>() : std::vector<Ref<ParticleSystem>>();
    return std::any_of(below.begin(), below.end(), [](const Ref<ParticleSystem>& system) { return system->IsAlive(false); });
}

void ParticleSystem::SetSpin(Vector3 from, Vector3 to)
{
    m_SpinFrom = from;
    m_SpinTo = to;
}

void ParticleSystem::SetEmitter(Held<Mesh> mesh)
{
    // PickPlace prefers the renderer to the mesh, so each of the two setters empties what the
    // other one fills.
    m_Emitter = eEmitter::MESH;
    m_Surface = std::move(mesh);
    m_SurfaceRenderer = {};
}

void ParticleSystem::SetEmitter(Ref<MeshRenderer> renderer)
{
    m_Emitter = eEmitter::MESH;
    m_Surface = {};
    m_SurfaceRenderer = renderer;
}

void ParticleSystem::OnCreate()
{
    if (!SharedMaterial())
        SetSharedMaterial(Material::Plain());
}

void ParticleSystem::OnEnable()
{
    Super::OnEnable();
    // Only itself, without those below: they have their own m_PlaysAtOnce.
    if (m_PlaysAtOnce)
        Play(false);
}

void ParticleSystem::OnDisable()
{
    Super::OnDisable();
    // If it were still marked as playing, Play would return at once when it is enabled again, and
    // its time and delay would not start over.
    StopAndClear(false);
}

void ParticleSystem::OnDestroy()
{
    Super::OnDestroy();
    m_Surface = m_Shape = {};
    m_Texture = {};
}

// Flying

void ParticleSystem::OnFrame()
{
    const float seconds = FrameTime();
    // The power makes drag independent of the frame rate: with a drag of 2, one frame of 0.1
    // seconds keeps 0.819 of the speed, and two of 0.05 keep 0.905 each, which is the same.
    const float kept = std::exp(-m_Drag * seconds), fall = m_Gravity * seconds * ScaleInWorld();
    // Moves in the same pass that removes, as each particle is asked exactly once. New ones are
    // made after this, so they are first shown where they start.
    std::erase_if(m_Particles,
                  [&](sParticle& particle)
                  {
                      particle.m_Age += seconds;
                      particle.m_Velocity = particle.m_Velocity * kept - Vector3{0, fall, 0};
                      particle.m_Position += particle.m_Velocity * seconds;
                      particle.m_Angles += particle.m_Spin * seconds;
                      return particle.m_Age >= particle.m_Lifetime;
                  });
    if (!m_IsPlaying)
        return;
    // The delay uses up its part of the frame, and the rest is for making particles: with 0.03
    // left to wait, a frame of 0.05 leaves 0.02.
    const float waited = std::min(m_Waiting, seconds);
    m_Waiting -= waited;
    float left = seconds - waited;
    if (m_Waiting > 0)
        return;
    // A long frame may pass the end and begin again.
    const float duration = std::max(m_Duration, 0.01f);
    // Goes round by round. With a duration of 1, a time of 0.9 and 0.25 left, it covers 0.9 to 1
    // and then 0 to 0.15. The least duration of 0.01 keeps each round from being empty, which
    // would never end when looping.
    while (m_IsPlaying && left > 0)
    {
        // Not below 0, for the duration may have been made shorter than the time already played.
        const float step = std::min(left, std::max(duration - m_Time, 0.0f));
        Emit(m_Time, m_Time + step);
        m_Time += step;
        left -= step;
        if (m_Time < duration)
            return;
        m_IsPlaying = m_IsLooping;
        m_Time = m_IsLooping ? 0 : m_Time;
    }
}

void ParticleSystem::Emit(float from, float to)
{
    // The part below one is kept for later frames: a rate of 10 at 0.016 seconds owes 0.16 a
    // frame, so the seventh reaches 1.12, makes one particle and keeps 0.12.
    m_Owed += (to - from) * m_Rate;
    // The start belongs to the span and the end doesn't, so a burst between two frames goes off
    // once. One timed at the duration or later doesn't go off.
    for (const sBurst& burst : m_Bursts)
        if (burst.m_Time >= from && burst.m_Time < to)
            m_Owed += float(burst.m_Count);
    // The debt is paid even when there is no room, or all that was missed would burst out as soon
    // as there is some.
    for (; m_Owed >= 1; m_Owed -= 1)
        if (m_Particles.size() < std::size_t(std::max(m_Most, 0)))
            Add();
}

// How much larger and faster those in the world are than their fields say. The others get it from their object.
float ParticleSystem::ScaleInWorld() const { return m_IsInWorld ? std::abs(Owner()->Scale().x) : 1; }

void ParticleSystem::Add()
{
    Random& random = *s_Random;
    Vector3 position, direction;
    // The place is in the space of this object, except on the surface of a renderer, where it is
    // in the world.
    PickPlace(position, direction);
    if (m_IsInWorld)
    {
        // The surface of another object is in the world already.
        const SceneObject& owner = *Owner();
        if (m_Emitter != eEmitter::MESH || !m_SurfaceRenderer)
        {
            position = owner.ToWorld(position);
            direction = owner.Rotation() * direction;
        }
    }
    else if (m_Emitter == eEmitter::MESH && m_SurfaceRenderer)
    {
        // Brings what lies on the other object into the space of this one, where its particles are
        // kept.
        position = Owner()->ToLocal(position);
        direction = Owner()->Rotation().Inverse() * direction;
    }
    const float scale = ScaleInWorld();
    // The scale goes in here for good for those in the world, so a later change of the object's
    // size doesn't reach them. The palette tints m_Colour and doesn't replace it.
    m_Particles.push_back(
        {.m_Position = position,
         .m_Velocity = direction * m_Speed.Pick(random) * scale,
         .m_Angles = PickBetween(m_AnglesFrom, m_AnglesTo, random),
         .m_Spin = PickBetween(m_SpinFrom, m_SpinTo, random),
         .m_Size = m_Size.Pick(random) * scale,
         .m_Colour = m_Palette.empty() ? m_Colour : m_Colour * m_Palette[std::size_t(random.Int(0, int(m_Palette.size())))],
         .m_Lifetime = std::max(m_Lifetime.Pick(random), SHORTEST_LIFE)});
}

void ParticleSystem::PickPlace(Vector3& position, Vector3& direction)
{
    Random& random = *s_Random;
    // What a point uses as it is, and a sphere as the way out from its middle. It also stays if a
    // mesh has nothing to offer.
    direction = PickDirection(random);
    // The root spreads them evenly over a disc, as area grows with the square of the radius: a
    // quarter of them lands within half the radius. Without it they would crowd the middle.
    const float turn = random.Float(0, 2 * std::numbers::pi_v<float>), away = m_Radius * std::sqrt(random.Float());
    switch (m_Emitter)
    {
    case eEmitter::POINT:
        return;
    case eEmitter::SPHERE:
        position = direction * m_Radius;
        return;
    case eEmitter::DISC:
        position = {away * std::cos(turn), 0, away * std::sin(turn)};
        direction = {0, 1, 0};
        return;
    case eEmitter::CONE:
    case eEmitter::FOUNTAIN:
    {
        // The further out it starts, the more it leans.
        const float lean = ToRadians(m_Angle) * (m_Radius > 0 ? away / m_Radius : std::sqrt(random.Float()));
        // The cone opens along z. With an angle of 30 and a radius of 2, one that starts 1 from
        // the middle leans by 15 degrees. Without a radius all start at one point, and chance
        // takes the place of the distance.
        position = {away * std::cos(turn), away * std::sin(turn), 0};
        direction = {std::sin(lean) * std::cos(turn), std::sin(lean) * std::sin(turn), std::cos(lean)};
        if (m_Emitter == eEmitter::FOUNTAIN)
        {
            // The same cone with y and z exchanged, so that it opens upwards.
            position = {position.x, 0, position.y};
            direction = {direction.x, direction.z, direction.y};
        }
        return;
    }
    case eEmitter::MESH:
        break;
    }
    const Ref<Mesh> mesh = m_SurfaceRenderer ? m_SurfaceRenderer->SharedMesh() : Ref<Mesh>(m_Surface);
    if (!mesh || mesh->Triangles().empty())
        return;
    // Each triangle is as likely as any other, whatever its size, so finely divided parts of a
    // mesh send out more. The result is the index of its first corner: triangle 4 begins at 12.
    const std::size_t triangle = std::size_t(random.Int(0, int(mesh->Triangles().size() / 3))) * 3;
    const auto corner = [&](std::size_t i) -> const sVertex& { return mesh->Vertices()[mesh->Triangles()[triangle + i]]; };
    // Two numbers fill a square, of which one half is the triangle. The other half is folded back:
    // 0.8 and 0.6 become 0.2 and 0.4, which leaves 0.4 for the first corner.
    float one = random.Float(), other = random.Float();
    if (one + other > 1)
        one = 1 - one, other = 1 - other;
    position = corner(0).m_Position * (1 - one - other) + corner(1).m_Position * one + corner(2).m_Position * other;
    // The first corner speaks for the whole triangle, so on a smooth mesh the direction isn't
    // blended between corners.
    direction = corner(0).m_Normal;
    if (m_SurfaceRenderer)
    {
        position = m_SurfaceRenderer->Owner()->ToWorld(position);
        direction = m_SurfaceRenderer->Owner()->Rotation() * direction;
    }
}

// Showing

Bounds ParticleSystem::LocalBounds() const
{
    Bounds bounds;
    // The result is in the space of the object, so those kept in the world are brought back into
    // it.
    for (const sParticle& particle : m_Particles)
        bounds.Add(m_IsInWorld ? Owner()->ToLocal(particle.m_Position) : particle.m_Position);
    return bounds;
}

void ParticleSystem::Draw(DrawList& list)
{
    if (m_Particles.empty())
        return;
    static constexpr std::uint32_t SQUARE[] = {0, 1, 2, 0, 2, 3};
    const auto corner = [](Vector2 at) -> sVertex
    { return {.m_Position = {at.x - 0.5f, at.y - 0.5f, 0}, .m_Normal = {0, 0, -1}, .m_Uv = at}; };
    // The order matches SQUARE, and the middle is at 0, so that it turns and grows about the
    // particle's place.
    const sVertex square[] = {corner({0, 0}), corner({0, 1}), corner({1, 1}), corner({1, 0})};
    const std::span<const sVertex> corners = m_Shape ? std::span<const sVertex>(m_Shape->Vertices()) : square;
    const std::span<const std::uint32_t> shape = m_Shape ? std::span<const std::uint32_t>(m_Shape->Triangles()) : SQUARE;

    // Pictures turn to the camera, things don't.
    const Matrix camera = list.GetCamera().View().Inverse();
    static std::vector<sVertex> s_Vertices;
    static std::vector<std::uint32_t> s_Triangles;
    Reused vertices(s_Vertices);
    Reused triangles(s_Triangles);
    // Those in the world got their scale in Add, so it must not count twice. The others follow the
    // object's size as it is now.
    const float scale = m_IsInWorld ? 1 : std::abs(Owner()->Scale().x);
    for (const sParticle& particle : m_Particles)
    {
        // From 0 to 1. With a growth of 0, halfway through life the square is 0.25, and three
        // quarters of the size are left.
        const float life = particle.m_Age / particle.m_Lifetime;
        // What shrinks does so towards its end, and can be seen well until then.
        const float size = particle.m_Size * scale * Lerp(1.0f, m_Growth, m_Growth < 1 ? life * life : life);
        const Quaternion turned = Quaternion::FromAngles(particle.m_Angles);
        const Vector3 middle = m_IsInWorld ? particle.m_Position : Owner()->ToWorld(particle.m_Position);
        const std::uint32_t colour = ToVertexColour(particle.m_Colour * m_Colours.At(life));
        // The particle's own turn comes first and the camera's after it, so a picture spins in the
        // plane that faces the viewer.
        const auto face = [&](Vector3 axis) { return m_Shape ? turned * axis : camera.Direction(turned * axis); };
        const Vector3 x = face({1, 0, 0}), y = face({0, 1, 0}), z = face({0, 0, 1});
        const auto turn = [&](Vector3 v) { return x * v.x + y * v.y + z * v.z; };
        // Indices of the shape count from its own first corner, so they move up by what is there
        // already: the third square begins at 8.
        const auto first = std::uint32_t(vertices->size());
        for (const sVertex& corner : corners)
            vertices->push_back({.m_Position = middle + turn(corner.m_Position) * size,
                                 .m_Normal = turn(corner.m_Normal),
                                 .m_Uv = corner.m_Uv,
                                 .m_Colour = colour});
        for (const std::uint32_t index : shape)
            triangles->push_back(first + index);
    }
    // One call for the whole system. Its own texture comes first. Without one, a shape gets none
    // and a square gets the soft dot.
    list.AddInWorld(*this, *vertices, *triangles, SharedMaterial(),
                    m_Texture ? Ref<Texture>(m_Texture)
                    : m_Shape ? Ref<Texture>()
                              : Ref<Texture>(*s_Dot));
}
}
