#pragma once

#include "engine/render/Light.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "engine/tween/Sequence.h"
#include "game/catalogue/GameEnums.h"
#include "game/stunts/rides/DayAndNight.h"

namespace game
{
// Sun and night, sky and sea around a layout. The child turns day into night with a lever on the board.
class AmbienceController : public DayAndNight
{
    ENGINE_CLASS(AmbienceController, DayAndNight)

public:
    using eLightType = game::eLightType;

    // How the world looks by day, or by night.
    struct LightData
    {
        eLightType m_ID = eLightType::DAY;
        // The sun.
        Colour m_TargetColor = WHITE;
        float m_LightIntensity = 1;
        sSky m_AmbientLight;
        // The alpha of the last is how much of it there is at all.
        Colour m_OceanColor = WHITE, m_OceanTextureColor = WHITE, m_OceanNoiseColor = WHITE;
        // 0 is the day's sky, 1 that of the night.
        float m_SkyBoxBlendValue = 0;
        ENGINE_RECORD(m_ID, m_TargetColor, m_LightIntensity, m_AmbientLight, m_OceanColor, m_OceanTextureColor, m_OceanNoiseColor,
                      m_SkyBoxBlendValue)
    };

    // Sky and sea have come. For the launch intro.
    Event<> m_OnTransitionToNavigationModeDone;

    // With the intro the sun wanders to its place.
    void Init(bool playIntroSequence, float introDuration);
    // From now on it follows the mode of the game scene.
    void InitializeDelegates();

    // Softly. Dropped while another change is under way.
    void SetToLight(eLightType lightType);
    void Switch() override;
    void SetToLightInstantly(eLightType lightType);
    eLightType CurrentLightType() const { return m_CurrentLightType; }
    // Cool light over snow, warm light over sand. The id begins with the world's name, such as "WINTER_WONDERLAND".
    void SetWorld(std::string_view id, bool isAtOnce);

    void OnGameModeSwitch(eGameMode gameMode);
    void ShowOceanAndSkyBox() { OnGameModeSwitch(eGameMode::NAVIGATION_MODE); }
    void HideOceanAndSkyBox() { OnGameModeSwitch(eGameMode::BUILD_MODE); }
    void ForceStopWaves();
    void EnableLight() { m_CurrentLight->SetEnabled(true); }
    void DisableLight() { m_CurrentLight->SetEnabled(false); }
    void EnableShadows() { m_CurrentLight->SetShadows(true); }
    void DisableShadows() { m_CurrentLight->SetShadows(false); }

    // The levers on the board.
    void AddNightTimeSwitch(Ref<NightTimeSwitch> nightTimeSwitch) override;
    void RemoveNightTimeSwitch(Ref<NightTimeSwitch> nightTimeSwitch) override;

    // A blueprint is complete: night sky and fireworks.
    void SetInPayoffMode();
    void StartFireworks();
    void StopFireworks();

protected:
    void OnDestroy() override;

private:
    // A moment on the way from one light to another.
    struct sLook
    {
        LightData m_Data;
        // How much night lies on the grounds, 0 to 1.
        float m_Night = 0;
    };
    static sLook Mix(const sLook& from, const sLook& to, float ratio);

    void CopyMaterials();
    const LightData* FindLight(eLightType lightType) const;
    void Show(const sLook& look);
    // On all pieces.
    void ShowNight(float night) const;
    Tween ShowSoftly(const sLook& look);
    void ShowOpacity(float alpha);
    void SetWaves(bool areOn);
    void TryPlayNightAmbienceSFX() const;

    Ref<Light> m_CurrentLight;
    Ref<SkyLight> m_SkyLight;
    // Of every change, in seconds.
    float m_AnimationDuration = 0.5f;
    std::vector<LightData> m_LightDatas;
    Ref<Renderer> m_OceanRenderer;
    std::vector<Ref<Renderer>> m_SkyboxRenderers;
    // The waves on the shore, by the shape of the board.
    std::vector<Ref<ParticleSystem>> m_ShoresIPad, m_ShoresIPhone;
    Colour m_TerrainDayColor = WHITE, m_TerrainNightColor = WHITE;
    // By the names of the worlds. All others have white light.
    std::map<std::string, Colour> m_WorldTints;
    Ref<ParticleSystem> m_FireworksBattery;

    Held<Material> m_OceanMaterial;
    std::vector<Held<Material>> m_SkyBoxMaterials;
    std::vector<Ref<NightTimeSwitch>> m_NightTimeSwitches;

    eLightType m_CurrentLightType = eLightType::DAY;
    sLook m_Look;
    // Of the world, now and in a moment.
    Colour m_Tint = WHITE, m_NextTint = WHITE;
    // Of sky and sea.
    float m_CurrentAlpha = 0;
    Tween m_LightAnimSequence, m_AmbienceOpacityTween, m_TintTween;
};
}
