#pragma once

#include "engine/base/Object.h"

#include <algorithm>
#include <vector>

namespace game
{
using engine::Ref;

// References that may come and go while they are walked: one that is added is still reached, once, one that is removed or
// destroyed is not, and nobody else is missed.
template <class T>
class LiveList
{
public:
    bool Has(const Ref<T>& item) const { return item && std::find(m_Items.begin(), m_Items.end(), item) != m_Items.end(); }
    void Add(const Ref<T>& item)
    {
        DropGaps();
        m_Items.push_back(item);
    }
    // The first of this item.
    void Remove(const Ref<T>& item)
    {
        const auto found = std::find(m_Items.begin(), m_Items.end(), item);
        if (found != m_Items.end())
            *found = nullptr;
        DropGaps();
    }
    void Clear()
    {
        std::fill(m_Items.begin(), m_Items.end(), nullptr);
        DropGaps();
    }

    template <class Visit>
    void Walk(Visit&& visit)
    {
        struct sWalk
        {
            explicit sWalk(int& count) : m_Count(++count) {}
            ~sWalk() { --m_Count; }
            int& m_Count;
        };
        const sWalk walk(m_WalkCount);
        // Whoever is taken off and added again at each visit would never let it end.
        std::vector<Ref<T>> added;
        for (std::size_t i = 0, count = m_Items.size(); i < m_Items.size(); ++i)
            if (const Ref<T> item = m_Items[i]; item && std::find(added.begin(), added.end(), item) == added.end())
            {
                if (i >= count)
                    added.push_back(item);
                visit(*item);
            }
    }

private:
    // Nobody may move while the list is walked.
    void DropGaps()
    {
        if (m_WalkCount == 0)
            std::erase_if(m_Items, [](const Ref<T>& item) { return !item; });
    }

    std::vector<Ref<T>> m_Items;
    int m_WalkCount = 0;
};
}
