#pragma once

#include "engine/physics/RigidBody.h"

#include <memory>

namespace engine
{
// Moves the bodies that fall or are pushed. Of all other things the simulation knows only the solid ones close to those.
class FallingBodies
{
public:
    static FallingBodies& Current();
    FallingBodies();
    ~FallingBodies();

    void Add(RigidBody& body);
    void Remove(RigidBody& body);
    // One of 0.02 s.
    void Step();

private:
    class Simulation;
    struct sBody;
    struct sObstacle;

    void Prepare(sBody& body);
    void Build(sBody& body);
    static std::vector<Ref<Collider>> SolidPartsOf(RigidBody& body);
    // The reach is that from its middle along the world's axes.
    static void SetAbilities(sBody& body, Vector3 reach);
    void FindObstacles();
    // In one of its kind.
    static bool StandsIn(const sBody& body, const Collider& other);
    void PassInside(sBody& body);
    static bool HasJumped(const sObstacle& obstacle, float seconds);
    // It pushes with this share of the way that it has made since the last step.
    void Place(sObstacle& obstacle, float share);
    void TakeAlong(sBody& body);

    std::unique_ptr<Simulation> m_Simulation;
    std::vector<std::unique_ptr<sBody>> m_Bodies;
    std::vector<std::unique_ptr<sObstacle>> m_Obstacles;
    // Of the game's time, until which the last step has seen them move.
    double m_LastMoment = 0;
};
}
