/*
 * Keeps the values of a material in three lists, for colours, numbers and textures, which are
 * searched by name. Setting a value first asks the shader whether it has an input of that name and
 * kind, and drops the value if not. Reading falls back on the shader's default or on a fixed
 * value. The shader itself is looked up by name and then remembered in m_Found. Global colours and
 * numbers lie apart in two maps, which are not checked against a shader.
 */
#include "engine/render/Material.h"

#include "engine/base/PerRun.h"
#include "engine/render/PictureFiles.h"
#include "engine/render/ShaderProgram.h"

#include <algorithm>
#include <map>

namespace engine
{
ENGINE_FIELDS(Material, m_Shader, m_Queue, m_Colours, m_Numbers, m_Textures)

namespace
{
// The night colours everything, and at first there is none.
PerRun<std::map<std::string, Colour, std::less<>>> s_GlobalColours(
    [] { return std::map<std::string, Colour, std::less<>>{{"_NightColor", WHITE}}; });
PerRun<std::map<std::string, float, std::less<>>> s_GlobalNumbers;

// The return type follows list.front(), so a const list gives a pointer to const. The pointer
// holds only until the list grows or is cleared.
template <class List>
auto FindIn(List& list, std::string_view name) -> decltype(&list.front())
{
    for (auto& one : list)
        if (one.m_Name == name)
            return &one;
    return nullptr;
}

// A new entry gets its name, and the rest keeps the defaults of T. So a texture and its part can
// be set in either order: a part that comes first makes an entry without a texture, and a texture
// that comes first is shown whole.
template <class T>
T& FindOrAdd(std::vector<T>& list, std::string_view name)
{
    if (T* const found = FindIn(list, name))
        return *found;
    return list.emplace_back(T{std::string(name)});
}
}

Held<Material> Material::Make(std::string_view shader)
{
    if (!Shader::Find(shader))
        return {};
    const Held<Material> material = MakeAsset<Material>();
    material->SetShader(shader);
    return material;
}

Ref<Material> Material::Plain()
{
    static PerRun<Held<Material>> s_Plain([] { return Make("Unlit/Transparent"); });
    return *s_Plain;
}

// m_Found is left out, since it only remembers what m_Shader names; the copy looks it up by
// itself.
Held<Material> Material::Copy() const
{
    const Held<Material> copy = MakeAsset<Material>(Name());
    copy->m_Shader = m_Shader;
    copy->m_Queue = m_Queue;
    copy->m_Colours = m_Colours;
    copy->m_Numbers = m_Numbers;
    copy->m_Textures = m_Textures;
    return copy;
}

const Shader* Material::GetShader() const
{
    // The fallback is remembered like a shader that was found, which keeps the error from being
    // logged at each call. m_Shader still holds the name that was asked for.
    if (!m_Found && !(m_Found = Shader::Find(m_Shader)))
    {
        LogError("the material \"" + Name() + "\" asks for a shader \"" + m_Shader + "\", which does not exist; it is shown without light");
        m_Found = Shader::Find("Unlit/Texture");
    }
    return m_Found;
}

bool Material::SetShader(std::string_view name)
{
    const Shader* const found = Shader::Find(name);
    // The pointer and the name change together or not at all, otherwise GetShader would go on
    // returning the old shader under a new name.
    if (found)
    {
        m_Found = found;
        m_Shader = name;
        ShaderProgram::Expect(*found);
    }
    return found;
}

bool Material::Takes(std::string_view name, eShaderInput kind) const
{
    const sShaderInput* const input = GetShader()->Input(name);
    // The kind must match too: a vector given to an input that is a number is dropped.
    return input && input->m_Kind == kind;
}

Colour Material::GetColour(std::string_view name) const
{
    if (const auto* const set = FindColour(name))
        return set->m_Colour;
    const sShaderInput* const input = GetShader()->Input(name);
    // Only a default of exactly 0 reads as CLEAR. Any other default, and a name the shader does
    // not know, reads as WHITE.
    return input && input->m_Default == 0 ? CLEAR : WHITE;
}

void Material::SetColour(std::string_view name, Colour colour)
{
    if (Takes(name, eShaderInput::COLOUR))
        FindOrAdd(m_Colours, name).m_Colour = colour;
}

float Material::GetNumber(std::string_view name) const { return GetVector(name).x; }

void Material::SetNumber(std::string_view name, float number)
{
    if (Takes(name, eShaderInput::NUMBER))
        SetNumbers(name, {&number, 1});
}

// What was set comes first, with 0 for parts it lacks: a number 3 reads as 3, 0, 0, 0. If nothing
// was set, the shader's default fills all four parts, so a default of 1 reads as 1, 1, 1, 1. An
// unknown name gives zeros.
Vector4 Material::GetVector(std::string_view name) const
{
    Vector4 vector;
    float* const parts[] = {&vector.x, &vector.y, &vector.z, &vector.w};
    const auto* const set = FindNumbers(name);
    const sShaderInput* const input = GetShader()->Input(name);
    for (std::size_t i = 0; i < 4; ++i)
        *parts[i] = set ? i < set->m_Numbers.size() ? set->m_Numbers[i] : 0 : input ? input->m_Default : 0;
    return vector;
}

void Material::SetVector(std::string_view name, Vector4 vector)
{
    if (Takes(name, eShaderInput::VECTOR))
        SetNumbers(name, {&vector.x, 4});
}

// Sixteen floats are read onwards from m_X.x, so the layout of Matrix must keep them next to each
// other.
void Material::SetMatrix(std::string_view name, const Matrix& matrix)
{
    if (Takes(name, eShaderInput::MATRIX))
        SetNumbers(name, {&matrix.m_X.x, 16});
}

void Material::SetNumbers(std::string_view name, std::span<const float> numbers)
{
    FindOrAdd(m_Numbers, name).m_Numbers.assign(numbers.begin(), numbers.end());
}

Ref<Texture> Material::GetTexture(std::string_view name) const
{
    const auto* const set = FindTexture(name);
    return set ? Ref<Texture>(set->m_Texture) : Ref<Texture>();
}

void Material::SetTexture(std::string_view name, Held<Texture> texture)
{
    if (Takes(name, eShaderInput::TEXTURE))
        FindOrAdd(m_Textures, name).m_Texture = std::move(texture);
}

Vector2 Material::TextureScale(std::string_view name) const
{
    const auto* const set = FindTexture(name);
    return set ? set->m_Scale : Vector2{1, 1};
}

Vector2 Material::TextureOffset(std::string_view name) const
{
    const auto* const set = FindTexture(name);
    return set ? set->m_Offset : Vector2();
}

void Material::SetTexturePart(std::string_view name, Vector2 scale, Vector2 offset)
{
    if (!Takes(name, eShaderInput::TEXTURE))
        return;
    sMaterialTexture& texture = FindOrAdd(m_Textures, name);
    texture.m_Scale = scale;
    texture.m_Offset = offset;
}

// A queue below 0, as at first, leaves the choice to the shader; 0 itself counts as set.
int Material::Queue() const { return m_Queue >= 0 ? m_Queue : GetShader()->Queue(); }

void Material::SetGlobalColour(std::string_view name, Colour colour) { (*s_GlobalColours)[std::string(name)] = colour; }

void Material::SetGlobalNumber(std::string_view name, float number) { (*s_GlobalNumbers)[std::string(name)] = number; }

// A name that was never set reads as CLEAR, unlike GetColour, which gives WHITE for an unknown
// one.
Colour Material::GetGlobalColour(std::string_view name)
{
    const auto found = s_GlobalColours->find(name);
    return found == s_GlobalColours->end() ? CLEAR : found->second;
}

float Material::GetGlobalNumber(std::string_view name)
{
    const auto found = s_GlobalNumbers->find(name);
    return found == s_GlobalNumbers->end() ? 0 : found->second;
}

void Material::Expect() const
{
    for (const sMaterialTexture& texture : m_Textures)
        if (texture.m_Texture && !texture.m_Texture->IsOnCard())
            PictureFiles::Expect(*texture.m_Texture);
}

const sMaterialColour* Material::FindColour(std::string_view name) const { return FindIn(m_Colours, name); }
const sMaterialNumbers* Material::FindNumbers(std::string_view name) const { return FindIn(m_Numbers, name); }
const sMaterialTexture* Material::FindTexture(std::string_view name) const { return FindIn(m_Textures, name); }

void Material::OnCreate()
{
    // Asks Shader::Find and not GetShader, so a wrong name neither logs an error here nor settles
    // on the fallback.
    if (const Shader* const shader = Shader::Find(m_Shader))
        ShaderProgram::Expect(*shader);
    // Repeating is switched on in the texture itself, not in this material, so other materials
    // with the same texture are affected too.
    for (const sMaterialTexture& texture : m_Textures)
        if (texture.m_IsRepeated && texture.m_Texture)
            texture.m_Texture->SetRepeated(true);
}

void Material::OnDestroy() { m_Textures.clear(); }
}
