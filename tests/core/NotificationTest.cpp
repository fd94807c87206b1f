/*
 * Checks how a subject passes notifications to its observers, above all when the list of observers
 * changes during a pass. The observers append their names to one shared text, so its letters show
 * who was called and in which order. Notify runs one pass and empties that text. An observer can
 * also carry an action, which runs inside its own call and so in the middle of the pass.
 */
#include "core/notifications/Notification.h"

#include "core/notifications/Observer.h"
#include "core/notifications/SubjectObserver.h"
#include "tests/support/GameTest.h"

namespace game
{
// Writes down what it hears, and then does what the test asks for.
class TestObserver : public SubjectObserver
{
    ENGINE_CLASS(TestObserver, SubjectObserver)

public:
    // Only fills the inherited list; the observer is registered with these subjects once a frame
    // has run.
    void Observe(std::vector<Ref<Subject>> subjects) { m_SubjectsList = std::move(subjects); }
    void OnNotify(Ref<ISubject> subject, const Value& arguments) override
    {
        *s_Heard += Owner()->Name();
        m_From = subject;
        m_Arguments = arguments;
        // Comes last, so the name is already written down when the action throws or destroys
        // something.
        if (m_Do)
            m_Do();
    }

    static inline PerRun<std::string> s_Heard;
    Ref<ISubject> m_From;
    Value m_Arguments;
    std::function<void()> m_Do;
};
ENGINE_FIELDS(TestObserver)

class NotificationTest : public GameTest
{
protected:
    Ref<TestObserver> Make(const char* name) { return m_World->Create(name)->AddComponent<TestObserver>(); }
    // Returns what this pass alone has added. If an observer throws, the text is not emptied, and
    // the test has to take it itself.
    std::string Notify()
    {
        m_Subject->NotifyObservers();
        return std::exchange(*TestObserver::s_Heard, "");
    }

    Ref<Subject> m_Subject = m_World->Create("Subject")->AddComponent<Subject>();
    Ref<TestObserver> a = Make("a"), b = Make("b"), c = Make("c");
};

TEST_F(NotificationTest, ObserversHearTheSubjectAndItsValues)
{
    // Registering twice still means one call, and taking off b, which was never registered, does
    // no harm.
    m_Subject->RegisterObserver(a);
    m_Subject->RegisterObserver(a);
    m_Subject->UnregisterObserver(b);
    m_Subject->NotifyObservers(sNotification("TrainsSpeedChanged", 2.5f, b));
    EXPECT_EQ(*TestObserver::s_Heard, "a");
    EXPECT_TRUE(a->m_From == m_Subject);
    EXPECT_FALSE(a->m_From == b);
    EXPECT_EQ(Cast<Subject>(a->m_From), m_Subject);
    EXPECT_FALSE(Cast<SubjectObserver>(a->m_From));
    const auto news = a->m_Arguments.Get<sNotification>();
    ASSERT_TRUE(news);
    EXPECT_EQ(news->Key, "TrainsSpeedChanged");
    EXPECT_EQ(news->Get<float>(0), 2.5f);
    // The stored type has to match exactly: a float is not converted to an int. An index behind
    // the last value gives nullopt as well.
    EXPECT_EQ(news->Get<int>(0), std::nullopt);
    EXPECT_EQ(news->Get<Ref<TestObserver>>(1), b);
    EXPECT_EQ(news->Get<float>(2), std::nullopt);
    EXPECT_EQ(*news, sNotification(*news));
    // Equal contents are not enough: a copy equals its source, but a notification built anew from
    // the same key and values does not.
    EXPECT_NE(*news, sNotification("TrainsSpeedChanged", 2.5f, b));
}

TEST_F(NotificationTest, TheListMayChangeWhileItIsWalked)
{
    for (const auto& observer : {a, b, c})
        m_Subject->RegisterObserver(observer);
    const auto d = Make("d");
    struct
    {
        const char* m_What;
        std::function<void()> m_Do;
        // What is heard in the pass that makes the change, and in the one after it. When a moves
        // to the end it is called twice, "abca", and so makes its change twice; the pass has to
        // end all the same.
        std::string m_Now, m_Next;
    } const cases[] = {
        {"leaves itself, and nobody is missed", [&] { m_Subject->UnregisterObserver(a); }, "abc", "bc"},
        {"takes one off before its turn", [&] { m_Subject->UnregisterObserver(c); }, "ab", "ab"},
        {"adds one, who still hears it", [&] { m_Subject->RegisterObserver(d); }, "abcd", "abcd"},
        {"moves to the end", [&] { m_Subject->UnregisterObserver(a), m_Subject->RegisterObserver(a); }, "abca", "bca"},
        {"destroys one before its turn", [&] { DestroyNow(std::exchange(b, Make("b"))->Owner()); }, "ac", "ac"},
    };
    for (const auto& [what, change, now, next] : cases)
    {
        // The list is emptied first, because the case before may have left another order, such as
        // b, c, a, or d in it.
        for (const auto& observer : {a, b, c, d})
            m_Subject->UnregisterObserver(observer);
        for (const auto& observer : {a, b, c})
            m_Subject->RegisterObserver(observer);
        a->m_Do = change;
        EXPECT_EQ(Notify(), now) << what;
        // Without its action, a leaves the list alone, so the second pass shows what the change
        // has left behind.
        a->m_Do = {};
        EXPECT_EQ(Notify(), next) << what;
    }
}

TEST_F(NotificationTest, AnErrorOfAnObserverReachesTheSubject)
{
    m_Subject->RegisterObserver(a);
    m_Subject->RegisterObserver(b);
    a->m_Do = [] { throw std::runtime_error("broken"); };
    // The error passes through NotifyObservers and ends the pass, so b is not called.
    EXPECT_THROW(Notify(), std::runtime_error);
    EXPECT_EQ(std::exchange(*TestObserver::s_Heard, ""), "a");
    a->m_Do = {};
    m_Subject->UnregisterObserver(a);
    // The subject is still usable after the broken pass.
    EXPECT_EQ(Notify(), "b");
}

TEST_F(NotificationTest, ListedSubjectsAreObservedFromTheStart)
{
    const auto other = m_World->Create("Other")->AddComponent<Subject>();
    // The empty entry between the two subjects is passed over.
    a->Observe({m_Subject, {}, other});
    EXPECT_EQ(Notify(), "");
    Run(1);
    EXPECT_EQ(Notify(), "a");
    other->NotifyObservers();
    EXPECT_TRUE(a->m_From == other);
}

TEST_F(NotificationTest, ADestroyedSubjectIsSilent)
{
    m_Subject->RegisterObserver(a);
    m_Subject->RegisterObserver(b);
    // In the middle of a pass, the others still hear what is being said.
    a->m_Do = [&] { DestroyNow(m_Subject); };
    EXPECT_EQ(Notify(), "ab");
    // This call goes to a subject that is already destroyed, and reaches nobody.
    EXPECT_EQ(Notify(), "");
}
}
