#pragma once

#include "core/singletons/SingletonComponent.h"

namespace game
{
class RendererResetter;

// All renderers that are set anew together.
class RendererResetManager : public SingletonComponent<RendererResetManager>
{
    ENGINE_CLASS(RendererResetManager, SingletonComponent<RendererResetManager>)

public:
    // Each once. All of them are reset then.
    void AddRendererReseter(Ref<RendererResetter> resetter);
    void RemoveRendererResetter(Ref<RendererResetter> resetter);
    void ResetRenderers() const;
    std::size_t Count() const { return m_Resetters.size(); }

private:
    std::vector<Ref<RendererResetter>> m_Resetters;
};
}
