/*
 * Moves a panel or a camera over time and checks where it stands after a given number of frames.
 * An animation is made first and begins with StartAnimation; when it ends, the callback counts in
 * m_Completed. With frames of 0.05 seconds, a duration of 0.2 takes four frames, so two of them
 * reach the middle. Pausing the game and destroying the panel are tried as well.
 */
#include "core/animation/InterpolationAnimation.h"

#include "core/time/PauseManager.h"
#include "tests/support/GameTest.h"

namespace game
{
class InterpolationAnimationTest : public GameTest
{
protected:
    Ref<InterpolationAnimation> Slide(Vector3 position, Vector3 angles, float duration, bool canPause = false)
    {
        return InterpolationAnimation::InterpolateObject(
            m_Panel, position, angles, {1, 1, 1}, duration, eEaseInOutType::LINEAR,
            [this](Ref<SceneObject> moved) { m_Completed += moved == m_Panel; }, canPause);
    }

    Ref<SceneObject> m_Panel = m_World->Create("Panel");
    int m_Completed = 0;
};

TEST_F(InterpolationAnimationTest, Easing)
{
    // The ratio at half time: squared it is 0.25, cubed 0.125, and easing out gives 1 - 0.5 * 0.5
    // = 0.75.
    const std::pair<eEaseInOutType, float> halves[] = {{eEaseInOutType::LINEAR, 0.5f},
                                                       {eEaseInOutType::QUAD, 0.5f},
                                                       {eEaseInOutType::EXPO, 0.25f},
                                                       {eEaseInOutType::CUBIQUE, 0.125f},
                                                       {eEaseInOutType::QUAD_EASE_OUT, 0.75f}};
    for (const auto& [type, half] : halves)
    {
        EXPECT_FLOAT_EQ(InterpolationAnimation::GetInterpolationRatio(0, 2, 1, type), half);
        // Times before the start and after the end are held at 0 and 1.
        EXPECT_EQ(InterpolationAnimation::GetInterpolationRatio(3, 5, 2, type), 0);
        EXPECT_EQ(InterpolationAnimation::GetInterpolationRatio(3, 5, 6, type), 1);
    }
}

TEST_F(InterpolationAnimationTest, MovesAndEndsExactly)
{
    const auto slide = Slide({4, 0, 0}, {0, 10, 0}, 0.2f);
    // Turned after the animation was made: the starting angle is read when it starts, not when it
    // is created.
    m_Panel->SetLocalAngles({0, 350, 0});
    Run(2);
    EXPECT_EQ(m_Panel->LocalPosition(), Vector3());
    slide->StartAnimation();
    // Starting again while it runs must not begin anew.
    slide->StartAnimation();
    Run(2);
    EXPECT_EQ(m_Panel->LocalPosition(), (Vector3{2, 0, 0}));
    // By way of 360.
    EXPECT_NEAR(WrapAngle(m_Panel->LocalAngles().y + 180), 180, 1e-3f);
    Run(3);
    EXPECT_EQ(m_Panel->LocalPosition(), (Vector3{4, 0, 0}));
    EXPECT_EQ(m_Panel->LocalAngles(), (Vector3{0, 10, 0}));
    EXPECT_EQ(m_Completed, 1);
    // The finished animation removes itself, so the reference becomes empty and no helper child
    // stays on the panel.
    EXPECT_FALSE(slide);
    EXPECT_EQ(m_Panel->ChildCount(), 0u);
}

TEST_F(InterpolationAnimationTest, WithNothingToDoItEndsAFrameLater)
{
    Slide({4, 0, 0}, {}, 0)->StartAnimation();
    // Even without a duration the callback never runs inside StartAnimation, so a caller can
    // finish its own work first.
    EXPECT_EQ(m_Completed, 0);
    Run(1);
    EXPECT_EQ(m_Completed, 1);
    EXPECT_EQ(m_Panel->LocalPosition(), (Vector3{4, 0, 0}));
    // The panel is already at its target, so the nine seconds are not waited for.
    Slide({4, 0, 0}, {}, 9)->StartAnimation();
    Run(1);
    EXPECT_EQ(m_Completed, 2);
}

TEST_F(InterpolationAnimationTest, StoppingLeavesItWhereItIs)
{
    const auto slide = Slide({4, 0, 0}, {}, 0.2f);
    slide->StopAnimation(true);
    slide->StartAnimation();
    Run(2);
    slide->StopAnimation(true);
    slide->StopAnimation(true);
    Run(2);
    // Three stops ask for completion, but only the one that met a running animation reports it.
    EXPECT_EQ(m_Completed, 1);
    EXPECT_EQ(m_Panel->LocalPosition(), (Vector3{2, 0, 0}));

    // And with its object it goes silently.
    Slide({0, 0, 0}, {}, 0.2f)->StartAnimation();
    DestroyNow(m_Panel);
    Run(5);
    EXPECT_EQ(m_Completed, 1);
}

TEST_F(InterpolationAnimationTest, TheEndOfTheGamePauseResumesOnlyWhatItHasPaused)
{
    const auto moving = Slide({8, 0, 0}, {}, 0.4f, true), pausedByOwner = Slide({0, 8, 0}, {}, 0.4f, true),
               never = Slide({0, 0, 8}, {}, 0.4f);
    pausedByOwner->Pause(true);
    // Made without permission to pause, it ignores the request.
    never->Pause(true);
    EXPECT_FALSE(never->IsPaused());
    PauseManager::Instance()->Pause();
    EXPECT_TRUE(moving->IsPaused());
    EXPECT_FALSE(never->IsPaused());
    // Starting during the pause is allowed, but nothing moves until the game resumes.
    moving->StartAnimation();
    Run(5);
    EXPECT_EQ(m_Panel->LocalPosition(), Vector3());
    PauseManager::Instance()->Resume();
    EXPECT_FALSE(moving->IsPaused());
    EXPECT_TRUE(pausedByOwner->IsPaused());
    Run(1);
    // One frame of eight: 8 * 0.05 / 0.4 = 1.
    EXPECT_EQ(m_Panel->LocalPosition(), (Vector3{1, 0, 0}));
}

TEST_F(InterpolationAnimationTest, ACameraChangesItsSize)
{
    const auto camera = m_Panel->AddComponent<Camera>();
    camera->SetHalfHeight(10);
    camera->SetFieldOfView(40);
    // One target number serves both sizes, so halfway the half height is (10 + 20) / 2 = 15 and
    // the field of view (40 + 20) / 2 = 30.
    const auto zoom = InterpolationAnimation::InterpolateCamera(camera, {}, {}, 20, 0.1f);
    zoom->StartAnimation();
    Run(1);
    EXPECT_EQ(camera->HalfHeight(), 15);
    EXPECT_EQ(camera->FieldOfView(), 30);
    Run(2);
    EXPECT_EQ(camera->HalfHeight(), 20);
    EXPECT_EQ(camera->FieldOfView(), 20);
}
}
