/*
 * Keeps a list of resetters and has all of them reset their renderers whenever one is added, so
 * that earlier ones get another turn with each newcomer.
 */
#include "game/builder/effects/RendererResetManager.h"

#include "core/extensions/ListExtensions.h"
#include "game/builder/effects/RendererResetter.h"

namespace game
{
ENGINE_FIELDS(RendererResetManager)

void RendererResetManager::AddRendererReseter(Ref<RendererResetter> resetter)
{
    AddIfNewAndValid(m_Resetters, resetter);
    ResetRenderers();
}

void RendererResetManager::RemoveRendererResetter(Ref<RendererResetter> resetter) { std::erase(m_Resetters, resetter); }

void RendererResetManager::ResetRenderers() const
{
    for (const Ref<RendererResetter>& resetter : m_Resetters)
        resetter->Reset();
}
}
