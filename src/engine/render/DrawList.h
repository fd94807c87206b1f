#pragma once

#include "engine/base/Reused.h"
#include "engine/render/Mesh.h"
#include "engine/render/Renderer.h"

namespace engine
{
class Camera;

// Whether a box may be in a picture: it is not when all of it lies beyond one edge.
bool MayBeSeen(const Bounds& bounds, const Matrix& seen);

// What one camera draws: whole meshes, and loose triangles that change all the time, such as letters and sparks.
class DrawList
{
public:
    explicit DrawList(const Camera& camera);
    const Camera& GetCamera() const { return m_Camera; }
    // Asks all renderers that the camera shows.
    void Collect();
    // So that what is alike can be drawn together.
    void Sort();

    // Where the renderer's object is. Without a material nothing is shown. The tints take part in the material's colours.
    void Add(const Renderer& renderer, const Mesh& mesh, Ref<Material> material, Colour tint = WHITE, Colour trimTint = WHITE);
    // Corners in the space of the object, or already in the world. A texture takes the place of the material's main one, so
    // that pictures and letters can share a material.
    void Add(const Renderer& renderer, std::span<const sVertex> vertices, std::span<const std::uint32_t> triangles, Ref<Material> material,
             Ref<Texture> texture = {});
    void AddInWorld(const Renderer& renderer, std::span<const sVertex> vertices, std::span<const std::uint32_t> triangles,
                    Ref<Material> material, Ref<Texture> texture = {});
    // One of many that lie on each other like sheets of paper, as on a canvas. All count as far away as the renderer's object,
    // so that they stay in the order of adding.
    void AddSheet(const Renderer& renderer, std::span<const sVertex> vertices, std::span<const std::uint32_t> triangles,
                  Ref<Material> material, Ref<Texture> texture = {});

private:
    friend class Painter;

    struct sItem
    {
        // Its place in the order of adding, which decides between equals.
        std::size_t m_Number;
        const Material* m_Material;
        // None for loose triangles.
        const Mesh* m_Mesh = nullptr;
        const Texture* m_Texture = nullptr;
        std::size_t m_FirstIndex = 0, m_IndexCount = 0;
        SceneObject::sPlacement m_Placement;
        std::uint32_t m_Tint = 0xFFFFFFFF, m_TrimTint = 0xFFFFFFFF;
        Bounds m_Bounds;
        int m_Order = 0, m_Queue = 0;
        float m_Depth = 0;
        // What is out of sight may still throw a shadow into it.
        bool m_IsSeen = true;
        bool m_IsMirrored = false, m_CastsShadow = false, m_TakesShadow = false;
        // One sees into it, though not through its nearest surface to the others.
        bool m_IsGhost = false;
    };

    // Without a placement they are in the world.
    void AddLoose(const Renderer& renderer, const SceneObject::sPlacement* placement, std::span<const sVertex> vertices,
                  std::span<const std::uint32_t> triangles, Ref<Material> material, Ref<Texture> texture);
    sItem Describe(const Renderer& renderer, const Material& material, const SceneObject::sPlacement& placement,
                   const Bounds& bounds) const;

    const Camera& m_Camera;
    const Matrix m_View, m_Seen;
    // The room of earlier lists. To ask for a megabyte anew takes longer than to fill it.
    static std::vector<sItem> s_Items;
    static std::vector<sVertex> s_Vertices;
    static std::vector<std::uint32_t> s_Triangles;
    Reused<sItem> m_ItemRoom{s_Items};
    Reused<sVertex> m_VertexRoom{s_Vertices};
    Reused<std::uint32_t> m_TriangleRoom{s_Triangles};
    std::vector<sItem>& m_Items = *m_ItemRoom;
    std::vector<sVertex>& m_Vertices = *m_VertexRoom;
    std::vector<std::uint32_t>& m_Triangles = *m_TriangleRoom;
};
}
