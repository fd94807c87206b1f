/*
 * Pulses the glow on the home button in rounds. Initialize hides it and starts it only for a
 * blueprint whose two saved flags are set; PlayGlowAnimation then calls itself after each round
 * until StopFX or OnDestroy kills the tween.
 */
#include "game/builder/blueprints/BluePrintCompletionCheckMark.h"

#include "engine/tween/Motions.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "persistence/saving/SaveManager.h"
#include "ui/widgets/sprites/PemboSprite.h"

namespace game
{
ENGINE_FIELDS(BluePrintCompletionCheckMark, m_HomeButtonGlow)

void BluePrintCompletionCheckMark::Initialize()
{
    if (m_HomeButtonGlow)
        m_HomeButtonGlow->Owner()->SetActive(false);
    const Ref<BuilderMode> current = ToolProvider::GetCurrentBuilderMode();
    if (!current || !current->IsBlueprint())
        return;
    const Ref<SaveManager> saves = SaveManager::Instance();
    const std::string pulseKey = current->ID() + BACK_BUTTON_PULSE_KEY;
    if (!saves->Load(current->ID(), false) || !saves->Load(pulseKey, false))
        return;
    // Cleared before the glow starts, so the next visit finds the flag false and stays dark.
    saves->Save(pulseKey, false);
    StartFX();
}

void BluePrintCompletionCheckMark::StartFX()
{
    // m_IsShown is set even without a glow object, and StopFX doesn't reset it: only the first
    // call on this component can start the glow.
    if (std::exchange(m_IsShown, true) || !m_HomeButtonGlow)
        return;
    m_HomeButtonGlow->Owner()->SetActive(true);
    m_HomeButtonGlow->SetAlpha(0);
    PlayGlowAnimation(FIRST_DELAY);
}

void BluePrintCompletionCheckMark::PlayGlowAnimation(float delay)
{
    // Ends a tween that may still run, so that two never write the same alpha.
    m_GlowTween.Kill();
    m_GlowTween = Animate(
                      m_HomeButtonGlow, [glow = m_HomeButtonGlow] { return glow->Alpha(); },
                      [glow = m_HomeButtonGlow](float alpha) { glow->SetAlpha(alpha); }, 1, PULSE_SECONDS)
                      .Delay(delay)
                      .Loops(PULSES, eLoop::YOYO)
                      .Ease(eEase::IN_OUT_QUAD)
                      .OnComplete([this] { PlayGlowAnimation(DELAY); });
}

void BluePrintCompletionCheckMark::StopFX()
{
    m_GlowTween.Kill();
    if (m_HomeButtonGlow)
        m_HomeButtonGlow->Owner()->SetActive(false);
}
}
