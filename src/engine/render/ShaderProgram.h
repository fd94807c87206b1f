#pragma once

#include "engine/render/Material.h"

namespace engine
{
// What keeps light from a surface. Each asks a map many times at every point, which is most of what a lit surface costs.
enum class eShadows
{
    NONE,
    SUN,
    SUN_AND_SKY,
};

// A shader as the graphics driver runs it, made when it is first needed.
class ShaderProgram
{
public:
    static const ShaderProgram& Of(const Shader& shader, eShadows shadows = eShadows::NONE);
    // Makes one that a material has been loaded for, before it is needed: the driver takes several milliseconds for each. Most lit
    // surfaces take these shadows.
    static void MakeNext(eShadows usual);
    static void Expect(const Shader& shader);
    // Only writes how near things are to the light.
    static const ShaderProgram& Shadow();

    // Also tells it what all surfaces share.
    void Use() const;
    // Another texture may take the place of its main one.
    void SetMaterial(const Material& material, const Texture* mainTexture = nullptr) const;

    // Names that this program does not take are ignored.
    void Set(const char* name, std::span<const float> numbers) const;
    void Set(const char* name, const Matrix& matrix) const { Set(name, {&matrix.m_X.x, 16}); }
    void SetLight(const char* name, Colour amount) const { Set(name, {&amount.r, 3}); }
    void SetTexture(const char* name, int unit, unsigned texture) const;

private:
    struct sPlace
    {
        const sShaderInput* m_Input;
        int m_Place, m_PartPlace;
    };

    ShaderProgram(const Shader* shader, eShadows shadows);

    unsigned m_Program = 0;
    std::vector<sPlace> m_Places;
    mutable std::vector<std::pair<std::string, int>> m_Known;
};
}
