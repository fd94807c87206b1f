/*
 * Reads glTF models, as text or binary, into a single Mesh. ReadModel lets tinygltf parse the
 * bytes, then AddNode walks the nodes of one scene from the top down and multiplies their places
 * on the way. AddPart reads the corners of each triangle part through Column and appends them to a
 * shared sShape, turned into the engine's axes. At the end the shape is moved into a mesh, and
 * normals are computed if a part had none. Damaged files end in an exception, not in a partial
 * mesh.
 */
#include "engine/base/Colour.h"
#include "engine/base/Matrix.h"
#include "engine/render/Mesh.h"
#include "engine/resources/Resources.h"

#include <tiny_gltf.h>

#include <algorithm>
#include <cstring>
#include <stdexcept>

namespace engine
{
// All parts of a model become one mesh, where they stand, in the colours of their corners and materials.
Held<Mesh> ReadModel(const ResourceFile& file);
// Nothing here reads the flag: setting it up is what registers the loader. ReadModel is declared
// above because its body comes last.
static const bool s_IsRegistered = RegisterLoader<Mesh>({"glb", "gltf"}, ReadModel);

namespace
{
// A row of numbers for each corner, whatever form the file keeps them in.
class Column
{
public:
    // Keeps a reference to the accessor and a pointer into the buffer, so the model must outlive
    // the column and stay unchanged. An index that is out of range, even -1, throws in at().
    Column(const tinygltf::Model& model, int index) : m_Accessor(model.accessors.at(std::size_t(index)))
    {
        const auto& view = model.bufferViews.at(std::size_t(m_Accessor.bufferView));
        const auto& buffer = model.buffers.at(std::size_t(view.buffer)).data;
        m_Width = std::size_t(tinygltf::GetNumComponentsInType(std::uint32_t(m_Accessor.type)));
        m_Size = std::size_t(tinygltf::GetComponentSizeInBytes(std::uint32_t(m_Accessor.componentType)));
        // A stride of 0 means that rows are packed: three floats take 4 * 3 = 12 bytes.
        m_Step = view.byteStride ? view.byteStride : m_Size * m_Width;
        // The check below wants the last row to fit as a whole. With 36 bytes, start 0 and rows of
        // 12, (36 - 0 - 12) / 12 = 2 rows may follow the first, so a count of 3 passes and 4
        // throws.
        const std::size_t start = view.byteOffset + m_Accessor.byteOffset;
        // Divided instead of multiplied: a damaged count would overflow.
        if (m_Accessor.count && (start > buffer.size() || m_Size * m_Width > buffer.size() - start ||
                                 (m_Accessor.count - 1) > (buffer.size() - start - m_Size * m_Width) / m_Step))
            throw std::runtime_error("its numbers reach beyond the end of the file");
        m_Start = buffer.data() + start;
    }

    std::size_t Count() const { return m_Accessor.count; }
    std::size_t Width() const { return m_Width; }

    // What the file leaves out counts as 0.
    float Number(std::size_t row, std::size_t part) const
    {
        if (row >= Count() || part >= m_Width)
            return 0;
        // The argument only picks the type T; its value is overwritten.
        const auto read = [&]<class T>(T value)
        {
            // Copied byte by byte, since a row may start at an address that does not suit T.
            std::memcpy(&value, m_Start + row * m_Step + part * m_Size, sizeof value);
            // Normalized integers stand for shares of their largest value: an unsigned byte of 255
            // becomes 1. A signed byte of -128 would give -128 / 127, a little below -1, hence the
            // limit.
            const bool isPart = m_Accessor.normalized && std::is_integral_v<T>;
            return isPart ? std::max(float(value) / float(std::numeric_limits<T>::max()), -1.0f) : float(value);
        };
        switch (m_Accessor.componentType)
        {
        case TINYGLTF_COMPONENT_TYPE_BYTE:
            return read(std::int8_t());
        case TINYGLTF_COMPONENT_TYPE_UNSIGNED_BYTE:
            return read(std::uint8_t());
        case TINYGLTF_COMPONENT_TYPE_SHORT:
            return read(std::int16_t());
        case TINYGLTF_COMPONENT_TYPE_UNSIGNED_SHORT:
            return read(std::uint16_t());
        case TINYGLTF_COMPONENT_TYPE_UNSIGNED_INT:
            return read(std::uint32_t());
        case TINYGLTF_COMPONENT_TYPE_FLOAT:
            return read(float());
        }
        throw std::runtime_error("it holds numbers of an unknown kind");
    }
    Vector3 Three(std::size_t row) const { return {Number(row, 0), Number(row, 1), Number(row, 2)}; }

private:
    const tinygltf::Accessor& m_Accessor;
    const unsigned char* m_Start;
    std::size_t m_Width, m_Size, m_Step;
};

struct sShape
{
    std::vector<sVertex> m_Vertices;
    std::vector<std::uint32_t> m_Triangles;
    // Turns false as soon as one part comes without normals, and then ReadModel computes them anew
    // for the whole mesh, also for parts that brought their own.
    bool m_HasNormals = true;
};

// The file has amounts of light.
std::uint32_t ToPaint(const float* light)
{
    // The sRGB curve, straight near black and a power above: 0.5 becomes about 0.735. Alpha is no
    // light and stays as it is.
    const auto part = [](float l) { return l <= 0.0031308f ? l * 12.92f : 1.055f * std::pow(l, 1 / 2.4f) - 0.055f; };
    return ToVertexColour({part(light[0]), part(light[1]), part(light[2]), light[3]});
}

void AddPart(const tinygltf::Model& model, const tinygltf::Primitive& part, const Matrix& placed, sShape& shape)
{
    // A mode of -1 means that none was given, which counts as triangles. Lines, points, strips and
    // fans are left out.
    if (part.mode != TINYGLTF_MODE_TRIANGLES && part.mode != -1)
        return;
    const auto find = [&](const char* name)
    {
        const auto found = part.attributes.find(name);
        return found == part.attributes.end() ? std::optional<Column>() : Column(model, found->second);
    };
    const auto positions = find("POSITION"), normals = find("NORMAL"), colours = find("COLOR_0"), uvs = find("TEXCOORD_0"),
               uvs2 = find("TEXCOORD_1");
    if (!positions)
        return;
    shape.m_HasNormals &= normals.has_value();
    float paint[4] = {1, 1, 1, 1};
    // Without a material, or with a factor that does not have four parts, the paint stays white.
    if (part.material >= 0)
        if (const auto& factors = model.materials.at(std::size_t(part.material)).pbrMetallicRoughness.baseColorFactor; factors.size() == 4)
            std::copy(factors.begin(), factors.end(), paint);

    // Indices in the file count from 0 in each part, so they are moved up by the vertices of the
    // parts before.
    const std::uint32_t first = std::uint32_t(shape.m_Vertices.size());
    // Most models have only one part.
    if (first == 0)
        shape.m_Vertices.reserve(positions->Count());
    for (std::size_t i = 0; i < positions->Count(); ++i)
    {
        // Files are right-handed: their x points the other way, and textures begin at the top.
        const auto turn = [](Vector3 v) { return Vector3{-v.x, v.y, v.z}; };
        float light[4] = {paint[0], paint[1], paint[2], paint[3]};
        for (std::size_t c = 0; colours && c < colours->Width(); ++c)
            light[c] *= colours->Number(i, c);
        // The turn comes after placing, because the matrices of the nodes are meant for the file's
        // own axes. A missing normal stays zero until ComputeNormals fills it.
        shape.m_Vertices.push_back({.m_Position = turn(placed.Point(positions->Three(i))),
                                    .m_Normal = normals ? turn(placed.Normal(normals->Three(i))).Normalized() : Vector3(),
                                    .m_Uv = uvs ? Vector2{uvs->Number(i, 0), 1 - uvs->Number(i, 1)} : Vector2(),
                                    .m_Uv2 = uvs2 ? Vector2{uvs2->Number(i, 0), 1 - uvs2->Number(i, 1)} : Vector2(),
                                    .m_Colour = ToPaint(light)});
    }
    const std::optional<Column> indices = part.indices >= 0 ? Column(model, part.indices) : std::optional<Column>();
    // Without indices, each three corners in a row form a triangle. One or two left over at the
    // end are dropped by the loop below.
    const std::size_t count = indices ? indices->Count() : positions->Count();
    if (shape.m_Triangles.empty())
        shape.m_Triangles.reserve(count);
    // Used as 0 or 1 in the corner order: the first triangle is read as 0, 2, 1, or as 0, 1, 2
    // when the part is mirrored.
    const bool isMirrored = placed.IsMirrored();
    // The mirrored axis has turned the triangles round as well. In a part that is mirrored itself, they have come round again.
    for (std::size_t i = 0; i + 2 < count; i += 3)
        for (const std::size_t corner : {i, i + 2 - isMirrored, i + 1 + isMirrored})
        {
            // A damaged one may be below 0, or no number at all.
            const float vertex = indices ? indices->Number(corner, 0) : float(corner);
            // Written as a negation because each comparison with NaN is false, so NaN ends up here
            // too. The check must come before the cast, which is undefined for such values.
            if (!(vertex >= 0 && vertex < float(positions->Count())))
                throw std::runtime_error("one of its triangles has a corner that isn't there");
            shape.m_Triangles.push_back(first + std::uint32_t(vertex));
        }
}

// A full matrix takes precedence over translation, rotation and scale. Whatever is missing of
// those three leaves the node as it is: no shift, the rotation 0, 0, 0, 1 and a scale of 1.
Matrix PlaceOf(const tinygltf::Node& node)
{
    if (node.matrix.size() == 16)
    {
        const auto column = [&](std::size_t i)
        { return Vector4{float(node.matrix[i]), float(node.matrix[i + 1]), float(node.matrix[i + 2]), float(node.matrix[i + 3])}; };
        // The sixteen numbers are stored column by column, so each column starts four further on.
        return {column(0), column(4), column(8), column(12)};
    }
    const auto part = [](const std::vector<double>& values, std::size_t i, double without)
    { return float(i < values.size() ? values[i] : without); };
    const auto& [t, r, s] = std::tie(node.translation, node.rotation, node.scale);
    return Matrix::Placed({part(t, 0, 0), part(t, 1, 0), part(t, 2, 0)}, {part(r, 0, 0), part(r, 1, 0), part(r, 2, 0), part(r, 3, 1)},
                          {part(s, 0, 1), part(s, 1, 1), part(s, 2, 1)});
}

// Goes down through the children and hands each the place of its parent. The depth limit ends a
// file whose nodes contain themselves, which would otherwise recurse until the stack is full.
void AddNode(const tinygltf::Model& model, int index, const Matrix& above, sShape& shape, int depth = 0)
{
    if (depth > 100)
        throw std::runtime_error("its parts hang below themselves");
    const tinygltf::Node& node = model.nodes.at(std::size_t(index));
    // The parent's matrix stands on the left, so a point is first placed by its own node and then
    // by those above.
    const Matrix placed = above * PlaceOf(node);
    if (node.mesh >= 0)
        for (const tinygltf::Primitive& part : model.meshes.at(std::size_t(node.mesh)).primitives)
            AddPart(model, part, placed, shape);
    for (const int child : node.children)
        AddNode(model, child, placed, shape, depth + 1);
}
}

Held<Mesh> ReadModel(const ResourceFile& file)
{
    tinygltf::Model model;
    tinygltf::TinyGLTF reader;
    std::string errors, warnings;
    // The folder lets the reader find buffers that a text model keeps in files beside it.
    const std::string bytes = file.Bytes(), folder = file.Place().parent_path();
    const auto size = unsigned(bytes.size());
    const bool isRead =
        file.Extension() == "glb"
            ? reader.LoadBinaryFromMemory(&model, &errors, &warnings, reinterpret_cast<const unsigned char*>(bytes.data()), size, folder)
            : reader.LoadASCIIFromString(&model, &errors, &warnings, bytes.data(), size, folder);
    if (!isRead)
        throw std::runtime_error("the model can't be read: " + errors);
    sShape shape;
    // A defaultScene of -1 means that none was chosen, and the first is taken. A file without
    // scenes gives an empty mesh.
    if (!model.scenes.empty())
        for (const int node : model.scenes.at(std::size_t(std::max(model.defaultScene, 0))).nodes)
            AddNode(model, node, {}, shape);
    const Held<Mesh> mesh = MakeAsset<Mesh>();
    mesh->Set(std::move(shape.m_Vertices), std::move(shape.m_Triangles));
    // Must follow Set, as the normals are computed from the vertices and triangles that the mesh
    // holds by then.
    if (!shape.m_HasNormals)
        mesh->ComputeNormals();
    return mesh;
}
}
