#pragma once

#include "engine/resources/ResourceSet.h"
#include "engine/scene/SceneObject.h"

namespace engine
{
// Reads one .template, .scene or .asset. It builds all objects of the file first, nested templates included, and only then
// fills their fields, so that these can refer to anything, even to files that refer back.
class TemplateLoader
{
public:
    TemplateLoader(ResourceSet& resources, sResource& file, const TemplateLoader* outer = nullptr);

    void LoadAsset();
    void LoadTemplate();

    // For Source.
    void Fail(const std::string& place, const std::string& what) const;
    Object* Find(const Source& source, std::string path, const sKind& kind) const;

    // The nth component of a kind and, unless that is empty, of a class.
    static Object* FindComponent(const SceneObject& object, const sKind& kind, std::string_view type = {}, std::size_t number = 0);

private:
    SceneObject* BuildAll();
    SceneObject* Build(const Source& source, SceneObject* parent);
    SceneObject* Nest(const Source& path);
    void AddParts(const Source& source, SceneObject& object);
    void AddComponent(const Source& source, SceneObject& object);

    void FillAll();
    void Fill(const Source& source, SceneObject& object);
    void FillParts(const Source& source);
    void FillComponent(const Source& source, Component& component);
    void FillFields(const Source& source, Object& object);
    void Override(const Source& source, const std::string& path, SceneObject& object);

    const Class* FindClass(const Source& name, const Class& base) const;
    // Along a path within the file. A wrong one is only reported with a source.
    SceneObject* Walk(SceneObject* from, std::string_view path, const Source* source) const;

    ResourceSet& m_Resources;
    sResource& m_File;
    const TemplateLoader* const m_Outer;
    std::shared_ptr<const void> m_Text;

    SceneObject* m_Root = nullptr;
    // Where paths with "." begin.
    SceneObject* m_Current = nullptr;
    // What was built for a value of the file.
    std::unordered_map<const void*, Object*> m_Built;
    std::unordered_map<SceneObject*, std::unique_ptr<TemplateLoader>> m_Nested;
};
}
