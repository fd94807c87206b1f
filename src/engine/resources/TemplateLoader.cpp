/*
 * Turns one parsed text into an asset or a tree of scene objects. A template takes two passes:
 * building makes the objects and components, with nested templates and parts added by overrides,
 * and filling then reads their fields, so a reference may name something that stands later in the
 * file. m_Built leads from the JSON of a part to what was made of it, and m_Nested keeps the
 * loader of each nested template until its own filling. Paths that begin with "/" start at m_Root,
 * those with "." at m_Current, which changes as filling moves on.
 */
#include "engine/resources/TemplateLoader.h"

#include "engine/resources/ParsedText.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"

#include <algorithm>
#include <charconv>

namespace engine
{
namespace
{
void ReadLayer(const Source& source, int& layer)
{
    if (!source.IsText())
        return ReadValue(source, layer);
    const std::string name = *source.Text();
    if (const auto number = FindLayer(name))
        layer = *number;
    else
        source.Fail("there is no layer \"" + name + "\"");
}

template <class T>
void ReadIfGiven(const Source& source, std::string_view name, T& value)
{
    // What is not given keeps its value, be it the default or what a nested template has set.
    if (const auto member = source.Member(name))
        ReadValue(*member, value);
}

// "Spinner[2]" is the third one.
std::size_t TakeNumber(std::string& type)
{
    std::size_t number = 0;
    if (const auto bracket = type.find('['); bracket != type.npos)
    {
        // Read before the cut below removes the digits; reading stops at the "]". Without a
        // bracket the number stays 0, which means the first.
        std::from_chars(type.data() + bracket + 1, type.data() + type.size(), number);
        type.resize(bracket);
    }
    return number;
}
}

// The text is none when the file is damaged. Parse has complained by then, so the users of m_Text
// just stop.
TemplateLoader::TemplateLoader(ResourceSet& resources, sResource& file, const TemplateLoader* outer)
    : m_Resources(resources), m_File(file), m_Outer(outer), m_Text(resources.Parse(file))
{
}

void TemplateLoader::LoadAsset()
{
    if (!m_Text)
        return;
    const Source source(m_Text.get(), nullptr, "", *this);
    const auto name = source.Member("type");
    if (!name)
        return source.Fail("an asset needs a \"type\"");
    const Class* const type = FindClass(*name, Asset::StaticClass());
    if (!type)
        return;
    auto* const asset = static_cast<Asset*>(type->m_Make());
    // Stored before the fields are filled: a field may load a file that refers back to this asset,
    // and the search then finds it here although it is still loading.
    m_File.m_Object = Ref<Object>(asset);
    asset->SetName(std::string(m_File.m_File.Name()));
    FillFields(source, *asset);
    // Last, so that it sees the name and the fields.
    asset->Begin();
}

void TemplateLoader::LoadTemplate()
{
    if (!m_Text)
        return;
    // Stored between the two passes, so that files loaded while filling can already refer to this
    // template.
    m_File.m_Object = Ref<Object>(BuildAll());
    FillAll();
    // Runs after everything is filled, so a hook can use references to any part of the tree. It
    // covers nested templates too, whose own loaders only build and fill. An object's components
    // are told before those of its children.
    const auto tell = [](auto& self, SceneObject& object) -> void
    {
        for (Component* component : object.m_Components)
            Guarded(component, "OnFieldsSet", [&] { component->OnFieldsSet(); });
        for (SceneObject* child : object.m_Children)
            self(self, *child);
    };
    tell(tell, *m_Root);
}

// Building

SceneObject* TemplateLoader::BuildAll() { return m_Root = Build(Source(m_Text.get(), nullptr, "", *this), nullptr); }

SceneObject* TemplateLoader::Build(const Source& source, SceneObject* parent)
{
    SceneObject* object = nullptr;
    // The root of the nested template becomes this object, and the parts given here are added to
    // it. If nesting fails, a plain object takes its place, so the rest of the file can still be
    // built.
    if (const auto path = source.Member("template"))
        object = Nest(*path);
    if (!object)
        object = new SceneObject;
    object->m_Parent = parent;
    // Read now and not while filling, because Walk needs the names to find what is overridden. The
    // name given here comes first, then the one the nested template has, then that of the file.
    ReadIfGiven(source, "name", object->m_Name);
    if (object->m_Name.empty())
        object->m_Name = m_File.m_File.Name();
    AddParts(source, *object);

    // What is overridden can get new parts too.
    if (const auto changes = source.Member("override"))
        for (const std::string& path : changes->MemberNames())
            if (SceneObject* const changed = Walk(object, path, nullptr))
                AddParts(*changes->Member(path), *changed);
    return object;
}

SceneObject* TemplateLoader::Nest(const Source& path)
{
    const std::string name = path.Text().value_or("");
    sResource* const file = m_Resources.FindTemplate(name);
    if (!file)
    {
        path.Fail(UnknownName("template", name, m_Resources.Names(true)));
        return nullptr;
    }
    // If A holds B and B holds A, the loader of B finds A's file among the outer ones and stops.
    // Without this, building would never end.
    for (const TemplateLoader* above = this; above; above = above->m_Outer)
        if (&above->m_File == file)
        {
            path.Fail("\"" + name + "\" would contain itself");
            return nullptr;
        }
    auto nested = std::make_unique<TemplateLoader>(m_Resources, *file, this);
    if (!nested->m_Text)
        return nullptr;
    // Only built here. Its fields follow when the object it stands in is filled.
    SceneObject* const root = nested->BuildAll();
    // Must be kept, since only this loader knows which of its JSON belongs to which object.
    m_Nested[root] = std::move(nested);
    return root;
}

void TemplateLoader::AddParts(const Source& source, SceneObject& object)
{
    if (const auto components = source.Member("components"))
        for (std::size_t i = 0; i < components->Size(); ++i)
            AddComponent((*components)[i], object);
    if (const auto children = source.Member("children"))
        for (std::size_t i = 0; i < children->Size(); ++i)
        {
            const Source one = (*children)[i];
            object.m_Children.push_back(Build(one, &object));
            // The key is the address of the JSON value. A template that is nested twice in one
            // load shares its parsed text, so the same address then means two objects; that works
            // because each nesting has a loader, and so a map, of its own.
            m_Built[one.Value()] = object.m_Children.back();
        }
}

void TemplateLoader::AddComponent(const Source& source, SceneObject& object)
{
    const auto name = source.Member("type");
    if (!name)
        return source.Fail("a component needs a \"type\"");
    const Class* const type = FindClass(*name, Component::StaticClass());
    if (!type)
        return;
    // A component from the nested template counts too, as it is there before the parts given here.
    // The refused one never gets into m_Built, so filling skips it.
    if (type->m_Hooks.m_IsSingle && object.Get(*type))
        return source.Fail("there can be only one on an object");
    auto* const component = static_cast<Component*>(type->m_Make());
    component->m_Owner = &object;
    object.m_Components.push_back(component);
    m_Built[source.Value()] = component;
}

const Class* TemplateLoader::FindClass(const Source& name, const Class& base) const
{
    const std::string text = name.Text().value_or("");
    const Class* const type = Class::Find(text);
    // A class without m_Make can't be created and is reported like an unknown one.
    if (type && type->m_Make && type->Is(base))
        return type;
    name.Fail(UnknownName(&base == &Asset::StaticClass() ? "asset class" : "component", text, base.NamesOfDerived()));
    return nullptr;
}

// Filling

void TemplateLoader::FillAll() { Fill(Source(m_Text.get(), nullptr, "", *this), *m_Root); }

void TemplateLoader::Fill(const Source& source, SceneObject& object)
{
    if (const auto nested = m_Nested.find(&object); nested != m_Nested.end())
        nested->second->FillAll();

    // Also lists what building has already used, such as "name" and "children", or it would be
    // reported as unknown.
    static constexpr std::string_view KNOWN[] = {"name",   "template", "tag",        "layer",    "active",  "position",
                                                 "angles", "scale",    "components", "children", "override"};
    source.ForbidOthers(KNOWN);
    ReadIfGiven(source, "tag", object.m_Tag);
    ReadIfGiven(source, "active", object.m_IsActiveSelf);
    ReadIfGiven(source, "position", object.m_Position);
    ReadIfGiven(source, "scale", object.m_Scale);
    // Starts from the present angles, so a missing or partly wrong value keeps the rest, and goes
    // through SetLocalAngles instead of straight into the field.
    Vector3 angles = object.m_Angles;
    ReadIfGiven(source, "angles", angles);
    object.SetLocalAngles(angles);
    if (const auto layer = source.Member("layer"))
        ReadLayer(*layer, object.m_Layer);

    FillParts(source);
    // After the object's own parts, so that an override has the last word on their fields.
    if (const auto changes = source.Member("override"))
        for (const std::string& path : changes->MemberNames())
            Override(*changes->Member(path), path, object);
}

void TemplateLoader::FillParts(const Source& source)
{
    for (const char* const kind : {"components", "children"})
        if (const auto parts = source.Member(kind); parts && parts->IsList())
            for (std::size_t i = 0; i < parts->Size(); ++i)
            {
                const Source one = (*parts)[i];
                const auto built = m_Built.find(one.Value());
                // Building has refused this part, for instance because its type is unknown, and
                // has said why.
                if (built == m_Built.end())
                    continue;
                if (auto* const component = Cast<Component>(built->second))
                    FillComponent(one, *component);
                else
                    Fill(one, static_cast<SceneObject&>(*built->second));
            }
}

// "./Hub:Spinner" changes fields of a component of the template that stands here, "./Hub" the object itself.
void TemplateLoader::Override(const Source& source, const std::string& path, SceneObject& object)
{
    if (!path.starts_with('.'))
        return source.Fail("what is overridden is named by a path from here, such as \"./Hub:Spinner\"");
    // Set anew for each override, because filling the one before has moved it. The path starts at
    // the object that has the "override".
    m_Current = &object;
    if (path.find(':') == path.npos)
    {
        // Both were used up in building, so a change would come too late. It is reported, and the
        // other fields are still filled.
        for (const char* const fixed : {"name", "template"})
            if (source.Member(fixed))
                source.Fail(std::string("an override cannot change the ") + fixed);
        if (SceneObject* const changed = Walk(&object, path, &source))
            Fill(source, *changed);
    }
    else if (Object* const changed = Find(source, path, KIND<Component>))
        FillComponent(source, static_cast<Component&>(*changed));
}

void TemplateLoader::FillComponent(const Source& source, Component& component)
{
    // From here on, "./" in a field means the object this component is on.
    m_Current = component.m_Owner;
    ReadIfGiven(source, "enabled", component.m_IsEnabled);
    FillFields(source, component);
}

void TemplateLoader::FillFields(const Source& source, Object& object)
{
    std::vector<std::string_view> known{"type"};
    if (Cast<Component>(&object))
        known.push_back("enabled");
    // A member without m_Type can't be read from text, so its name counts as unknown below.
    for (const sClassMember& member : object.GetClass().Members(object))
        if (member.m_Type)
        {
            known.push_back(member.m_Name);
            if (const auto value = source.Member(member.m_Name))
                member.m_Type->m_Read(*value, reinterpret_cast<char*>(&object) + member.m_Offset);
        }
    source.ForbidOthers(known);
}

// References

void TemplateLoader::Fail(const std::string& place, const std::string& what) const
{
    // A template may be filled many times in one load; Complain logs the same text only once.
    m_Resources.Complain(m_File.m_File.Place().string() + ": " + place + (place.empty() ? "" : ": ") + what);
}

Object* TemplateLoader::Find(const Source& source, std::string path, const sKind& kind) const
{
    std::string type;
    // "./Hub:Spinner[1]" is split into the path "./Hub", the type "Spinner" and the number 1. The
    // type must be copied before the path is cut.
    if (const auto colon = path.find(':'); colon != path.npos)
        type = path.substr(colon + 1), path.resize(colon);
    const std::size_t number = TakeNumber(type);

    const SceneObject* object = nullptr;
    if (path.starts_with('.') || path.starts_with('/'))
    {
        if (!m_Root)
            source.Fail("an asset has no objects that \"" + path + "\" could name");
        else
            object = Walk(path[0] == '/' ? m_Root : m_Current, path, &source);
        // Walk or the complaint above has already said why.
        if (!object)
            return nullptr;
    }
    else
    {
        // Without a type, the kind alone picks the asset, the template or the component on its
        // root. If that finds nothing, the lines below tell a missing path from one that holds
        // only other kinds.
        if (type.empty())
            if (Object* const found = m_Resources.Find(path, kind))
                return found;
        if (!m_Resources.Has(path))
        {
            source.Fail(UnknownName("resource", path, m_Resources.Names(false)) + " Paths within the file begin with . or /");
            return nullptr;
        }
        object = Cast<SceneObject>(m_Resources.Find(path, KIND<SceneObject>));
    }

    Object* const self = const_cast<SceneObject*>(object);
    // "./Hub" means the object itself where a scene object is wanted. Where a component is wanted,
    // it means the first one on Hub that fits.
    if (self && type.empty() && kind.m_Cast(self))
        return self;
    Object* const component = object ? FindComponent(*object, kind, type, number) : nullptr;
    if (!component)
        source.Fail("\"" + path + (object ? "\" has no " : "\" is no ") + (type.empty() ? std::string(kind.m_Name) : type));
    return component;
}

Object* TemplateLoader::FindComponent(const SceneObject& object, const sKind& kind, std::string_view type, std::size_t number)
{
    // A more special one is one of those, too.
    const Class* const wanted = type.empty() ? &Component::StaticClass() : Class::Find(type);
    for (Component* component : object.m_Components)
        if (kind.m_Cast(component) && wanted && component->GetClass().Is(*wanted) && number-- == 0)
            return component;
    return nullptr;
}

SceneObject* TemplateLoader::Walk(SceneObject* from, std::string_view path, const Source* source) const
{
    // "../Lamp/Bulb" goes up one, then to the child Lamp, then to its child Bulb. Empty steps and
    // "." stay where they are, so "/" and "." give the start itself.
    while (from && !path.empty())
    {
        const auto slash = std::min(path.find('/'), path.size());
        const std::string_view step = path.substr(0, slash);
        // The last step has no slash behind it, so the length is limited; removing more than there
        // is would be undefined.
        path.remove_prefix(std::min(slash + 1, path.size()));
        if (step.empty() || step == ".")
            continue;
        // The root of a nested template has a parent in the template around it. The test against
        // m_Root keeps ".." from climbing out of the file.
        SceneObject* next = step == ".." && from != m_Root ? from->m_Parent : nullptr;
        std::vector<std::string_view> names;
        for (SceneObject* child : from->m_Children)
        {
            names.push_back(child->m_Name);
            // The first, as SceneObject::Child finds it.
            if (!next && child->m_Name == step)
                next = child;
        }
        // Without a source nobody is told, and the caller just gets none.
        if (!next && source)
            source->Fail(UnknownName("object", step, names) + " (looked below \"" + from->Describe() + "\")");
        from = next;
    }
    return from;
}
}
