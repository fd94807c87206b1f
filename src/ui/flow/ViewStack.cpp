/*
 * Finds screens by key and takes them out by place.
 */
#include "ui/flow/ViewStack.h"

namespace game
{
Ref<View> ViewStack::Take(std::size_t place)
{
    // Pop on an empty stack passes 0 - 1, which wraps to the largest size_t and ends here.
    if (place >= m_Views.size())
        return nullptr;
    const Ref<View> view = m_Views[place];
    m_Views.erase(m_Views.begin() + std::ptrdiff_t(place));
    return view;
}

int ViewStack::IndexOf(std::string_view viewKey) const
{
    const auto found = std::find_if(m_Views.begin(), m_Views.end(), [&](const Ref<View>& view) { return view->Key() == viewKey; });
    return found == m_Views.end() ? -1 : int(found - m_Views.begin());
}
}
