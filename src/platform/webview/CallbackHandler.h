#pragma once

#include "engine/base/PerRun.h"
#include "platform/webview/NativeWebViewOption.h"

#include <map>
#include <stdexcept>

namespace game
{
// At most one callback for each member of an enumeration.
template <class T>
class CallbackRegistry
{
public:
    using Callback = std::function<void()>;

    // Throws std::invalid_argument when there is one already, which stays.
    void Register(T key, Callback callback)
    {
        if (!m_NativeCallbacks.emplace(key, std::move(callback)).second)
            throw std::invalid_argument("key");
    }
    void Invoke(T key) const
    {
        const auto found = m_NativeCallbacks.find(key);
        if (found == m_NativeCallbacks.end() || !found->second)
            return;
        // It may clear the list.
        const Callback callback = found->second;
        callback();
    }
    void Clear() { m_NativeCallbacks.clear(); }

private:
    std::map<T, Callback> m_NativeCallbacks;
};

// Who hears of the page that is shown: the game's own answers to the device's reports, and those of whoever has opened the page.
class CallbackHandler
{
public:
    // The device's reports by their names.
    enum class eKey
    {
        CLOSE,
        TIMEOUT,
        PAGE_LOAD,
    };

    static CallbackRegistry<eKey>& Native() { return *s_Native; }
    static CallbackRegistry<NativeWebViewOption::eType>& User() { return *s_User; }

private:
    static inline engine::PerRun<CallbackRegistry<eKey>> s_Native;
    static inline engine::PerRun<CallbackRegistry<NativeWebViewOption::eType>> s_User;
};
}
