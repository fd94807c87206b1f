#pragma once

#include "engine/base/Colour.h"
#include "engine/scene/Layers.h"
#include "engine/scene/World.h"

namespace engine
{
enum class eLight
{
    // Shines everywhere along its object's z axis, with shadows.
    SUN,
    // Shines around its object, as far as its range.
    LAMP,
};

// Lights what is on its layers. A camera takes the sun that is meant for the fewest layers, and the nearest lamps.
class Light : public Component
{
    ENGINE_CLASS(Light, Component)

public:
    static const std::vector<Ref<Light>>& All();

    eLight Kind() const { return m_Kind; }
    Colour GetColour() const { return m_Colour; }
    void SetColour(Colour colour) { m_Colour = colour; }
    void SetIntensity(float intensity) { m_Intensity = intensity; }
    bool HasShadows() const { return m_HasShadows; }
    void SetShadows(bool hasShadows) { m_HasShadows = hasShadows; }
    // How wide the edges of its shadows are, in the world. Scenes in other units than tiles have their own.
    float Softness() const { return m_Softness; }
    void SetSoftness(float softness) { m_Softness = softness; }
    float Range() const { return m_Range; }
    unsigned Mask() const { return m_Mask; }
    // Colour and intensity in one, as amounts that can be added.
    Colour Strength() const;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    eLight m_Kind = eLight::SUN;
    Colour m_Colour = WHITE;
    float m_Intensity = 1;
    float m_Range = 10;
    bool m_HasShadows = true;
    float m_Softness = 0.035f;
    LayerSet m_Mask;
};

// What shines from all around: blue from above, and warm from the table below.
struct sSky
{
    Colour m_Above{0.81f, 0.91f, 1}, m_Below{1, 0.92f, 0.78f};
    float m_Intensity = 0.75f;
    ENGINE_RECORD(m_Above, m_Below, m_Intensity)
};

// Gives the world its sky. The last one that was switched on counts.
class SkyLight : public Component
{
    ENGINE_CLASS(SkyLight, Component)

public:
    // A bright day without any.
    static sSky Current();

    sSky m_Sky;

protected:
    void OnEnable() override;
    void OnDisable() override;
};
}
