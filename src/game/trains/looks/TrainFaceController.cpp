/*
 * Loads the faces of an engine, shows one of them and sets the eyes where that face needs them.
 * Chuffo gets four faces, of which SetActiveFace shows one by mood; the other archetypes get a
 * single face that always shows. Initialize must run before moods can change anything, and it
 * returns the renderers of all faces so that its caller can treat them as part of the car.
 */
#include "game/trains/looks/TrainFaceController.h"

#include "core/extensions/FixedMap.h"
#include "ui/loading/Loader.h"

namespace game
{
ENGINE_FIELDS(TrainFaceController, m_FaceLoader, m_FaceAnchor, m_LeftEyesAnchor, m_RightEyesAnchor)

namespace
{
// Only Chuffo has a face for each mood.
constexpr auto MOODS = MakeFixedMap<eFaceType, const char*>({
    {eFaceType::JOY, "Chuffo_Face_Joy"},
    {eFaceType::SUPRISED, "Chuffo_Face_Suprised"},
    {eFaceType::ANNOYED, "Chuffo_Face_Annoyed"},
    {eFaceType::NEUTRAL, "Chuffo_Face_Neutral"},
});

// What an archetype's face needs: the asset, and where the eye anchors stand and how they are
// turned.
struct sFace
{
    const char* m_Key;
    Vector3 m_LeftEye, m_RightEye;
    Vector3 m_EyeAngles;
};
// Each archetype needs a row, since Initialize and InitEyesPosition look it up without checking
// first. Chuffo's row serves for the eyes, while its faces come from MOODS. Positions are local to
// the parent of the eye anchors, with left eyes at negative x and right eyes at positive x. Saffra
// alone has its eyes turned, by 180 degrees around z.
constexpr auto FACES = MakeFixedMap<eEngineArcheType, sFace>({
    {eEngineArcheType::CHUFFO, {"Chuffo_Face_Neutral", {-0.0297f, 0.2558f, -0.195f}, {0.0307f, 0.2558f, -0.195f}, {}}},
    {eEngineArcheType::WENDLE, {"WendleFaceNeutral", {-0.0297f, 0.2632f, -0.1701f}, {0.0307f, 0.2632f, -0.1701f}, {}}},
    {eEngineArcheType::OBRAK, {"ObrakFaceNeutral", {-0.028f, 0.251f, -0.1931f}, {0.028f, 0.251f, -0.1931f}, {}}},
    {eEngineArcheType::VELMORE, {"VelmoreFaceNeutral", {-0.0259f, 0.2816f, -0.142f}, {0.0259f, 0.2816f, -0.142f}, {}}},
    {eEngineArcheType::RUSKO, {"RuskoFaceNeutral", {-0.03f, 0.26f, -0.185f}, {0.03f, 0.26f, -0.185f}, {}}},
    {eEngineArcheType::FERROW, {"FerrowFace", {-0.0297f, 0.258f, -0.172f}, {0.0307f, 0.258f, -0.172f}, {}}},
    {eEngineArcheType::KAZUMO, {"KazumoFaceNeutral", {-0.0297f, 0.25f, -0.177f}, {0.0307f, 0.25f, -0.177f}, {}}},
    {eEngineArcheType::ZINNA, {"ZinnaFaceNeutral", {-0.0297f, 0.247f, -0.177f}, {0.0307f, 0.247f, -0.177f}, {}}},
    {eEngineArcheType::NOBBEL, {"NobbelFaceNeutral", {-0.0297f, 0.2545f, -0.177f}, {0.0307f, 0.2545f, -0.177f}, {}}},
    {eEngineArcheType::COGWORT, {"CogwortFaceNeutral", {-0.0297f, 0.26f, -0.177f}, {0.0307f, 0.26f, -0.177f}, {}}},
    {eEngineArcheType::GRIMBLE, {"GrimbleFaceNeutral", {-0.025f, 0.26f, -0.177f}, {0.025f, 0.26f, -0.177f}, {}}},
    {eEngineArcheType::SAFFRA, {"SaffraFaceNeutral", {-0.029f, 0.255f, -0.163f}, {0.029f, 0.255f, -0.163f}, {0, 0, 180}}},
});
}

// Counts on being called once per car: faces are added to m_Faces and none are taken out, and
// SetActiveFace goes by their number.
std::vector<Ref<Renderer>> TrainFaceController::Initialize(eEngineArcheType archeType)
{
    const auto load = [this](eFaceType type, const char* key)
    {
        // A face that can't be loaded is not listed, so the loops over m_Faces never meet an empty
        // object.
        if (const Ref<SceneObject> face = m_FaceLoader->LoadAndAssignAssetAsChildren(key, m_FaceAnchor, sAssignment::ToParent(true, true)))
            m_Faces.emplace_back(type, face);
    };
    if (archeType == eEngineArcheType::CHUFFO)
        for (const auto& [type, key] : MOODS)
            load(type, key);
    else
        load(eFaceType::NEUTRAL, FACES.at(archeType).m_Key);
    // All of Chuffo's faces hang at the same anchor and would show through each other until one is
    // chosen.
    SetActiveFace(eFaceType::NEUTRAL);

    std::vector<Ref<Renderer>> renderers;
    // Hidden faces count too, or a later change of mood would bring up a face that the builder
    // doesn't know.
    for (const auto& [type, face] : m_Faces)
        for (const Ref<Renderer>& renderer : face->GetAllBelow<Renderer>(true))
            renderers.push_back(renderer);
    InitEyesPosition(archeType);
    return renderers;
}

// Those who have one face only show it in every mood.
void TrainFaceController::SetActiveFace(eFaceType face)
{
    // For Chuffo, ANNOYED switches that face on and the other three off. A mood without a face of
    // its own would hide all four. With a single face the second condition holds, and the mood
    // doesn't matter.
    for (const auto& [type, object] : m_Faces)
        object->SetActive(type == face || m_Faces.size() == 1);
}

void TrainFaceController::InitEyesPosition(eEngineArcheType archeType)
{
    const sFace& face = FACES.at(archeType);
    m_LeftEyesAnchor->SetLocalPosition(face.m_LeftEye);
    m_RightEyesAnchor->SetLocalPosition(face.m_RightEye);
    // Angles are set for all archetypes, also where they are zero, so nothing remains of how the
    // anchors were turned before. Both eyes share the same angles.
    m_LeftEyesAnchor->SetLocalAngles(face.m_EyeAngles);
    m_RightEyesAnchor->SetLocalAngles(face.m_EyeAngles);
}
}
