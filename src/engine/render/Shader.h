#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{
enum class eShaderInput
{
    NUMBER,
    VECTOR,
    MATRIX,
    // As people choose them; light is reckoned from them.
    COLOUR,
    TEXTURE,
};

struct sShaderInput
{
    eShaderInput m_Kind;
    std::string m_Name;
    // What a material gives that has not set it: this number for each component, or a white texture.
    float m_Default = 0;
};

// How a surface takes light, and how it meets what is behind it.
enum class eSurface
{
    // In sun and sky, with shadows.
    LIT,
    LIT_CLEAR,
    LIT_OVER,
    // In its own colours.
    PLAIN,
    PLAIN_CLEAR,
    // Makes what is behind it brighter, as rays and sparks do.
    PLAIN_GLOWING,
    PLAIN_OVER,
};

// What sets a surface apart from most.
enum class eTrait
{
    NONE,
    // Parts of it fade though it is solid: its alpha is how much of a pixel it covers.
    HAS_GAPS,
    // Of a clear one, something is seen although its colour is clear. Others aren't drawn then.
    OUTLASTS_COLOUR,
    // Only the shadows that fall there are seen.
    IS_SHADE,
};

// Draws surfaces of one kind. Each is found by its name and says in a line of the driver's language what paint a point
// gets; the rest is the same for all.
class Shader
{
public:
    // None when there is none of this name.
    static const Shader* Find(std::string_view name);
    static std::vector<std::string_view> Names();

    const std::string_view m_Name;
    const eSurface m_Surface;
    const std::vector<sShaderInput> m_Inputs;
    const std::string_view m_Paint, m_Shape;
    const eTrait m_Trait;

    const sShaderInput* Input(std::string_view name) const;
    bool IsLit() const { return m_Surface <= eSurface::LIT_OVER; }
    bool IsClear() const { return m_Surface != eSurface::LIT && m_Surface != eSurface::PLAIN; }
    bool IsOver() const { return m_Surface == eSurface::LIT_OVER || m_Surface == eSurface::PLAIN_OVER; }
    bool FadesWithColour() const { return m_Trait != eTrait::OUTLASTS_COLOUR && m_Trait != eTrait::IS_SHADE; }
    // Solid things are drawn first, then clear ones from far to near.
    int Queue() const { return IsClear() ? 3000 : 2000; }
};
}
