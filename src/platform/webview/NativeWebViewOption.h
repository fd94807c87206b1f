#pragma once

#include "engine/base/Value.h"

#include <functional>

namespace game
{
// A wish for one page:
//
//     NativeWebViewManager::Instance()->OpenNativeWebView(address, {NativeWebViewOption::OnClose(Bind(this, &Help::Return))});
class NativeWebViewOption
{
public:
    enum class eType
    {
        CloseCallback,
        TimeoutCallback,
        PageLoadedCallback,
        Javascript,
        IsScrollable,
        IsZoomable,
    };
    using Callback = std::function<void()>;

    NativeWebViewOption(eType type, engine::Value value) : m_Type(type), m_Value(std::move(value)) {}

    // However the page ended.
    static NativeWebViewOption OnClose(Callback onClose) { return {eType::CloseCallback, std::move(onClose)}; }
    // It can't be reached. The player has been told; the page closes next.
    static NativeWebViewOption OnTimeout(Callback onTimeout) { return {eType::TimeoutCallback, std::move(onTimeout)}; }
    // For each page that stands there, also when a link has led to it.
    static NativeWebViewOption OnPageLoad(Callback onPageLoaded) { return {eType::PageLoadedCallback, std::move(onPageLoaded)}; }
    // Runs on each page.
    static NativeWebViewOption Javascript(std::string source) { return {eType::Javascript, std::move(source)}; }
    // Both are so unless something else is asked for.
    static NativeWebViewOption SetScrollable(bool isScrollable) { return {eType::IsScrollable, isScrollable}; }
    static NativeWebViewOption SetZoomable(bool isZoomable) { return {eType::IsZoomable, isZoomable}; }

    eType OptionType() const { return m_Type; }
    template <class T>
    T OptionAs() const
    {
        return m_Value.Get(T());
    }

private:
    eType m_Type;
    engine::Value m_Value;
};
}
