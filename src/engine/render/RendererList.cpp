/*
 * Holds the enabled renderers in one list, leaves an empty place where one goes, and closes the
 * gaps when the list is next asked for.
 */
#include "engine/render/RendererList.h"

#include <algorithm>
#include <unordered_map>

namespace engine
{
namespace
{
struct sList
{
    std::vector<Renderer*> m_All;
    std::unordered_map<const Renderer*, std::size_t> m_Places;
    bool m_HasGaps = false;
    std::size_t m_FirstNew = 0;
};
PerRun<sList> s_List;
}

void RendererList::Add(Renderer& renderer)
{
    s_List->m_Places.emplace(&renderer, s_List->m_All.size());
    s_List->m_All.push_back(&renderer);
}

void RendererList::Remove(Renderer& renderer)
{
    if (const auto place = s_List->m_Places.extract(&renderer))
    {
        s_List->m_All[place.mapped()] = nullptr;
        s_List->m_HasGaps = true;
    }
}

const std::vector<Renderer*>& RendererList::All()
{
    if (std::exchange(s_List->m_HasGaps, false))
    {
        // Counted before the gaps close, as the mark must move back by those in front of it: a
        // mark of 5 with gaps at 1 and 3 becomes 3.
        s_List->m_FirstNew -=
            std::size_t(std::count(s_List->m_All.begin(), s_List->m_All.begin() + std::ptrdiff_t(s_List->m_FirstNew), nullptr));
        std::erase(s_List->m_All, nullptr);
        for (std::size_t i = 0; i < s_List->m_All.size(); ++i)
            s_List->m_Places[s_List->m_All[i]] = i;
    }
    return s_List->m_All;
}

std::span<Renderer* const> RendererList::TakeNew()
{
    const std::span<Renderer* const> all = All();
    // Gives what lies from the old mark on and moves the mark to the end, so a second call
    // straight after gives nothing.
    return all.subspan(std::exchange(s_List->m_FirstNew, all.size()));
}
}
