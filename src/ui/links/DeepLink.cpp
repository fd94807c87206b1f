/*
 * Gathers the shared links and calls their functions with the text from a link.
 */
#include "ui/links/DeepLink.h"

namespace game
{
namespace
{
std::vector<DeepLink>& Shared()
{
    // Made on first use, so that statics in other .cpp files can add themselves in whatever order
    // they are initialized.
    static std::vector<DeepLink> s_Shared;
    return s_Shared;
}
}

const std::vector<DeepLink>& DeepLink::All() { return Shared(); }

void DeepLink::Share() const { Shared().push_back(*this); }

void DeepLink::Open(const std::string& path, const std::vector<std::string>& segments) const
{
    if (m_TakesPath)
        return m_Call({path});
    if (m_NbParameters > 0 && segments.size() != m_NbParameters)
        throw std::invalid_argument("it takes " + std::to_string(m_NbParameters) + " values");
    m_Call(segments);
}
}
