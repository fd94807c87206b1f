/*
 * Puts an engine at several points along a skyscraper track piece and checks, one frame later,
 * that the position anchor of its camera lies outside the tower's box.
 */
#include "game/trains/driving/TrainCameraAnchors.h"
#include "tests/support/TrackTest.h"

namespace game
{
using TrainTrailTest = TrackTest;

TEST_F(TrainTrailTest, BehindAnEngineThatIsPutOntoATowerTheCameraStandsOutsideTheTower)
{
    const Bounds tower = Bounds::Around({0, 1, 0}, {1, 2, 1});
    const Ref<TrackPath> path = PathOf(Place("SkyscraperDropRail", {}));
    for (const float ratio : {0.3f, 0.4f, 0.5f, 0.6f, 0.7f})
    {
        const Ref<Engine> engine = PutOn<Engine>(path, ratio);
        engine->SetState(eTrainState::NONE, false);
        Run(1, FRAME);
        const Vector3 camera = engine->GetTrainCameraAnchors()->CameraPositionAnchor()->Position();
        EXPECT_FALSE(tower.Contains(camera)) << ratio << ": " << camera.x << " " << camera.y << " " << camera.z;
        // Each ratio gets an engine of its own, so the last one goes first.
        DestroyNow(engine->Owner());
    }
}
}
