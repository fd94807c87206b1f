#include "game/trains/camera/TrainCameraAnchors.h"
#include "tests/support/TrackTest.h"

namespace game
{
using TrainTrailTest = TrackTest;

// Else its driver would begin inside the tower.
TEST_F(TrainTrailTest, BehindAnEngineThatIsPutOntoATowerTheCameraStandsOverTheRails)
{
    constexpr float HEIGHT = 0.85f;
    const Ref<TrackPath> path = PathOf(Place("SkyscraperDropRail", {}));
    for (const float ratio : {0.3f, 0.4f, 0.5f, 0.6f, 0.7f})
    {
        const Ref<Engine> engine = PutOn<Engine>(path, ratio);
        engine->SetState(eTrainState::NONE, false);
        Run(1, FRAME);
        const Vector3 camera = engine->GetTrainCameraAnchors()->CameraPositionAnchor()->Position();
        float nearest = 10;
        for (float way = 0; way < ratio; way += 0.005f)
            nearest = std::min(nearest, Vector3::Distance(camera, path->GetPointOnPath(way) + path->GetWorldUp(way) * HEIGHT));
        EXPECT_LT(nearest, 0.1f) << ratio;
        DestroyNow(engine->Owner());
    }
}
}
