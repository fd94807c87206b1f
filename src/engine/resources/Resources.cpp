#include "engine/base/Colour.h"
#include "engine/resources/Asset.h"
#include "engine/resources/ResourceFolders.h"
#include "engine/scene/Layers.h"
#include "engine/scene/World.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <set>

namespace engine
{
using Json = nlohmann::json;

namespace
{
// All files by path without extension, listed once, so that a miss costs nothing.
PerRun<std::unordered_map<std::string, std::filesystem::path>> s_Files([]
{
    std::unordered_map<std::string, std::filesystem::path> files;
    for (const std::filesystem::path& folder : ResourceFolders())
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
            if (entry.is_regular_file())
                files[entry.path().lexically_relative(folder).replace_extension().generic_string()] = entry.path();
    return files;
});

std::unordered_map<std::string_view, const Class*>& Classes()
{
    static std::unordered_map<std::string_view, const Class*> s_Classes;
    return s_Classes;
}

// The parser takes the last of two equal keys without a word.
Json Parse(std::istream& in)
{
    std::vector<std::set<std::string>> keys;
    return Json::parse(in, [&](int, Json::parse_event_t event, Json& value)
    {
        if (event == Json::parse_event_t::object_start)
            keys.emplace_back();
        else if (event == Json::parse_event_t::object_end)
            keys.pop_back();
        else if (event == Json::parse_event_t::key && !keys.back().insert(value.get<std::string>()).second)
            throw std::invalid_argument("\"" + value.get<std::string>() + "\" stands twice in one place");
        return true;
    }, true, true);
}

std::size_t Difference(std::string_view a, std::string_view b)
{
    std::vector<std::size_t> row(b.size() + 1);
    for (std::size_t j = 0; j <= b.size(); ++j)
        row[j] = j;
    for (std::size_t i = 1; i <= a.size(); ++i)
        for (std::size_t j = 1, corner = std::exchange(row[0], i); j <= b.size(); ++j)
            corner = std::exchange(row[j], std::min({row[j] + 1, row[j - 1] + 1, corner + (a[i - 1] != b[j - 1])}));
    return row.back();
}
}

std::string UnknownName(std::string_view what, std::string_view name, std::span<const std::string_view> known)
{
    std::string text = "there is no " + std::string(what) + " \"" + std::string(name) + "\"";
    const auto nearest = std::min_element(known.begin(), known.end(), [&](auto a, auto b) { return Difference(name, a) < Difference(name, b); });
    return nearest == known.end() ? text : text + "; did you mean \"" + std::string(*nearest) + "\"?";
}

std::string_view TakeName(std::string_view& names)
{
    const auto comma = std::min(names.find(','), names.size());
    std::string_view name = names.substr(0, comma);
    names.remove_prefix(std::min(comma + 1, names.size()));
    return name.substr(name.find_last_of(" :") + 1);
}

void FieldList::AddField(std::string_view name, const void* field, const sFieldType& type)
{
    m_Members.push_back({.m_Name = name, .m_Offset = static_cast<const char*>(field) - m_Start, .m_Type = &type});
}

void FieldList::AddFunction(std::string_view name, const sClassMember::FunctionBits& function, void (*call)(Object&, const sClassMember::FunctionBits&, const std::string&))
{
    m_Members.push_back({.m_Name = name, .m_Function = function, .m_Call = call});
}

Class::Class(std::string_view name, const Class* base, Object* (*make)(), sFrameHooks hooks) : m_Name(name), m_Base(base), m_Make(make), m_Hooks(hooks)
{
    if (!Classes().emplace(name, this).second)
        LogError("two classes are called " + std::string(name));
}

const Class* Class::Find(std::string_view name)
{
    const auto found = Classes().find(name);
    return found == Classes().end() ? nullptr : found->second;
}

const std::vector<sClassMember>& Class::Members(Object& object) const
{
    if (!std::exchange(m_AreMembersKnown, true))
    {
        FieldList list(object);
        object.ListFields(list);
        m_Members = std::move(list.m_Members);
    }
    return m_Members;
}

const Class& Object::GetClass() const
{
    static const Class s_Class("Object", nullptr, nullptr, {});
    return s_Class;
}

const Class& Asset::StaticClass()
{
    static const Class s_Class("Asset", nullptr, nullptr, {});
    return s_Class;
}

// Builds the tree of a file first, then fills the fields, so that these can refer to anything in it.
class TemplateLoader
{
public:
    explicit TemplateLoader(std::string file) : m_File(std::move(file)) {}

    Object* Load(const Json& json)
    {
        const Source source(&json, nullptr, "", *this);
        if (const auto type = source.Member("type"))
            return LoadAsset(source, *type);
        m_Root = Build(source, nullptr);
        Fill(source, *m_Root);
        return m_Root;
    }

    void Fail(const std::string& place, const std::string& what) const { LogError(m_File + ": " + place + (place.empty() ? "" : ": ") + what); }

    Object* Find(const Source& source, std::string path, void* (*cast)(Object*), std::string_view kind) const
    {
        std::string type;
        if (const auto colon = path.find(':'); colon != path.npos)
            type = path.substr(colon + 1), path.resize(colon);

        Object* found = nullptr;
        if (path.starts_with('.') || path.starts_with('/'))
            found = Walk(source, path);
        else if (found = World::Current().LoadResource(path); !found)
            source.Fail("there is no resource \"" + path + "\"; paths within the file begin with . or /");
        if (!found || (type.empty() && cast(found)))
            return found;

        if (const auto* object = Cast<SceneObject>(found))
            for (Component* component : object->m_Components)
                if (cast(component) && (type.empty() || component->GetClass().m_Name == type))
                    return component;
        source.Fail("\"" + path + "\" has no " + (type.empty() ? std::string(kind) : type));
        return nullptr;
    }

private:
    SceneObject* Walk(const Source& source, std::string_view path) const
    {
        SceneObject* at = path[0] == '/' ? m_Root : m_Current;
        while (!path.empty())
        {
            const auto slash = std::min(path.find('/'), path.size());
            const std::string_view step = path.substr(0, slash);
            path.remove_prefix(std::min(slash + 1, path.size()));
            if (step.empty() || step == ".")
                continue;
            SceneObject* next = step == ".." ? at->m_Parent : nullptr;
            std::vector<std::string_view> names;
            for (SceneObject* child : at->m_Children)
            {
                names.push_back(child->m_Name);
                if (child->m_Name == step)
                    next = child;
            }
            if (!next)
            {
                source.Fail(UnknownName("object", step, names) + " (looked below \"" + at->Describe() + "\")");
                return nullptr;
            }
            at = next;
        }
        return at;
    }

    Object* LoadAsset(const Source& source, const Source& typeName)
    {
        const Class* const type = FindClass(typeName, Asset::StaticClass());
        if (!type)
            return nullptr;
        auto* const asset = static_cast<Asset*>(type->m_Make());
        asset->m_Name = std::filesystem::path(m_File).stem();
        ReadFields(source, *asset);
        return asset;
    }

    const Class* FindClass(const Source& name, const Class& base) const
    {
        const std::string text = name.Text().value_or("");
        const Class* const type = Class::Find(text);
        if (type && type->m_Make && type->Is(base))
            return type;
        std::vector<std::string_view> known;
        for (const auto& [known_name, c] : Classes())
            if (c->m_Make && c->Is(base))
                known.push_back(known_name);
        name.Fail(UnknownName("class", text, known));
        return nullptr;
    }

    // An object with all below it, without the fields of its components.
    SceneObject* Build(const Source& source, SceneObject* parent)
    {
        SceneObject* object = nullptr;
        if (const auto path = source.Member("template"))
        {
            const auto other = engine::Load<SceneObject>(path->Text().value_or(""));
            if (other)
                object = World::Current().CopyTree(*other, false);
            else
                path->Fail("there is no such template");
        }
        if (!object)
            object = new SceneObject;
        object->m_Parent = parent;
        if (const auto name = source.Member("name"))
            object->m_Name = name->Text().value_or("");
        else if (object->m_Name.empty())
            object->m_Name = std::filesystem::path(m_File).stem();

        if (const auto components = source.Member("components"))
            for (std::size_t i = 0; i < components->Size(); ++i)
            {
                const Source one = (*components)[i];
                const auto type = one.Member("type");
                if (!type)
                    one.Fail("a component needs a \"type\"");
                else if (const Class* const found = FindClass(*type, Component::StaticClass()))
                {
                    auto* const component = static_cast<Component*>(found->m_Make());
                    component->m_Owner = object;
                    object->m_Components.push_back(component);
                    m_Made[one.Value()] = component;
                }
            }
        if (const auto children = source.Member("children"))
            for (std::size_t i = 0; i < children->Size(); ++i)
            {
                const Source one = (*children)[i];
                object->m_Children.push_back(Build(one, object));
                m_Made[one.Value()] = object->m_Children.back();
            }
        return object;
    }

    void Fill(const Source& source, SceneObject& object)
    {
        static constexpr std::string_view KNOWN[] = {"name", "template", "tag", "layer", "static", "active", "position", "angles", "scale", "components", "children", "override"};
        source.ForbidOthers(KNOWN);

        const auto read = [&](const char* name, auto& value)
        {
            if (const auto member = source.Member(name))
                ReadValue(*member, value);
        };
        read("tag", object.m_Tag);
        read("static", object.m_IsStatic);
        if (const auto layer = source.Member("layer"))
            ReadLayer(*layer, object.m_Layer);
        read("active", object.m_IsActiveSelf);
        read("position", object.m_Position);
        read("scale", object.m_Scale);
        Vector3 angles = object.m_Angles;
        read("angles", angles);
        object.SetLocalAngles(angles);

        if (const auto components = source.Member("components"))
            for (std::size_t i = 0; i < components->Size(); ++i)
                if (const auto made = m_Made.find((*components)[i].Value()); made != m_Made.end())
                    FillComponent((*components)[i], static_cast<Component&>(*made->second));
        if (const auto children = source.Member("children"))
            for (std::size_t i = 0; i < children->Size(); ++i)
                Fill((*children)[i], static_cast<SceneObject&>(*m_Made.at((*children)[i].Value())));
        if (const auto changes = source.Member("override"))
            for (const std::string& path : changes->MemberNames())
                Override(*changes->Member(path), path, object);
    }

    // By name or by number.
    static void ReadLayer(const Source& source, int& layer)
    {
        if (!static_cast<const Json*>(source.Value())->is_string())
            return ReadValue(source, layer);
        const std::string name = *source.Text();
        if (const int number = LayerNumber(name); number >= 0)
            layer = number;
        else
            source.Fail("there is no layer \"" + name + "\"");
    }

    // "./Hub:Spinner" changes fields of a component of the template that stands here, "./Hub" the object itself.
    void Override(const Source& source, const std::string& path, SceneObject& object)
    {
        m_Current = &object;
        const bool isComponent = path.find(':') != path.npos;
        const auto cast = isComponent ? [](Object* o) -> void* { return Cast<Component>(o); } : [](Object* o) -> void* { return Cast<SceneObject>(o); };
        Object* const found = path.starts_with('.') ? Find(source, path, cast, "component") : nullptr;
        if (!found)
            source.Fail("what is overridden is named by a path from here, such as \"./Hub:Spinner\"");
        else if (isComponent)
            FillComponent(source, static_cast<Component&>(*found));
        else
            Fill(source, static_cast<SceneObject&>(*found));
    }

    void FillComponent(const Source& source, Component& component)
    {
        m_Current = component.m_Owner;
        if (const auto enabled = source.Member("enabled"))
            ReadValue(*enabled, component.m_IsEnabled);
        ReadFields(source, component);
    }

    static void ReadFields(const Source& source, Object& object)
    {
        std::vector<std::string_view> known{"type", "enabled"};
        for (const sClassMember& member : object.GetClass().Members(object))
            if (member.m_Type)
            {
                known.push_back(member.m_Name);
                if (const auto value = source.Member(member.m_Name))
                    member.m_Type->m_Read(*value, reinterpret_cast<char*>(&object) + member.m_Offset);
            }
        source.ForbidOthers(known);
    }

    std::string m_File;
    SceneObject* m_Root = nullptr;
    SceneObject* m_Current = nullptr;
    std::unordered_map<const void*, Object*> m_Made;
};

Object* World::LoadResource(const std::string& path)
{
    const auto [known, isNew] = m_Resources.try_emplace(path);
    if (!isNew)
        return known->second;
    const auto file = s_Files->find(path);
    if (file == s_Files->end())
        return nullptr;
    const std::string name = file->second.string();
    Object* found = nullptr;
    Guarded(nullptr, name, [&]
    {
        std::ifstream in(file->second);
        found = TemplateLoader(name).Load(Parse(in));
    });
    // Stays loaded, also when the last user lets go of it.
    AddHolder(Ref<Object>(found).Id(), 1);
    // Others may have been loaded meanwhile, so the place is looked up again.
    return m_Resources[path] = found;
}

// Values

namespace
{
const Json& Of(const void* json) { return *static_cast<const Json*>(json); }
}

std::string Source::Place() const
{
    std::string place = m_Parent ? m_Parent->Place() : "";
    if (const auto json = Of(m_Json); json.is_object() && (json.contains("name") || json.contains("type")))
        return place + (place.empty() ? "" : " > ") + json.value(json.contains("type") ? "type" : "name", "?");
    return m_Key.empty() ? place : place + (place.empty() || m_Key[0] == '[' ? "" : ".") + m_Key;
}

void Source::Fail(const std::string& what) const { m_Loader.Fail(Place(), what); }

std::optional<Source> Source::Member(std::string_view name) const
{
    const Json& json = Of(m_Json);
    const auto found = json.is_object() ? json.find(name) : json.end();
    return found == json.end() ? std::nullopt : std::optional<Source>(std::in_place, &*found, this, std::string(name), m_Loader);
}

std::vector<std::string> Source::MemberNames() const
{
    std::vector<std::string> names;
    if (!Of(m_Json).is_object())
        Fail("expected { … } here");
    else
        for (const auto& [name, value] : Of(m_Json).items())
            names.push_back(name);
    return names;
}

void Source::ForbidOthers(std::span<const std::string_view> known) const
{
    for (const std::string& name : MemberNames())
        if (std::find(known.begin(), known.end(), name) == known.end())
            Fail(UnknownName("field", name, known));
}

std::size_t Source::Size() const
{
    if (Of(m_Json).is_array())
        return Of(m_Json).size();
    Fail("expected a list [ … ], found " + Of(m_Json).dump());
    return 0;
}

Source Source::operator[](std::size_t index) const { return Source(&Of(m_Json)[index], this, "[" + std::to_string(index) + "]", m_Loader); }

std::optional<std::string> Source::Text() const
{
    if (Of(m_Json).is_string())
        return Of(m_Json).get<std::string>();
    Fail("expected a text, found " + Of(m_Json).dump());
    return {};
}

Object* Source::Reference(void* (*cast)(Object*), std::string_view kind) const
{
    const auto path = Text();
    return path ? m_Loader.Find(*this, *path, cast, kind) : nullptr;
}

void ReadValue(const Source& source, bool& value)
{
    if (Of(source.Value()).is_boolean())
        value = Of(source.Value()).get<bool>();
    else
        source.Fail("expected true or false, found " + Of(source.Value()).dump());
}

void ReadValue(const Source& source, std::string& value) { value = source.Text().value_or(value); }

void ReadValue(const Source& source, Vector2& value)
{
    if (source.Size() != 2)
        return source.Fail("expected [x, y]");
    ReadValue(source[0], value.x);
    ReadValue(source[1], value.y);
}

void ReadValue(const Source& source, Vector3& value)
{
    if (source.Size() != 3)
        return source.Fail("expected [x, y, z]");
    ReadValue(source[0], value.x);
    ReadValue(source[1], value.y);
    ReadValue(source[2], value.z);
}

void ReadValue(const Source& source, Colour& value)
{
    const Json& json = Of(source.Value());
    if (json.is_string())
    {
        if (const auto colour = Colour::Parse(json.get<std::string>()))
            value = *colour;
        else
            source.Fail("expected a colour such as \"FFC93C\", found " + json.dump());
        return;
    }
    if (source.Size() != 3 && source.Size() != 4)
        return source.Fail("expected [red, green, blue] or [red, green, blue, alpha]");
    float* const parts[] = {&value.r, &value.g, &value.b, &value.a};
    for (std::size_t i = 0; i < source.Size(); ++i)
        ReadValue(source[i], *parts[i]);
}

void ReadNumber(const Source& source, double lowest, double highest, bool isWhole, double& value)
{
    const Json& json = Of(source.Value());
    const double number = json.is_number() ? json.get<double>() : NAN;
    if (number >= lowest && number <= highest && (!isWhole || number == std::floor(number)))
        value = number;
    else
        source.Fail(std::string("expected a ") + (isWhole ? "whole " : "") + "number, found " + json.dump());
}

void ReadMember(const Source& source, std::span<const std::string_view> names, int& value)
{
    const std::string text = source.Text().value_or("");
    const auto found = text.empty() ? names.end() : std::find(names.begin(), names.end(), text);
    if (found != names.end())
        value = int(found - names.begin());
    else
        source.Fail(UnknownName("value", text, names));
}
}
