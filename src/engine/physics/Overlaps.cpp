/*
 * Finds which colliders overlap and tells them when they meet or part. Each Update compares the
 * newly found pairs with the remembered ones, but only if the version of the collider list has
 * changed; partings are then told before new meetings. Pairs stay sorted, since the comparison and
 * the lookups search them in order. Switching off queues partings for the next Update, while
 * destruction tells those that stay at once. Hearers can change the pairs while they are told, so
 * the telling works on copies.
 */
#include "engine/physics/Overlaps.h"

#include "engine/base/Reused.h"
#include "engine/physics/ColliderList.h"
#include "engine/physics/Physics.h"

#include <algorithm>

namespace engine
{
namespace
{
PerRun<Overlaps> s_Overlaps;

// Solid things come to rest side by side, never in one another.
constexpr float SOLID_GAP = 0.02f;

// For a scene object, that is a collider on it or below it; for anything else, the collider itself
// or one in that scene.
bool IsPartOf(Ref<Collider> collider, Ref<Object> whole)
{
    if (!collider)
        return false;
    const Ref<SceneObject> object = collider->Owner();
    if (const auto above = Cast<SceneObject>(whole))
        return object == above || object->IsBelow(above);
    return Ref<Object>(collider) == whole || (Cast<Scene>(whole) && Ref<Object>(object->GetScene()) == whole);
}
}

Overlaps& Overlaps::Current() { return *s_Overlaps; }

Overlaps::Overlaps()
{
    World::Current().At(ePhase::PHYSICS, [] { Physics::Step(); });
    // The last things are destroyed when this is over.
    const auto part = [self = std::weak_ptr(m_Self)](Ref<Object> dying)
    {
        // Holds no more than a weak handle, so a call after the end of this object does nothing.
        if (const auto overlaps = self.lock())
            (*overlaps)->BeforeDestruction(dying);
    };
    World::Current().BeforeDestruction(part);
}

void Overlaps::Update()
{
    static std::vector<sPair> s_Found, s_Parted, s_Fresh;
    static std::vector<sParting> s_Partings;
    // What stands still neither meets nor parts.
    if (const std::uint64_t version = ColliderList::Current().Version(); std::exchange(m_SeenVersion, version) != version)
    {
        Reused found(s_Found), parted(s_Parted);
        Find(*found);
        std::set_difference(m_Pairs.begin(), m_Pairs.end(), found->begin(), found->end(), std::back_inserter(*parted));
        // A pair that lasts takes over its remembered state, or it would be reported as new again.
        for (sPair& pair : *found)
            if (const auto known = std::lower_bound(m_Pairs.begin(), m_Pairs.end(), pair); known != m_Pairs.end() && !(pair < *known))
                pair = *known;
        m_Pairs.swap(*found);
        for (const sPair& pair : *parted)
            Part(pair);
    }

    Reused partings(s_Partings);
    // Taken out first: what parts while these are told lands in m_Partings and waits for the next
    // Update.
    m_Partings.swap(*partings);
    for (const sParting& parting : *partings)
        TellParting(parting);
    Reused fresh(s_Fresh);
    std::copy_if(m_Pairs.begin(), m_Pairs.end(), std::back_inserter(*fresh), [](const sPair& pair) { return !pair.m_IsTold; });
    for (const sPair& pair : *fresh)
        Enter(pair);
}

// Sorted by where they begin along x, each box is compared only with those that begin before it ends.
void Overlaps::Find(std::vector<sPair>& found) const
{
    static std::vector<ColliderList::sEntry> s_Entries;
    Reused room(s_Entries);
    std::vector<ColliderList::sEntry>& entries = *room;
    // A copy, because sorting the list itself would break the places that its colliders remember.
    entries = ColliderList::Current().All();
    std::sort(entries.begin(), entries.end(), [](const auto& a, const auto& b) { return a.m_Box.m_Min.x < b.m_Box.m_Min.x; });
    const Vector3 gap{SOLID_GAP, SOLID_GAP, SOLID_GAP};
    for (std::size_t i = 0; i < entries.size(); ++i)
    {
        // A box that ends at x = 1 reaches to 1.02. One beginning at 1.01 is still compared; one
        // at 1.03 ends the inner loop, as all after it begin no earlier.
        const Bounds box{entries[i].m_Box.m_Min - gap, entries[i].m_Box.m_Max + gap};
        const unsigned meets = Physics::MeetingMask(entries[i].m_Object->Layer());
        for (std::size_t j = i + 1; j < entries.size() && entries[j].m_Box.m_Min.x <= box.m_Max.x; ++j)
        {
            // Neither is carried by a body, or both by the same.
            if (entries[i].m_Body == entries[j].m_Body || !(entries[j].m_Layer & meets) || !entries[j].m_Box.Meets(box))
                continue;
            const Collider *one = entries[i].m_Collider, *other = entries[j].m_Collider;
            const bool isSolid = !one->IsTrigger() && !other->IsTrigger();
            if (!one->Volume().Overlaps(other->Volume(), isSolid ? SOLID_GAP : 0))
                continue;
            const Ref<Collider> a = entries[i].m_Collider, b = entries[j].m_Collider;
            // The smaller handle comes first, so that two colliders make the same pair whichever
            // box begins further left.
            found.push_back({std::min(a, b), std::max(a, b), isSolid});
        }
    }
    std::sort(found.begin(), found.end());
}

void Overlaps::Enter(sPair pair)
{
    // Others may have been told something that changed it.
    const auto known = std::lower_bound(m_Pairs.begin(), m_Pairs.end(), pair);
    if (known == m_Pairs.end() || pair < *known || known->m_IsTold)
        return;
    // Marked before anybody is told, since a hearer may change m_Pairs and leave this iterator
    // invalid. If the pair parts meanwhile, the mark lets Part queue its exit.
    known->m_IsTold = true;
    const auto report = pair.m_IsSolid ? Physics::eReport::COLLISION_ENTER : Physics::eReport::TRIGGER_ENTER;
    const auto tell = [&](Ref<Collider> hearer, Ref<Collider> met)
    {
        // Asked anew for each hearer, as the first may have switched off or destroyed either one.
        if (hearer && met && hearer->IsActiveAndEnabled() && met->IsActiveAndEnabled())
            Physics::Tell(*hearer, report, met);
    };
    tell(pair.m_One, pair.m_Other);
    tell(pair.m_Other, pair.m_One);
}

// Both hear of it, unless one was switched off.
void Overlaps::Part(const sPair& pair)
{
    // An exit is queued only for a pair with a trigger whose meeting was told.
    if (!pair.m_IsTold || pair.m_IsSolid)
        return;
    m_Partings.push_back({pair.m_One, pair.m_Other});
    m_Partings.push_back({pair.m_Other, pair.m_One});
}

void Overlaps::TellParting(const sParting& parting)
{
    if (parting.m_Hearer && parting.m_Gone && parting.m_Hearer->IsActiveAndEnabled())
        Physics::Tell(*parting.m_Hearer, Physics::eReport::TRIGGER_EXIT, parting.m_Gone);
}

void Overlaps::SwitchedOff(const Collider& collider)
{
    const Ref<Collider> gone = const_cast<Collider*>(&collider);
    const auto isGone = [&](const sPair& pair) { return pair.IsAbout(gone); };
    for (const sPair& pair : m_Pairs)
        if (isGone(pair))
            Part(pair);
    // Gone from the pairs, it can meet the same colliders as new once it is switched on again.
    std::erase_if(m_Pairs, isGone);
}

// Whoever stays hears of it while all still works.
void Overlaps::BeforeDestruction(Ref<Object> dying)
{
    if (m_Pairs.empty() && m_Partings.empty())
        return;
    const auto isAbout = [&](const sPair& pair) { return IsPartOf(pair.m_One, dying) || IsPartOf(pair.m_Other, dying); };
    for (const sPair& pair : m_Pairs)
        if (isAbout(pair))
            Part(pair);
    std::erase_if(m_Pairs, isAbout);

    std::vector<sParting> last;
    // Includes partings queued earlier. They can't wait for the next Update, because TellParting
    // drops those whose m_Gone no longer exists.
    const auto isLast = [&](const sParting& parting) { return IsPartOf(parting.m_Gone, dying); };
    std::copy_if(m_Partings.begin(), m_Partings.end(), std::back_inserter(last), isLast);
    // Removed before the telling, so that none is told twice and hearers can add to m_Partings
    // meanwhile.
    std::erase_if(m_Partings, isLast);
    for (const sParting& parting : last)
        if (!IsPartOf(parting.m_Hearer, dying))
            TellParting(parting);
}
}
