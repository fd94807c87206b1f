#pragma once

#include "engine/base/Fields.h"

namespace game
{
// A setting that can differ from store to store. The game counts as the one for Google Play.
template <class T>
struct PlatformSpecific
{
    PlatformSpecific() = default;
    PlatformSpecific(const T& value) : m_Amazon(value), m_Apple(value), m_GooglePlay(value), m_Standalone(value) {}

    const T& Value() const { return m_GooglePlay; }
    void SetValue(T value) { m_GooglePlay = std::move(value); }

    T m_Amazon{}, m_Apple{}, m_GooglePlay{}, m_Standalone{};
    ENGINE_RECORD(m_Amazon, m_Apple, m_GooglePlay, m_Standalone)
};

using PlatformSpecificString = PlatformSpecific<std::string>;
}
