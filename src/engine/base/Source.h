#pragma once

#include "engine/base/Class.h"
#include "engine/base/Enum.h"
#include "engine/base/Held.h"

#include <array>
#include <limits>
#include <map>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

// How values are read out of resource files. `ReadValue(source, value)` exists for everything that a field can be; a class of
// its own can join by having one beside it. What a file gets wrong is reported, and the value stays what it was.

namespace engine
{
class TemplateLoader;
struct Colour;
struct Quaternion;
struct Rect;
struct Vector2;
struct Vector3;
struct Vector4;

// What a reference may lead to: objects of a class or with an interface.
struct sKind
{
    std::string_view m_Name;
    void* (*m_Cast)(Object*);
    // None for an interface.
    const Class& (*m_Class)();
};

template <class T>
T* Cast(Object* object)
{
    if constexpr (std::is_same_v<T, Object>)
        return object;
    else if constexpr (requires { requires std::is_same_v<typename T::ThisClass, T>; })
        return object && object->GetClass().Is(T::StaticClass()) ? static_cast<T*>(object) : nullptr;
    else
        return dynamic_cast<T*>(object);
}

template <class T>
constexpr auto ClassOf() -> const Class& (*)()
{
    if constexpr (requires { requires std::is_same_v<typename T::ThisClass, T>; })
        return T::StaticClass;
    else
        return nullptr;
}
template <class T>
inline constexpr sKind KIND{TypeName<T>().substr(TypeName<T>().rfind(':') + 1), [](Object* object) -> void* { return Cast<T>(object); },
                            ClassOf<T>()};

// Of an object that is known to be of this kind.
template <class T>
Ref<T> ToRef(Object* object)
{
    return object ? Ref<T>(*object, static_cast<T*>(KIND<T>.m_Cast(object))) : Ref<T>();
}

// One value of a resource file. It knows its place, for the messages.
class Source
{
public:
    Source(const void* json, const Source* parent, std::string key, TemplateLoader& loader)
        : m_Json(json), m_Parent(parent), m_Key(std::move(key)), m_Loader(loader)
    {
    }

    const void* Value() const { return m_Json; }
    std::string Place() const;
    void Fail(const std::string& what) const;
    // "expected …, found …"
    void Expected(std::string_view what) const;

    bool IsNull() const;
    bool IsText() const;
    bool IsNumber() const;
    bool IsList() const;

    // The text; none, and a complaint, when it is something else.
    std::optional<std::string> Text() const;
    // Of a list.
    std::size_t Size() const;
    Source operator[](std::size_t index) const;
    std::optional<Source> Member(std::string_view name) const;
    std::vector<std::string> MemberNames() const;
    void ForbidOthers(std::span<const std::string_view> known) const;
    // The object that a path names, if it is of this kind.
    Object* Reference(const sKind& kind) const;
    Object* Reference(const std::string& path, const sKind& kind) const;

private:
    const void* m_Json;
    const Source* m_Parent;
    std::string m_Key;
    TemplateLoader& m_Loader;
};

std::string UnknownName(std::string_view what, std::string_view name, std::span<const std::string_view> known);

void ReadNumber(const Source& source, double lowest, double highest, bool isWhole, double& value);
void ReadNumbers(const Source& source, std::string_view what, std::initializer_list<float*> numbers);
void ReadMember(const Source& source, const EnumTable& table, std::int64_t& value);
void ReadValue(const Source& source, bool& value);
void ReadValue(const Source& source, std::string& value);
void ReadValue(const Source& source, Vector2& value);
void ReadValue(const Source& source, Vector3& value);
void ReadValue(const Source& source, Vector4& value);
// As angles.
void ReadValue(const Source& source, Quaternion& value);
// [x, y, width, height]
void ReadValue(const Source& source, Rect& value);

template <class T>
    requires std::is_arithmetic_v<T>
void ReadValue(const Source& source, T& value)
{
    double number = double(value);
    ReadNumber(source, double(std::numeric_limits<T>::lowest()), double(std::numeric_limits<T>::max()), std::is_integral_v<T>, number);
    value = T(number);
}

// By name or by number; several names in a list are added up, for those that are sets of bits.
template <class T>
    requires std::is_enum_v<T>
void ReadValue(const Source& source, T& value)
{
    std::int64_t number = std::int64_t(value);
    ReadMember(source, EnumOf<T>(), number);
    value = T(number);
}

template <class T>
void ReadValue(const Source& source, Ref<T>& value)
{
    static_assert(sizeof(T) > 0, "include the header of the class that this field refers to");
    if (source.IsNull())
        value = nullptr;
    else if (Object* const object = source.Reference(KIND<T>))
        value = ToRef<T>(object);
}

template <class T>
void ReadValue(const Source& source, Held<T>& value)
{
    Ref<T> found = value;
    ReadValue(source, found);
    value = found;
}

// `null` is none.
template <class T>
void ReadValue(const Source& source, std::optional<T>& value)
{
    if (source.IsNull())
        value.reset();
    else
        ReadValue(source, value ? *value : value.emplace());
}

template <class T>
void ReadValue(const Source& source, std::vector<T>& value)
{
    value.clear();
    for (std::size_t i = 0; i < source.Size(); ++i)
    {
        T element{};
        ReadValue(source[i], element);
        value.push_back(std::move(element));
    }
}

template <class T, std::size_t N>
void ReadValue(const Source& source, std::array<T, N>& value)
{
    if (source.Size() != N)
        return source.Expected("a list of " + std::to_string(N));
    for (std::size_t i = 0; i < N; ++i)
        ReadValue(source[i], value[i]);
}

double ReadNumberKey(const Source& source, const std::string& name);
template <class K>
K ReadKey(const Source& source, const std::string& name)
{
    if constexpr (std::is_enum_v<K>)
    {
        const std::optional<K> member = MemberNamed<K>(name);
        if (!member)
            source.Fail(UnknownName("value", name, EnumOf<K>().Names()));
        return member.value_or(K());
    }
    else if constexpr (std::is_arithmetic_v<K>)
        return K(ReadNumberKey(source, name));
    else
        return K(name);
}

// As members of an object: { "Winter": 3, "Spooky": 5 }. The keys are texts, numbers or names of enumeration members.
template <class Map>
void ReadMap(const Source& source, Map& value)
{
    value.clear();
    for (const std::string& name : source.MemberNames())
        ReadValue(*source.Member(name), value[ReadKey<typename Map::key_type>(source, name)]);
}
template <class K, class T, class... More>
void ReadValue(const Source& source, std::map<K, T, More...>& value)
{
    ReadMap(source, value);
}
template <class K, class T, class... More>
void ReadValue(const Source& source, std::unordered_map<K, T, More...>& value)
{
    ReadMap(source, value);
}
}
