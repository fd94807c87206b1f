/*
 * Fades the material of its own object up to m_AlphaMax and down to m_AlphaMin in each run, then
 * reports the end to the base class. A stop leaves m_StoppedAlpha, an end m_AlphaMin.
 */
#include "game/builder/hints/GlowHint.h"

#include "core/log/Depembo.h"
#include "engine/tween/Motions.h"

namespace game
{
ENGINE_FIELDS(GlowHint, m_AlphaMax, m_AlphaMin, m_StoppedAlpha, m_GlowUpDuration, m_GlowDownDuration, m_EaseType)

void GlowHint::OnCreate()
{
    if (const Ref<Renderer> renderer = Get<Renderer>())
        m_Material = renderer->OwnMaterial();
    if (!m_Material)
        Depembo::LogWarning("Error finding material for GlowHint");
}

void GlowHint::InitializeHint()
{
    Super::InitializeHint();
    SetAlpha(m_StoppedAlpha);
}

void GlowHint::SetAlpha(float alpha)
{
    // A running fade would overwrite the value, and its completion would report the end of a run
    // that was broken off.
    m_Glow.Kill();
    if (m_Material)
        m_Material->SetAlpha(alpha);
}

void GlowHint::StartHint()
{
    m_Glow.Kill();
    Super::StartHint();
}

void GlowHint::StartHintBehaviour()
{
    Super::StartHintBehaviour();
    // Without a material no run is ever reported as ended, so the hint stays started until it is
    // stopped.
    if (!m_Material)
        return;
    m_Glow = Sequence();
    m_Glow.Append(FadeTo(m_Material, m_AlphaMax, m_GlowUpDuration).Ease(m_EaseType))
        .Append(FadeTo(m_Material, m_AlphaMin, m_GlowDownDuration).Ease(m_EaseType))
        .OnComplete(this, &GlowHint::OnHintBehaviourEnded);
}

void GlowHint::StopHint()
{
    SetAlpha(m_StoppedAlpha);
    Super::StopHint();
}

void GlowHint::EndHint()
{
    SetAlpha(m_AlphaMin);
    Super::EndHint();
}
}
