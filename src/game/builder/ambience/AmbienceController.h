#pragma once

#include "core/time/Timer.h"
#include "engine/render/Light.h"
#include "engine/render/ParticleSystem.h"
#include "engine/tween/Sequence.h"

namespace game
{
class NightTimeSwitch;
enum class eGameMode;

// Sun and night, sky and sea around a layout. The child turns day into night with a lever on the board.
class AmbienceController : public Component
{
    ENGINE_CLASS(AmbienceController, Component)

public:
    enum class eLightType
    {
        DAY,
        NIGHT,
    };

    // The sky has come. For the launch intro.
    Event<> m_OnTransitionToNavigationModeDone;

    // With the intro the sun wanders to its place.
    void Init(bool playIntroSequence, float introDuration);
    // From now on it follows the mode of the game scene.
    void InitializeDelegates();

    // Softly. Dropped while another change is under way.
    void SetToLight(eLightType lightType);
    void Switch();
    void SetToLightInstantly(eLightType lightType);
    eLightType CurrentLightType() const { return m_CurrentLightType; }

    void OnGameModeSwitch(eGameMode gameMode);
    void ShowOceanAndSkyBox();
    void HideOceanAndSkyBox();
    void ForceStopWaves();
    void EnableLight();
    void DisableLight();
    void DisableShadows();

    // The levers on the board.
    void AddNightTimeSwitch(Ref<NightTimeSwitch> nightTimeSwitch);
    void RemoveNightTimeSwitch(Ref<NightTimeSwitch> nightTimeSwitch);

    // A blueprint is complete: night sky and fireworks.
    void SetInPayoffMode();
    void StartFireworks();
    void StopFireworks();

protected:
    void OnDestroy() override;

private:
    eLightType m_CurrentLightType = eLightType::DAY;
};
}
