/*
 * Builds the Android manifest as a tree of XML elements from the lists that the plugins bring
 * along. Permissions and features go directly below the root, while activities, services,
 * receivers, providers and metadata go into the application element. Intent filters that belong to
 * no activity are attached to the first one, so activities have to be there before them.
 * Ready-made XML texts come last and are spread over both levels by the names of their elements.
 */
#include "build/android/AndroidManifest.h"

#include "engine/device/DeviceFacts.h"

#include <algorithm>
#include <array>

namespace game::android
{
namespace
{
// What was not given is left out.
XmlElement Add(XmlElement& parent, const char* name, std::initializer_list<std::pair<const char*, Text>> attributes)
{
    // The child remains part of the parent's tree, so callers can go on filling what they get
    // back.
    XmlElement child = parent.Add(name);
    for (const auto& [key, value] : attributes)
        if (value)
            child.SetAttribute(key, *value);
    return child;
}

// With all in it.
void Copy(const XmlElement& from, XmlElement& parent)
{
    XmlElement copy = parent.Add(from.Name());
    for (const auto& [key, value] : from.Attributes())
        copy.SetAttribute(key, value);
    const std::vector<XmlElement> children = from.Children();
    // Text is taken over only from an element without children. Beside children it is dropped,
    // such as the line breaks between them.
    if (children.empty() && !from.Text().empty())
        copy.SetText(from.Text());
    for (const XmlElement& child : children)
        Copy(child, copy);
}

void AddPermissions(XmlElement& manifest, const std::vector<Plugin>& plugins)
{
    ForAll(plugins, &Plugin::m_CustomManifestPermissions,
           [&](const ManifestPermission& p)
           {
               // This declares a permission of the app's own, whereas uses-permission below asks
               // for one to be granted.
               Add(manifest, "permission",
                   {{"android:name", p.m_Name}, {"android:label", p.m_Label}, {"android:protectionLevel", p.m_ProtectionLevel}});
           });
    ForAll(plugins, &Plugin::m_ManifestPermissions,
           [&](const ManifestPermission& p)
           {
               // The tools:node attribute isn't meant for the device: it tells the manifest merger
               // what to do with this entry when libraries bring the same one.
               Add(manifest, "uses-permission",
                   {{"android:name", p.m_Name}, {"android:maxSdkVersion", p.m_MaxSdkVersion}, {"tools:node", p.m_Node}});
           });
    ForAll(plugins, &Plugin::m_Features,
           [&](const Feature& f) { Add(manifest, "uses-feature", {{"android:name", f.m_Name}, {"android:required", f.m_IsRequired}}); });
}

// Activities and services.
template <class T>
void AddParts(XmlElement& application, const char* kind, const std::vector<Plugin>& plugins, std::vector<T> Plugin::* list)
{
    ForAll(plugins, list,
           [&](const T& one)
           {
               XmlElement part = Add(application, kind, {{"android:name", one.m_Name}});
               // A part without a list of attributes is treated like one with an empty list and
               // keeps just its name.
               for (const auto& [key, value] : one.m_Attributes.value_or(Attributes()))
                   part.SetAttribute(key, value);
           });
}

void AddReceivers(XmlElement& application, const std::vector<Plugin>& plugins)
{
    std::vector<Receiver> receivers;
    // Sorts while collecting. upper_bound places a receiver behind those that rank the same, so
    // equals stay in the order in which the plugins named them.
    ForAll(plugins, &Plugin::m_Receivers,
           [&](const Receiver& one) { receivers.insert(std::upper_bound(receivers.begin(), receivers.end(), one), one); });
    for (const Receiver& receiver : receivers)
    {
        // Exported, so that broadcasts from other apps can reach it.
        XmlElement part = Add(application, "receiver", {{"android:name", receiver.m_Name}, {"android:exported", "true"}});
        for (const auto& [action, permission] : receiver.m_IntentFilterActions)
        {
            if (permission)
                part.SetAttribute("android:permission", *permission);
            // Each action has a filter to itself, and the receiver's priority is repeated in each.
            // A receiver with two actions gets two filters.
            XmlElement filter = part.Add("intent-filter");
            // A negative number stands for no priority. The attribute is then left out, and
            // Android takes its default of 0.
            if (receiver.m_Priority >= 0)
                filter.SetAttribute("android:priority", std::to_string(receiver.m_Priority));
            Add(filter, "action", {{"android:name", action}});
        }
    }
}

// A text may hold several elements, each of which goes to where Android looks for it.
void AppendText(const std::string& text, XmlElement& manifest, XmlElement& application)
{
    // What isn't named here goes directly below the root: a queries element lands in the manifest,
    // a meta-data element in the application.
    static constexpr std::array OF_THE_APPLICATION{"activity", "activity-alias", "meta-data",    "provider",
                                                   "receiver", "service",        "uses-library", "profileable"};
    // An XML document has exactly one root, so the text is wrapped in one to allow for several
    // elements side by side. The wrapper itself isn't copied.
    const XmlElement root = engine::ReadXml("<texts>" + text + "</texts>");
    for (const XmlElement& element : root.Children())
        Copy(element, std::ranges::find(OF_THE_APPLICATION, element.Name()) == OF_THE_APPLICATION.end() ? manifest : application);
}
}

XmlElement MakeManifest(const std::vector<Plugin>& plugins, bool hasIcons)
{
    const engine::sAppFacts& app = engine::AppFacts();
    XmlElement manifest = engine::MakeXml("manifest");
    manifest.SetAttribute("xmlns:android", "http://schemas.android.com/apk/res/android");
    // Declares the prefix that tools:node uses in the permissions.
    manifest.SetAttribute("xmlns:tools", "http://schemas.android.com/tools");
    manifest.SetAttribute("package", app.m_Identifier);
    manifest.SetAttribute("android:versionCode", app.m_VersionCode);
    manifest.SetAttribute("android:versionName", app.m_Version);
    AddPermissions(manifest, plugins);

    // Without icons an empty Text is passed, for which Add writes no attribute, so the manifest
    // doesn't point to an image that isn't there.
    XmlElement application =
        Add(manifest, "application", {{"android:label", app.m_Name}, {"android:icon", hasIcons ? Text("@mipmap/app_icon") : Text()}});
    // Has to come before the search for the first activity. If no plugin brings one, the loose
    // intent filters are left out; an activity from an appended text comes too late to receive
    // them.
    AddParts(application, "activity", plugins, &Plugin::m_Activities);
    // Those that stand by themselves belong to the first activity.
    if (std::optional<XmlElement> first = application.Child("activity"))
        ForAll(plugins, &Plugin::m_IntentFilters, [&](const XmlElement& filter) { Copy(filter, *first); });
    AddParts(application, "service", plugins, &Plugin::m_Services);
    AddReceivers(application, plugins);
    ForAll(plugins, &Plugin::m_Providers, [&](const Provider& p)
           { Add(application, "provider", {{"android:name", p.m_Name}, {"android:authorities", p.m_Authorities}}); });
    ForAll(plugins, &Plugin::m_MetaDatas,
           [&](const MetaData& m) { Add(application, "meta-data", {{"android:name", m.m_Name}, {"android:value", m.m_DataValue}}); });
    ForAll(plugins, &Plugin::m_AppendsToManifest, [&](const std::string& text) { AppendText(text, manifest, application); });
    return manifest;
}
}
