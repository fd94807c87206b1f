// What a list costs that a child has flung.
#include "bench/Measure.h"
#include "core/touch/TouchManager.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/render/Screen.h"
#include "ui/widgets/lists/DraggableScrollDataItem.h"
#include "ui/widgets/lists/ScrollData.h"
#include "ui/widgets/lists/ScrollItemController.h"
#include "ui/widgets/sprites/PemboSprite.h"

namespace game
{
using namespace bench;

// Fills a scrolling list with 200 entries and times it at rest, under a finger and coasting after
// the finger has left. The phases build on each other: the drag gives the list the speed with
// which it coasts, so the touches must come in the order of press, moves and lift, with a frame
// after each.
MEASURE(Lists)
{
    World world;
    TouchManager::PrewarmInstance();
    const Ref<ScrollItemController> list = Instantiate(Load<ScrollItemController>("Bench/List"));
    const Ref<ScrollData> data = list->Owner()->GetBelow<ScrollData>();
    const auto atlas = Load<PemboSpriteAtlasData>("SpriteAtlases/Menu/MenuAtlas/MenuAtlasData");
    for (int i = 0; i < 200; ++i)
    {
        const auto entry = world.Create("entry", data->Owner())->AddComponent<DraggableScrollDataItem>();
        entry->SetItemId(std::to_string(i));
        entry->m_ToBeDisplayed = world.Create("picture", entry->Owner());
        entry->m_ToBeDisplayed->AddComponent<BoxCollider>()->SetSize({100, 100, 1});
        const auto picture = entry->m_ToBeDisplayed->AddComponent<PemboSprite>();
        picture->SetAtlasData(atlas);
        // The 200 entries share 24 pictures of one atlas.
        picture->SetSpriteId(i % 24);
        data->ComponentList().push_back(entry);
    }
    Report("200 entries put into a list", Time([&] { list->SetScrollData(data); }), "ms", 16);
    const auto step = [&] { return Time([&] { world.Step(1 / 60.0); }); };
    step();
    Report("a frame of the list at rest", Median(201, step), "ms", 0.1);
    const Vector2 middle = Vector2{float(Screen::Width()), float(Screen::HEIGHT)} / 2;
    Input::PressFinger(0, middle);
    step();
    // The finger goes 20 units further left in each frame and ends 100 left of the middle.
    for (int i = 1; i <= 5; ++i)
    {
        Input::MoveFinger(0, middle - Vector2{20.0f * float(i), 0});
        step();
    }
    Report("a frame in which it follows the finger", step(), "ms");
    Input::LiftFinger(0);
    step();
    // Every sixth brings another entry.
    const auto coast = [&]
    {
        double time = 0;
        // The mean of 30 frames counts the few that bring an entry, which a median of single
        // frames would pass over.
        for (int i = 0; i < 30; ++i)
            time += step();
        return time / 30;
    };
    Report("a frame in which it coasts", Median(11, coast), "ms", 0.1);
    // Coasting must last through all 330 frames, or the figure above would partly be one of rest.
    // If it has ended, 1 is reported against a limit of 0.5, which shows as exceeded.
    if (!list->IsScrollingMomentum())
        Report("but it does not coast", 1, "", 0.5);
}
}
