#pragma once

#include "engine/base/Matrix.h"
#include "engine/render/Shader.h"
#include "engine/render/Texture.h"

namespace engine
{
struct sMaterialColour
{
    std::string m_Name;
    Colour m_Colour;
    ENGINE_RECORD(m_Name, m_Colour)
};

// One for a number, four for a vector, sixteen for a matrix.
struct sMaterialNumbers
{
    std::string m_Name;
    std::vector<float> m_Numbers;
    ENGINE_RECORD(m_Name, m_Numbers)
};

struct sMaterialTexture
{
    std::string m_Name;
    Held<Texture> m_Texture;
    // The part of the picture that is shown: its size and lower left corner.
    Vector2 m_Scale{1, 1}, m_Offset;
    // It goes on beyond its edges, like waves on a sea.
    bool m_IsRepeated = false;
    ENGINE_RECORD(m_Name, m_Texture, m_Scale, m_Offset, m_IsRepeated)
};

// What a surface looks like: a shader, and what it is given. A material is shared by all who show it; a renderer makes a
// copy of its own when it is asked for one. Values that the shader does not know are ignored.
class Material : public Asset
{
    ENGINE_CLASS(Material, Asset)

public:
    // None when there is no such shader.
    static Held<Material> Make(std::string_view shader);
    // Shows pictures and letters as they are. All share it.
    static Ref<Material> Plain();
    Held<Material> Copy() const;

    std::string_view ShaderName() const { return m_Shader; }
    // None, and an error in the log once, when it names one that does not exist.
    const Shader* GetShader() const;
    // Keeps all values. False, and nothing happens, when there is no such shader.
    bool SetShader(std::string_view name);
    bool Has(std::string_view name) const { return GetShader() && GetShader()->Input(name); }

    // Reading gives what was set last, else what the shader takes without.
    Colour GetColour(std::string_view name = "_Color") const;
    void SetColour(std::string_view name, Colour colour);
    void SetColour(Colour colour) { SetColour("_Color", colour); }
    void SetAlpha(float alpha) { SetColour(GetColour().WithAlpha(alpha)); }
    float GetNumber(std::string_view name) const;
    void SetNumber(std::string_view name, float number);
    Vector4 GetVector(std::string_view name) const;
    void SetVector(std::string_view name, Vector4 vector);
    void SetMatrix(std::string_view name, const Matrix& matrix);
    Ref<Texture> GetTexture(std::string_view name = "_MainTex") const;
    void SetTexture(std::string_view name, Held<Texture> texture);
    void SetTexture(Held<Texture> texture) { SetTexture("_MainTex", std::move(texture)); }
    Vector2 TextureScale(std::string_view name = "_MainTex") const;
    Vector2 TextureOffset(std::string_view name = "_MainTex") const;
    void SetTexturePart(std::string_view name, Vector2 scale, Vector2 offset);

    // When it is drawn: solid things at 2000, clear ones from 3000 on.
    int Queue() const;
    void SetQueue(int queue) { m_Queue = queue; }

    // Seen by every material that takes this value, until the end of the run.
    static void SetGlobalColour(std::string_view name, Colour colour);
    static void SetGlobalNumber(std::string_view name, float number);
    static Colour GetGlobalColour(std::string_view name);
    static float GetGlobalNumber(std::string_view name);

    // It will be shown soon: its pictures get ready.
    void Expect() const;

    // For the renderer: what was set, or none.
    const sMaterialColour* FindColour(std::string_view name) const;
    const sMaterialNumbers* FindNumbers(std::string_view name) const;
    const sMaterialTexture* FindTexture(std::string_view name) const;

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    void SetNumbers(std::string_view name, std::span<const float> numbers);
    bool Takes(std::string_view name, eShaderInput kind) const;

    std::string m_Shader = "Shaders/Diffuse";
    int m_Queue = -1;
    std::vector<sMaterialColour> m_Colours;
    std::vector<sMaterialNumbers> m_Numbers;
    std::vector<sMaterialTexture> m_Textures;
    mutable const Shader* m_Found = nullptr;
};
}
