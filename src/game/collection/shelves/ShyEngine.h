#pragma once

#include "engine/Engine.h"
#include "engine/tween/Tween.h"

namespace game
{
// The picture of an engine that has not been won yet is alive: its eyes follow the finger and blink, and touched, it ducks.
class ShyEngine : public Component
{
    ENGINE_CLASS(ShyEngine, Component)

public:
    void SetShy(bool isShy);
    void Duck();

protected:
    void OnFrame() override;

private:
    void Look();
    void Blink();
    // 0 for standing upright.
    void Crouch(float depth);

    // Its two eyes and their lids.
    Ref<SceneObject> m_Eyes;
    std::vector<Ref<SceneObject>> m_Balls, m_Pupils;
    // Where it stands, below the middle of its picture.
    float m_Foot = -68;

    // Where the pupils are, from the middle of the eyes to their edge.
    Vector2 m_Look;
    float m_TimeToBlink = 0;
    float m_Depth = 0;
    Vector3 m_Place;
    Tween m_Ducking;
};
}
