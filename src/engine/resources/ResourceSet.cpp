/*
 * Keeps an index from path to the files found there, and turns a file into an object when a search
 * first reaches it. Searches by folder or by name gather paths and then go through Find, which
 * asks this set and then the next one. A fitting entry passes through Load and Read, which call a
 * registered function or TemplateLoader. Reading one file may ask for others, so the state of an
 * entry, the depth and the parsed texts are shared by loads that run inside one another. Loaders
 * must be registered before files are added, since Add stores the one it finds at that time.
 */
#include "engine/resources/ResourceSet.h"

#include "engine/data/Zip.h"
#include "engine/resources/Asset.h"
#include "engine/resources/ParsedText.h"
#include "engine/resources/TemplateLoader.h"
#include "engine/scene/World.h"

#include <algorithm>

namespace engine
{
namespace
{
std::unordered_map<std::string, sLoader>& Loaders()
{
    // Made on the first call, so that statics in other .cpp files can register before main
    // whatever their order. Entries of an unordered_map stay in place when it grows, so a resource
    // can keep a pointer to its loader.
    static std::unordered_map<std::string, sLoader> s_Loaders{
        {"template", {SceneObject::StaticClass(), {}}}, {"scene", {SceneObject::StaticClass(), {}}}, {"asset", {Asset::StaticClass(), {}}}};
    return s_Loaders;
}

const sLoader* FindLoader(const std::string& extension)
{
    const auto found = Loaders().find(extension);
    return found == Loaders().end() ? nullptr : &found->second;
}

// One that TemplateLoader reads.
bool IsTemplate(const sResource& resource)
{
    return resource.m_Loader && &resource.m_Loader->m_Class == &SceneObject::StaticClass() && !resource.m_Loader->m_Read;
}
}

bool RegisterLoader(const Class& type, std::initializer_list<std::string_view> extensions,
                    std::function<Held<Object>(const ResourceFile&)> read)
{
    // The first class to claim an extension keeps it. A later one is only logged, and the rest of
    // its extensions still count.
    for (const std::string_view extension : extensions)
        if (!Loaders().try_emplace(std::string(extension), sLoader{type, read}).second)
            LogError("two classes want to read ." + std::string(extension) + " files");
    return true;
}

void ResourceSet::Add(const std::filesystem::path& container)
{
    if (std::filesystem::is_directory(container))
    {
        for (const auto& entry : std::filesystem::recursive_directory_iterator(container))
            if (entry.is_regular_file())
            {
                const std::string& place = entry.path().native();
                // For the container "res", the file "res/Audio/Pop.wav" becomes "Audio/Pop.wav":
                // the search for the first character that is no slash starts at 3 and stops at 4.
                // With "res/" it starts at 4 and gives the same.
                Add(ResourceFile(container, place.substr(place.find_first_not_of('/', container.native().size()))));
            }
        return;
    }
    ZipReader archive(container);
    while (archive.Next())
        if (!archive.IsFolder())
            Add(ResourceFile(container, archive.Name()));
}

void ResourceSet::Add(ResourceFile file)
{
    if (file.Name().starts_with('.'))
        return;
    std::vector<sResource>& same = m_Resources[file.Path()];
    // None for an extension nobody reads. Such a file stays in the index, so Has knows it and
    // LoadEverything lists it, but searches pass over it.
    const sLoader* const loader = FindLoader(file.Extension());
    // A sound takes the place of a sound, whether it is a .wav or an .ogg.
    const auto isOneKind = [&](const sLoader* other)
    { return loader && other && loader->m_Read && other->m_Read && &other->m_Class == &loader->m_Class; };
    // Must come before the push below, which moves the file away. A .template and a .scene of one
    // path both stay, since neither has a read function, and the one added first is tried first.
    std::erase_if(same, [&](const sResource& other) { return other.m_File.Extension() == file.Extension() || isOneKind(other.m_Loader); });
    same.push_back({.m_File = std::move(file), .m_Loader = loader});
}

Object* ResourceSet::Find(std::string_view path, const sKind& kind)
{
    Object* const found = FindHere(path, kind);
    // The next one is also asked when this set has the path, but only with other kinds or a
    // damaged file.
    return found || !m_Next ? found : m_Next->Find(path, kind);
}

Object* ResourceSet::FindHere(std::string_view path, const sKind& kind)
{
    const auto found = m_Resources.find(path);
    if (found == m_Resources.end())
        return nullptr;
    const Class* wanted = kind.m_Class ? &kind.m_Class() : nullptr;
    // Components are found on templates.
    if (wanted && wanted->Is(Component::StaticClass()))
        wanted = &SceneObject::StaticClass();
    for (sResource& resource : found->second)
    {
        // Sorts out files by class before they are loaded. The test goes both ways: a loader for a
        // derived class fits a wanted base, and a loader for a base, such as Asset, may turn out
        // to make the wanted derived class. Only the cast after loading decides.
        if (!resource.m_Loader || (wanted && !wanted->Is(resource.m_Loader->m_Class) && !resource.m_Loader->m_Class.Is(*wanted)))
            continue;
        Object* const object = Load(resource);
        if (object && kind.m_Cast(object))
            return object;
        if (const auto* const root = Cast<SceneObject>(object))
            if (Object* const component = TemplateLoader::FindComponent(*root, kind))
                return component;
    }
    return nullptr;
}

std::vector<Object*> ResourceSet::FindAll(std::string_view path, const sKind& kind)
{
    std::vector<std::string_view> paths{path};
    if (path.ends_with('/'))
    {
        paths.clear();
        // "Audio/" takes "Audio/Pop" but not "Audio/Old/Pop", which has another slash behind the
        // folder. Only paths of this set are gathered, not those of the next one.
        for (const auto& [name, resources] : m_Resources)
            if (name.starts_with(path) && name.find('/', path.size()) == name.npos)
                paths.push_back(name);
        std::ranges::sort(paths);
    }
    std::vector<Object*> all;
    for (const std::string_view one : paths)
        if (Object* const object = Find(one, kind))
            all.push_back(object);
    return all;
}

Object* ResourceSet::FindNamed(std::string_view name, const sKind& kind)
{
    std::vector<std::string_view> paths;
    for (const auto& [path, resources] : m_Resources)
        if (resources.front().m_File.Name() == name)
            paths.push_back(path);
    // In two folders there may be the same name.
    std::ranges::sort(paths);
    for (const std::string_view path : paths)
        if (Object* const object = Find(path, kind))
            return object;
    return nullptr;
}

Object* ResourceSet::Load(sResource& resource)
{
    // Whoever has destroyed it gets a new one.
    if (resource.m_State == sResource::UNLOADED || (resource.m_State == sResource::LOADED && !resource.m_Object))
        Read(resource);
    return resource.m_Object ? &*resource.m_Object : nullptr;
}

void ResourceSet::Read(sResource& resource)
{
    resource.m_State = sResource::LOADING;
    ++m_Depth;
    Guarded(nullptr, resource.m_File.Place().string(),
            [&]
            {
                if (resource.m_Loader->m_Read)
                    resource.m_Object = resource.m_Loader->m_Read(resource.m_File);
                else if (&resource.m_Loader->m_Class == &Asset::StaticClass())
                    TemplateLoader(*this, resource).LoadAsset();
                else
                    TemplateLoader(*this, resource).LoadTemplate();
            });
    // A template at depth 1 that refers to another file brings it to 2. When that one is done the
    // depth is 1 and the texts stay; they go when the template itself is done.
    if (--m_Depth == 0)
        m_Parsed.clear();
    // Only the object counts: a template with a wrong field has been complained about, but is
    // LOADED.
    resource.m_State = resource.m_Object ? sResource::LOADED : sResource::DAMAGED;
    if (auto* const asset = resource.m_Object ? Cast<Asset>(&*resource.m_Object) : nullptr)
        asset->SetName(std::string(resource.m_File.Name()));
}

std::vector<Ref<Object>> ResourceSet::Loaded() const
{
    std::vector<Ref<Object>> loaded;
    for (const auto& [path, resources] : m_Resources)
        for (const sResource& resource : resources)
            if (resource.m_Object)
                loaded.push_back(resource.m_Object);
    return loaded;
}

std::vector<std::string> ResourceSet::LoadEverything()
{
    std::vector<std::string> useless;
    for (auto& [path, resources] : m_Resources)
        for (sResource& resource : resources)
            if (!resource.m_Loader || !Load(resource))
                useless.push_back(resource.m_File.Place().string());
    return useless;
}

void ResourceSet::Close()
{
    // Their hooks may ask for others, and find none.
    const auto resources = std::exchange(m_Resources, {});
    for (const auto& [path, same] : resources)
        for (const sResource& resource : same)
            DestroyNow(resource.m_Object);
}

// For TemplateLoader

std::shared_ptr<const void> ResourceSet::Parse(const sResource& resource)
{
    // The empty entry goes in before parsing, so a damaged text is not parsed again while the
    // outermost load goes on. The key is the address of the resource, so no files may be added
    // meanwhile.
    const auto [parsed, isNew] = m_Parsed.try_emplace(&resource);
    if (isNew)
        try
        {
            parsed->second = ParseText(resource.m_File.Bytes());
        }
        catch (const std::exception& mistake)
        {
            Complain(resource.m_File.Place().string() + ": " + mistake.what());
        }
    return parsed->second;
}

void ResourceSet::Complain(const std::string& text)
{
    if (m_Complaints.insert(text).second)
        LogError(text);
}

// Gives the entry without loading it, unlike Find: a nested template is built anew from its text
// each time.
sResource* ResourceSet::FindTemplate(std::string_view path)
{
    const auto found = m_Resources.find(path);
    if (found != m_Resources.end())
        for (sResource& resource : found->second)
            if (IsTemplate(resource))
                return &resource;
    return m_Next ? m_Next->FindTemplate(path) : nullptr;
}

// For the suggestions in complaints. The names point into the keys of the map and cover this set
// only.
std::vector<std::string_view> ResourceSet::Names(bool isTemplate) const
{
    std::vector<std::string_view> names;
    for (const auto& [name, resources] : m_Resources)
        if (!isTemplate || std::ranges::any_of(resources, IsTemplate))
            names.push_back(name);
    return names;
}
}
