/*
 * Checks how loaders turn keys into templates, place the parts they make and report them. A plain
 * Loader looks up a path by key and instantiates it below a given parent. An AutoLoader does so by
 * itself once it starts, and tells its observers of the parts over the following frames rather
 * than at the moment they are made. Several tests rest on that gap: they hide the object or take
 * the focus away before the reports are out.
 */
#include "ui/loading/Loader.h"

#include "core/notifications/IObserver.h"
#include "core/notifications/Notification.h"
#include "tests/support/GameTest.h"
#include "ui/loading/LODAutoLoader.h"

namespace game
{
class LoaderTest : public GameTest
{
protected:
    Ref<Loader> Get(const char* path) { return Instantiate(Load<Loader>(path)); }
};

TEST_F(LoaderTest, KeysLeadToParts)
{
    const Ref<Loader> loader = Get("Loader/Engine");
    EXPECT_EQ(loader->GetAssetPath("Wheel"), "Loader/Wheel") << "the later of two, without what follows the point";
    const Ref<SceneObject> wheel = loader->LoadAndAssignAssetAsChildren("Wheel", loader->Owner());
    ASSERT_TRUE(wheel);
    EXPECT_EQ(wheel->Name(), "Wheel");
    EXPECT_EQ(wheel->Parent(), loader->Owner());

    // A key that isn't listed gives null without a word. A listed key whose path leads nowhere
    // gives null too, but logs that path.
    EXPECT_FALSE(loader->LoadAndAssignAssetAsChildren("Unknown", loader->Owner()));
    EXPECT_TRUE(TakeLogged().empty());
    EXPECT_FALSE(loader->LoadAndAssignAssetAsChildren("Missing", loader->Owner()));
    EXPECT_EQ(TakeLogged(), std::vector<std::string>{"Resource doesn't exist in this path Loader/Nowhere"});
}

TEST_F(LoaderTest, PartsArePlacedAsAskedFor)
{
    // The parent stands at (10, 0, 0), the wheel at (1, 2, 3) with a scale of 2.
    const Ref<Loader> loader = Get("Loader/Engine");
    const Ref<SceneObject> parent = loader->Owner();
    const auto load = [&](sAssignment how) { return loader->LoadAndAssignAssetAsChildren("Wheel", parent, how); };

    // Without options the part keeps its own position as a world position, so the parent's 10
    // isn't added.
    EXPECT_EQ(load({})->Position(), Vector3(1, 2, 3));
    // Taken as a local position, the same numbers count from the parent: 10 + 1 = 11.
    EXPECT_EQ(load({.m_IsLocalPosition = true})->Position(), Vector3(11, 2, 3));
    // Forced to the parent, the part loses its own offset and its scale of 2, and the parent's
    // layer reaches down to the part's children.
    const Ref<SceneObject> forced = load(sAssignment::ToParent(true, true));
    EXPECT_EQ(forced->LocalPosition(), Vector3());
    EXPECT_EQ(forced->LocalScale(), Vector3(1, 1, 1));
    EXPECT_EQ(forced->Child("Tyre")->Layer(), parent->Layer());
    // Forcing the scale alone leaves the position as it was, still in world terms.
    const Ref<SceneObject> scaled = load({.m_ForceToParentScale = true});
    EXPECT_EQ(scaled->Position(), Vector3(1, 2, 3));
    EXPECT_EQ(scaled->LocalScale(), Vector3(1, 1, 1));

    // This switch belongs to the loader and not to the single call, so it holds for whatever is
    // loaded from here on.
    loader->m_DeactivateGeneratedObjectOnLoad = true;
    EXPECT_FALSE(load({})->IsActive());
}

TEST_F(LoaderTest, WithoutAParentAPartGoesAgain)
{
    const Ref<Loader> loader = Get("Loader/Engine");
    const Ref<SceneObject> lost = loader->LoadAndAssignAssetAsChildren("Wheel", nullptr);
    const Ref<SceneObject> kept = loader->LoadAndAssignAssetAsChildren("Wheel", nullptr, {.m_ForceToParentScale = true});
    // The part is still there right after the call and goes with the next frame, so a caller gets
    // a live reference that soon turns empty. With the scale forced, the part stays even without a
    // parent.
    EXPECT_TRUE(lost);
    Run(1);
    EXPECT_FALSE(lost);
    EXPECT_TRUE(kept);
}

TEST_F(LoaderTest, ListsCanStandInPackagedTexts)
{
    const Ref<Loader> listed = Get("Loader/Listed");
    EXPECT_EQ(listed->GetAssetPath("Wheel"), "Loader/Wheel");
    // "Stored" is unknown to this loader, while the two below answer for it. Each of those two
    // logs one line and still finds a path.
    EXPECT_EQ(listed->GetAssetPath("Stored"), std::nullopt);

    for (const char* path : {"Loader/Unlisted", "Loader/Misprinted"})
    {
        EXPECT_EQ(Get(path)->GetAssetPath("Stored"), "Loader/Wheel") << path;
        EXPECT_EQ(TakeLogged().size(), 1u) << path;
    }
}

class PartsObserver : public Component, public IObserver
{
    ENGINE_CLASS(PartsObserver, Component)

public:
    // Other kinds of news are passed over. A notice without a part is noted as null, so the count
    // of notices stays right.
    void OnNotify(Ref<ISubject>, const Value& arguments) override
    {
        if (const auto news = arguments.Get<sNotification>(); news && news->Key == AutoLoader::AUTO_LOAD_COMPLETE_KEY)
            m_Parts.push_back(news->Get<Ref<SceneObject>>(0).value_or(nullptr));
    }
    std::vector<Ref<SceneObject>> m_Parts;
};
ENGINE_FIELDS(PartsObserver)

TEST_F(LoaderTest, ObjectsCompleteThemselvesAndTellOfEachPart)
{
    for (const char* path : {"Loader/TwoWheels", "Loader/TwoWheelsLater"})
    {
        SCOPED_TRACE(path);
        const Ref<AutoLoader> wheels = Instantiate(Load<AutoLoader>(path));
        const Ref<PartsObserver> observer = Make<PartsObserver>("Observer");
        // The observer has to be registered before the first frame runs, or it could miss parts.
        wheels->RegisterObserver(observer);
        ASSERT_TRUE(RunUntil([&] { return observer->m_Parts.size() == 2; }));
        // Two different objects, not one part told twice. The five further frames below make sure
        // that nothing is repeated.
        EXPECT_NE(observer->m_Parts[0], observer->m_Parts[1]);
        EXPECT_EQ(wheels->Owner()->ChildCount(), 2u);
        Run(5);
        EXPECT_EQ(observer->m_Parts.size(), 2u);

        int loaded = 0;
        wheels->ItemLoaded.Add(wheels, [&](Ref<SceneObject>) { ++loaded; });
        wheels->TriggerAutoLoad();
        // A second round makes both parts at once, so there are 2 + 2 = 4 children, but only one
        // has been reported by the time the call returns.
        EXPECT_EQ(loaded, 1);
        EXPECT_EQ(wheels->Owner()->ChildCount(), 4u);
    }
}

// Whoever waits for all parts would wait for ever.
TEST_F(LoaderTest, AnObjectThatIsHiddenWhileItCompletesItselfTellsOfItWhenItIsBack)
{
    const Ref<AutoLoader> wheels = Instantiate(Load<AutoLoader>("Loader/TwoWheels"));
    const Ref<PartsObserver> observer = Make<PartsObserver>("Observer");
    wheels->RegisterObserver(observer);
    // Runs the starts alone, without a whole frame: both parts exist, but their reports are still
    // to come when the object is hidden.
    m_World->RunStarts();
    ASSERT_EQ(wheels->Owner()->ChildCount(), 2u);
    wheels->Owner()->SetActive(false);
    Run(3);
    wheels->Owner()->SetActive(true);
    Run(3);
    // Each part is told of once: hiding neither loses a report nor doubles it.
    EXPECT_EQ(observer->m_Parts.size(), 2u);
}

TEST_F(LoaderTest, NobodyIsToldOfPartsWhileTheAppIsAway)
{
    const Ref<AutoLoader> wheels = Instantiate(Load<AutoLoader>("Loader/TwoWheels"));
    const Ref<PartsObserver> observer = Make<PartsObserver>("Observer");
    wheels->RegisterObserver(observer);
    // The focus goes before the first frame, and three frames without it bring no report. Two
    // frames after its return both are there.
    m_World->SetFocused(false);
    Run(3);
    EXPECT_TRUE(observer->m_Parts.empty());
    m_World->SetFocused(true);
    Run(2);
    EXPECT_EQ(observer->m_Parts.size(), 2u);
}

TEST_F(LoaderTest, OnlyTheStrengthOfTheDeviceLoads)
{
    const Ref<SceneObject> toy = Instantiate(Load<SceneObject>("Loader/ByStrength"));
    Run(3);
    // Both children could load a part of their own, but only the one that matches the device's
    // strength gets it.
    EXPECT_EQ(toy->Child("Middle")->ChildCount(), 1u);
    EXPECT_EQ(toy->Child("High")->ChildCount(), 0u);
}
}
