/*
 * Joins the manager's list in Initialize, leaves it in OnDestroy, and on Reset writes the
 * renderer's shadow settings back to it unchanged.
 */
#include "game/builder/effects/RendererResetter.h"

#include "game/builder/effects/RendererResetManager.h"

namespace game
{
ENGINE_FIELDS(RendererResetter, m_Renderer)

void RendererResetter::Initialize(Ref<Renderer> renderer)
{
    m_Renderer = renderer;
    RendererResetManager::Instance()->AddRendererReseter(this);
}

void RendererResetter::Reset() const
{
    if (!m_Renderer)
        return;
    m_Renderer->SetTakesShadow(m_Renderer->TakesShadow());
    m_Renderer->SetCastsShadow(m_Renderer->CastsShadow());
}

void RendererResetter::OnDestroy()
{
    // The manager may be gone first, and its list with it.
    if (!RendererResetManager::IsInstanceNull())
        RendererResetManager::Instance()->RemoveRendererResetter(this);
}
}
