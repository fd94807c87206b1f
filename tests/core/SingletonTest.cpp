/*
 * Tests four ways to reach one shared object: a manager component, a plain object, settings loaded
 * from a file, and a registry of services. Instance finds or makes the object on first use,
 * whereas IsInstanceNull only looks, so the tests can ask it without creating anything. Managers
 * also depend on the world, which keeps them in a scene of its own and stops new ones once it
 * quits.
 */
#include "core/singletons/Singleton.h"

#include "core/singletons/CoreServices.h"
#include "core/singletons/ScriptableSingleton.h"
#include "core/singletons/SingletonComponent.h"
#include "tests/support/GameTest.h"

namespace game
{
class TestManager : public SingletonComponent<TestManager>
{
    ENGINE_CLASS(TestManager, SingletonComponent<TestManager>)

public:
    Ref<TestManager> m_SeenAtCreation;

protected:
    void Initialize() override
    {
        SingletonComponent::Initialize();
        // Asked in the middle of creation, this has to give the manager itself and not start a
        // second one.
        m_SeenAtCreation = Instance();
    }
};
ENGINE_FIELDS(TestManager)

class TestSingle : public Singleton<TestSingle>
{
public:
    // Runs while Instance is still making the object, which must already be reachable by then.
    void Initialize() override { m_SeenAtStart = Instance(); }
    void Clear() override
    {
        Singleton::Clear();
        // Leaves the old object with an empty state, so "begun" after a clear can only come from a
        // new one.
        m_State.clear();
    }
    Ref<TestSingle> m_SeenAtStart;
    std::string m_State = "begun";
};

class TestSettings : public ScriptableSingleton<TestSettings>
{
    ENGINE_CLASS(TestSettings, ScriptableSingleton<TestSettings>)

public:
    static constexpr std::string_view RESOURCE_PATH = "Core/TestSettings";
    // The file holds 7, which tells a loaded value from this default.
    int m_Number = 0;
};
ENGINE_FIELDS(TestSettings, m_Number)

class MissingSettings : public ScriptableSingleton<MissingSettings>
{
    ENGINE_CLASS(MissingSettings, ScriptableSingleton<MissingSettings>)

public:
    static constexpr std::string_view RESOURCE_PATH = "Core/Missing";
};
ENGINE_FIELDS(MissingSettings)

class SingletonTest : public GameTest
{
};

TEST_F(SingletonTest, AManagerIsMadeOnFirstUseAndOutlivesScenes)
{
    EXPECT_TRUE(TestManager::IsInstanceNull());
    // The question before has created nothing.
    EXPECT_FALSE(m_World->Find("TestManager"));
    const auto manager = TestManager::Instance();
    EXPECT_EQ(manager->Owner()->Name(), "TestManager");
    EXPECT_EQ(manager->m_SeenAtCreation, manager);
    EXPECT_EQ(manager->Owner()->GetScene(), m_World->KeptScene());
    EXPECT_EQ(TestManager::Instance(), manager);
    EXPECT_EQ(FindAll<TestManager>().size(), 1u);
}

TEST_F(SingletonTest, AnObjectOfItsNameTakesTheManager)
{
    const auto object = m_World->Create("TestManager");
    // The object has the name but no manager yet; Instance adds one to it instead of making
    // another object, and moves it to the kept scene.
    EXPECT_EQ(TestManager::Instance()->Owner(), object);
    EXPECT_EQ(object->GetScene(), m_World->KeptScene());
}

TEST_F(SingletonTest, TheManagerCreatedLastCounts)
{
    const auto first = m_World->Create("A")->AddComponent<TestManager>();
    const auto second = m_World->Create("B")->AddComponent<TestManager>();
    EXPECT_EQ(TestManager::Instance(), second);
    // A manager added by hand stays in the scene where it was made.
    EXPECT_EQ(second->Owner()->GetScene(), m_World->ActiveScene());
    // When a replaced manager goes, it must not take the entry of the current one with it.
    DestroyNow(first->Owner());
    EXPECT_EQ(TestManager::Instance(), second);
    DestroyNow(second->Owner());
    EXPECT_TRUE(TestManager::IsInstanceNull());
    // With the current one gone, the next use makes a new manager on an object of its own.
    EXPECT_EQ(TestManager::Instance()->Owner()->Name(), "TestManager");
}

TEST_F(SingletonTest, NothingIsMadeWhileTheAppQuits)
{
    const auto manager = TestManager::Instance();
    m_World->Quit();
    // While quitting, a manager that exists can still be reached. Once it is gone the answer is
    // null, so callers during shutdown have to check.
    EXPECT_EQ(TestManager::Instance(), manager);
    DestroyNow(manager->Owner());
    EXPECT_FALSE(TestManager::Instance());
    EXPECT_FALSE(TestSingle::Instance());
}

TEST_F(SingletonTest, AClearedObjectIsReplacedByANewOne)
{
    EXPECT_TRUE(TestSingle::IsInstanceNull());
    const auto first = TestSingle::Instance();
    EXPECT_EQ(first->m_SeenAtStart, first);
    first->m_State = "used";
    EXPECT_EQ(TestSingle::Instance()->m_State, "used");
    first->Clear();
    // The entry is emptied by Clear itself, without waiting for a frame.
    EXPECT_TRUE(TestSingle::IsInstanceNull());
    EXPECT_EQ(TestSingle::Instance()->m_State, "begun");
    Run(1);
    // The old object has gone by now, and its end has left the new one in place.
    EXPECT_FALSE(first);
    EXPECT_EQ(TestSingle::Instance()->m_State, "begun");
}

TEST_F(SingletonTest, SettingsComeFromTheirFile)
{
    EXPECT_TRUE(TestSettings::IsInstanceNull());
    EXPECT_EQ(TestSettings::Instance()->m_Number, 7);
    EXPECT_FALSE(TestSettings::IsInstanceNull());
    // Without a file the answer is null, not an object with default values.
    EXPECT_FALSE(MissingSettings::Instance());
}

struct ISpeaker
{
    virtual ~ISpeaker() = default;
    virtual std::string Speak() = 0;
};
struct IWalker
{
    int m_Steps = 3;
};
// Registered as an ISpeaker, it is found neither under its other base nor under its own type: the
// lookup goes by the exact type given to Set.
struct Robot : IWalker, ISpeaker
{
    std::string Speak() override { return "beep"; }
};

TEST_F(SingletonTest, ServicesAreFoundByTheTypeOfTheirRegistration)
{
    EXPECT_EQ(CoreServices::Get<ISpeaker>(), nullptr);
    CoreServices::Set<ISpeaker>(std::make_shared<Robot>());
    EXPECT_EQ(CoreServices::Get<ISpeaker>()->Speak(), "beep");
    EXPECT_EQ(CoreServices::Get<IWalker>(), nullptr);
    EXPECT_EQ(CoreServices::Get<Robot>(), nullptr);
    // Setting null takes the registration away.
    CoreServices::Set<ISpeaker>(nullptr);
    EXPECT_EQ(CoreServices::Get<ISpeaker>(), nullptr);
}
}
