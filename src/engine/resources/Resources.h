#pragma once

#include "engine/base/Operation.h"
#include "engine/resources/Asset.h"
#include "engine/resources/ResourceSet.h"

// The game's packaged resources. They are found by path without extension, such as "Audio/Pop", and by kind: a text and a
// template may share a path. Each is loaded once, on first use, and stays.

namespace engine
{
// The game's own, for the length of the run.
ResourceSet& PackagedResources();

// A template, a component on a template's root, or an asset. None when there is none, or one of another kind.
template <class T>
Ref<T> Load(std::string_view path)
{
    return ToRef<T>(PackagedResources().Find(path, KIND<T>));
}

// All of a kind directly in a folder when the path ends in "/", in the order of their names; else the one of this path.
template <class T>
std::vector<Ref<T>> LoadAll(std::string_view path)
{
    std::vector<Ref<T>> all;
    for (Object* const found : PackagedResources().FindAll(path, KIND<T>))
        all.push_back(ToRef<T>(found));
    return all;
}

// At the end of the run, with all bundles.
void CloseResources();

// Of any kind.
inline bool HasResource(std::string_view path) { return PackagedResources().Has(path); }

// One that is loaded while the game runs on: `co_yield load;` waits for it.
template <class T>
class ResourceLoad : public Operation
{
public:
    explicit ResourceLoad(std::string_view path) : m_Path(path) {}

    // Once it is done. None when there is none.
    Ref<T> Get() const { return IsDone() ? Load<T>(m_Path) : Ref<T>(); }

private:
    std::string m_Path;
};

void LoadInBackground(std::string path, const sKind& kind, Operation operation);
// In one of the next frames.
template <class T>
ResourceLoad<T> LoadInBackground(std::string_view path)
{
    const ResourceLoad<T> load(path);
    LoadInBackground(std::string(path), KIND<T>, load);
    return load;
}

// Loaded assets that nobody uses at the moment give back their memory, in the next frame. All references to them stay good:
// they read their files again when they are needed.
Operation ReleaseUnused();

bool RegisterLoader(const Class& type, std::initializer_list<std::string_view> extensions,
                    std::function<Held<Object>(const ResourceFile&)> read);
// Files with these extensions become assets of a class. It stands as a static in the .cpp of the class:
//     static const bool s_IsRegistered = RegisterLoader<Texture>({"png", "jpg"}, [](const ResourceFile& file) { … return texture; });
// What `read` throws is logged with the file's name, and the resource counts as missing.
template <class T>
bool RegisterLoader(std::initializer_list<std::string_view> extensions, Held<T> (*read)(const ResourceFile&))
{
    return RegisterLoader(T::StaticClass(), extensions, [read](const ResourceFile& file) -> Held<Object> { return read(file); });
}
}
