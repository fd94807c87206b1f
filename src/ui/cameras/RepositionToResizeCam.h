#pragma once

#include "engine/Engine.h"

namespace engine
{
class Camera;
}

namespace game
{
// Keeps an object at its place between the edges of the screen, however much its camera shows.
class RepositionToResizeCam : public Component
{
    ENGINE_CLASS(RepositionToResizeCam, Component)

public:
    enum class eAxis
    {
        X_AND_Y,
        X_ONLY,
        Y_ONLY,
    };

    Event<> PositionUpdated;

    // Moves it if the camera shows more or less than before.
    virtual void Refresh() { Refresh(false); }
    virtual void Refresh(bool forceReposition);
    void Reposition() { Reposition(m_ScreenWidth, m_ScreenHeight); }
    void Reposition(float screenWidth, float screenHeight);

    // The share of the screen that is free on both sides alike.
    static Vector2 GetSafeAreaRatiosForSymmetricInsets();

protected:
    void OnCreate() override;
    void OnFrame() override { Refresh(); }

    virtual void Setup();
    virtual Vector3 GetNewPosition(float screenWidth, float screenHeight) const;
    virtual bool ShouldReposition() const { return true; }
    // What the camera shows, in units.
    virtual Vector2 VisibleSize() const;

    // The camera of the controls when none is set.
    Ref<Camera> m_Camera;
    eAxis m_RepositionAxis = eAxis::X_AND_Y;
    // What the camera showed when the object was given its place.
    Vector2 m_DefaultSize{1024, 768};
    float m_TweakOffset = 0;
    // Keeps the distance to the edge, in place of the share of the way to it.
    bool m_UseAbsolutePosition = false;
    bool m_RespectSafeArea = false;

    float m_ScreenWidth = 0, m_ScreenHeight = 0;
    Vector3 m_StartPosition;

private:
    bool m_Initialized = false;
};
}
