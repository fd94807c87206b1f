/*
 * Sets the drawer up once and passes the wishes of the screens on to its controller. Initialize
 * makes the controller and asks for the configuration; the first answer of the data server gives
 * the controller its tray, and only then can a screen get a drawer. Enable checks rules, launch
 * count and the advertisement setting each time, and ends in Disable when one of them is against
 * it.
 */
#include "news/drawer/CrossPromoDrawer.h"

#include "persistence/saving/SaveManager.h"
#include "persistence/saving/UserPreferences.h"

namespace game
{
ENGINE_FIELDS(CrossPromoDrawer)

namespace
{
// It belongs to no instance, so listeners can sign up before there is a drawer.
PerRun<Event<Ref<CrossPromoConfiguration>>> s_ConfigurationUpdated;
}

Event<Ref<CrossPromoConfiguration>>& CrossPromoDrawer::ConfigurationUpdated() { return *s_ConfigurationUpdated; }

void CrossPromoDrawer::Initialize()
{
    SingletonComponent::Initialize();
    // Below the drawer from the beginning, or it would go with the scene in which the game starts.
    m_CrossPromoController = Instantiate(Load<SceneObject>("Prefabs/CrossPromoController"), Owner())->Get<CrossPromoController>();
    m_Configuration = MakeAsset<CrossPromoConfiguration>();
    // Signed up before Load, so that an answer arriving during that call isn't missed.
    m_Configuration->ServerResponseReceived.Add(this, &CrossPromoDrawer::OnConfigurationUpdated);
    m_Configuration->Load();
    IncrementAndSaveCounter(LAUNCH_COUNT_KEY);
}

void CrossPromoDrawer::OnConfigurationUpdated(Ref<DynamicConfiguration>)
{
    // Later answers must not give the controller its tray a second time.
    m_Configuration->ServerResponseReceived.Remove(this, &CrossPromoDrawer::OnConfigurationUpdated);
    // Set before the event is raised, so a listener that calls Enable finds the drawer ready.
    m_CrossPromoUI = m_CrossPromoController->Get<CrossPromoUI>();
    m_CrossPromoController->Init(m_CrossPromoUI);
    ConfigurationUpdated().Raise(m_Configuration);
}

void CrossPromoDrawer::Enable(const std::string& location)
{
    // A refused screen also puts away the drawer that the screen before it had.
    if (!Rules().Enabled || ShouldSkipLocation(location) || !m_CrossPromoUI)
        Disable();
    else
        m_CrossPromoController->Enable(location, m_Configuration);
}

void CrossPromoDrawer::Disable()
{
    m_SuppressExitGateOnSuccess = false;
    m_CrossPromoController->Disable();
}

bool CrossPromoDrawer::ShouldSkipLocation(const std::string& locationName) const
{
    const CrossPromoLocation* const location = m_Configuration->FindLocation(locationName);
    // With a SkipUntilSessionCount of 3, launches 1 and 2 are skipped and launch 3 isn't. A screen
    // without an entry has no such limit.
    return !UserPreferences::AdvertisementsEnabled() ||
           (location && SaveManager::Instance()->Load(LAUNCH_COUNT_KEY, 1) < location->SkipUntilSessionCount);
}

// Begins again before the largest number.
void CrossPromoDrawer::IncrementAndSaveCounter(const std::string& saveKey)
{
    constexpr int LARGEST = std::numeric_limits<int>::max();
    const int count = SaveManager::Instance()->Load(saveKey, 0);
    // 2147483645 still becomes 2147483646, which then becomes 0, so the addition can't overflow.
    SaveManager::Instance()->Save(saveKey, count >= LARGEST - 1 ? 0 : count + 1);
}
}
