#pragma once

#include "engine/base/Held.h"
#include "engine/base/Source.h"
#include "engine/resources/ResourceFile.h"

#include <functional>
#include <memory>
#include <set>
#include <unordered_map>
#include <vector>

namespace engine
{
// Makes resources of one class out of files with certain extensions.
struct sLoader
{
    const Class& m_Class;
    // None for the engine's own text files, which TemplateLoader reads.
    std::function<Held<Object>(const ResourceFile&)> m_Read;
};

struct sResource
{
    enum eState
    {
        UNLOADED,
        // It exists already, so others can refer to it, but has no values yet.
        LOADING,
        LOADED,
        DAMAGED,
    };

    ResourceFile m_File;
    const sLoader* m_Loader = nullptr;
    eState m_State = UNLOADED;
    // Keeps it, also when the last user lets go of it.
    Held<Object> m_Object;
};

// Files that are found by path and kind, and loaded when they are first asked for: those of the game, or of a bundle.
class ResourceSet
{
public:
    // What is not found is looked for in the next one.
    explicit ResourceSet(ResourceSet* next = nullptr) : m_Next(next) {}

    // All files of a folder or zip archive. One with the path and extension of another that is here already replaces it. Throws a
    // std::runtime_error when the archive can't be read.
    void Add(const std::filesystem::path& container);

    // An object of this kind; for a component, the one on a template's root. None when there is none, or only others.
    Object* Find(std::string_view path, const sKind& kind);
    // In the order of their names: all directly in a folder when the path ends in "/", else what has this path.
    std::vector<Object*> FindAll(std::string_view path, const sKind& kind);
    // By the last part of its path only.
    Object* FindNamed(std::string_view name, const sKind& kind);
    // Whether there is any file of this path, loaded or not.
    bool Has(std::string_view path) const { return m_Resources.contains(path) || (m_Next && m_Next->Has(path)); }

    std::vector<Ref<Object>> Loaded() const;
    // Gives the files that made nothing.
    std::vector<std::string> LoadEverything();
    // Ends all that was loaded, for everyone. Nothing is found from then on.
    void Close();

private:
    friend class TemplateLoader;

    void Add(ResourceFile file);

    Object* FindHere(std::string_view path, const sKind& kind);
    sResource* FindTemplate(std::string_view path);
    std::vector<std::string_view> Names(bool isTemplate) const;
    // Kept until the outermost file is loaded, since a nested template may stand in many places. None, and a complaint, when the
    // file is damaged.
    std::shared_ptr<const void> Parse(const sResource& resource);
    // Each only once.
    void Complain(const std::string& text);

    Object* Load(sResource& resource);
    void Read(sResource& resource);

    struct Hash
    {
        using is_transparent = void;
        std::size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
    };
    // A text and a template may share a path.
    std::unordered_map<std::string, std::vector<sResource>, Hash, std::equal_to<>> m_Resources;
    std::unordered_map<const sResource*, std::shared_ptr<const void>> m_Parsed;
    std::set<std::string> m_Complaints;
    int m_Depth = 0;
    ResourceSet* const m_Next;
};
}
