#include "tests/game/trains/DriversView.h"

#include "engine/base/Angles.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/RendererList.h"
#include "game/grid/pieces/GridObject.h"

#include <map>

namespace game
{
namespace
{
constexpr int WIDE = 32, HIGH = 18;
// What is nearer dissolves, and what is further away is the landscape.
constexpr float NEAR = 0.95f, FAR = 2.5f;

// A coarse picture that knows what is nearest at each of its points.
class CoarsePicture
{
public:
    explicit CoarsePicture(const Camera& camera) : m_Eye(camera.Owner())
    {
        m_Height = std::tan(ToRadians(camera.FieldOfView()) / 2);
        m_Width = m_Height * camera.Aspect();
    }

    void Add(const MeshRenderer& thing)
    {
        // Into a space in which the picture's edges are as far aside as they are ahead.
        const Matrix place = thing.Owner()->ToWorldMatrix();
        const Vector3 right = m_Eye->Right() / m_Width, up = m_Eye->Up() / m_Height, forward = m_Eye->Forward();
        m_Corners.clear();
        for (const sVertex& vertex : thing.SharedMesh()->Vertices())
        {
            const Vector3 way = place.Point(vertex.m_Position) - m_Eye->Position();
            m_Corners.push_back({Vector3::Dot(way, right), Vector3::Dot(way, up), Vector3::Dot(way, forward)});
        }
        const std::vector<std::uint32_t>& triangles = thing.SharedMesh()->Triangles();
        for (std::size_t i = 0; i < triangles.size(); i += 3)
            Add(m_Corners[triangles[i]], m_Corners[triangles[i + 1]], m_Corners[triangles[i + 2]], thing);
    }

    // The part of the picture that the largest thing takes.
    float LargestShare() const
    {
        std::map<const GridObject*, int> counts;
        int largest = 0;
        for (const sPoint& point : m_Points)
            if (const Ref<GridObject> thing = point.m_Thing ? point.m_Thing->Owner()->GetAbove<GridObject>() : nullptr)
                largest = std::max(largest, ++counts[&*thing]);
        return float(largest) / (WIDE * HIGH);
    }

private:
    struct sPoint
    {
        float m_Way = FAR;
        const Renderer* m_Thing = nullptr;
    };

    void Add(Vector3 a, Vector3 b, Vector3 c, const Renderer& thing)
    {
        const Vector3 normal = Vector3::Cross(b - a, c - a);
        const float height = Vector3::Dot(normal, a);
        // Seen from behind, or reaching behind the eye, where everything has dissolved.
        if (height >= 0 || std::min({a.z, b.z, c.z}) < 0.01f)
            return;
        const auto [left, right] = std::minmax({a.x / a.z, b.x / b.z, c.x / c.z});
        const auto [bottom, top] = std::minmax({a.y / a.z, b.y / b.z, c.y / c.z});
        for (int y = std::max(int((bottom + 1) * HIGH / 2), 0); y < std::min((top + 1) * HIGH / 2, float(HIGH)); ++y)
            for (int x = std::max(int((left + 1) * WIDE / 2), 0); x < std::min((right + 1) * WIDE / 2, float(WIDE)); ++x)
            {
                const Vector3 ray{(float(x) + 0.5f) * 2 / WIDE - 1, (float(y) + 0.5f) * 2 / HIGH - 1, 1};
                const Vector3 hit = ray * (height / Vector3::Dot(normal, ray));
                const auto isInside = [&](Vector3 from, Vector3 to)
                { return Vector3::Dot(Vector3::Cross(to - from, hit - from), normal) >= 0; };
                sPoint& point = m_Points[std::size_t(y * WIDE + x)];
                const float way = Vector3{hit.x * m_Width, hit.y * m_Height, hit.z}.Length();
                if (way > NEAR && way < point.m_Way && isInside(a, b) && isInside(b, c) && isInside(c, a))
                    point = {way, &thing};
            }
    }

    Ref<SceneObject> m_Eye;
    // From the middle to the edges, a unit ahead.
    float m_Width, m_Height;
    std::vector<Vector3> m_Corners;
    std::vector<sPoint> m_Points{std::size_t(WIDE * HIGH)};
};

// Whether its box is so large, seen from there, that it could fill most of a picture.
bool IsLarge(const Renderer& thing, Vector3 eye)
{
    const Bounds box = thing.WorldBounds();
    return box.Extents().Length() > 0.55f * Vector3::Distance(box.Centre(), eye);
}
}

float FindLargestShare(const Camera& camera)
{
    CoarsePicture picture(camera);
    for (Renderer* const each : RendererList::All())
        if (const auto thing = dynamic_cast<MeshRenderer*>(each);
            thing && thing->SharedMesh() && camera.Shows(thing->Owner()->Layer()) && IsLarge(*thing, camera.Owner()->Position()))
            picture.Add(*thing);
    return picture.LargestShare();
}
}
