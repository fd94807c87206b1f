#pragma once

#include <utility>
#include <vector>

namespace engine
{
// An empty vector for the length of a block, with the room of the last one that was made of the same store. What is needed anew in every
// frame asks for no memory then.
template <class T>
class Reused
{
public:
    explicit Reused(std::vector<T>& store) : m_Store(store), m_Items(std::move(store)) { m_Items.clear(); }
    ~Reused()
    {
        m_Items.clear();
        m_Store = std::move(m_Items);
    }
    Reused(const Reused&) = delete;
    Reused& operator=(const Reused&) = delete;

    std::vector<T>& operator*() { return m_Items; }
    std::vector<T>* operator->() { return &m_Items; }

private:
    std::vector<T>& m_Store;
    std::vector<T> m_Items;
};
}
