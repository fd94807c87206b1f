#pragma once

#include "engine/render/Renderer.h"
#include "game/catalogue/GameEnums.h"

namespace game
{
class Loader;

// The face of an engine: one for each mood, and two eyes.
class TrainFaceController : public Component
{
    ENGINE_CLASS(TrainFaceController, Component)

public:
    // Gives what is to be seen of all faces.
    std::vector<Ref<Renderer>> Initialize(eEngineArcheType archeType);
    void SetActiveFace(eFaceType face);

private:
    void InitEyesPosition(eEngineArcheType archeType);

    Ref<Loader> m_FaceLoader;
    Ref<SceneObject> m_FaceAnchor, m_LeftEyesAnchor, m_RightEyesAnchor;

    std::vector<std::pair<eFaceType, Ref<SceneObject>>> m_Faces;
};
}
