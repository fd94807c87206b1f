/*
 * Paints one camera's picture with a Painter that lives for that call. Paint collects the items in
 * view, drops what can't matter, sorts the rest, joins them into batches and sends them to the
 * card, then fills the shadow maps and at last paints the picture. Batches are ranges of indices
 * into the list, and the item at index i is instance i on the card, so the list must stay as it is
 * once the batches are found. The shadow maps, the loose triangles and the quad are static and
 * shared by the painters. PaintOver stands apart and sends an instance of its own.
 */
#include "engine/render/Painter.h"

#include "engine/base/Reused.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/render/PictureCover.h"
#include "engine/render/Screen.h"

#include <algorithm>
#include <bit>

namespace engine
{
namespace
{
struct sQuality
{
    std::string_view m_Name;
    // Pixels along an edge of the shadow maps: the sun's, and the sky's or none.
    int m_ShadowSize, m_SkySize;
};
// An index into this table is the quality itself, as Quality and SetQuality use it, so the order
// counts. A sky size of 0 turns the sky's map off.
constexpr sQuality QUALITIES[] = {{"Simple", 1024, 0}, {"Good", 1024, 128}, {"Beautiful", 2048, 256}};
// Two units, as a surface may ask both maps in one draw.
constexpr int SUN_UNIT = 0, SKY_UNIT = 1;
// Each lamp fills two entries of u_Lamps, so NAMES in SetShared needs twice as many names as this.
constexpr std::size_t MOST_LAMPS = 4;
// What covers the sky has edges so much wider than what covers the sun.
constexpr float SKY_SOFTNESS = 6.3f;
// How much of an edge's softness a pixel of a map covers at least. Finer ones would lie unseen between the points that are asked.
constexpr float FINEST = 0.33f;

// An index into QUALITIES, "Good" to begin with.
PerRun<int> s_Quality([] { return 1; });

// These belong to the only window that a process opens. Where tests share one, it outlives each run.
unsigned s_LooseTriangles = 0, s_WholePicture = 0;
// One pair serves all cameras: a painter fills them just before its own picture, and what they
// held earlier is lost.
sCardTarget s_SunMap, s_SkyMap;
// Counted in Draw. The quads of PaintHidden and PaintOver go to the card directly and are left
// out.
std::size_t s_Triangles = 0;

// Turns the axes and the origin on their side: each row holds one coordinate of all four, so that
// its product with (x, y, z, 1) gives that coordinate in the world. The point (1, 0, 0) lands at
// m_X + m_Origin.
sInstance ToInstance(const SceneObject::sPlacement& p)
{
    return {
        {{p.m_X.x, p.m_Y.x, p.m_Z.x, p.m_Origin.x}, {p.m_X.y, p.m_Y.y, p.m_Z.y, p.m_Origin.y}, {p.m_X.z, p.m_Y.z, p.m_Z.z, p.m_Origin.z}}};
}

// Made at the first call and kept. It is one unit wide, so a scale of 2 spreads it over the whole
// picture, from -1 to 1.
unsigned WholePicture()
{
    if (!s_WholePicture)
    {
        const Held<Mesh> quad = Mesh::MakeQuad();
        GraphicsCard::SetMesh(s_WholePicture, quad->Vertices(), quad->Triangles());
    }
    return s_WholePicture;
}

// The sun that is meant for the fewest layers.
Ref<Light> FindSun(const Camera& camera)
{
    Ref<Light> sun;
    // A sun counts if it shares a layer with the camera. Fewer bits in the mask win, so one meant
    // for a single layer beats one for all, and of equals the first found stays.
    for (const Ref<Light>& light : Light::All())
        if (light->Kind() == eLight::SUN && light->Mask() & camera.Mask() &&
            (!sun || std::popcount(light->Mask()) < std::popcount(sun->Mask())))
            sun = light;
    return sun;
}

// What a matrix without a perspective does to boxes.
SceneObject::sPlacement ToPlacement(const Matrix& m)
{
    return {m.Direction({1, 0, 0}), m.Direction({0, 1, 0}), m.Direction({0, 0, 1}), m.Point({}), {}};
}

// The bits of i, from 0 to 7, choose between low and high for x, y and z. 5 is binary 101: high x,
// low y, high z.
Vector3 Corner(int i, Vector3 low, Vector3 high) { return {i & 1 ? high.x : low.x, i & 2 ? high.y : low.y, i & 4 ? high.z : low.z}; }
}

const std::vector<std::string_view>& Painter::QualityNames()
{
    static const std::vector<std::string_view> s_Names = []
    {
        std::vector<std::string_view> names;
        for (const sQuality& quality : QUALITIES)
            names.push_back(quality.m_Name);
        return names;
    }();
    return s_Names;
}

int Painter::Quality() { return *s_Quality; }
// Hands out the count and starts again from 0, so two callers would each get just a part of it.
std::size_t Painter::TakeTriangles() { return std::exchange(s_Triangles, 0); }
// Out of range goes to the nearest end: -1 becomes 0, and 7 becomes 2.
void Painter::SetQuality(int index) { *s_Quality = std::clamp(index, 0, int(std::size(QUALITIES)) - 1); }
eShadows Painter::UsualShadows() { return QUALITIES[Quality()].m_SkySize ? eShadows::SUN_AND_SKY : eShadows::SUN; }

// Keeps a reference to the camera, which has to outlive the painter.
Painter::Painter(const Camera& camera) : m_Camera(camera), m_List(camera), m_Sun(FindSun(camera)), m_Hidden(PictureCover::Over(camera)) {}

void Painter::Paint(const Camera& camera)
{
    const Ref<Texture> target = camera.Target() ? camera.Target() : Screen::Picture();
    const sCardTarget* const onCard = target->TargetOnCard(true);
    if (!onCard)
        return;
    Painter painter(camera);
    static std::vector<sBatch> s_Batches;
    Reused batches(s_Batches);
    // Borrows the room of earlier batches, and gives it back after painting, so that a picture
    // needn't allocate it anew.
    painter.m_Batches.swap(*batches);
    painter.m_List.Collect();
    // Must come before FindShadows, which drops unseen items unless a shadow needs them, and which
    // measures how far the camera sees by the seen ones.
    painter.LeaveOutWhatIsHidden();
    painter.FindShadows();
    // Sorting waits until the list has shrunk, and comes before FindBatches, which joins
    // neighbours only.
    painter.m_List.Sort();
    painter.FindBatches();
    painter.SendGeometry();
    painter.PaintShadows();

    // Begun after the shadows, since each shadow map begins a target of its own.
    GraphicsCard::Begin(*onCard, InPixels(camera.Viewport(), float(target->Width()), float(target->Height())));
    if (camera.Clear() != eClear::NOTHING)
    {
        const Colour colour = camera.Background().ToLight();
        // The colour goes in as a pointer to its first number. Ways of clearing other than COLOUR
        // leave the colours of the target alone.
        GraphicsCard::Clear(camera.Clear() == eClear::COLOUR ? &colour.r : nullptr, true);
    }
    painter.PaintPicture();
    painter.m_Batches.swap(*batches);
    target->HasBeenDrawnOn();
}

void Painter::LeaveOutWhatIsHidden()
{
    if (!m_Hidden)
        return;
    // A box is hidden if all its eight corners lie before the camera and inside the rectangle.
    // What lies between them is then inside as well. One corner at or behind the camera has no
    // usable place in the picture, so such a box stays.
    const auto isHidden = [&](const Bounds& bounds)
    {
        for (int i = 0; i < 8; ++i)
        {
            const Vector3 at = m_Camera.WorldToViewport(Corner(i, bounds.m_Min, bounds.m_Max));
            if (at.z <= 0 || !m_Hidden->Contains({at.x, at.y}))
                return false;
        }
        return true;
    };
    // The item stays in the list, as it may still throw a shadow on something that is seen.
    for (DrawList::sItem& item : m_List.m_Items)
        item.m_IsSeen = item.m_IsSeen && !isHidden(item.m_Bounds);
}

// Neighbours in the list that one call can draw.
void Painter::FindBatches()
{
    // Whatever changes the mode, the program, the material or the mesh must be compared here, as
    // PaintPicture asks only the first item of a batch. Tints may differ, because each instance
    // carries its own.
    const auto isAlike = [](const DrawList::sItem& a, const DrawList::sItem& b)
    {
        return a.m_Material == b.m_Material && a.m_Mesh == b.m_Mesh && a.m_Texture == b.m_Texture && a.m_IsMirrored == b.m_IsMirrored &&
               a.m_IsSeen == b.m_IsSeen && a.m_IsGhost == b.m_IsGhost && a.m_CastsShadow == b.m_CastsShadow &&
               a.m_TakesShadow == b.m_TakesShadow;
    };
    // Looking at the item just before is enough, since what is alike to it is alike to its whole
    // batch. The first item opens a batch, so back() has something to return.
    for (std::size_t i = 0; i < m_List.m_Items.size(); ++i)
        if (i > 0 && isAlike(m_List.m_Items[i - 1], m_List.m_Items[i]))
            ++m_Batches.back().m_End;
        else
            m_Batches.push_back({i, i + 1});
}

void Painter::SendGeometry()
{
    static std::vector<sInstance> s_Instances;
    Reused instances(s_Instances);
    for (const DrawList::sItem& item : m_List.m_Items)
    {
        // One instance for each item, loose triangles too, so that the index of an item is also
        // that of its instance.
        instances->push_back(ToInstance(item.m_Placement));
        instances->back().m_Tint = item.m_Tint;
        instances->back().m_TrimTint = item.m_TrimTint;
    }
    // For the shape of what is hidden.
    instances->push_back(ToInstance({}));
    GraphicsCard::SetInstances(*instances);
    if (!m_List.m_Triangles.empty())
        GraphicsCard::SetMesh(s_LooseTriangles, m_List.m_Vertices, m_List.m_Triangles);
}

void Painter::Draw(const sBatch& batch) const
{
    // Items with a mesh are drawn as instances of one range of indices. Loose triangles lie one
    // after another in a shared mesh and are drawn as one range with one instance: if the first
    // item starts at 6 and the last at 12 with 12 indices, that is 12 + 12 - 6 = 18 indices, or 6
    // triangles.
    const DrawList::sItem &first = m_List.m_Items[batch.m_First], &last = m_List.m_Items[batch.m_End - 1];
    const unsigned mesh = first.m_Mesh ? first.m_Mesh->OnCard() : s_LooseTriangles;
    const std::size_t indexCount = first.m_Mesh ? first.m_IndexCount : last.m_FirstIndex + last.m_IndexCount - first.m_FirstIndex,
                      instances = first.m_Mesh ? batch.m_End - batch.m_First : 1;
    GraphicsCard::Draw(mesh, first.m_FirstIndex, indexCount, batch.m_First, instances);
    s_Triangles += indexCount / 3 * instances;
}

// As the light sees it: everything that throws shadows, as far as the camera sees where they may fall.
std::optional<Painter::sShadowView> Painter::FindShadowView(Quaternion light, int size, float softness) const
{
    // Turns the world so that the light shines along z. A smaller z is nearer to the light.
    const Matrix fromLight = Matrix::Placed({}, light).Inverse();
    const SceneObject::sPlacement toLight = ToPlacement(fromLight), toCamera = ToPlacement(m_List.m_View);
    Bounds casting, seen;
    float farthest = m_Camera.Near();
    for (const DrawList::sItem& item : m_List.m_Items)
    {
        if (!item.m_Material->GetShader()->IsLit())
            continue;
        if (item.m_CastsShadow)
            casting.Add(MoveBounds(item.m_Bounds, toLight));
        // The view need reach no further than the farthest lit thing that is seen. A shorter view
        // leaves more pixels of the map for each piece of the world.
        if (item.m_IsSeen)
            farthest = std::max(farthest, MoveBounds(item.m_Bounds, toCamera).m_Max.z);
    }
    // The eight corners of what the camera sees, from its near plane to there, as the light sees
    // them.
    for (int i = 0; i < 8; ++i)
        seen.Add(fromLight.Point(m_Camera.ViewportToWorld(Corner(i, {0, 0, m_Camera.Near()}, {1, 1, std::min(farthest, m_Camera.Far())}))));
    // With no shape that throws shadows near what is seen, no map is painted, and SetShadow passes
    // a matrix that leads outside the map.
    if (casting.IsEmpty() || !casting.Meets(seen))
        return {};

    // Sideways, what both boxes share is enough. In depth it begins at the casters, for those
    // between the light and the picture throw shadows into it though they are out of sight.
    const Vector3 low{std::max(casting.m_Min.x, seen.m_Min.x), std::max(casting.m_Min.y, seen.m_Min.y), casting.m_Min.z};
    const Vector3 high{std::min(casting.m_Max.x, seen.m_Max.x), std::min(casting.m_Max.y, seen.m_Max.y),
                       std::max(casting.m_Max.z, seen.m_Max.z)};
    // The softness is added on both sides, as a pixel at the rim asks points that far beyond it.
    // The 0.1 keeps the width above zero, which the logarithm below needs, and the 0.2 leaves room
    // before and behind.
    const float needed = std::max({high.x - low.x, high.y - low.y, 0.1f}) + 2 * softness, depth = high.z - low.z + 0.2f;
    // Its pixels stay where they are in the world while the camera moves, or edges would crawl.
    const float reach = std::exp2(std::ceil(std::log2(std::max(needed, FINEST * softness * float(size))) * 4) / 4);
    // The width goes up to the next quarter power of two, so small changes leave it alone: 20
    // becomes 2 to the power of 4.5, about 22.6, and at 1024 pixels each covers about 0.022. The
    // middle then moves by whole pixels only.
    const float grain = reach / float(size);
    const auto middle = [&](float from, float to) { return std::round((from + to) / 2 / grain) * grain; };
    // Brings a square of this width and the depth to -1 to 1. Depths from 0 to 9.8 make a depth of
    // 10 and come out at -0.98 and 0.98.
    const auto fit = [&](float across)
    {
        return Matrix{{2 / across, 0, 0, 0},
                      {0, 2 / across, 0, 0},
                      {0, 0, 2 / depth, 0},
                      {-2 * middle(low.x, high.x) / across, -2 * middle(low.y, high.y) / across, -(low.z + high.z) / depth, 1}} *
               fromLight;
    };
    // The first is what the map is painted with. The second, narrower around the same middle, only
    // decides which items matter to it.
    return sShadowView{fit(reach), fit(needed), reach, depth};
}

void Painter::PaintShadowMap(sCardTarget& map, int size, const sShadowView& view) const
{
    // True at first use, and again after the quality has changed.
    if (map.m_Width != size)
    {
        GraphicsCard::FreeTarget(map);
        map = GraphicsCard::MakeShadowTarget(size);
    }
    GraphicsCard::Begin(map, {0, 0, size, size});
    GraphicsCard::Clear(nullptr, true);
    const ShaderProgram& program = ShaderProgram::Shadow();
    program.Use();
    program.Set("u_Seen", view.m_Seen);
    // Whatever they look like, one shape throws one kind of shadow.
    for (std::size_t i = 0; i < m_Batches.size();)
    {
        const DrawList::sItem& first = m_List.m_Items[m_Batches[i].m_First];
        sBatch batch = m_Batches[i++];
        if (!first.m_CastsShadow)
            continue;
        const auto isAlike = [&](const DrawList::sItem& other)
        { return first.m_Mesh && other.m_Mesh == first.m_Mesh && other.m_IsMirrored == first.m_IsMirrored && other.m_CastsShadow; };
        // Joins further batches that differ just in material, texture or what the camera sees.
        // They follow each other in the list, so their instances do too. Loose triangles are left
        // as they are.
        while (i < m_Batches.size() && isAlike(m_List.m_Items[m_Batches[i].m_First]))
            batch.m_End = m_Batches[i++].m_End;
        GraphicsCard::SetMode({.m_IsMirrored = first.m_IsMirrored});
        Draw(batch);
    }
}

void Painter::FindShadows()
{
    // Shadows cost two more passes at most, and none if nothing in sight would show them.
    const bool isLit = std::any_of(m_List.m_Items.begin(), m_List.m_Items.end(), [](const DrawList::sItem& item)
                                   { return item.m_IsSeen && item.m_TakesShadow && item.m_Material->GetShader()->IsLit(); });
    if (isLit && m_Sun && m_Sun->HasShadows())
    {
        const sQuality& quality = QUALITIES[Quality()];
        // Set even if no view is found below. The programs then still ask for shadows and get maps
        // that have none.
        m_Shadows = UsualShadows();
        m_SunView = FindShadowView(m_Sun->Owner()->Rotation(), quality.m_ShadowSize, m_Sun->Softness());
        // Straight from above, for the light that the sky does not bring to what lies close below something.
        if (quality.m_SkySize)
            m_SkyView = FindShadowView(Quaternion::FromAngles({90, 0, 0}), quality.m_SkySize, m_Sun->Softness() * SKY_SOFTNESS);
    }
    // What is out of sight and throws no shadow into it is most of a large world.
    const auto isIn = [](const DrawList::sItem& item, const std::optional<sShadowView>& view)
    { return view && MayBeSeen(item.m_Bounds, view->m_Needed); };
    // Without views this leaves just what is seen. It moves the items, so it has to be done before
    // batches hold their indices.
    std::erase_if(m_List.m_Items,
                  [&](const DrawList::sItem& item) { return !item.m_IsSeen && !isIn(item, m_SunView) && !isIn(item, m_SkyView); });
}

void Painter::PaintShadows() const
{
    const sQuality& quality = QUALITIES[Quality()];
    if (m_SunView)
        PaintShadowMap(s_SunMap, quality.m_ShadowSize, *m_SunView);
    if (m_SkyView)
        PaintShadowMap(s_SkyMap, quality.m_SkySize, *m_SkyView);
}

void Painter::SetShadow(const ShaderProgram& program, const char* view, const char* form, const char* map, int unit,
                        const std::optional<sShadowView>& shadow, const sCardTarget& target, float softness) const
{
    // Outside the map there is no shadow.
    Matrix nowhere;
    nowhere.m_W = {9, 9, 9, 1};
    program.Set(view, shadow ? shadow->m_Seen : nowhere);
    const float reach = shadow ? shadow->m_Reach : 1, depth = shadow ? shadow->m_Depth : 1,
                grain = reach / float(std::max(target.m_Width, 1));
    // A round thing made of flat pieces would throw shadows on itself. Where edges are wide, things and their pieces are large.
    const float off = std::max(1.5f * grain, 0.3f * softness);
    // How far to step off the surface, in units of the world; how wide the edge is, as a part of
    // the map and at least one pixel; and what turns a part of its width into a part of its depth.
    // With a reach of 22.6 over 1024 pixels and a softness of 0.05, the step is 1.5 * 0.022 =
    // 0.033, as 0.3 * 0.05 is less.
    const float numbers[] = {off, std::max(softness, grain) / reach, reach / depth};
    program.Set(form, numbers);
    program.SetTexture(map, unit, target.m_Texture);
}

void Painter::SetShared(const ShaderProgram& program) const
{
    program.Set("u_Seen", m_List.m_Seen);
    const Vector4 eye = m_List.m_View.Inverse().m_W;
    // An orthographic camera looks from so far away that all lines of sight are parallel.
    const Vector3 from = m_Camera.IsOrthographic() ? Vector3{eye.x, eye.y, eye.z} - m_List.m_View.Inverse().Direction({0, 0, 1e4f})
                                                   : Vector3{eye.x, eye.y, eye.z};
    program.Set("u_Eye", {&from.x, 3});
    const Vector4 window = m_Camera.Window();
    program.Set("u_Window", {&window.x, 4});

    // A light shines along its own z, so the way to it is the opposite. Without a sun the
    // direction is up, and its light is CLEAR.
    const Vector3 toSun = m_Sun ? m_Sun->Owner()->Rotation() * Vector3{0, 0, -1} : Vector3{0, 1, 0};
    program.Set("u_ToSun", {&toSun.x, 3});
    program.SetLight("u_Sun", m_Sun ? m_Sun->Strength() : CLEAR);
    const sSky sky = SkyLight::Current();
    program.SetLight("u_Sky", sky.m_Above.ToLight() * sky.m_Intensity);
    program.SetLight("u_Ground", sky.m_Below.ToLight() * sky.m_Intensity);
    program.SetLight("_NightColor", Material::GetGlobalColour("_NightColor").ToLight());
    const float glow = Material::GetGlobalNumber("_GlowIntensity");
    program.Set("_GlowIntensity", {&glow, 1});

    static std::vector<Ref<Light>> s_Lamps;
    Reused room(s_Lamps);
    std::vector<Ref<Light>>& lamps = *room;
    for (const Ref<Light>& light : Light::All())
        if (light->Kind() == eLight::LAMP && light->Mask() & m_Camera.Mask())
            lamps.push_back(light);
    // Measured to the rim of a lamp's range, not to its middle: one 10 away with a range of 8
    // counts as 2 and goes before one 5 away with a range of 1, which counts as 4.
    const auto distance = [&](const Ref<Light>& lamp) { return Vector3::Distance(lamp->Owner()->Position(), from) - lamp->Range(); };
    std::sort(lamps.begin(), lamps.end(), [&](const auto& a, const auto& b) { return distance(a) < distance(b); });
    lamps.resize(std::min(lamps.size(), MOST_LAMPS));
    constexpr const char* NAMES[] = {"u_Lamps[0]", "u_Lamps[1]", "u_Lamps[2]", "u_Lamps[3]",
                                     "u_Lamps[4]", "u_Lamps[5]", "u_Lamps[6]", "u_Lamps[7]"};
    // The place and range go into the even entry, the light into the odd one after it. Entries
    // past the count keep old values, so u_LampCount has to be set as well.
    for (std::size_t i = 0; i < lamps.size(); ++i)
    {
        const Vector3 at = lamps[i]->Owner()->Position();
        const float place[] = {at.x, at.y, at.z, lamps[i]->Range()};
        program.Set(NAMES[i * 2], place);
        const Colour strength = lamps[i]->Strength();
        program.Set(NAMES[i * 2 + 1], {&strength.r, 4});
    }
    const float count = float(lamps.size());
    program.Set("u_LampCount", {&count, 1});
}

// Lies before everything else, unseen.
void Painter::PaintHidden() const
{
    const ShaderProgram& program = ShaderProgram::Shadow();
    program.Use();
    // From parts of the picture, 0 to 1, to the card's -1 to 1. A rectangle from 0.5 to 1 has its
    // middle at 0.75, which becomes 0.5, and its width of 0.5 becomes 1.
    const Vector2 middle = m_Hidden->Centre() * 2 - Vector2{1, 1};
    program.Set("u_Seen", Matrix{{2 * m_Hidden->width, 0, 0, 0}, {0, 2 * m_Hidden->height, 0, 0}, {}, {middle.x, middle.y, -0.9999f, 1}});
    // Only depth is written, right at the near end, so that surfaces which test depth fail there
    // and cost no shading.
    GraphicsCard::SetMode({.m_WritesColour = false, .m_IsTwoSided = true});
    // The instance that SendGeometry adds after those of the items.
    GraphicsCard::Draw(WholePicture(), 0, 6, m_List.m_Items.size(), 1);
}

void Painter::PaintPicture()
{
    if (m_Hidden)
        PaintHidden();
    // The program and the material in use, so that a batch sets only what differs from the one
    // before.
    const ShaderProgram* used = nullptr;
    std::pair<const Material*, const Texture*> shown;
    // Those that know what all surfaces of this picture share.
    static std::vector<const ShaderProgram*> s_Told;
    Reused told(s_Told);
    for (const sBatch& batch : m_Batches)
    {
        const DrawList::sItem& first = m_List.m_Items[batch.m_First];
        if (!first.m_IsSeen)
            continue;
        const Shader& shader = *first.m_Material->GetShader();
        const eShadows shadows = shader.IsLit() && first.m_TakesShadow ? m_Shadows : eShadows::NONE;
        const ShaderProgram& program = ShaderProgram::Of(shader, shadows);
        if (used != &program)
        {
            program.Use();
            used = &program;
            // Material values belong to a program, so the next one needs them again.
            shown = {};
        }
        // Once per picture for each program, even if others come between. It follows Use, so that
        // the values reach this program. Shadows are asked for only after FindShadows found a sun,
        // so m_Sun is there.
        if (std::ranges::find(*told, &program) == told->end())
        {
            told->push_back(&program);
            SetShared(program);
            if (shadows != eShadows::NONE)
                SetShadow(program, "u_Shadow", "u_ShadowForm", "u_ShadowMap", SUN_UNIT, m_SunView, s_SunMap, m_Sun->Softness());
            if (shadows == eShadows::SUN_AND_SKY)
                SetShadow(program, "u_Cover", "u_CoverForm", "u_CoverMap", SKY_UNIT, m_SkyView, s_SkyMap, m_Sun->Softness() * SKY_SOFTNESS);
        }
        if (const std::pair wanted(first.m_Material, first.m_Texture); std::exchange(shown, wanted) != wanted)
            program.SetMaterial(*first.m_Material, first.m_Texture);
        // The nearest surface of a ghost hides what is inside it.
        if (first.m_IsGhost)
        {
            GraphicsCard::SetMode({.m_WritesColour = false, .m_IsMirrored = first.m_IsMirrored});
            Draw(batch);
        }
        // Clear surfaces leave the depth alone, so that they don't hide each other, except lit
        // ones.
        GraphicsCard::SetMode({.m_IsBlended = shader.IsClear(),
                               .m_IsAdded = shader.m_Surface == eSurface::PLAIN_GLOWING,
                               .m_WritesDepth = !shader.IsClear() || shader.m_Surface == eSurface::LIT_CLEAR,
                               .m_TestsDepth = !shader.IsOver(),
                               .m_IsTwoSided = !shader.IsLit(),
                               .m_IsMirrored = first.m_IsMirrored,
                               .m_HasGaps = shader.m_Trait == eTrait::HAS_GAPS});
        Draw(batch);
    }
}

void Painter::PaintOver(Ref<Texture> from, Ref<Texture> to, const Material& material)
{
    const sCardTarget* const onCard = to->TargetOnCard();
    if (!onCard)
        return;
    const ShaderProgram& program = ShaderProgram::Of(*material.GetShader());
    // Replaces the instances on the card, so this can't be called between SendGeometry and the end
    // of PaintPicture.
    GraphicsCard::SetInstances(std::array{ToInstance({})});
    GraphicsCard::Begin(*onCard, {0, 0, to->Width(), to->Height()});
    program.Use();
    // Stretches the quad over the whole target. Depth is neither tested nor written, so what the
    // target held there has no say.
    program.Set("u_Seen", Matrix{{2, 0, 0, 0}, {0, 2, 0, 0}});
    program.SetMaterial(material, &*from);
    GraphicsCard::SetMode(
        {.m_IsBlended = material.GetShader()->IsClear(), .m_WritesDepth = false, .m_TestsDepth = false, .m_IsTwoSided = true});
    GraphicsCard::Draw(WholePicture(), 0, 6, 0, 1);
    to->HasBeenDrawnOn();
}
}
