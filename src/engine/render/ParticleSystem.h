#pragma once

#include "engine/base/Gradient.h"
#include "engine/base/Random.h"
#include "engine/render/Mesh.h"
#include "engine/render/Renderer.h"

namespace engine
{
class MeshRenderer;

// A value that each particle draws anew.
struct sSpread
{
    float m_From = 0, m_To = 0;

    float Pick(Random& random) const { return random.Float(m_From, m_To); }
};

// One number for all, or [lowest, highest].
void ReadValue(const Source& source, sSpread& value);

struct sBurst
{
    float m_Time = 0;
    int m_Count = 10;
    ENGINE_RECORD(m_Time, m_Count)
};

// Where particles come from, around the object.
enum class eEmitter
{
    POINT,
    SPHERE,
    // Flat on the ground, upwards.
    DISC,
    // Along z, spreading by the angle.
    CONE,
    // The same upwards.
    FOUNTAIN,
    // The surface of a mesh, outwards.
    MESH,
};

struct sParticle
{
    // In the world, or in the space of the object.
    Vector3 m_Position, m_Velocity;
    // Degrees, and degrees a second.
    Vector3 m_Angles, m_Spin;
    float m_Size = 1;
    Colour m_Colour;
    float m_Age = 0, m_Lifetime = 1;
};

// Throws out small pictures that fly, turn and fade: sparks, smoke, snow, confetti. What is done to one is done to all those
// below its object too, unless it is told otherwise.
class ParticleSystem : public Renderer
{
    ENGINE_CLASS(ParticleSystem, Renderer)

public:
    // Goes on where it was when it plays already.
    void Play(bool withBelow = true);
    // Throws out no more. Those that fly finish.
    void Stop(bool withBelow = true);
    void Clear(bool withBelow = true);
    void StopAndClear(bool withBelow = true);
    // Whether it throws out more, now or after its delay.
    bool IsPlaying() const { return m_IsPlaying; }
    // Until the last particle is gone.
    bool IsAlive(bool withBelow = true) const;
    // Seconds since it was played, without the delay.
    float Time() const { return m_Time; }
    void SetTime(float seconds) { m_Time = seconds; }

    void SetLooping(bool isLooping) { m_IsLooping = isLooping; }
    void SetDelay(float seconds) { m_Delay = seconds; }
    // Particles a second.
    float Rate() const { return m_Rate; }
    void SetRate(float rate) { m_Rate = rate; }
    void SetBursts(std::vector<sBurst> bursts) { m_Bursts = std::move(bursts); }
    sSpread Lifetime() const { return m_Lifetime; }
    void SetLifetime(sSpread seconds) { m_Lifetime = seconds; }
    void SetStartColour(Colour colour) { m_Colour = colour; }
    void SetSpin(Vector3 from, Vector3 to);
    void SetRadius(float radius) { m_Radius = radius; }
    // Where they come from then. The second also follows the renderer's object.
    void SetEmitter(Held<Mesh> mesh);
    void SetEmitter(Ref<MeshRenderer> renderer);

    // Those that fly. Whoever takes them may change and return them.
    const std::vector<sParticle>& Particles() const { return m_Particles; }
    void SetParticles(std::vector<sParticle> particles) { m_Particles = std::move(particles); }

    Bounds LocalBounds() const override;
    void Draw(DrawList& list) override;

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;
    void OnDestroy() override;

private:
    template <class Call>
    void ForAll(bool withBelow, Call call);
    void Emit(float from, float to);
    float ScaleInWorld() const;
    void Add();
    void PickPlace(Vector3& position, Vector3& direction);

    float m_Duration = 1, m_Delay = 0;
    bool m_IsLooping = false, m_PlaysAtOnce = true;
    float m_Rate = 10;
    std::vector<sBurst> m_Bursts;
    int m_Most = 1000;

    eEmitter m_Emitter = eEmitter::CONE;
    float m_Radius = 0.2f, m_Angle = 25;
    Held<Mesh> m_Surface;
    Ref<MeshRenderer> m_SurfaceRenderer;

    sSpread m_Lifetime{1, 1}, m_Speed{1, 1}, m_Size{0.1f, 0.1f};
    Colour m_Colour = WHITE;
    // Each takes one of these, besides the colour of all.
    std::vector<Colour> m_Palette;
    Vector3 m_AnglesFrom, m_AnglesTo, m_SpinFrom, m_SpinTo;
    // Over the life of a particle: its colours, and how large it is at the end compared with the beginning.
    Gradient m_Colours;
    float m_Growth = 1;
    // Down, in units a second squared; and how much of its speed a particle loses in a second.
    float m_Gravity = 0, m_Drag = 0;
    // They stay behind when the object moves on.
    bool m_IsInWorld = true;

    // A soft dot without one. With a mesh, particles are small things instead of pictures.
    Held<Texture> m_Texture;
    Held<Mesh> m_Shape;

    bool m_IsPlaying = false;
    float m_Time = 0, m_Waiting = 0, m_Owed = 0;
    std::vector<sParticle> m_Particles;
};
}
