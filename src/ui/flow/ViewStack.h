#pragma once

#include "ui/flow/View.h"

namespace game
{
// The screens that lie on one another, bottom first.
class ViewStack
{
public:
    void Push(Ref<View> view) { m_Views.push_back(view); }
    // None when it is empty.
    Ref<View> Pop() { return Take(m_Views.size() - 1); }
    // From anywhere.
    Ref<View> Take(std::size_t place);
    Ref<View> Peek() const { return m_Views.empty() ? nullptr : m_Views.back(); }
    // The lowest with this key, or -1.
    int IndexOf(std::string_view viewKey) const;

    std::size_t Count() const { return m_Views.size(); }
    const std::vector<Ref<View>>& Views() const { return m_Views; }

private:
    std::vector<Ref<View>> m_Views;
};
}
