/*
 * Writes GLSL for each entry of the shader table, has it made into programs, and hands over what a
 * material sets. Both halves of a program are pieces of text joined in a fixed order: fixed
 * helpers, the shader's inputs, its own line of shape or paint, and a main that calls it. Programs
 * are kept by shader and kind of shadows, made when first asked for or one at a time ahead of
 * need. Whoever draws gets a program from Of or Shadow, calls Use, then sets inputs, for SetInput
 * is given a place and not the program it belongs to.
 */
#include "engine/render/ShaderProgram.h"

#include <algorithm>
#include <map>
#include <memory>

namespace engine
{
namespace
{
// Those before are for shadows.
constexpr int FIRST_MATERIAL_UNIT = 2;

// Kept apart from main, since Shape is written between the two and may call Wave. Each column of
// v_Rows holds a row of the model's matrix, so a vec4 times v_Rows gives the place in the world,
// and the w of each is where the model stands. The factors in Light add up to 1, so white stays
// white. Wave leaves a corner where it is when free or wind is 0.
constexpr const char* CORNER_TEXT = R"(
in vec3 v_Position, v_Normal;
in vec2 v_Uv, v_Uv2;
in vec4 v_Colour;
in mat3x4 v_Rows;
in vec4 v_Tint, v_TrimTint;
uniform mat4 u_Seen;
out vec3 place, spot, normal;
out vec2 uv, uv2;
out vec4 colour;
flat out vec4 tint, trimTint;
// Where the middle of the whole model stands.
flat out vec3 middle;

// To amounts of light, closely enough for bytes.
vec4 Light(vec4 c) { return vec4(c.rgb * (c.rgb * (c.rgb * 0.305306011 + 0.682171111) + 0.012522878), c.a); }

// Cloth that is held at one end, 0, and free at the other, 1.
vec3 Wave(vec3 at, float free, float wind, float phase)
{
    return at + wind * free * vec3(0.02 * sin(phase * 0.7 - free * 3.0), 0.07 * free, -0.13 - 0.045 * sin(phase - free * 4.0));
}
)";

// Shape works in the model's own space, before v_Rows is applied. The normal goes through cross
// products of the axes: with x stretched to twice its length they have lengths 1, 2 and 2, which
// tilts a slanted normal away from x as the surface does. The sign is that of the determinant and
// turns the normals of mirrored models back. The result isn't of length 1, so whoever uses it must
// normalize it.
constexpr const char* VERTEX_TEXT = R"(
void main()
{
    middle = vec3(v_Rows[0].w, v_Rows[1].w, v_Rows[2].w);
    place = vec4(Shape(v_Position, middle), 1) * v_Rows;
    gl_Position = u_Seen * vec4(place, 1);
    // Areas keep their direction however the shape is stretched; a mirrored one turns inside out.
    mat3 axes = transpose(mat3(v_Rows));
    vec3 yz = cross(axes[1], axes[2]);
    normal = mat3(yz, cross(axes[2], axes[0]), cross(axes[0], axes[1])) * v_Normal * sign(dot(axes[0], yz));
    spot = v_Position;
    uv = v_Uv;
    uv2 = v_Uv2;
    colour = Light(v_Colour);
    tint = Light(v_Tint);
    trimTint = Light(v_TrimTint);
}
)";

// Read pastes the name together with Part, so it works only for texture inputs, for which
// InputText declares that second uniform; Letters and Window don't use it. Between counts both
// ends as inside. Three takes a root first: grey 0.25 gives g = 1, exactly the middle colour. Lamp
// hands its paint through and only leaves a mark in `lamp`, which Lit reads later.
constexpr const char* HELPERS_TEXT = R"(
in vec3 place, spot, normal;
in vec2 uv, uv2;
in vec4 colour;
flat in vec4 tint, trimTint;
flat in vec3 middle;
out vec4 result;
// What the night leaves of each colour.
uniform vec3 _NightColor;

#define Read(name, at) texture(name, (at) * name##Part.xy + name##Part.zw)
#define Window(name, at, size) (texture(name, (at).xy / size + 0.5).a * Between(-0.5, (at).x / size.x, 0.5) * Between(-0.5, (at).y / size.y, 0.5))

// The pixels of letters tell how far their edge is, in steps of a twelfth; their places are counted in pixels.
#define Letters(name, at) vec4(1, 1, 1, Edge(texture(name, (at) / vec2(textureSize(name, 0))).a, fwidth(at)))
float Edge(float distance, vec2 wide) { return clamp((distance - 0.5) * 12.0 / max(max(wide.x, wide.y), 1e-4) + 0.5, 0.0, 1.0); }

float Between(float low, float x, float high) { return step(low, x) * step(x, high); }
vec4 Over(vec4 below, vec4 above) { return vec4(mix(below.rgb, above.rgb, above.a), max(below.a, above.a)); }
vec4 Decal(vec4 paint, vec4 decal, float strength) { return vec4(mix(paint.rgb, decal.rgb, decal.a * strength), paint.a); }
vec4 Shine(vec4 paint, float amount) { return vec4(mix(paint.rgb, vec3(1), amount), paint.a); }
float Contrast(vec3 paint, float amount) { return clamp((dot(paint, vec3(0.2126, 0.7152, 0.0722)) - 0.2) * amount + 0.2, 0, 1); }
// Windows and lanterns, which shine at night.
float lamp = 0;
vec4 Lamp(vec4 paint, bool isLamp)
{
    lamp = float(isLamp);
    return paint;
}
// A grey picture in three colours: dark, middle and light.
vec4 Three(vec4 grey, vec4 dark, vec4 middle, vec4 light)
{
    float g = sqrt(grey.r) * 2;
    return vec4(g < 1 ? mix(dark.rgb, middle.rgb, g) : mix(middle.rgb, light.rgb, g - 1), grey.a);
}
)";

// Needs HAS_SUN_MAP, HAS_SKY_MAP and IS_SHADE declared before it. In Daylight, toMiddle is 0.5 or
// -0.5, so adding that share of dFdx, then of dFdy, gives each pixel the mean of its four.
// InSamples rounds by place in the square: 0.6 becomes 0.5 in two pixels and 0.75 in the others,
// while 0 and 1 stay exact. SeeThrough and PassBy return the paint unchanged and leave their
// result in `solid`. A lamp takes two entries of u_Lamps, place with reach and then colour, so
// u_LampCount may be 4 at most.
constexpr const char* LIT_TEXT = R"(
uniform vec3 u_Eye, u_ToSun, u_Sun, u_Sky, u_Ground;
uniform vec4 u_Lamps[8];
uniform float u_LampCount;
// The sun's shadow map, and what covers the sky. Their forms are how far off a surface it is asked, the softness and reach by depth.
uniform mat4 u_Shadow, u_Cover;
uniform vec3 u_ShadowForm, u_CoverForm;
uniform sampler2DShadow u_ShadowMap, u_CoverMap;
uniform float _GlowIntensity;

// Where a map is asked, on a disc as wide as its edges are soft.
const vec2 SUN_POINTS[3] = vec2[](vec2(0.767, -0.195), vec2(-0.048, 0.358), vec2(-0.659, -0.427));
// The last six are for a bare table, where two would show a thin thing's shadow as a grid.
const vec2 SKY_POINTS[8] = vec2[](vec2(-0.754, -0.062), vec2(0.356, 0.428), vec2(0.271, 0), vec2(0.266, 0.388), vec2(0.566, 0.219),
                                  vec2(0.163, 0.699), vec2(0.6, 0.55), vec2(0.891, 0.127));

// How much of the sun's light arrives, and of the sky's, 0 to 1. Graphics cards draw pixels in squares of four. Each of the four asks at
// points that are turned by a quarter from those of the last, and all share what they find: it is as if each had asked at all. So none of
// them may leave this out.
vec2 Daylight(vec3 n)
{
    vec2 toMiddle = 0.5 - vec2(ivec2(gl_FragCoord.xy) & 1);
    vec2 turned = toMiddle.x * toMiddle.y > 0.0 ? vec2(toMiddle.x * 2.0, 0) : vec2(0, toMiddle.x * 2.0);
    mat2 turn = mat2(turned, -turned.y, turned.x);

    // How much of the sun, in which direction there is more of it, and how much of the sky.
    vec4 found = vec4(0);
    vec3 inSun = vec3(-1), inSky = vec3(-1);
    if (HAS_SUN_MAP)
    {
        inSun = (u_Shadow * vec4(place + n * u_ShadowForm.x, 1)).xyz * 0.5 + 0.5;
        // The surface itself rises or falls towards the points.
        vec3 slope = mat3(u_Shadow) * n;
        vec2 rise = clamp(slope.xy / min(slope.z, -1e-4) * u_ShadowForm.z * u_ShadowForm.z, -4.0, 4.0);
        for (int i = 0; i < 3; ++i)
        {
            vec2 way = turn * SUN_POINTS[i], aside = way * u_ShadowForm.y;
            found.xyz += vec3(1, way) * texture(u_ShadowMap, vec3(inSun.xy + aside, inSun.z - dot(rise, aside))) / 3.0;
        }
    }
    if (HAS_SKY_MAP)
    {
        inSky = (u_Cover * vec4(place + vec3(0, u_CoverForm.x + 0.02, 0), 1)).xyz * 0.5 + 0.5;
        const int FIRST = IS_SHADE ? 2 : 0, END = IS_SHADE ? 8 : 2;
        for (int i = FIRST; i < END; ++i)
            found.w += texture(u_CoverMap, vec3(inSky.xy + turn * SKY_POINTS[i] * u_CoverForm.y, inSky.z)) / float(END - FIRST);
    }
    found += toMiddle.x * dFdx(found);
    found += toMiddle.y * dFdy(found);

    // Each gets a little more or less than the middle of the four, as an even slope across a straight edge has it.
    vec2 off = (toMiddle.x * dFdx(inSun.xy) + toMiddle.y * dFdy(inSun.xy)) / u_ShadowForm.y;
    float sun = clamp(found.x - 3.0 * dot(found.yz, off), 0.0, 1.0);
    // Outside of a map nothing stands in the way.
    return vec2(inSun == clamp(inSun, 0.0, 1.0) ? sun : 1.0, inSky == clamp(inSky, 0.0, 1.0) ? found.w : 1.0);
}

// Instead of a surface, only the shadows that fall there are seen, and the soft one around whatever stands there.
vec4 Shade(vec4 colour)
{
    vec2 free = Daylight(vec3(0, 1, 0));
    return vec4(colour.rgb, colour.a * (1.0 - free.x * free.y * free.y));
}

// How much of the surface is there. What is partly there covers as many of a pixel's samples.
float solid = 1;

// A pixel has four samples. Its neighbours round elsewhere, so that the steps between are no bands.
float InSamples(float share)
{
    ivec2 at = ivec2(gl_FragCoord.xy) & 1;
    return floor(share * 4.0 + float((at.x ^ at.y) * 2 + at.y) / 4.0 + 0.125) / 4.0;
}

// What the camera looks at, and how wide all else opens for it. An engine needs the first.
uniform vec4 u_Window;
const float ENGINE = 0.3;

// Leaves a round window with a soft edge out of whatever stands before that place, the wider the nearer it is to the eye. What opens
// turns to glass as a whole where that is more than an engine needs, and when the eye comes to pass through it: pieces of it would hang
// in the air.
vec4 SeeThrough(vec4 paint, bool opens)
{
    vec3 way = u_Window.xyz - u_Eye, here = place - u_Eye;
    float ahead = dot(here, way) / dot(way, way), wide = min(u_Window.w, ENGINE) * ahead;
    if (ahead > 0.0 && wide > 0.0)
        solid = max(smoothstep(0.6, 1.05, length(here - way * ahead) / wide), smoothstep(0.8, 0.92, ahead));
    float isInWay = 1.0;
    if (opens && u_Window.w > 0.0)
    {
        vec2 off = middle.xz - u_Eye.xz;
        float along = dot(off, way.xz) / dot(way.xz, way.xz), aside = length(off - way.xz * along);
        float isBetween = smoothstep(-0.5, -0.2, along) * (1.0 - smoothstep(1.1, 1.4, along)) * (1.0 - smoothstep(0.3, 0.65, aside));
        float clear = max(u_Window.w - ENGINE, (1.0 - smoothstep(1.2, 1.7, length(off))) * min(u_Window.w / ENGINE, 1.0));
        // Its foot stays on the ground.
        solid *= 1.0 - 0.75 * min(clear, 1.0) * isBetween * smoothstep(-0.15, 0.1, place.y - u_Window.y);
        isInWay = max(isBetween, 1.0 - smoothstep(0.3, 0.6, length(here - way * ahead)));
    }
    // What the eye passes through would fill the picture. What it passes by stays whole, or one would see into it.
    solid *= smoothstep(0.8, 1.15, length(here) + 0.5 * (1.0 - isInWay));
    solid = InSamples(solid);
    return paint;
}

// A car that comes as near as that would fill the picture, and turns to glass. The one that the camera looks at stays.
vec4 PassBy(vec4 paint)
{
    float isNear = (1.0 - smoothstep(0.95, 1.3, distance(middle, u_Eye))) * smoothstep(0.5, 0.75, distance(middle, u_Window.xyz));
    solid = InSamples(1.0 - 0.75 * isNear * min(u_Window.w / ENGINE, 1.0));
    return paint;
}

vec3 Lit(vec3 paint, float open)
{
    vec3 n = normalize(normal), eye = normalize(u_Eye - place);
    float toSun = max(dot(n, u_ToSun), 0.0);
    vec2 free = Daylight(n);
    vec3 sun = u_Sun * free.x;
    // What the model knows of itself, and what stands close above it.
    open = min(open, 1.0 - 0.75 * (1.0 - free.y));

    // Light that is lost in a corner has met the same paint on its way, which makes the corner warm instead of grey.
    vec3 sky = mix(u_Ground, u_Sky, n.y * 0.5 + 0.5) * open / (1.0 - paint * (1.0 - open) * 0.9);
    vec3 light = sun * toSun + sky;
    for (int i = 0; float(i) < u_LampCount; ++i)
    {
        vec3 way = u_Lamps[i * 2].xyz - place;
        float near = max(1.0 - dot(way, way) / (u_Lamps[i * 2].w * u_Lamps[i * 2].w), 0.0);
        light += u_Lamps[i * 2 + 1].rgb * near * near * max(dot(n, normalize(way)), 0.0);
    }

    // The skin of plastic mirrors the sun as a soft spot, and the sky where it is seen from the side.
    const float ROUGH = 0.42, ROUGH4 = ROUGH * ROUGH * ROUGH * ROUGH;
    vec3 between = normalize(u_ToSun + eye);
    float h = max(dot(n, between), 0.0), d = h * h * (ROUGH4 - 1.0) + 1.0;
    float side = 1.0 - max(dot(n, eye), 0.0), side2 = side * side;
    float mirror = 0.015 + 0.25 * side2 * side2 * side;
    vec3 skin = sun * toSun * 0.03 * ROUGH4 / (d * d * 4.0) + u_Sky * open * mirror;
    return (paint * light + skin) * _NightColor + paint * lamp * _GlowIntensity;
}
)";

// Goes into both halves of a program, because shapes use inputs too, as the cape does _Speed. A
// uniform that both halves declare must have the same type in each, which one common text ensures.
std::string InputText(const Shader& shader)
{
    // Indexed by the value of eShaderInput, so the order must follow that enum: MATRIX is 2 and
    // gives mat4. A new kind needs its type at the same position.
    constexpr const char* TYPES[] = {"float", "vec4", "mat4", "vec4", "sampler2D"};
    std::string text;
    for (const sShaderInput& input : shader.m_Inputs)
    {
        text += std::string("uniform ") + TYPES[int(input.m_Kind)] + " " + input.m_Name + ";\n";
        // Scale in xy and offset in zw, filled in by SetMaterial and applied by Read.
        if (input.m_Kind == eShaderInput::TEXTURE)
            text += "uniform vec4 " + input.m_Name + "Part;\n";
    }
    return text;
}

// Shadows have no shader, and keep the shape of the mesh.
std::string VertexText(const Shader* shader)
{
    // GLSL wants a function declared before it is called. So Wave and the inputs come first, then
    // Shape, which may use them, and last the main that calls Shape.
    return CORNER_TEXT + (shader ? InputText(*shader) : "") + "vec3 Shape(vec3 at, vec3 origin) { return " +
           std::string(shader ? shader->m_Shape : "at") + "; }\n" + VERTEX_TEXT;
}

// Puts the paint of the table into a main of its own. Plain surfaces show it as it is; lit ones
// pass it through Lit, and only for them does the kind of shadows change the text.
std::string FragmentText(const Shader& shader, eShadows shadows)
{
    // Each instance has its own share in the material's colours, unless the shader says itself what becomes of it.
    std::string paint;
    // The line written here, such as "vec4 _Color = _Color * tint;", makes a local that hides the
    // uniform; in GLSL the new name counts only after its initializer, so the right side still
    // means the uniform. The paint below then uses the product unawares. Toys/Ghost names tint
    // itself, so its _Color stays that of the material alone.
    for (const auto& [name, own] : {std::pair("_Color", "tint"), std::pair("_TrimColor", "trimTint")})
        if (shader.Input(name) && shader.m_Paint.find(own) == std::string_view::npos)
            paint += std::string("    vec4 ") + name + " = " + name + " * " + own + ";\n";
    // Must follow the locals above, or the paint would use the bare uniforms.
    paint += "    vec4 paint = " + std::string(shader.m_Paint) + ";\n";
    const std::string start = HELPERS_TEXT + InputText(shader);
    // Here the alpha of the mesh's colour is part of the paint. In lit shaders corner has alpha 1,
    // and that alpha goes to Lit instead, as how open the place is to the sky.
    if (!shader.IsLit())
        return start + "void main()\n{\n    vec4 corner = colour;\n" + paint + "    result = paint;\n}\n";
    // Written as constants, not uniforms, so each kind of shadows is a program of its own, and
    // maps that aren't there are never asked.
    const auto known = [](const char* name, bool isSo)
    { return std::string("const bool ") + name + (isSo ? " = true;\n" : " = false;\n"); };
    // The order in main matters. The paint comes first, as it may set `lamp` and `solid`, which
    // are read after it. The discard comes last, because Daylight takes differences between
    // neighbouring pixels, and one that had left early would spoil them for the others.
    return start + known("HAS_SUN_MAP", shadows != eShadows::NONE) + known("HAS_SKY_MAP", shadows == eShadows::SUN_AND_SKY) +
           known("IS_SHADE", shader.m_Trait == eTrait::IS_SHADE) + LIT_TEXT + "void main()\n{\n    vec4 corner = vec4(colour.rgb, 1);\n" +
           paint +
           "    result = IS_SHADE ? paint : vec4(Lit(paint.rgb, colour.a), paint.a * solid);\n    if (solid == 0)\n        discard;\n}\n";
}

// They belong to the only window that a process opens.
std::map<std::pair<const Shader*, eShadows>, std::unique_ptr<const ShaderProgram>> s_Programs;
// Shaders whose programs MakeNext still has to make, the last one added first. These are bare
// pointers, so a shader must outlive its stay here; those from Shader::Find do, since their map is
// static.
std::vector<const Shader*> s_Expected;
}

// Without a shader it makes the program for shadows, which has no material inputs, so m_Places
// stays empty.
ShaderProgram::ShaderProgram(const Shader* shader, eShadows shadows)
{
    // GLSL allows nothing but blanks and comments before the version, so it leads both texts.
    const std::string version = "#version 330 core\n";
    // For shadows the fragment half is an empty main: only depth gets written.
    m_Program =
        GraphicsCard::MakeProgram(version + VertexText(shader), version + (shader ? FragmentText(*shader, shadows) : "void main() {}\n"));
    // Looks the places up once, so that SetMaterial needn't search by name at every draw. The
    // entries point into the shader's own list of inputs, so the shader must live as long as the
    // program.
    if (shader)
        for (const sShaderInput& input : shader->m_Inputs)
            m_Places.push_back({&input, GraphicsCard::FindInput(m_Program, input.m_Name.c_str()),
                                GraphicsCard::FindInput(m_Program, (input.m_Name + "Part").c_str())});
}

// Makes the program within the call if it isn't there yet, which can hold up a frame; Expect and
// MakeNext are there to get this done earlier. The reference stays good when others are added, as
// the map holds pointers and nothing here removes one.
const ShaderProgram& ShaderProgram::Of(const Shader& shader, eShadows shadows)
{
    // Keyed by the shader's address, not its name. The brackets add an empty entry for a new pair,
    // which the next lines fill.
    auto& program = s_Programs[{&shader, shadows}];
    if (!program)
        program.reset(new ShaderProgram(&shader, shadows));
    return *program;
}

// Only notes the shader, so it can be called before there is a graphics card. One that is already
// waiting isn't added twice; one that was finished and comes again costs MakeNext just a look.
void ShaderProgram::Expect(const Shader& shader)
{
    if (std::ranges::find(s_Expected, &shader) == s_Expected.end())
        s_Expected.push_back(&shader);
}

// Makes one program at most per call, so that repeated calls spread the work.
void ShaderProgram::MakeNext(eShadows usual)
{
    // The list is kept until there is a card.
    if (!GraphicsCard::IsThere())
        return;
    while (!s_Expected.empty())
    {
        const Shader& next = *s_Expected.back();
        // A lit shader needs two programs, with the usual shadows and with none; for others both
        // turns ask for the same. With SUN_AND_SKY, the first call makes that one, the second the
        // one without shadows, and the third finds both, drops the shader and goes on to the next.
        // Returning without dropping it is what brings the second call back here.
        for (const eShadows shadows : {next.IsLit() ? usual : eShadows::NONE, eShadows::NONE})
            if (!s_Programs.contains({&next, shadows}))
                return void(Of(next, shadows));
        s_Expected.pop_back();
    }
}

// One program serves the shadows of all things, whatever their shader, so a cape's shadow doesn't
// wave.
const ShaderProgram& ShaderProgram::Shadow()
{
    // No shader has a null address, so this key can't meet one that Of uses.
    auto& program = s_Programs[{nullptr, eShadows::NONE}];
    if (!program)
        program.reset(new ShaderProgram(nullptr, eShadows::NONE));
    return *program;
}

void ShaderProgram::Use() const { GraphicsCard::UseProgram(m_Program); }

// Names that the program doesn't have are passed over, so a caller may set the same inputs on
// every program, lit or not.
void ShaderProgram::Set(const char* name, std::span<const float> numbers) const
{
    auto known = std::find_if(m_Known.begin(), m_Known.end(), [&](const auto& one) { return one.first == name; });
    // A name that isn't found is remembered too, with its negative place, so it is searched for
    // only once.
    if (known == m_Known.end())
        known = m_Known.emplace(m_Known.end(), name, GraphicsCard::FindInput(m_Program, name));
    if (known->second >= 0)
        GraphicsCard::SetInput(known->second, numbers);
}

// Looks the name up at each call, unlike Set. Units from FIRST_MATERIAL_UNIT on are taken by
// SetMaterial, which would replace what is put there.
void ShaderProgram::SetTexture(const char* name, int unit, unsigned texture) const
{
    if (const int place = GraphicsCard::FindInput(m_Program, name); place >= 0)
        GraphicsCard::SetInputTexture(place, unit, texture);
}

// Goes through all inputs of the shader, so nothing stays behind from the material set before. A
// mainTexture takes the place of the material's _MainTex, but scale and offset still come from the
// material.
void ShaderProgram::SetMaterial(const Material& material, const Texture* mainTexture) const
{
    // Units are given out in the order of the table's inputs: for Toys/Ramp, _MainTex gets 2,
    // _RampTex1 gets 3 and _RampTex2 gets 4.
    int unit = FIRST_MATERIAL_UNIT;
    for (const auto& [input, place, partPlace] : m_Places)
    {
        // Inputs that the driver left out as unused have no place. They are skipped before a unit
        // is counted for them.
        if (place < 0)
            continue;
        if (input->m_Kind == eShaderInput::TEXTURE)
        {
            const Ref<Texture> texture = material.GetTexture(input->m_Name);
            const bool isReplaced = mainTexture && input->m_Name == "_MainTex";
            const unsigned shown = isReplaced ? mainTexture->OnCard() : texture ? texture->OnCard() : 0;
            // A texture that is missing, or gives 0 for the card, is replaced by the input's
            // default: white for "texture", so that a mask hides nothing, and clear for "clear",
            // so that a wagon without a decal keeps its paint.
            GraphicsCard::SetInputTexture(place, unit++,
                                          shown ? shown : (input->m_Default > 0 ? Texture::White() : Texture::Clear())->OnCard());
            const Vector2 scale = material.TextureScale(input->m_Name), offset = material.TextureOffset(input->m_Name);
            // In the order that Read expects: with scale 2 and offset 0.5, a uv of 0.25 is looked
            // up at 1.
            const float part[] = {scale.x, scale.y, offset.x, offset.y};
            GraphicsCard::SetInput(partPlace, part);
        }
        else if (input->m_Kind == eShaderInput::COLOUR)
        {
            // What is brighter than the screen can show must not glow.
            const Colour light = Colour(material.GetColour(input->m_Name).ToBytes()).ToLight();
            // Takes four floats from r on, so the parts of a Colour must lie side by side in the
            // order r, g, b, a.
            GraphicsCard::SetInput(place, {&light.r, 4});
        }
        else if (input->m_Kind == eShaderInput::MATRIX)
        {
            const sMaterialNumbers* const set = material.FindNumbers(input->m_Name);
            // Has a name because the span below points into it until SetInput is done.
            const Matrix none;
            // Sets of any other length than 16 are ignored. The other branch reads sixteen floats
            // from m_X.x on, so a Matrix has to be laid out without gaps.
            GraphicsCard::SetInput(place, set && set->m_Numbers.size() == 16 ? std::span<const float>(set->m_Numbers)
                                                                             : std::span(&none.m_X.x, 16));
        }
        else
        {
            const Vector4 vector = material.GetVector(input->m_Name);
            // A number is the x of the vector; a float uniform takes just that one.
            GraphicsCard::SetInput(place, {&vector.x, input->m_Kind == eShaderInput::NUMBER ? 1u : 4u});
        }
    }
}
}
