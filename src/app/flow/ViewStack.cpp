/*
 * Keeps views in a vector with the top at the back. Popping an empty stack removes nothing, and an
 * index counts from the bottom, with -1 for an unknown key.
 */
#include "app/flow/ViewStack.h"

namespace game
{
Ref<View> ViewStack::Pop()
{
    const Ref<View> top = Peek();
    if (!m_Views.empty())
        m_Views.pop_back();
    return top;
}

int ViewStack::IndexOf(std::string_view viewKey) const
{
    const auto found = std::find_if(m_Views.begin(), m_Views.end(), [&](const Ref<View>& view) { return view->Key() == viewKey; });
    return found == m_Views.end() ? -1 : int(found - m_Views.begin());
}
}
