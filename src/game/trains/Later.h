/*
 * Lets callers include one header and use the same class names whether or not the station pieces
 * are there. In the second branch the classes accept calls without doing any work.
 */
#pragma once

// Stands in for what comes with the track pieces. It is empty as soon as they are there, and goes then.

#if __has_include("game/trains/pieces/BaseStation.h")
#include "game/track/events/TrackAttachedEventController.h"
#include "game/trains/pieces/BaseStation.h"
#include "game/trains/pieces/Bumper.h"
#include "game/trains/pieces/CrashWall.h"
#include "game/trains/pieces/StationHandler.h"
#include "game/trains/pieces/ToyPhysicsBehaviour.h"
#else
#include "engine/render/Texture.h"
#include "game/grid/pieces/GridObjectComponent.h"
#include "game/trains/contacts/PhysicsBehaviour.h"
#include "game/trains/pieces/Bumper.h"

namespace game
{
class BaseStation : public GridObjectComponent
{
public:
    void PlayOnWagonCreationParticles() {}
};
class StationHandler
{
public:
    // Answers that the wagon was taken, though nothing is stored, so RemoveWagon has nothing to
    // undo.
    bool AddWagon(Ref<BaseStation>, Ref<Component>) { return true; }
    void RemoveWagon(Ref<Component>, bool) {}
};
class CrashWall : public GridObjectComponent
{
public:
    // Empty, so callers have to cope with a wall that brings no texture.
    Ref<Texture> TextureOnTrain() const { return {}; }
};
class ToyPhysicsBehaviour : public PhysicsBehaviour
{
    PhysicsProperties Init() override { return {.m_IsKinematic = true}; }
    void OnTriggeredIn(Ref<Collider>) override {}
    void OnReset() override {}
};
}
#endif
