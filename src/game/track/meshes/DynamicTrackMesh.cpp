/*
 * Builds the looks of a path in three stages. The layers are extruded along it first, then the
 * border vertices of its ends are pulled together with those of neighbouring paths, and BakeProps
 * sets copies of templates along it, joined into larger meshes if wanted. Seams move vertices of
 * finished meshes, so they have to be closed again whenever layers are regenerated. Props and
 * their containers are remembered, so that the next baking can clear them.
 */
#include "game/track/meshes/DynamicTrackMesh.h"

#include "core/log/Depembo.h"
#include "engine/render/MeshRenderer.h"
#include "game/track/TrackController.h"
#include "game/track/meshes/DynamicMeshTrackPath.h"

namespace game
{
ENGINE_FIELDS(DynamicTrackMesh, m_MeshExtrusionRenderers, m_TrackProps, m_CombineProps, m_CurrentDefinition)

using Border = MeshExtrusionRenderer::Border;

namespace
{
Vector3 GetVertexAverage(const Border& corners)
{
    // With no corners the sum is returned as it is, which avoids a division by zero.
    Vector3 sum;
    for (const auto& [index, place] : corners)
        sum += place;
    return corners.empty() ? sum : sum / float(corners.size());
}

// Each corner meets the nearest one of the other side, and both move to the middle between them. Where two paths begin at the same
// place, one section is the mirror image of the other, so their order says nothing.
void ConnectMeshRenderers(MeshExtrusionRenderer& own, MeshExtrusionRenderer& other, Border ownBorder, Border otherBorder)
{
    // Corners are paired one to one, so borders of different sizes are left alone.
    if (ownBorder.size() != otherBorder.size())
        return;
    for (std::size_t i = 0; i < ownBorder.size(); ++i)
    {
        Vector3& here = ownBorder[i].second;
        // Those before have their partner already.
        const auto nearest = std::min_element(otherBorder.begin() + std::ptrdiff_t(i), otherBorder.end(), [&](const auto& a, const auto& b)
                                              { return Vector3::Distance(a.second, here) < Vector3::Distance(b.second, here); });
        // The partner moves to place i, out of reach of later searches. Its vertex index moves
        // along with it in the pair, so MoveVertices still finds the right vertex.
        std::iter_swap(nearest, otherBorder.begin() + std::ptrdiff_t(i));
        Vector3& there = otherBorder[i].second;
        here = there = (here + there) / 2;
    }
    // Both borders are copies; the meshes change only here.
    own.MoveVertices(ownBorder);
    other.MoveVertices(otherBorder);
}
}

// Layers

void DynamicTrackMesh::SetPath(Ref<TrackPath> path)
{
    // Each layer keeps the path for itself, so it has to be told as well.
    BasePathRenderer::SetPath(path);
    for (const Ref<TrackMeshData>& layer : m_MeshExtrusionRenderers)
        if (layer)
            layer->SetPath(path);
}

void DynamicTrackMesh::UpdateMesh()
{
    // Layers go first, as a seam moved earlier would be lost when they are made anew.
    UpdateTrackDatas(m_CurrentDefinition);
    ConnectToOtherPathsMeshes();
}

void DynamicTrackMesh::UpdateTrackDatas(eTrackDefinition definition)
{
    for (const Ref<TrackMeshData>& layer : m_MeshExtrusionRenderers)
        if (layer)
        {
            layer->UpdateMeshExtrusionRenderer(m_Path, definition);
            layer->RegenerateMesh(definition);
        }
}

// Seams

void DynamicTrackMesh::ConnectToOtherPathsMeshes()
{
    if (!m_Path)
        return;
    for (const std::string& id : m_Path->ConnectingPaths())
    {
        const auto other = Cast<DynamicMeshTrackPath>(TrackController::Instance()->GetTrackPath(id));
        const auto renderer = other ? Cast<DynamicTrackMesh>(other->PathRenderer()) : Ref<DynamicTrackMesh>();
        // The neighbour may not be found, or may be drawn by another kind of renderer.
        if (!renderer)
            continue;
        std::vector<std::pair<Ref<TrackAnchor>, Ref<TrackAnchor>>> meeting;
        for (const Ref<TrackAnchor>& own : m_Path->Anchors())
            for (const Ref<TrackAnchor>& its : other->Anchors())
                if (own && its && TrackController::DoMeet(own, its))
                    meeting.emplace_back(own, its);
        // Only a single meeting tells which ends belong together. Two paths that close a ring meet
        // twice, and get no seam here.
        if (meeting.size() == 1)
            TryConnectMeshRenderers(*renderer, meeting[0].first == m_Path->StartAnchor(), meeting[0].second == other->StartAnchor());
    }
}

void DynamicTrackMesh::TryConnectMeshRenderers(DynamicTrackMesh& other, bool isOwnStart, bool isOtherStart)
{
    for (const Ref<TrackMeshData>& layer : m_MeshExtrusionRenderers)
    {
        const auto own = layer ? layer->GetMeshExtrusionRenderer() : Ref<MeshExtrusionRenderer>();
        const Border ownBorder = own ? own->GetBorderVertices(true, isOwnStart) : Border();
        if (ownBorder.empty())
            continue;
        // Of those with the same section the nearest: the left rail has its neighbour, and so has the right one.
        Ref<MeshExtrusionRenderer> nearest;
        Border itsBorder;
        float distance = std::numeric_limits<float>::max();
        for (const Ref<TrackMeshData>& its : other.m_MeshExtrusionRenderers)
        {
            const auto renderer = its ? its->GetMeshExtrusionRenderer() : Ref<MeshExtrusionRenderer>();
            if (!renderer || renderer->SilhouetteShape() != own->SilhouetteShape())
                continue;
            const Border border = renderer->GetBorderVertices(true, isOtherStart);
            const float away = Vector3::Distance(GetVertexAverage(border), GetVertexAverage(ownBorder));
            // An empty border has no real centre, so it must not win by its distance.
            if (border.empty() || away >= distance)
                continue;
            distance = away;
            nearest = renderer;
            itsBorder = border;
        }
        if (nearest)
            ConnectMeshRenderers(*own, *nearest, ownBorder, itsBorder);
    }
}

// Things along the path

DynamicTrackMesh::CarriedDistances DynamicTrackMesh::BakeProps(CarriedDistances carried)
{
    // Without this, a second baking would put new props on top of the old ones.
    ClearProps();
    for (const Ref<TrackPropsData>& kind : m_TrackProps)
        if (kind && kind->PropsTemplate())
        {
            // A name not met before starts at 0. Kinds whose templates have the same name go on
            // from each other's distance.
            float& distance = carried[kind->PropsTemplate()->Owner()->Name()];
            distance = PlaceProps(*kind, distance);
        }
    return carried;
}

void DynamicTrackMesh::ClearProps()
{
    // The lists are emptied before anything in them is destroyed. Props go before the containers
    // that hold them, and some may be gone already.
    for (const Ref<TrackProp>& prop : std::exchange(m_Props, {}))
        if (prop)
            DestroyNow(prop->Owner());
    for (const Ref<SceneObject>& container : std::exchange(m_PropContainers, {}))
        DestroyNow(container);
}

float DynamicTrackMesh::PlaceProps(TrackPropsData& kind, float carried)
{
    if (!m_Path)
        return 0;
    m_Path->PreCalculatePoints();
    const float length = m_Path->Length();
    const std::string& name = kind.PropsTemplate()->Owner()->Name();
    const Ref<SceneObject> container = World::Current().Create(name + " container", Owner());
    // When props are combined, the single ones under the first container are only raw material,
    // and the joined meshes under this one stay.
    const Ref<SceneObject> combined = m_CombineProps ? World::Current().Create(name + "_COMBINED_container", Owner()) : Ref<SceneObject>();
    m_PropContainers.push_back(container);
    if (combined)
        m_PropContainers.push_back(combined);

    std::vector<Ref<TrackProp>> batch;
    const auto make = [&]
    {
        batch.push_back(Instantiate(kind.PropsTemplate(), container));
        batch.back()->Initialize();
        return batch.back();
    };
    const auto combine = [&]
    {
        if (combined && !batch.empty())
            m_PropContainers.push_back(GenerateCombinedMeshes(batch, combined));
        batch.clear();
    };
    // The first prop is made before the loop because its length sets the step.
    Ref<TrackProp> next = make();
    const float distance = next->Length() + kind.SpacingOnTrack();
    if (distance <= 0)
    {
        Depembo::LogWarning(name + " has no length, and would stand on the track without end");
        return 0;
    }
    // Places are counted as parts of the length: 2 carried over onto a path of 10 begins at 0.2.
    float ratio = carried / length;
    bool isAtEnd = false;
    // A length of 10 with a step of 3 gives at most 4 rounds, from 0 at the ratios 0, 0.3, 0.6 and
    // 0.9.
    for (int left = int(std::ceil(length / distance)); left > 0 && !isAtEnd; --left)
    {
        isAtEnd = ratio >= kind.EndRatio();
        if (isAtEnd)
            break;
        // Before StartRatio the steps still count, but nothing is placed.
        if (ratio >= kind.StartRatio())
        {
            // The measured prop is used up first; later rounds find none and make their own.
            const Ref<TrackProp> prop = next ? std::exchange(next, {}) : make();
            PlaceProp(*prop, kind, ratio);
            m_Props.push_back(prop);
            if (combined && batch.size() == PROPS_PER_MESH)
                combine();
        }
        ratio += distance / length;
    }
    // One that was only made to be measured.
    if (next)
    {
        // If it stayed in the batch, it would be joined into a mesh though it was never placed.
        std::erase(batch, next);
        DestroyNow(next->Owner());
    }
    if (combined)
    {
        // Joins what is left over: 45 props give two meshes of 20 and one of 5. It has to come
        // before the container is destroyed, as the props' meshes are read from there.
        combine();
        DestroyNow(container);
        std::erase(m_PropContainers, container);
        // The props went with their container, so their empty references are dropped.
        std::erase_if(m_Props, [](const Ref<TrackProp>& prop) { return !prop; });
    }
    // In the example above the ratio ends at 1.2, so 2 is carried on to the next path.
    return isAtEnd ? 0 : std::abs(ratio - 1) * length;
}

void DynamicTrackMesh::PlaceProp(TrackProp& prop, TrackPropsData& kind, float ratio) const
{
    const Vector3 here = m_Path->GetPointOnPath(ratio);
    Vector3 ahead = m_Path->GetPointOnPath(ratio + PROP_PLACEMENT_RATIO_STEP);
    // Where the path gives the same point for both, there is no direction to look in. The step
    // before is used instead: at ratio 1, the one from 0.98 to 0.99.
    if (Approximately(Vector3::Distance(here, ahead), 0))
    {
        const Vector3 before = m_Path->GetPointOnPath(ratio - PROP_PLACEMENT_RATIO_STEP);
        ahead = here + before - m_Path->GetPointOnPath(ratio - 2 * PROP_PLACEMENT_RATIO_STEP);
    }
    // The override is written into the kind, so it outlasts this prop.
    if (prop.OverrideTrackOffset())
        kind.SetTrackOffset(prop.TrackOffsetOverride());
    prop.Owner()->SetRotation(Quaternion::Look(ahead - here, m_Path->GetWorldUp(ratio)));
    // The offset is measured along the prop's own axes. Rotation and position must both be set
    // before ToWorld can turn it into a place in the world.
    prop.Owner()->SetPosition(here);
    prop.Owner()->SetPosition(prop.Owner()->ToWorld(kind.TrackOffset()));
}

// One mesh is drawn faster than twenty.
Ref<SceneObject> DynamicTrackMesh::GenerateCombinedMeshes(const std::vector<Ref<TrackProp>>& props, Ref<SceneObject> container) const
{
    const Matrix toContainer = container->ToWorldMatrix().Inverse();
    std::vector<std::pair<Ref<Mesh>, Matrix>> parts;
    Held<Material> material;
    for (const Ref<TrackProp>& prop : props)
        if (const auto renderer = prop->Owner()->GetBelow<MeshRenderer>())
        {
            // Each part goes from its own space to the world and on into the container's, so the
            // joined mesh shows the props where they stood.
            parts.emplace_back(renderer->SharedMesh(), toContainer * renderer->Owner()->ToWorldMatrix());
            // Props of a batch come from one template, so the first material found serves the
            // whole mesh.
            if (!material)
                material = renderer->SharedMaterial();
        }
    const Ref<SceneObject> made = World::Current().Create("CombinedTrackPiece_GENERATED", container);
    const auto renderer = made->AddComponent<MeshRenderer>();
    renderer->SetSharedMesh(Mesh::Combine(parts));
    renderer->SetSharedMaterial(material);
    return made;
}
}
