#pragma once

#include "engine/Engine.h"
#include "engine/audio/AudioClip.h"
#include "engine/physics/Collider.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/TrailRenderer.h"
#include "engine/tween/Sequence.h"

namespace game
{
class BasicTrain;
class TrackEvent;

// A gear that falls onto the board and waits above a tile until a train runs through it. Three of them fill the surprise bag.
class Gear : public Component
{
    ENGINE_CLASS(Gear, Component)

public:
    // It lies so high above its tile.
    static constexpr Vector3 SPAWN_OFFSET{0, 1, 0};

    // When it has come down.
    Event<Ref<Gear>> m_OnGearLanded;
    // A car is at it while it lies there.
    Event<Ref<Gear>, Ref<BasicTrain>> m_OnReached;

    // Flies in and falls onto a tile; one that lies somewhere already jumps there. The place is the ground of the tile.
    void Initialize(Vector3 landingPosition, bool spawnedOnTrack, bool isAlreadySpawned, int tileIndex);
    // Lies there at once, as in a stored layout.
    void InitializeWithoutAnimation(Vector3 position, int tileIndex, bool spawnedOnTrack);
    // Waits unseen until it is needed again.
    void PutAway();

    // Whether it belongs to the layout: it falls or lies.
    bool IsSpawned() const { return m_IsAlreadySpawned; }
    // Whether there was track under it when it came.
    bool HasSpawnedOnTack() const { return m_HasSpawnedOnTrack; }
    int GridTileIndex() const { return m_GridTileIndex; }

    void ShowVisual() { SetVisible(true); }
    void HideVisual() { SetVisible(false); }
    // Whether it draws a trail: as the present screen wants it, or as it is told.
    void ChangeScene(bool selfUpdate, bool isGameScene);

protected:
    void OnFrame() override { CheckForWaitingEngine(); }
    void OnDestroy() override;

private:
    void ShowGear(bool isMoving);
    void FlyIn();
    void Fall();
    void Jump();
    void JumpDown();
    void Land();
    void Lie();
    // Whoever came while nothing could be collected has given no other sign.
    void CheckForWaitingEngine();
    void SetReachable(bool isReachable);
    void StopAnimations();
    void SetVisible(bool isVisible);
    void StopSound();

    Ref<TrackEvent> m_TrackEvent;
    Ref<ParticleSystem> m_Land, m_Smoke, m_IdleParticles, m_BurstParticles;
    Ref<TrailRenderer> m_TrailRenderer;
    // What is seen of it.
    Ref<SceneObject> m_VisualAnchor;
    Ref<Collider> m_Collider, m_TrackEventCollider;
    Ref<AudioClip> m_GearStart, m_GearLoop, m_GearEnd;

    // Below its parent: the child may take the board into the room while it falls.
    Vector3 m_FallingPosition;
    bool m_IsAlreadySpawned = false;
    bool m_IsLying = false;
    bool m_HasSpawnedOnTrack = false;
    int m_GridTileIndex = 0;
    Tween m_Flight, m_LandingPunch, m_Hover, m_Spin;
};
}
