/*
 * Lights and skies join a list when they are enabled and leave it when they are disabled, so each
 * list is in the order of enabling. The sky in force is the last entry, or a default sSky when
 * there is none.
 */
#include "engine/render/Light.h"

namespace engine
{
ENGINE_FIELDS(Light, m_Kind, m_Colour, m_Intensity, m_Range, m_HasShadows, m_Softness, m_Mask)
ENGINE_FIELDS(SkyLight, m_Sky)

namespace
{
PerRun<std::vector<Ref<Light>>> s_Lights;
PerRun<std::vector<Ref<SkyLight>>> s_Skies;
}

const std::vector<Ref<Light>>& Light::All() { return *s_Lights; }

Colour Light::Strength() const { return m_Colour.ToLight() * m_Intensity; }

void Light::OnEnable() { s_Lights->push_back(this); }
void Light::OnDisable() { std::erase(*s_Lights, Ref<Light>(this)); }

sSky SkyLight::Current() { return s_Skies->empty() ? sSky() : s_Skies->back()->m_Sky; }

void SkyLight::OnEnable() { s_Skies->push_back(this); }
void SkyLight::OnDisable() { std::erase(*s_Skies, Ref<SkyLight>(this)); }
}
