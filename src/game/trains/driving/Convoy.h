#pragma once

#include "engine/base/Object.h"

#include <algorithm>
#include <array>
#include <vector>

namespace game
{
using engine::Ref;

class BasicTrain;

// Cars that are coupled, in their order. They are asked for many times in every frame, so the list has its room in itself.
class Convoy
{
public:
    // More than a layout can have.
    static constexpr std::size_t MOST_CARS = 16;

    explicit Convoy(Ref<BasicTrain> first) { Add(first); }
    // False when the car is among them already: they are coupled in a circle.
    bool Add(Ref<BasicTrain> car)
    {
        if (m_Count == MOST_CARS || std::find(begin(), end(), car) != end())
            return false;
        m_Cars[m_Count++] = car;
        return true;
    }

    std::size_t size() const { return m_Count; }
    const Ref<BasicTrain>* begin() const { return m_Cars.data(); }
    const Ref<BasicTrain>* end() const { return begin() + m_Count; }
    const Ref<BasicTrain>& back() const { return m_Cars[m_Count - 1]; }
    bool operator==(const std::vector<Ref<BasicTrain>>& cars) const { return std::equal(begin(), end(), cars.begin(), cars.end()); }

private:
    std::array<Ref<BasicTrain>, MOST_CARS> m_Cars;
    std::size_t m_Count = 0;
};
}
