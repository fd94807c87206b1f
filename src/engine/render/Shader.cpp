#include "engine/render/Shader.h"

#include <map>

namespace engine
{
namespace
{
struct sShaderLine
{
    std::string_view m_Name;
    eSurface m_Surface;
    std::string_view m_Inputs;
    std::string_view m_Paint;
    std::string_view m_Shape = "at";
    eTrait m_Trait = eTrait::NONE;
};

// A paint is made of `corner`, the colour of the mesh at this point; `tint`, that of the instance, which otherwise takes part in _Color;
// `uv` and `uv2`; `place` in the world, and `spot` on the mesh; and Read, which looks a texture up. `Between(low, x, high)` is 1 inside
// and 0 outside. Inputs are numbers unless they say otherwise.
// A shape tells where a corner of the mesh goes that lies `at` a place of the model, whose middle stands at `origin` in the world.
constexpr sShaderLine SHADERS[] = {
    {"Shaders/Diffuse", eSurface::LIT, "colour _Color=1, texture _MainTex", "corner * _Color * Read(_MainTex, uv)"},
    {"Shaders/Transparent/Diffuse", eSurface::LIT_CLEAR, "colour _Color=1, texture _MainTex", "corner * _Color * Read(_MainTex, uv)"},
    {"Shaders/DiffuseOverGeo", eSurface::LIT_OVER, "colour _Color=1, texture _MainTex", "corner * _Color * Read(_MainTex, uv)"},
    // Toys: parts of the model marked 1 and 2 take the two colours, and those marked 3 shine at night.
    {"Toys/Plastic", eSurface::LIT, "colour _Color=1, colour _TrimColor=1",
     "Lamp(corner * (abs(uv.x - 1) < 0.5 ? _Color : abs(uv.x - 2) < 0.5 ? _TrimColor : vec4(1)), uv.x > 2.5)"},
    // The same for wagons, on which crash walls leave a decal for a while.
    {"Toys/Wagon", eSurface::LIT, "colour _Color=1, colour _TrimColor=1, clear _DecalTex, _AlphaDecal",
     "PassBy(Lamp(Decal(corner * (abs(uv.x - 1) < 0.5 ? _Color : abs(uv.x - 2) < 0.5 ? _TrimColor : vec4(1)), "
     "Read(_DecalTex, spot.xz * 2 + spot.y + 0.5), _AlphaDecal), uv.x > 2.5))",
     "at", eTrait::HAS_GAPS},
    // What stands on the board: as toys, with the camera's window in it, wide except in what the second coordinate marks.
    {"Toys/Wall", eSurface::LIT, "colour _Color=1, colour _TrimColor=1",
     "Lamp(SeeThrough(corner * (abs(uv.x - 1) < 0.5 ? _Color : abs(uv.x - 2) < 0.5 ? _TrimColor : vec4(1)), uv.y > 0.5), uv.x > 2.5)", "at",
     eTrait::HAS_GAPS},
    // Engines: every corner points into one picture, the skin. Its lowest row has plain colours, for wheels and eyes, which stay
    // clean; the first of them shines at night.
    {"Toys/Skin", eSurface::LIT, "colour _Color=1, texture _MainTex, clear _DecalTex, _AlphaDecal",
     "PassBy(Lamp(Decal(corner * _Color * Read(_MainTex, uv), Read(_DecalTex, uv * vec2(2, 3.3)), _AlphaDecal * step(0.0625, uv.y)), "
     "uv.x + uv.y < 0.09))",
     "at", eTrait::HAS_GAPS},
    // What stands around the toys: at night they are brighter.
    {"Toys/Room", eSurface::LIT, "colour _Color=1", "corner * _Color * vec4(_NightColor, 1)"},
    {"Toys/Ghost", eSurface::LIT_CLEAR, "colour _Color=1", "vec4(mix(corner.rgb * tint.rgb, _Color.rgb, 0.7), _Color.a)", "at",
     eTrait::OUTLASTS_COLOUR},
    // The real table below a layout in the room.
    {"Toys/Fallen Shadow", eSurface::LIT_CLEAR, "colour _Color=1", "Shade(_Color)", "at", eTrait::IS_SHADE},
    {"Toys/Ramp", eSurface::LIT, "colour _Color=1, texture _MainTex, texture _RampTex1, texture _RampTex2, _Ratio",
     "corner * _Color * mix(Read(_RampTex1, Read(_MainTex, uv).rg), Read(_RampTex2, Read(_MainTex, uv).rg), _Ratio)"},
    {"Toys/Clear Ramp", eSurface::LIT_CLEAR, "colour _Color=1, texture _MainTex, texture _RampTex1, texture _RampTex2, _Ratio",
     "corner * _Color * mix(Read(_RampTex1, Read(_MainTex, uv).rg), Read(_RampTex2, Read(_MainTex, uv).rg), _Ratio)"},
    // It hangs from the shoulders. Wind lifts it, and it waves as often as its wearer passes another bit of the world.
    {"Toys/Cape", eSurface::LIT, "colour _Color=1, texture _MainTex, _Speed", "corner * _Color * Read(_MainTex, uv)",
     "Wave(at, clamp((0.46 - at.y) * 4, 0, 1), min(_Speed / 14, 1.5), (origin.x + origin.z) * 16)"},

    {"Unlit/Texture", eSurface::PLAIN, "colour _Color=1, texture _MainTex", "corner * _Color * Read(_MainTex, uv)"},
    {"Unlit/Transparent", eSurface::PLAIN_CLEAR, "colour _Color=1, texture _MainTex", "corner * _Color * Read(_MainTex, uv)"},
    // Drops and snowflakes: light comes from all sides through them, a little more from above.
    {"Toys/Drop", eSurface::PLAIN_CLEAR, "colour _Color=1",
     "corner * _Color * vec4(_NightColor * mix(vec3(0.7, 0.85, 1), vec3(1), normalize(normal).y * 0.5 + 0.5), 1)"},
    {"Unlit/Glowing", eSurface::PLAIN_GLOWING, "colour _Color=1, texture _MainTex", "corner * _Color * Read(_MainTex, uv)"},
    {"Pembo Studios/Unlit Transparent", eSurface::PLAIN_CLEAR, "colour _Color=1, texture _MainTex", "corner * _Color * Read(_MainTex, uv)"},
    {"PemboStudios/UnlitBlendColorOver", eSurface::PLAIN_OVER, "colour _Color=1, texture _MainTex", "corner * _Color * Read(_MainTex, uv)"},
    {"PemboStudios/UnlitBlendLocked", eSurface::PLAIN_CLEAR, "colour _Color=1, texture _MainTex, _Locked",
     // In its shadows a thing keeps its shape, and what has eyes goes on looking.
     "vec4(mix(corner.rgb * tint.rgb * Read(_MainTex, uv).rgb, mix(_Color.rgb, vec3(0.8, 0.77, 1.3), 0.8 * dot(Read(_MainTex, uv).rgb, "
     "vec3(0.3, 0.55, 0.15))), _Locked), corner.a * tint.a * _Color.a * Read(_MainTex, uv).a)"},
    {"Unlit/Ramp", eSurface::PLAIN_CLEAR,
     "colour _Color=1, texture _MainTex, texture _RampTex, texture _RampTex1, texture _RampTex2, _Ratio",
     "corner * _Color * vec4(Read(_RampTex, uv).rgb * mix(Read(_RampTex1, uv), Read(_RampTex2, uv), _Ratio).rgb, Read(_MainTex, uv).a)"},
    // The same on a wall, which is looked through from behind.
    {"Unlit/Ramp On Wall", eSurface::PLAIN_CLEAR, "colour _Color=1, texture _MainTex, texture _RampTex1, texture _RampTex2, _Ratio",
     "gl_FrontFacing ? corner * _Color * vec4(mix(Read(_RampTex1, uv), Read(_RampTex2, uv), _Ratio).rgb, Read(_MainTex, uv).a) : vec4(0)"},
    {"Unlit/Sky", eSurface::PLAIN_CLEAR, "colour _Color=1, texture _MainTex, texture _SecondTex, _Blend1",
     "corner * _Color * mix(Read(_MainTex, uv), Read(_SecondTex, uv), _Blend1)"},
    {"Unlit/Ocean", eSurface::PLAIN_CLEAR,
     "colour _Color=1, colour _TextureColor=1, colour _NoiseColor=1, texture _MainTex, texture _NoiseTex",
     "corner * Over(Over(_Color, _TextureColor * Read(_MainTex, uv)), _NoiseColor * Read(_NoiseTex, uv))", "at", eTrait::OUTLASTS_COLOUR},

    // Shown between two heights of the world, or between two places from left to right.
    {"Pembo Studios/Clip Height Alpha", eSurface::PLAIN_CLEAR, "colour _Color=1, texture _MainTex, _PositionBottom=-1e9, _PositionTop=1e9",
     "corner * _Color * Read(_MainTex, uv) * vec4(1, 1, 1, Between(_PositionBottom, place.y, _PositionTop))"},
    {"Pembo Studios/Clip Width Alpha", eSurface::PLAIN_CLEAR, "colour _Color=1, texture _MainTex, _PositionTop=-1e9, _PositionBottom=1e9",
     "corner * _Color * Read(_MainTex, uv) * vec4(1, 1, 1, Between(_PositionTop, place.x, _PositionBottom))"},
    {"Unlit/Text", eSurface::PLAIN_CLEAR, "colour _Color=1, texture _MainTex", "corner * _Color * Letters(_MainTex, uv)"},
    // On a canvas, below a mask: the second places count on that.
    {"Canvas/Masked", eSurface::PLAIN_CLEAR, "colour _Color=1, texture _MainTex, texture _MaskTex",
     "corner * _Color * Read(_MainTex, uv) * vec4(1, 1, 1, Read(_MaskTex, uv2).a)"},
    {"Canvas/Masked Text", eSurface::PLAIN_CLEAR, "colour _Color=1, texture _MainTex, texture _MaskTex",
     "corner * _Color * Letters(_MainTex, uv) * vec4(1, 1, 1, Read(_MaskTex, uv2).a)"},
    {"Pembo Studios/Clipped Height 3D Text Shader", eSurface::PLAIN_CLEAR,
     "colour _Color=1, texture _MainTex, _PositionBottom=-1e9, _PositionTop=1e9",
     "corner * _Color * Letters(_MainTex, uv) * vec4(1, 1, 1, Between(_PositionBottom, place.y, _PositionTop))"},
    {"Pembo Studios/Clipped Width 3D Text Shader", eSurface::PLAIN_CLEAR,
     "colour _Color=1, texture _MainTex, _PositionTop=-1e9, _PositionBottom=1e9",
     "corner * _Color * Letters(_MainTex, uv) * vec4(1, 1, 1, Between(_PositionTop, place.x, _PositionBottom))"},
    {"Pembo Studios/World Space Mask", eSurface::PLAIN_CLEAR,
     "colour _Color=1, texture _MainTex, texture _MaskTex, vector _MaskCenter, matrix _MaskRotationMatrix, vector _MaskSize=1",
     "corner * _Color * Read(_MainTex, uv) * vec4(1, 1, 1, Window(_MaskTex, transpose(mat3(_MaskRotationMatrix)) * (place - "
     "_MaskCenter.xyz), _MaskSize.xy))"},

    // Bars, meters and buttons.
    {"Unlit/Filled", eSurface::PLAIN_CLEAR, "colour _Color=1, texture _MainTex, _Progress=1, _PositionRight=1, _Cutoff=1",
     "corner * _Color * Read(_MainTex, uv) * vec4(1, 1, 1, Between(0, uv.x, min(_Progress, min(_PositionRight, _Cutoff))))"},
    {"Unlit/Meter", eSurface::PLAIN_CLEAR,
     "colour _Color=1, texture _MainTex, _PositionBottom=-1e9, _PositionTop=1e9, _UseOriginal=1, _Ratio",
     "corner * tint * mix(_Color, vec4(1), max(_UseOriginal, _Ratio)) * Read(_MainTex, uv) * vec4(1, 1, 1, Between(_PositionBottom, "
     "place.y, "
     "_PositionTop))",
     "at", eTrait::OUTLASTS_COLOUR},
    {"Unlit/Masked", eSurface::PLAIN_CLEAR, "colour _Color=1, texture _MainTex, texture _SrcTex",
     "corner * _Color * Read(_MainTex, uv) * vec4(1, 1, 1, Read(_SrcTex, uv).a)"},
    {"Unlit/Shining", eSurface::PLAIN_CLEAR,
     "colour _Color=1, texture _MainTex, texture _MaskTex, clear _OutlineTex, _ShineLocation, _ShineWidth=0.2, _FlashAmount",
     "Shine(corner * _Color * Over(Read(_MainTex, uv) * vec4(1, 1, 1, Read(_MaskTex, uv).a), Read(_OutlineTex, uv)), "
     "max(_FlashAmount, 0.6 * Between(_ShineLocation - _ShineWidth, uv.x + uv.y, _ShineLocation)))"},
    {"Grayscale", eSurface::PLAIN_CLEAR,
     "colour _Color=1, texture _MainTex, colour _GrayscaleBaseColor=1, colour _GrayscaleHighlightColor=1, colour _GrayscaleOutlineColor",
     "corner * _Color * Three(Read(_MainTex, uv), _GrayscaleOutlineColor, _GrayscaleBaseColor, _GrayscaleHighlightColor)"},
    {"Pembo Studios/Value Contrast", eSurface::PLAIN, "colour _Color=1, texture _MainTex, _Contrast=1",
     "vec4(vec3(Contrast(Read(_MainTex, uv).rgb, _Contrast)), 1)"},
};

std::vector<sShaderInput> ReadInputs(std::string_view text)
{
    std::vector<sShaderInput> inputs;
    while (!text.empty())
    {
        const auto comma = std::min(text.find(", "), text.size());
        std::string_view one = text.substr(0, comma);
        text.remove_prefix(std::min(comma + 2, text.size()));

        sShaderInput input{eShaderInput::NUMBER, ""};
        for (const auto& [word, kind] : {std::pair("colour ", eShaderInput::COLOUR), std::pair("texture ", eShaderInput::TEXTURE),
                                         std::pair("clear ", eShaderInput::TEXTURE), std::pair("vector ", eShaderInput::VECTOR),
                                         std::pair("matrix ", eShaderInput::MATRIX)})
            if (one.starts_with(word))
            {
                input.m_Kind = kind;
                input.m_Default = one.starts_with("texture") ? 1 : 0;
                one.remove_prefix(std::string_view(word).size());
            }
        const auto equals = std::min(one.find('='), one.size());
        input.m_Name = one.substr(0, equals);
        if (equals < one.size())
            input.m_Default = std::stof(std::string(one.substr(equals + 1)));
        inputs.push_back(std::move(input));
    }
    return inputs;
}
}

const Shader* Shader::Find(std::string_view name)
{
    static const std::map<std::string_view, Shader> s_All = []
    {
        std::map<std::string_view, Shader> all;
        for (const sShaderLine& line : SHADERS)
            all.emplace(line.m_Name,
                        Shader{line.m_Name, line.m_Surface, ReadInputs(line.m_Inputs), line.m_Paint, line.m_Shape, line.m_Trait});
        return all;
    }();
    const auto found = s_All.find(name);
    return found == s_All.end() ? nullptr : &found->second;
}

std::vector<std::string_view> Shader::Names()
{
    std::vector<std::string_view> names;
    for (const sShaderLine& line : SHADERS)
        names.push_back(line.m_Name);
    return names;
}

const sShaderInput* Shader::Input(std::string_view name) const
{
    for (const sShaderInput& input : m_Inputs)
        if (input.m_Name == name)
            return &input;
    return nullptr;
}
}
