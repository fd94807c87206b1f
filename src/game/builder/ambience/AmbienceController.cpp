/*
 * Blends sun, sky, sea and the night on the grounds between looks. Each change of light goes
 * through Show, which keeps the look in m_Look and hands it to the light, the materials and the
 * global shader values. The mode of the game moves a second value, m_CurrentAlpha, which fades sky
 * and sea, and the world a third, m_Tint. The three have tweens of their own and meet in Show and
 * ShowOpacity, so one can change while another is still moving. Init has to come first, as it
 * makes the material copies that these methods write to.
 */
#include "game/builder/ambience/AmbienceController.h"

#include "audio/LoopingSFXHelper.h"
#include "core/extensions/ListExtensions.h"
#include "engine/tween/Motions.h"
#include "game/catalogue/PlayState.h"
#include "game/catalogue/tables/BuilderModeSaveData.h"
#include "game/grid/board/Board.h"
#include "game/grid/board/Grid.h"
#include "game/grid/pieces/GridObject.h"
#include "game/stunts/rides/NightTimeSwitch.h"
#include "game/stunts/rides/NightTimeSwitchComponent.h"
#include "ui/flow/FlowManager.h"

namespace game
{
ENGINE_FIELDS(AmbienceController, m_CurrentLight, m_SkyLight, m_AnimationDuration, m_LightDatas, m_OceanRenderer, m_SkyboxRenderers,
              m_ShoresIPad, m_ShoresIPhone, m_TerrainDayColor, m_TerrainNightColor, m_WorldTints, m_FireworksBattery)

namespace
{
constexpr const char* CUSTOM_SHADER_NIGHT_COLOR_KEY = "_NightColor";
constexpr const char* CUSTOM_SHADER_GLOW_VALUE_KEY = "_GlowIntensity";
constexpr const char* SKYBOX_BLEND_KEY = "_Blend1";
constexpr const char *OCEAN_COLOR = "_Color", *OCEAN_TEXTURE_COLOR = "_TextureColor", *OCEAN_NOISE_COLOR = "_NoiseColor";
// Before all other clear things.
constexpr int OCEAN_RENDER_QUEUE = 2999;

// The sun, at the beginning of the intro and from its end on.
constexpr Vector3 DIRECTIONAL_LIGHT_INITIAL_LOCAL_ROTATION{58.6f, 22, 329.36f};
constexpr Vector3 DIRECTIONAL_LIGHT_FINAL_LOCAL_ROTATION{71.17f, 327.09f, 329.36f};

// From close by, the shade of things is a large part of the picture: under the open sky it is lighter than in the room.
constexpr float SUN_OUTDOORS = 0.9f, SKY_OUTDOORS = 1.35f;

// As long as the board needs for its new colours.
constexpr float WORLD_SECONDS = 1;

constexpr const char* LAUNCH_INTRO_VIEW = "INTRO_BUILDER_SHOW_CASE";
// The waves wait until the launch intro has come down to them.
constexpr float LAUNCH_INTRO_WAVES_DELAY = 8;

const LoopingSFXHelper NIGHT_SFX{"QVBX_AMB_Night_START", "QVBX_AMB_Night_LOOP", "QVBX_AMB_Night_END", "NightAmbienceLoopSFX"};
const LoopingSFXHelper FIREWORKS_SFX{"QVBX_AP_Fireworks_START", "QVBX_AP_Fireworks_LOOP", "QVBX_AP_Fireworks_END", "FireworksSFXTag"};
}

// The order matters: the materials are copied before anything is shown on them, and the levers are
// collected before SetToLightInstantly, so that they are set to day along with the light.
void AmbienceController::Init(bool playIntroSequence, float introDuration)
{
    CopyMaterials();
    if (const Ref<Board> current = Board::Current())
        for (const Ref<NightTimeSwitchComponent>& lever : current->GetAllGridObjectComponentsOfType<NightTimeSwitchComponent>(true))
            if (lever->GetNightTimeSwitch())
                AddNightTimeSwitch(lever->GetNightTimeSwitch());
    SetToLightInstantly(eLightType::DAY);
    ShowOpacity(0);
    m_OceanRenderer->Owner()->SetActive(false);
    SetWaves(false);

    const Ref<SceneObject> sun = m_CurrentLight->Owner();
    sun->SetLocalAngles(playIntroSequence ? DIRECTIONAL_LIGHT_INITIAL_LOCAL_ROTATION : DIRECTIONAL_LIGHT_FINAL_LOCAL_ROTATION);
    if (playIntroSequence)
        TurnTo(sun, DIRECTIONAL_LIGHT_FINAL_LOCAL_ROTATION, introDuration).Ease(eEase::LINEAR);
}

// Parts of the sky with the same material share its copy.
void AmbienceController::CopyMaterials()
{
    // The key is the original material. If three parts use two materials, the first part of each
    // makes a copy, the third finds one, and m_SkyBoxMaterials holds two entries.
    std::map<Ref<Material>, Held<Material>> copies;
    for (const Ref<Renderer>& part : m_SkyboxRenderers)
    {
        Held<Material>& copy = copies[part->SharedMaterial()];
        if (!copy)
            m_SkyBoxMaterials.push_back(copy = part->SharedMaterial()->Copy());
        part->SetSharedMaterial(copy);
    }
    m_OceanMaterial = m_OceanRenderer->SharedMaterial()->Copy();
    m_OceanMaterial->SetQueue(OCEAN_RENDER_QUEUE);
    m_OceanRenderer->SetSharedMaterial(m_OceanMaterial);
}

void AmbienceController::InitializeDelegates()
{
    PlayState::Now().m_OnModeSwitch.AddOnce(this, &AmbienceController::OnGameModeSwitch);
    // The child may ride off at any moment.
    for (const Held<Material>& sky : m_SkyBoxMaterials)
        sky->Expect();
}

void AmbienceController::OnDestroy()
{
    // The tweens end first, otherwise one of them could write its night over the day that is set
    // below.
    m_AmbienceOpacityTween.Kill();
    m_LightAnimSequence.Kill();
    m_TintTween.Kill();
    // It is day on the other screens, where the layout may be seen, too.
    ShowNight(0);
    for (const Ref<NightTimeSwitch>& lever : m_NightTimeSwitches)
        if (lever)
            lever->Switch(eLightType::DAY, true);
    NIGHT_SFX.StopLoopingSFX();
    StopFireworks();
}

// Day and night

const AmbienceController::LightData* AmbienceController::FindLight(eLightType lightType) const
{
    const auto found = std::ranges::find(m_LightDatas, lightType, &LightData::m_ID);
    return found == m_LightDatas.end() ? nullptr : &*found;
}

void AmbienceController::SetToLight(eLightType lightType)
{
    if (!m_LightAnimSequence.IsOver())
        return;
    if (const LightData* const light = FindLight(lightType))
    {
        // The type changes at the start of the blend, not at its end: a lever that is added
        // meanwhile already gets the new one.
        m_CurrentLightType = lightType;
        m_LightAnimSequence = ShowSoftly({*light, lightType == eLightType::NIGHT ? 1.0f : 0.0f});
        for (const Ref<NightTimeSwitch>& lever : m_NightTimeSwitches)
            lever->Switch(lightType, false);
    }
    TryPlayNightAmbienceSFX();
}

void AmbienceController::Switch()
{
    if (PlayState::Now().m_Mode != eGameMode::AR_MODE)
        SetToLight(m_CurrentLightType == eLightType::DAY ? eLightType::NIGHT : eLightType::DAY);
}

void AmbienceController::SetToLightInstantly(eLightType lightType)
{
    // Unlike SetToLight, this isn't dropped during a blend but ends it, so that the blend can't
    // write over the new look.
    m_LightAnimSequence.Kill();
    if (const LightData* const light = FindLight(lightType))
    {
        m_CurrentLightType = lightType;
        Show({*light, lightType == eLightType::NIGHT ? 1.0f : 0.0f});
        for (const Ref<NightTimeSwitch>& lever : m_NightTimeSwitches)
            lever->Switch(lightType, true);
    }
    TryPlayNightAmbienceSFX();
}

// Goes linearly from one look to the other: an intensity of 1 on its way to 0.2 is 1 + (0.2 - 1) *
// 0.25 = 0.8 at a ratio of 0.25. What isn't mixed, such as m_ID, stays as it is in the first look.
AmbienceController::sLook AmbienceController::Mix(const sLook& from, const sLook& to, float ratio)
{
    const auto mix = [ratio](auto& value, const auto& end) { value = value + (end - value) * ratio; };
    const LightData& end = to.m_Data;
    sLook look = from;
    LightData& data = look.m_Data;
    mix(data.m_TargetColor, end.m_TargetColor);
    mix(data.m_LightIntensity, end.m_LightIntensity);
    mix(data.m_AmbientLight.m_Above, end.m_AmbientLight.m_Above);
    mix(data.m_AmbientLight.m_Below, end.m_AmbientLight.m_Below);
    mix(data.m_AmbientLight.m_Intensity, end.m_AmbientLight.m_Intensity);
    mix(data.m_OceanColor, end.m_OceanColor);
    mix(data.m_OceanTextureColor, end.m_OceanTextureColor);
    mix(data.m_OceanNoiseColor, end.m_OceanNoiseColor);
    mix(data.m_SkyBoxBlendValue, end.m_SkyBoxBlendValue);
    mix(look.m_Night, to.m_Night);
    return look;
}

Tween AmbienceController::ShowSoftly(const sLook& look)
{
    // The start is a copy of what is shown at this moment, so a blend that follows a killed one
    // goes on without a jump.
    return Animate(
               this, [] { return 0.0f; }, [this, from = m_Look, look](float ratio) { Show(Mix(from, look, ratio)); }, 1,
               m_AnimationDuration)
        .Ease(eEase::LINEAR);
}

void AmbienceController::Show(const sLook& look)
{
    m_Look = look;
    // The tint is applied only on the way out and never stored in m_Look. Otherwise it would be
    // multiplied in again with each frame of a blend.
    m_CurrentLight->SetColour(look.m_Data.m_TargetColor * m_Tint);
    for (const Held<Material>& sky : m_SkyBoxMaterials)
        sky->SetNumber(SKYBOX_BLEND_KEY, look.m_Data.m_SkyBoxBlendValue);
    ShowNight(look.m_Night);
    // Sun intensity, sky light and sea depend on both the look and the alpha, so they have to be
    // set again for the new look.
    ShowOpacity(m_CurrentAlpha);
}

void AmbienceController::ShowNight(float night) const
{
    // These values are global and don't go with this component, which is why OnDestroy sets them
    // back to day.
    Material::SetGlobalColour(CUSTOM_SHADER_NIGHT_COLOR_KEY, m_TerrainDayColor + (m_TerrainNightColor - m_TerrainDayColor) * night);
    Material::SetGlobalNumber(CUSTOM_SHADER_GLOW_VALUE_KEY, night);
}

void AmbienceController::SetWorld(std::string_view id, bool isAtOnce)
{
    // The first match in the order of the map wins. With the keys "WINTER" and
    // "WINTER_WONDERLAND", an id that begins with the longer one still gets the tint of the
    // shorter.
    const auto tint = std::ranges::find_if(m_WorldTints, [id](const auto& world) { return id.starts_with(world.first); });
    const Colour next = tint == m_WorldTints.end() ? WHITE : tint->second;
    // A call for the tint that is already the goal lets a running blend go on. With isAtOnce it
    // passes, so that it can finish that blend immediately.
    if (std::exchange(m_NextTint, next) == next && !isAtOnce)
        return;
    m_TintTween.Kill();
    const auto blend = [this, from = m_Tint, next](float ratio)
    {
        m_Tint = from + (next - from) * ratio;
        // Shows the same look again with the new tint. A light blend that runs at the same time
        // picks up m_Tint in its own calls of Show.
        Show(m_Look);
    };
    if (isAtOnce)
        blend(1);
    else
        m_TintTween = Animate(this, [] { return 0.0f; }, blend, 1, WORLD_SECONDS);
}

void AmbienceController::TryPlayNightAmbienceSFX() const
{
    if (AudioManager::IsInstanceNull())
        return;
    const bool isNight = m_CurrentLightType == eLightType::NIGHT;
    // Acts only if the sound doesn't fit the light, so repeated calls don't start the loop anew.
    if (AudioManager::Instance()->IsLoopingSFXPlaying(NIGHT_SFX.m_TagName) != isNight)
        isNight ? NIGHT_SFX.PlayLoopingSFX(false) : NIGHT_SFX.StopLoopingSFX();
}

void AmbienceController::AddNightTimeSwitch(Ref<NightTimeSwitch> nightTimeSwitch)
{
    if (std::ranges::find(m_NightTimeSwitches, nightTimeSwitch) != m_NightTimeSwitches.end())
        return;
    m_NightTimeSwitches.push_back(nightTimeSwitch);
    // A lever may come in the middle of the night, so it takes over the present light instead of
    // beginning with day.
    nightTimeSwitch->Init(m_CurrentLightType, m_AnimationDuration);
}

// Nobody could bring the day back.
void AmbienceController::RemoveNightTimeSwitch(Ref<NightTimeSwitch> nightTimeSwitch)
{
    std::erase(m_NightTimeSwitches, nightTimeSwitch);
    if (!m_NightTimeSwitches.empty() || m_CurrentLightType == eLightType::DAY)
        return;
    // It may just have become night.
    m_LightAnimSequence.Complete();
    // SetToLight drops its call while a blend runs, so this works only after the blend has been
    // completed.
    SetToLight(eLightType::DAY);
}

// Sky and sea

void AmbienceController::OnGameModeSwitch(eGameMode gameMode)
{
    const bool isDriving = gameMode == eGameMode::NAVIGATION_MODE;
    SetWaves(isDriving);
    // Building and AR hide sky and sea. Driving shows both; any other mode shows the sky but, as
    // isDriving is false, no sea.
    const float alpha = gameMode == eGameMode::BUILD_MODE || gameMode == eGameMode::AR_MODE ? 0 : 1;
    // Over the room it fades away.
    if (alpha == 1)
        m_OceanRenderer->Owner()->SetActive(isDriving);
    m_AmbienceOpacityTween.Kill();
    // It starts from the present alpha, so a change of mode halfway through a fade turns round
    // from there.
    m_AmbienceOpacityTween =
        Animate(this, [this] { return m_CurrentAlpha; }, [this](float value) { ShowOpacity(value); }, alpha, m_AnimationDuration);
    m_AmbienceOpacityTween.OnComplete(
        [this, alpha] { alpha == 1 ? m_OnTransitionToNavigationModeDone.Raise() : m_OceanRenderer->Owner()->SetActive(false); });
}

void AmbienceController::ShowOpacity(float alpha)
{
    m_CurrentAlpha = alpha;
    const LightData& data = m_Look.m_Data;
    // Indoors, at alpha 0, the factor is 1. At alpha 0.5 the sun has 0.95 and the sky light 1.175
    // of its intensity, at alpha 1 they have 0.9 and 1.35.
    m_CurrentLight->SetIntensity(data.m_LightIntensity * Lerp(1.0f, SUN_OUTDOORS, alpha));
    m_SkyLight->m_Sky = data.m_AmbientLight;
    // Only the light from above takes the tint of the world; the light from below keeps its own
    // colour.
    m_SkyLight->m_Sky.m_Above = data.m_AmbientLight.m_Above * m_Tint;
    m_SkyLight->m_Sky.m_Intensity *= Lerp(1.0f, SKY_OUTDOORS, alpha);
    m_OceanMaterial->SetColour(OCEAN_COLOR, data.m_OceanColor.WithAlpha(alpha));
    m_OceanMaterial->SetColour(OCEAN_TEXTURE_COLOR, data.m_OceanTextureColor.WithAlpha(alpha));
    // The noise keeps its own share: with an alpha of 0.4 in the data and a fade of 0.5 it gets
    // 0.2. The two colours above simply take the fade as their alpha.
    m_OceanMaterial->SetColour(OCEAN_NOISE_COLOR, data.m_OceanNoiseColor.WithAlpha(alpha * data.m_OceanNoiseColor.a));
    for (const Held<Material>& sky : m_SkyBoxMaterials)
        sky->SetAlpha(alpha);
    for (const Ref<Renderer>& sky : m_SkyboxRenderers)
        sky->SetEnabled(alpha > 0);
}

void AmbienceController::SetWaves(bool areOn)
{
    const Ref<View> view = FlowManager::IsInstanceNull() ? nullptr : FlowManager::Instance()->CurrentView();
    const float delay = view && view->Key() == LAUNCH_INTRO_VIEW ? LAUNCH_INTRO_WAVES_DELAY : 0;
    const Ref<Board> layout = Board::Current();
    // The grid of the layout decides which shore is used, and the device only when there is no
    // board.
    const bool isForTablet = layout ? layout->GetGrid()->GridSizeParameters().IsForTablet() : Global::Device::HasTabletLayout();
    for (const Ref<ParticleSystem>& wave : isForTablet ? m_ShoresIPad : m_ShoresIPhone)
    {
        wave->SetDelay(delay);
        areOn ? wave->Play() : wave->StopAndClear();
    }
}

void AmbienceController::ForceStopWaves() { SetWaves(false); }

// The finished blueprint

void AmbienceController::SetInPayoffMode()
{
    OnGameModeSwitch(eGameMode::NAVIGATION_MODE);
    StartFireworks();
    // Only the look turns to night here. m_CurrentLightType stays, so neither the levers nor the
    // night sound follow, and m_Night keeps its value for the grounds.
    const LightData* const night = FindLight(eLightType::NIGHT);
    if (!night)
        return;
    m_LightAnimSequence.Kill();
    // The layout itself stays in the light of its day.
    sLook look{*night, m_Look.m_Night};
    look.m_Data.m_TargetColor = m_Look.m_Data.m_TargetColor;
    look.m_Data.m_LightIntensity = m_Look.m_Data.m_LightIntensity;
    m_LightAnimSequence = ShowSoftly(look);
}

void AmbienceController::StartFireworks()
{
    if (m_FireworksBattery)
        m_FireworksBattery->Play();
    // A second call while the loop is playing leaves the sound alone.
    if (!AudioManager::Instance()->IsLoopingSFXPlaying(FIREWORKS_SFX.m_TagName))
        AudioManager::Instance()->PlayLoopingSFX(FIREWORKS_SFX.m_TagName, FIREWORKS_SFX.m_StartSFXName, FIREWORKS_SFX.m_LoopingSFXName,
                                                 FIREWORKS_SFX.m_EndSFXName, 1, false);
}

void AmbienceController::StopFireworks()
{
    if (m_FireworksBattery)
        m_FireworksBattery->Stop();
    FIREWORKS_SFX.StopLoopingSFX();
}
}
