#pragma once

#include "core/notifications/SubjectObserver.h"
#include "engine/audio/AudioListener.h"
#include "engine/render/Camera.h"
#include "engine/render/ParticleSystem.h"
#include "engine/tween/Tween.h"
#include "game/catalogue/GameEnums.h"

namespace game
{
class BasicTrain;
class Engine;
class TrainCameraAnchors;
struct sNotification;

// What the driving camera does at the moment.
enum class eThirdPersoneCameraState
{
    NONE,
    // It follows the engine, and looks ahead into the bends.
    AUTO,
    // The child has turned the view.
    MANUAL,
    BUMPING,
    JUMPING,
    SPINNING,
    SPINNING_UPWARD,
    GRIND,
    SKYSCRAPER,
    WHIRLPOOL_TUBE,
    // The launch intro: it watches an engine come, rides along, and shows the title.
    INTRO_INTRO,
    INTRO_THIRD_PERSON,
    TITLE_PRESENTATION,
};

enum class eCameraFilterTypes
{
    NONE,
    UNDERWATER,
};

// Rides behind the engine that the child drives. It eases after it, looks at what comes, steps back for jumps and grinds, and sees
// the wider the faster they go. A finger turns the view aside; it comes back by itself.
//
// NavigationCamera.cpp has how it follows, NavigationCamera.Intro.cpp the launch intro and what lies over the picture.
class NavigationCamera : public SubjectObserver
{
    ENGINE_CLASS(NavigationCamera, SubjectObserver)

public:
    // Degrees, from the usual speed up to a full boost.
    static constexpr float MIN_FOV = 60, MAX_FOV = 105;

    void Initialize();
    // Follows this engine from now on. It is seen once it is activated.
    void SetCameraReady(Ref<Engine> engine);
    void ActivateCamera();
    void Deactivate();
    // Back to the usual view if the child has turned it.
    void OnSameTrainReselected();

    Ref<BasicTrain> SelectedTrain() const;
    Ref<Camera> GetCamera() const { return m_NavigationCamera; }
    eThirdPersoneCameraState CurrentState() const { return m_CurrentState; }

    // It stays where it is, and looks after the engine.
    void StayAndWatch();
    // A finger turns the view by so many degrees, and is lifted.
    void OnScreenDragged(float yAngle);
    void OnScreenRelease() { m_ScreenTouchDragged = false; }

    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;

    // The launch intro

    void SetCameraForIntro(Ref<Engine> engine);
    void TransitionCameraForIntroToThirdPerson();
    // Flies to the anchor in so many seconds, and turns to the middle of the board.
    void GoToTitlePresentation(Ref<SceneObject> positionAnchor, float duration);
    // Stops where it is, for an intro that ends at once and still shows its picture.
    void OnIntroSkip();

    // What lies over the picture

    // Fades at this speed; at 0 it is there at once.
    void ChangeCameraFilter(eCameraFilterTypes type, float speed);
    // The followed car bursts through a wall: something of it lands on the window.
    virtual void PlayParticlesAnimation(eCrashWallType type);
    virtual void StopParticles();

protected:
    void OnCreate() override;
    void OnLateFrame() override;
    void OnDestroy() override;

private:
    using eState = eThirdPersoneCameraState;
    enum class ePlace
    {
        STAY,
        BEHIND,
        // Further back, as high as it was when the stunt began.
        ABOVE_JUMP,
        ABOVE_GRIND,
        TITLE,
    };
    enum class eLook
    {
        AWAY,
        AHEAD,
        // With the engine's own up, in places where it climbs a wall.
        AHEAD_UPWARD,
        AT_TRAIN,
        AS_TURNED,
        AT_TITLE,
    };
    enum class eWidth
    {
        KEPT,
        NARROW,
        NARROW_AT_ONCE,
        BY_SPEED,
    };
    // How it moves in one state: how long it takes to catch up, and which part of a turn it makes in a second.
    struct sMotion
    {
        ePlace m_Place = ePlace::STAY;
        eLook m_Look = eLook::AWAY;
        float m_SmoothTime = 0, m_RotationSpeed = 0;
        eWidth m_Width = eWidth::KEPT;
    };
    static sMotion MotionOf(eState state);

    // A turned view comes back by itself within about 8 degrees: the cosine between it and the line from what lies ahead to the camera.
    static constexpr float DOT_PRODUCT_THRESHOLD = -0.99f;
    // Degrees down, while the child has turned the view.
    static constexpr float MANUAL_CAMERA_TILT = 6.66f;
    static constexpr float FOV_SMOOTH_TIME = 0.3f;
    // Always as wide as the engine. The window widens where the way between them leaves the straight line by so much, up to the second.
    static constexpr float LEAST_BOW = 0.1f, FULL_BOW = 0.3f;
    static constexpr float SMALLEST_OPENING = 0.3f, WIDEST_OPENING = 1.3f;

    void Observe(Ref<Engine> engine);
    void ResetAllCameraVariables();

    std::optional<Vector3> FindPlace(ePlace place) const;
    std::optional<Quaternion> FindRotation(eLook look) const;
    Vector3 KeepTrainInSight(Vector3 way) const;
    // There at once, and on from there.
    void PlaceFor(eState state);
    void PlayBumpCamera();
    bool IsNearBumpPlace() const;
    void RiseAboveOthers();
    // How much higher than usual another train keeps it.
    float NeededRise() const;
    void SetFieldOfViewNow(float degrees);
    float FieldOfViewBySpeed() const;
    bool IsDirectionNearFront() const;
    void Follow();
    void TurnTo(const Quaternion& rotation, float partOfSecond);
    // Whatever stands between them opens.
    void OpenWalls();
    void HearStunt(const std::string& key);

    Ref<Camera> m_NavigationCamera;
    Ref<AudioListener> m_AudioListener;
    // A surface over the view, which tints it.
    Ref<Renderer> m_CameraFilter;
    std::map<eCrashWallType, Ref<ParticleSystem>> m_CrashWallsParticles;
    Ref<SceneObject> m_CameraLookAtAnchorForTitle;

    Ref<Engine> m_SelectedBasicTrain;
    Ref<TrainCameraAnchors> m_TrainCameraAnchors;
    eState m_CurrentState = eState::NONE;
    bool m_IsInit = false, m_IsNavigationModeActive = false, m_ScreenTouchDragged = false;

    Vector3 m_CurrentVelocity;
    // Degrees a second.
    float m_TurnSpeed = 0;
    // While it stands still it only rises, by so much until now.
    float m_Rise = 0;
    // Of the view that the child has turned, in degrees.
    float m_CurrentYaw = 0;
    // Units a second.
    float m_MaxSpeed = 5;
    float m_TargetFOV = MIN_FOV, m_FOVCurrentVelocity = 0;

    // Only the camera of the launch intro ever has these.
    bool m_InIntroMode = false, m_IgnoreEvents = false;
    float m_IntroSmoothMove = 0, m_IntroSmoothLookAt = 0;
    Ref<SceneObject> m_TitlePresentationCameraAnchor;
    Tween m_IntroSmoothMoveTweener, m_IntroSmoothLookAtTweener, m_MaxSpeedTweener;
    Tween m_CameraFilterTweener;
};
}
