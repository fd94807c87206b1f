/*
 * Draws a surface from two ramps in its own material copy: ratio 0 shows the first, ratio 1 the
 * second. A blend puts the present ramp in the first slot and the new one in the second, then a
 * tween takes the ratio to 1. A ramp asked for in the meantime can wait in m_QueuedTexture, and
 * OnLerped starts its blend.
 */
#include "game/builder/effects/ColorRampBlendHandler.h"

#include "engine/tween/Motions.h"

namespace game
{
ENGINE_FIELDS(ColorRampBlendHandler, m_Renderer, m_Material)

void ColorRampBlendHandler::Initialize()
{
    if (std::exchange(m_HasInit, true))
        return;
    m_Material = m_Material->Copy();
    m_Renderer->SetSharedMaterial(m_Material);
}

Ref<Material> ColorRampBlendHandler::LerpingMaterial()
{
    Initialize();
    return m_Material;
}

Ref<Texture> ColorRampBlendHandler::CurrentTexture()
{
    const Ref<Material> material = LerpingMaterial();
    // During a blend this is still the first ramp, as only a ratio of exactly 1 counts as arrived.
    return material->GetTexture(material->GetNumber(LERP_RATIO) == 1 ? RAMP_TEXTURE_2 : RAMP_TEXTURE_1);
}

void ColorRampBlendHandler::ChangeTexture(Ref<Texture> newTexture, bool killLerpInProgress, bool setToNewColor)
{
    VerifyRendererMaterialIntegrity();
    if (killLerpInProgress)
    {
        StopLerping();
        m_QueuedTexture = {};
    }
    else if (IsLerping())
    {
        m_QueuedTexture = newTexture;
        return;
    }
    // Read and moved first: once the second slot or the ratio is overwritten, CurrentTexture would
    // no longer give the ramp shown until now.
    m_Material->SetTexture(RAMP_TEXTURE_1, CurrentTexture());
    m_Material->SetTexture(RAMP_TEXTURE_2, newTexture);
    m_Material->SetNumber(LERP_RATIO, setToNewColor ? 1 : 0);
}

void ColorRampBlendHandler::StartLerping(bool killLerpInProgress)
{
    VerifyRendererMaterialIntegrity();
    if (killLerpInProgress)
        StopLerping();
    else if (IsLerping())
        return;
    // The speed stays the same wherever it begins: at a ratio of 0.25, 0.75 is left, and that
    // takes 0.75 of LERP_DURATION.
    const float left = 1 - m_Material->GetNumber(LERP_RATIO);
    m_LerpTween = NumberTo(m_Material, LERP_RATIO, 1, left * LERP_DURATION).OnComplete(this, &ColorRampBlendHandler::OnLerped);
}

void ColorRampBlendHandler::BlendTo(Ref<Texture> newTexture)
{
    if (!IsLerping() && CurrentTexture() == newTexture)
        return;
    ChangeTexture(newTexture, false, false);
    StartLerping(false);
}

void ColorRampBlendHandler::DuplicateOther(Ref<ColorRampBlendHandler> other, bool copyLerping, bool clearQueuedTexture)
{
    const Ref<Material> own = LerpingMaterial(), original = other->LerpingMaterial();
    for (const char* const ramp : {RAMP_TEXTURE_1, RAMP_TEXTURE_2})
        own->SetTexture(ramp, original->GetTexture(ramp));
    own->SetNumber(LERP_RATIO, original->GetNumber(LERP_RATIO));
    if (copyLerping && other->IsLerping())
        StartLerping(true);
    if (clearQueuedTexture)
        m_QueuedTexture = {};
}

void ColorRampBlendHandler::OnLerped()
{
    // Ended first, or BlendTo could find a blend going on and put the texture back in the queue.
    StopLerping();
    if (const Held<Texture> queued = std::exchange(m_QueuedTexture, {}))
        BlendTo(queued);
}

void ColorRampBlendHandler::StopLerping() { std::exchange(m_LerpTween, {}).Kill(); }

// Highlights and photos put other materials on.
void ColorRampBlendHandler::VerifyRendererMaterialIntegrity()
{
    const Ref<Material> material = LerpingMaterial();
    if (m_Renderer->SharedMaterial() != material)
        m_Renderer->SetSharedMaterial(material);
}
}
