#pragma once

#include <array>
#include <stdexcept>
#include <utility>

namespace game
{
// A small table that is known when the game is built, in the order of its rows:
//
//     constexpr auto TAB_SOUNDS = MakeFixedMap<eGridObjectType, const char*>({{eGridObjectType::TRAIN, "BlueTab"}, …});
//     TAB_SOUNDS.at(type); TAB_SOUNDS.contains(type); GetValue(TAB_SOUNDS, type, "")
template <class Key, class Value, std::size_t N>
class FixedMap
{
public:
    using key_type = Key;
    using mapped_type = Value;

    constexpr explicit FixedMap(std::array<std::pair<Key, Value>, N> rows) : m_Rows(rows) {}

    constexpr auto begin() const { return m_Rows.begin(); }
    constexpr auto end() const { return m_Rows.end(); }
    constexpr std::size_t size() const { return N; }

    constexpr auto find(const auto& key) const
    {
        auto row = begin();
        while (row != end() && !(row->first == key))
            ++row;
        return row;
    }
    constexpr bool contains(const auto& key) const { return find(key) != end(); }
    constexpr const Value& at(const auto& key) const
    {
        const auto found = find(key);
        return found != end() ? found->second : throw std::out_of_range("the table has no such row");
    }

private:
    std::array<std::pair<Key, Value>, N> m_Rows;
};

template <class Key, class Value, std::size_t N>
constexpr FixedMap<Key, Value, N> MakeFixedMap(const std::pair<Key, Value> (&rows)[N])
{
    return FixedMap<Key, Value, N>(std::to_array(rows));
}
}
