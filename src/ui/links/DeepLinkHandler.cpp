/*
 * Sorts links into a table by scheme, host and number of values, and looks up the function for an
 * incoming link there. Handle parses the text, finds the scheme and host, splits the decoded path
 * into values and opens the link that fits. A problem on the way is logged and ends the call. The
 * constructor fills the table through Add; Handle only reads it.
 */
#include "ui/links/DeepLinkHandler.h"

#include "core/log/Depembo.h"
#include "engine/data/NumberText.h"
#include "engine/net/Uri.h"

namespace game
{
namespace
{
void LogProblem(const std::string& message) { Depembo::LogError(DeepLinkHandler::DEBUG_TAG, message); }

const DeepLink* FindOverriding(const std::map<std::size_t, DeepLink>& links)
{
    const auto found = std::ranges::find_if(links, [](const auto& entry) { return entry.second.TakesEverything(); });
    return found == links.end() ? nullptr : &found->second;
}

std::vector<std::string> SplitPath(std::string_view path)
{
    std::vector<std::string> segments;
    while (!path.empty())
    {
        // Without a further slash, find gives npos and the rest is one segment. Empty segments are
        // dropped: "a//b/" gives "a" and "b".
        const std::size_t end = std::min(path.find('/'), path.size());
        if (end > 0)
            segments.emplace_back(path.substr(0, end));
        path.remove_prefix(std::min(end + 1, path.size()));
    }
    return segments;
}
}

DeepLinkHandler::DeepLinkHandler(const std::vector<DeepLink>& links)
{
    for (const DeepLink& link : links)
        Add(link);
}

void DeepLinkHandler::Add(const DeepLink& link)
{
    const auto uri = Uri::Parse(link.Uri());
    if (!uri || uri->Host().empty())
        return LogProblem(link.Name() + " is there for \"" + link.Uri() + "\", which is no link");
    HostLinks& others = m_Handlers[uri->Scheme()][uri->Host()];
    // The number of values is the key, also for a link that takes everything. One with a single
    // parameter is therefore refused when a link for one value is already there.
    if (others.contains(link.NbParameters()))
        return LogProblem(link.Uri() + " already has a handler which takes " + std::to_string(link.NbParameters()) + " parameters! " +
                          link.Name() + " will not be called!");
    if (FindOverriding(others))
        return LogProblem(link.Uri() + " already has a handler that will get all parameters, so " + link.Name() + " will never be called");
    // The earlier links stay in the table, but Handle asks FindOverriding first and so never gets
    // to them.
    if (link.TakesEverything() && !others.empty())
        LogProblem("Adding handler " + link.Name() + " which will recieve all parameters, so " + std::to_string(others.size()) +
                   " other handlers for " + link.Uri() + " will never be called.");
    others.emplace(link.NbParameters(), link);
}

void DeepLinkHandler::HandleUri(std::string_view uri)
{
    static PerRun<DeepLinkHandler> s_Shared([] { return DeepLinkHandler(DeepLink::All()); });
    s_Shared->Handle(uri);
}

void DeepLinkHandler::Handle(std::string_view text) const
{
    if (text.empty())
        return;
    const auto uri = Uri::Parse(Trim(text));
    if (!uri)
        return LogProblem("Invalid Uri Format");
    const HostLinks* const links = FindLinks(*uri);
    if (!links)
        return;
    // Decoding comes before splitting, so an encoded slash separates values too: "a%2Fb" gives
    // two.
    std::string path = PercentDecode(uri->Path());
    // A path of slashes alone becomes empty, as erase then gets npos for its length.
    path.erase(0, path.find_first_not_of('/'));
    const std::vector<std::string> segments = SplitPath(path);

    const DeepLink* link = FindOverriding(*links);
    // The number of segments must match exactly, unless one link takes everything.
    if (const auto found = links->find(segments.size()); !link && found != links->end())
        link = &found->second;
    if (!link)
        return LogProblem("No Handler for " + uri->Scheme() + "://" + uri->Host() + " takes " + std::to_string(segments.size()) +
                          " parameters!");
    // Values that can't be converted end up here, and so do standard exceptions that the called
    // function throws itself.
    try
    {
        link->Open(path, segments);
    }
    catch (const std::exception& error)
    {
        LogProblem(link->Name() + " can't open " + uri->Text() + ": " + error.what());
    }
}

const DeepLinkHandler::HostLinks* DeepLinkHandler::FindLinks(const Uri& uri) const
{
    // May be end(); it is followed only after the check for that below.
    const auto scheme = m_Handlers.find(uri.Scheme());
    if (!uri.IsWellFormed())
        LogProblem("Received malformed deep link URI (" + uri.Text() + ").");
    else if (scheme == m_Handlers.end())
        LogProblem("Received deep link URI with an unexpected scheme (" + uri.Text() + ").");
    else if (const auto host = scheme->second.find(uri.Host()); host == scheme->second.end())
        LogProblem("Received deep link URI with an unexpected host (" + uri.Text() + ").");
    else
        return &host->second;
    return nullptr;
}
}
