/*
 * Turns the hints on the screen into touches. FollowHints runs the scene frame by frame and
 * records where the hand of a playing DragHint is seen. Once no hand plays and touches are
 * handled, it drags from near the beginning of that record to its end. A started TapHint is
 * answered by a tap on its mark. The caller's condition ends it with success, and a long time
 * without a drag or a tap on a mark ends it with failure.
 */
#include "tests/game/scene/GameSceneTest.h"

#include "app/cameras/CameraManager.h"
#include "core/touch/TouchManager.h"
#include "game/builder/camera/BuilderCamera.h"
#include "game/builder/hints/DragHint.h"
#include "game/builder/hints/TapHint.h"

namespace game
{
namespace
{
std::string At(Vector3 place) { return std::to_string(int(place.x)) + " " + std::to_string(int(place.y)); }
}

bool GameSceneTest::FollowHints(const std::function<bool()>& isOver)
{
    // In frames: until it gives up, and until the hand has come down.
    constexpr int PATIENCE = 3000, SHOWING_UP = 18;
    constexpr const char* CLOSE = "TrainPayoffFtux(Clone)/ShowcaseStage/Edge/Close";
    std::vector<Vector3> way;
    // A drag or a tap on a mark sets idle back, so patience is measured from the last of them:
    // 3000 frames of a thirtieth of a second are 100 seconds. Frames that Play runs are not
    // counted.
    for (int idle = 0; !isOver(); ++idle)
    {
        if (idle > PATIENCE)
            return false;
        Run(1, FRAME);
        const auto hands = FindAll<DragHint>();
        const auto hand = std::ranges::find_if(hands, [](const Ref<DragHint>& hint) { return hint->IsPlaying(); });
        if (hand != hands.end())
            way.push_back(Layout()->GetBuilderCamera()->HighlightCamera()->WorldToScreen((*hand)->Owner()->Child(0)->Position()));
        else if (way.size() > SHOWING_UP && TouchManager::IsHandlingTouches())
        {
            // The first 18 points are left out, as the hand is still coming down in them. A record
            // of 18 points or fewer is not drawn but kept, and the points of the next hand are
            // added to it.
            Play("wait 0.5\ndrag " + At(way[SHOWING_UP]) + " to " + At(way.back()) + " in 0.6\nwait 0.5");
            way.clear();
            idle = 0;
        }
        // What was in the surprise bag is put away by its key.
        if (idle % 30 == 29 && FindOnScreen(CLOSE))
            Play("tap " + std::string(CLOSE));
        for (const Ref<TapHint>& hint : FindAll<TapHint>())
            if (hint->IsStarted() && hint->Owner()->Child(0)->IsActive() && idle % 30 == 29)
            {
                const std::string mark = At(CameraManager::Instance()->GUICamera()->WorldToScreen(hint->Owner()->Child(0)->Position()));
                Play("tap " + mark + "\nwait 1");
                idle = 0;
                break;
            }
    }
    return true;
}
}
