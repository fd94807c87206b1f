#pragma once

#include "engine/physics/Collider.h"

namespace engine
{
// Which colliders are in touch, and the reports of it. They are handed out when all have been found, since those who hear of
// one destroy, switch off and turn what others are about.
class Overlaps
{
public:
    static Overlaps& Current();
    Overlaps();
    Overlaps(const Overlaps&) = delete;

    void Update();
    // The other side hears of it after the next step.
    void SwitchedOff(const Collider& collider);

private:
    struct sPair
    {
        Ref<Collider> m_One, m_Other;
        bool m_IsSolid = false;
        bool m_IsTold = false;

        bool IsAbout(Ref<Collider> collider) const { return m_One == collider || m_Other == collider; }
        // One that turns from solid to trigger, or back, is met anew.
        bool operator<(const sPair& other) const
        {
            return std::tie(m_One, m_Other, m_IsSolid) < std::tie(other.m_One, other.m_Other, other.m_IsSolid);
        }
    };
    // Somebody is to hear that another has gone.
    struct sParting
    {
        Ref<Collider> m_Hearer, m_Gone;
    };

    void Find(std::vector<sPair>& found) const;
    void Enter(sPair pair);
    void Part(const sPair& pair);
    void TellParting(const sParting& parting);
    void BeforeDestruction(Ref<Object> dying);

    std::vector<sPair> m_Pairs;
    std::vector<sParting> m_Partings;
    std::uint64_t m_SeenVersion = 0;
    std::shared_ptr<Overlaps*> m_Self = std::make_shared<Overlaps*>(this);
};
}
