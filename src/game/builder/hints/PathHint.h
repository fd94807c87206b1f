#pragma once

#include "core/maths/BezierPath.h"
#include "engine/tween/Tween.h"
#include "game/builder/hints/BaseHint.h"

namespace game
{
// Shows a gesture: something appears at the beginning of a way, travels along it and vanishes.
class PathHint : public BaseHint
{
    ENGINE_CLASS(PathHint, BaseHint)

public:
    struct PathData
    {
        std::string m_PathName;
        Ref<BezierPath> m_Path;
        ENGINE_RECORD(m_PathName, m_Path)
    };

    void StartHint() override;
    // Along the way of this name, from now on. The usual one when there is none.
    void StartHint(const std::string& hintId);
    void StopHint() override;
    void EndHint() override;
    Ref<BezierPath> MainPath() const { return m_Path; }

protected:
    void OnCreate() override;
    void InitializeHint() override;
    void StartHintBehaviour() override;

    virtual void ShowHintObject();
    virtual void MoveHintOnPath();
    virtual void HideHintObject();
    // Puts the thing where the way begins, in this size. False, with an error in the log, when one of them is missing.
    bool PlaceAtStart(float scale);
    Tween ScaleHintTo(float scale, float seconds);

    Ref<SceneObject> m_HintObject;
    float m_MouvementDuration = 5, m_ShowDuration = 1, m_HideDuration = 1;
    Ref<BezierPath> m_CurrentPath;

private:
    void SetPath(const std::string& hintId);
    // Still, at the beginning of the way.
    void Rewind();

    Ref<BezierPath> m_Path;
    std::vector<PathData> m_Paths;
    Vector3 m_InitialScale{1, 1, 1};
};
}
