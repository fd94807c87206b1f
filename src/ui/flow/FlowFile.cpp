/*
 * Turns the XML text of a flow into screens, actions and depth settings. ReadFlow takes the
 * settings first, then the actions that belong to no screen, then the screens, each built by
 * ReadView on top of its base. The small readers throw on bad text, and the one catch in ReadFlow
 * turns that into a logged error and an empty flow. Nodes are shared as const once they are built,
 * so a screen and those that inherit from it can hold the same action.
 */
#include "ui/flow/FlowFile.h"

#include "engine/data/NumberText.h"
#include "engine/data/Xml.h"

#include <charconv>

namespace game
{
namespace
{
// Case and outer spaces do not matter: " True " is trimmed, lowered and read as true. Other words,
// such as "1" or "yes", throw rather than count as false.
bool ToBool(const std::string& text)
{
    std::string word(Trim(text));
    // Shifts the letters A to Z only ('A' is 65, 'a' is 97), so the result does not hang on the
    // device's locale.
    std::transform(word.begin(), word.end(), word.begin(), [](char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; });
    if (word != "true" && word != "false")
        throw XmlError("\"" + text + "\" is neither true nor false");
    return word == "true";
}

float ToFloat(const std::string& text)
{
    if (const auto number = ParseNumber(text))
        return float(*number);
    throw XmlError("\"" + text + "\" is not a number");
}

int ToInt(const std::string& text)
{
    std::string_view digits = Trim(text);
    // from_chars takes a minus but no plus, so "+5" has to lose its sign first.
    if (digits.starts_with('+'))
        digits.remove_prefix(1);
    int number = 0;
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
    // Reading must end exactly at the end of the text: "12px" stops after 12 and throws, as do an
    // empty text and a number too large for an int.
    if (error != std::errc() || end != digits.data() + digits.size())
        throw XmlError("\"" + text + "\" is not a whole number");
    return number;
}

template <class T>
void ReadAttribute(const XmlElement& element, std::string_view name, T& value)
{
    // An absent or empty attribute leaves the value as the caller set it, so defaults live in the
    // nodes and settings, not here. Text that is there but malformed throws.
    const auto text = element.Attribute(name);
    if (!text || text->empty())
        return;
    if constexpr (std::is_same_v<T, bool>)
        value = ToBool(*text);
    else
        value = ToFloat(*text);
}

std::string RequiredKey(const XmlElement& element)
{
    if (const auto key = element.Attribute("key"))
        return *key;
    throw XmlError("an element \"" + element.Name() + "\" has no \"key\"");
}

Value ReadParameter(const XmlElement& parameter)
{
    const std::string type = parameter.Attribute("type").value_or(""), text = parameter.Text();
    if (type == "string")
        return text;
    if (type == "bool")
        return ToBool(text);
    if (type == "float")
        return ToFloat(text);
    if (type == "int")
        return ToInt(text);
    // An unknown type, or none, gives an empty value and no error.
    return {};
}

template <class Node>
void ReadParameters(const XmlElement& element, Node& node)
{
    for (const XmlElement& parameter : element.Children("parameter"))
        node.AddParameter(RequiredKey(parameter), ReadParameter(parameter));
}

std::shared_ptr<const ActionNode> ReadAction(const XmlElement& element)
{
    // Without a view the action has no target: the flow manager then closes the top screen instead
    // of showing another.
    const auto action = std::make_shared<ActionNode>(RequiredKey(element), element.Attribute("view").value_or(""));
    ReadAttribute(element, "loading", action->Loading);
    ReadAttribute(element, "popup", action->Popup);
    ReadAttribute(element, "reload", action->Reload);
    ReadAttribute(element, "reposition", action->Reposition);
    ReadAttribute(element, "overlay", action->Overlay);
    ReadAttribute(element, "queue", action->Queue);
    ReadAttribute(element, "unstackAllPopup", action->UnstackAllPopup);
    ReadAttribute(element, "unstackPreviousPopup", action->UnstackPreviousPopup);
    ReadParameters(element, *action);
    return action;
}

// What a screen does not say itself it takes from its base.
std::shared_ptr<const ViewNode> ReadView(const XmlElement& element, const ViewNode* base)
{
    // With a base the key may be left out, as the base's is taken then. Without one there is
    // nothing to fall back on.
    if (!base)
        RequiredKey(element);
    const ViewNode none;
    const ViewNode& above = base ? *base : none;

    const auto view = std::make_shared<ViewNode>();
    const auto name = element.Attribute("name"), context = element.Attribute("contextName");
    view->Key = element.Attribute("key").value_or(above.Key);
    view->Name = name.value_or(above.Name);
    view->DefaultAction = element.Attribute("defaultAction").value_or(above.DefaultAction);
    const std::string exits = element.Attribute("exitsOnBack").value_or("");
    view->ExitsOnBack = exits.empty() ? above.ExitsOnBack : exits == "true";
    // The screen's own name goes before the base's context: one that sets only a name is its own
    // context, and one that sets neither takes over the base's.
    view->ContextName = context && !context->empty() ? *context : name.value_or(above.ContextName);
    ReadAttribute(element, "overlayOffset", *view->OverlayOffset);
    ReadAttribute(element, "trackTelemetry", view->TrackTelemetry);
    ReadAttribute(element, "clearActionQueue", view->ClearActionQueue);

    ReadParameters(element, *view);
    for (const XmlElement& action : element.Children("action"))
        view->AddAction(ReadAction(action));
    // The base is complete by now and holds what it took from its own base, so one step up is
    // enough for a chain of any length.
    for (const auto& [key, action] : above.m_Actions)
        view->AddAction(action);
    for (const auto& [key, value] : above.m_Parameters)
        view->AddParameter(key, value);
    return view;
}

// In passes, since a screen can stand before the one that it builds on.
void ReadViews(const XmlElement& root, sFlowManagerXMLData& flow)
{
    // With C on B, B on A, and the order C, B, A in the text, the first pass places A, the second
    // B and the third C.
    std::vector<XmlElement> left = root.Children("view");
    while (!left.empty())
    {
        const auto isPlaced = [&](const XmlElement& element)
        {
            const std::string baseKey = element.Attribute("base").value_or("");
            const auto base = flow.views.find(baseKey);
            // The base is not placed yet, so the screen waits for the next pass.
            if (!baseKey.empty() && base == flow.views.end())
                return false;
            const auto view = ReadView(element, baseKey.empty() ? nullptr : base->second.get());
            // The key belongs to whichever screen is placed first, which need not be the one that
            // stands first in the text.
            if (flow.views.try_emplace(view->Key, view).second)
                return true;
            LogWarning("A view with the key " + view->Key + " already exists");
            return false;
        };
        std::vector<XmlElement> waiting;
        for (const XmlElement& element : left)
            if (!isPlaced(element))
                waiting.push_back(element);
        // A pass that places nothing would repeat for ever, for example when a base does not exist
        // or two screens build on each other. The screens placed so far stay in the flow.
        if (waiting.size() == left.size())
            return LogError(
                "There are remaining views to be added, however no more views can be qualified. Fix your inheritance hierarchies!");
        left = std::move(waiting);
    }
}
}

sFlowManagerXMLData ReadFlow(std::string_view text, sFlowSettings& settings)
{
    sFlowManagerXMLData flow;
    try
    {
        const XmlElement root = ReadXml(text);
        ReadAttribute(root, "clearActionQueue", settings.m_ClearActionQueue);
        ReadAttribute(root, "loadingDepth", settings.m_LoadingDepth);
        ReadAttribute(root, "overlayDepth", settings.m_OverlayDepth);
        ReadAttribute(root, "popupDepth", settings.m_PopupDepth);
        ReadAttribute(root, "popupDepthOffset", settings.m_PopupDepthOffset);
        ReadAttribute(root, "overlayOffset", settings.m_OverlayOffset);
        // Tells an offset of 0 from none at all. It is set anew by each read, while a depth that
        // the text does not name keeps the value that it had before.
        settings.m_HasOverlayOffset = root.Attribute("overlayOffset").has_value();

        for (const XmlElement& element : root.Children("action"))
        {
            const auto action = ReadAction(element);
            // The first action with a key stays and a later one is dropped.
            if (!flow.flowActions.try_emplace(action->Key, action).second)
                LogInfo("An action with the key " + action->Key + " already exists in the FlowManager");
        }
        ReadViews(root, flow);
        return flow;
    }
    catch (const std::exception& error)
    {
        LogError(std::string("The flow file cannot be used, so the app has no screens: ") + error.what());
        return {};
    }
}
}
