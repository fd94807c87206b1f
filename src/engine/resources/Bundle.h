#pragma once

#include "engine/resources/Resources.h"

namespace engine
{
// Assets that come and go together, such as the voice lines of one language: a folder or a zip archive, whatever its name ends
// in. What they refer to may also be a packaged resource.
class Bundle : public Asset
{
    ENGINE_CLASS(Bundle, Asset)

public:
    // None, and an error in the log, when it can't be read. Stays open until it is closed.
    static Ref<Bundle> Open(const std::filesystem::path& container);
    // Those that are open, in the order in which they were opened. Their names are those of their files, without extension.
    static std::vector<Ref<Bundle>> All();

    // By the last part of its path. None when there is none, or one of another kind.
    template <class T>
    Ref<T> Load(std::string_view name)
    {
        return ToRef<T>(m_Resources.FindNamed(name, KIND<T>));
    }
    // Ends all its assets, for everyone.
    void Close();

protected:
    void OnDestroy() override { m_Resources.Close(); }

private:
    ResourceSet m_Resources{&PackagedResources()};
};
}
