#pragma once

#include "game/track/meshes/TrackMeshData.h"
#include "game/track/meshes/TrackPropsData.h"

namespace game
{
// Builds what a path looks like: layers drawn along it, and things repeated beside it.
class DynamicTrackMesh : public BasePathRenderer
{
    ENGINE_CLASS(DynamicTrackMesh, BasePathRenderer)

public:
    // How far ahead a thing looks to know its direction.
    static constexpr float PROP_PLACEMENT_RATIO_STEP = 0.01f;
    // Things are joined into meshes of so many.
    static constexpr std::size_t PROPS_PER_MESH = 20;
    // By the name of a template: how far its last step went beyond the end of the path.
    using CarriedDistances = std::map<std::string, float>;

    void SetPath(Ref<TrackPath> path) override;
    // Builds all layers, and closes the seams to the tracks that go on from here.
    void UpdateMesh() override;
    void ConnectToOtherPathsMeshes();

    // Places all things anew. Their spacing goes on from the path before this one.
    CarriedDistances BakeProps(CarriedDistances carried);
    void ClearProps();
    const std::vector<Ref<SceneObject>>& PropContainers() const { return m_PropContainers; }

private:
    void UpdateTrackDatas(eTrackDefinition definition);
    void TryConnectMeshRenderers(DynamicTrackMesh& other, bool isOwnStart, bool isOtherStart);
    float PlaceProps(TrackPropsData& kind, float carried);
    void PlaceProp(TrackProp& prop, TrackPropsData& kind, float ratio) const;
    Ref<SceneObject> GenerateCombinedMeshes(const std::vector<Ref<TrackProp>>& props, Ref<SceneObject> container) const;

    std::vector<Ref<TrackMeshData>> m_MeshExtrusionRenderers;
    std::vector<Ref<TrackPropsData>> m_TrackProps;
    bool m_CombineProps = true;
    eTrackDefinition m_CurrentDefinition = eTrackDefinition::MID;

    std::vector<Ref<TrackProp>> m_Props;
    // What holds them, and the meshes that they were joined into.
    std::vector<Ref<SceneObject>> m_PropContainers;
};
}
