#pragma once

#include "core/extensions/ListExtensions.h"
#include "engine/Engine.h"

namespace game
{
// Things that are used again instead of being made anew. The one given back last is taken first.
template <class T>
class Pool
{
public:
    explicit Pool(std::function<T()> factory) : m_FactoryFunction(std::move(factory)) {}

    Event<T> ActionOnCreate, ActionOnGet, ActionOnRelease;

    // Makes one more free one.
    void Create()
    {
        const T instance = m_Instances.emplace_back(m_FactoryFunction());
        ++m_CountAll;
        ActionOnCreate.Raise(instance);
    }
    T Get()
    {
        // Some may have been destroyed meanwhile.
        while (!m_Instances.empty() && IsNone(m_Instances.back()))
            m_Instances.pop_back();
        if (m_Instances.empty())
            Create();
        const T instance = m_Instances.back();
        m_Instances.pop_back();
        ActionOnGet.Raise(instance);
        return instance;
    }
    std::vector<T> Get(int count)
    {
        std::vector<T> taken;
        while (count-- > 0)
            taken.push_back(Get());
        return taken;
    }
    // Throws std::logic_error for one that is free already.
    void Release(const T& instance)
    {
        if (IsNone(instance))
            return;
        if (IsFree(instance))
            throw std::logic_error("Attempted to release an object that is already released to Pool.");
        ActionOnRelease.Raise(instance);
        // One that gives itself back when it is switched off has just done so.
        if (!IsFree(instance))
            m_Instances.push_back(instance);
    }
    void Release(const std::vector<T>& instances)
    {
        for (const T& instance : instances)
            Release(instance);
    }
    // Until so many are free.
    void Fill(int count) { Release(Get(count)); }
    // Gives up the free ones.
    std::vector<T> Clear() { return std::exchange(m_Instances, {}); }

    // All that were made, also those that are gone.
    int CountAll() const { return m_CountAll; }
    int CountActive() const { return m_CountAll - CountInactive(); }
    int CountInactive() const { return int(m_Instances.size()); }

private:
    bool IsFree(const T& instance) const { return std::ranges::find(m_Instances, instance) != m_Instances.end(); }

    std::vector<T> m_Instances;
    std::function<T()> m_FactoryFunction;
    int m_CountAll = 0;
};
}
