/*
 * Plays a child who presses whatever can be pressed, for 600 turns from the launch of the app.
 * Each turn finds the places of the buttons, puts down up to two fingers and perhaps the back key,
 * lifts them and runs a few frames. After every twentieth turn the app gets time to settle, and
 * must then be idle, with an open view and nobody holding back the touches.
 */
#include "core/touch/TouchManager.h"
#include "engine/canvas/RectTransform.h"
#include "engine/input/Input.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/Global.h"
#include "game/menu/launch/FirstInstallView.h"
#include "game/menu/launch/IntroBuilderShowCaseView.h"
#include "persistence/saving/SaveManager.h"
#include "tests/engine/render/DrawingTest.h"
#include "ui/cameras/CameraManager.h"
#include "ui/flow/FlowManager.h"
#include "ui/toolkit/PUIButton.h"
#include "ui/widgets/buttons/UIButton.h"

#include <random>

namespace game
{
namespace
{
// Adds one place for each camera that draws to the screen and shows the object's layer, so a
// button can be there twice or not at all.
void AddPlace(std::vector<Vector2>& places, const SceneObject& object, const Vector3& middle)
{
    for (const Ref<Camera>& camera : Camera::All())
        if (!camera->Target() && camera->Shows(object.Layer()))
        {
            const Vector3 place = camera->WorldToScreen(middle);
            places.push_back({place.x, place.y});
        }
}

std::vector<Vector2> PlacesOfButtons()
{
    std::vector<Vector2> places;
    for (const Ref<UIButton>& button : World::Current().FindAll<UIButton>())
        AddPlace(places, *button->Owner(), button->Owner()->Position());
    for (const Ref<PUIButton>& button : World::Current().FindAll<PUIButton>())
    {
        // "Stop playing? Yes" is meant.
        if (button->Owner()->Name() == "Confirm")
            continue;
        // Opposite corners, so half their sum is the middle wherever the pivot lies.
        const auto corners = button->Owner()->Get<RectTransform>()->WorldCorners();
        AddPlace(places, *button->Owner(), (corners[0] + corners[2]) * 0.5f);
    }
    // Keys of the 3D screens.
    const Ref<Camera> camera = CameraManager::Instance()->GUICamera();
    // AddPlace passes over cameras with a target. This one is asked directly, so its keys are
    // found even if it draws into a picture; otherwise they are merely listed twice.
    for (const Ref<UIButton>& button : World::Current().FindAll<UIButton>())
        if (camera && camera->Shows(button->Owner()->Layer()))
        {
            const Vector3 middle = camera->WorldToScreen(button->Owner()->Position());
            places.push_back({middle.x, middle.y});
        }
    return places;
}
}

using ImpatienceTest = DrawingTest;

// Several buttons at once, the back key in the middle of a change, and never a pause for the loading screen.
TEST_F(ImpatienceTest, AnImpatientChildIsNeverStuck)
{
    const Ref<SaveManager> saves = SaveManager::Instance();
    saves->Save(GameConstants::FTUX_COMPLETED_KEY, true);
    saves->Save(IntroBuilderShowCaseView::SKIP_SAVE_KEY, true);
    for (const std::string& id : Global::Blueprints::BlueprintIds())
        saves->Save(id + FirstInstallView::BLUEPRINT_SCREENSHOT_SAVED, true);
    // With over a million frames to a picture, next to nothing is drawn, and the many turns stay
    // quick.
    Screen::SetFramesPerPicture(1 << 20);
    m_World->Launch(m_World->ScenePath(0));
    const Ref<FlowManager> flow = FlowManager::Instance();
    // A fixed seed, so that a turn that failed can be met again.
    std::mt19937 random(3);
    std::set<std::string> seen;
    for (int turn = 1; turn <= 600; ++turn)
    {
        std::vector<Vector2> places = PlacesOfButtons();
        std::shuffle(places.begin(), places.end(), random);
        // None, one or two fingers. The minimum keeps the list from growing when there are fewer
        // buttons, which would add presses at the origin.
        places.resize(std::min<std::size_t>(places.size(), random() % 3));
        const bool isGoingBack = random() % 4 == 0;
        for (std::size_t finger = 0; finger < places.size(); ++finger)
            Input::PressFinger(std::int64_t(finger), places[finger]);
        if (isGoingBack)
            Input::PressKey(eKey::BACK);
        // The touch is held for two frames, so that the app sees it before it is lifted.
        Run(2);
        for (std::size_t finger = 0; finger < places.size(); ++finger)
            Input::LiftFinger(std::int64_t(finger));
        if (isGoingBack)
            Input::LiftKey(eKey::BACK);
        // One to twelve frames, often too few for a change of screens to end, so the next presses
        // fall into the middle of it.
        Run(1 + int(random() % 12));
        if (flow->CurrentView())
            seen.insert(flow->CurrentView()->Key());
        if (turn % 20 != 0)
            continue;

        // A flight into a layout may have begun just now.
        Run(100);
        // Whether this was reached in time is not asked here: the assertions below tell which part
        // was missing, and in which turn.
        RunUntil([&] { return TouchManager::IsHandlingTouches() && !flow->IsBusy(); }, 200);
        ASSERT_FALSE(flow->IsBusy()) << "turn " << turn;
        ASSERT_EQ(TouchManager::Holders(), "") << "turn " << turn;
        ASSERT_TRUE(flow->CurrentView()) << "turn " << turn;
        ASSERT_EQ(flow->CurrentView()->State(), View::eStateId::OPENED) << "turn " << turn;
    }
    // Without this, presses that never hit anything would pass as well.
    EXPECT_GE(seen.size(), 5u) << "the child has got about";
    TakeLogged();
}
}
