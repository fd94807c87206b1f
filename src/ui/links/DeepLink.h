#pragma once

#include "core/json/JsonValue.h"

#include <functional>

namespace game
{
// A function of the game that links from outside lead to. It stands as a static in the .cpp of the function:
//
//     static const DeepLink s_Select("pembo://SELECT_MAIN_MENU_PACK", "SelectPack", &SelectPack);
//
// Then "pembo://SELECT_MAIN_MENU_PACK/Winter" calls SelectPack("Winter"). One link may have several functions that take
// different numbers of values, or one that takes whatever comes.
class DeepLink
{
public:
    enum class eTakes
    {
        // As many as the function has parameters.
        ITS_PARAMETERS,
        // Every link, in place of all others. A single text gets the whole path.
        EVERYTHING,
    };

    // What a test makes for itself, it keeps for itself.
    template <class... Args>
    DeepLink(std::string uri, std::string name, void (*function)(Args...), eTakes takes = eTakes::ITS_PARAMETERS, bool isShared = true)
        : m_Uri(std::move(uri)), m_Name(std::move(name)), m_NbParameters(sizeof...(Args)), m_Takes(takes),
          m_TakesPath(takes == eTakes::EVERYTHING && std::is_same_v<void(std::decay_t<Args>...), void(std::string)>),
          m_Call([function](const std::vector<std::string>& values) { Call(function, values, std::index_sequence_for<Args...>()); })
    {
        if (isShared)
            Share();
    }

    // Those of the whole game.
    static const std::vector<DeepLink>& All();

    // Throws std::invalid_argument when the values are too many or too few, or one doesn't fit.
    void Open(const std::string& path, const std::vector<std::string>& segments) const;

    const std::string& Uri() const { return m_Uri; }
    const std::string& Name() const { return m_Name; }
    std::size_t NbParameters() const { return m_NbParameters; }
    bool TakesEverything() const { return m_Takes == eTakes::EVERYTHING; }

private:
    template <class... Args, std::size_t... Places>
    static void Call(void (*function)(Args...), [[maybe_unused]] const std::vector<std::string>& values, std::index_sequence<Places...>)
    {
        // All are converted before the function is called.
        std::tuple<std::decay_t<Args>...> arguments{JsonValue(values[Places]).To<std::decay_t<Args>>()...};
        std::apply(function, std::move(arguments));
    }
    void Share() const;

    std::string m_Uri, m_Name;
    std::size_t m_NbParameters;
    eTakes m_Takes;
    bool m_TakesPath;
    std::function<void(const std::vector<std::string>&)> m_Call;
};
}
