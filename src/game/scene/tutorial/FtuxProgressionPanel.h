#pragma once

#include "engine/Engine.h"

namespace engine
{
class AudioClip;
}

namespace game
{
class UIPanel;

// Three check marks, one for each thing that a step of the tutorial asks for.
class FtuxProgressionPanel : public Component
{
    ENGINE_CLASS(FtuxProgressionPanel, Component)

public:
    void ShowPanel();
    void HidePanel();
    // With a chime and a cheer. The first is 0.
    void TurnOnCheckMark(int index);
    void ResetProgress();
    Ref<UIPanel> Panel() const { return m_Panel; }

protected:
    void OnCreate() override;

private:
    Ref<UIPanel> m_Panel;
    std::vector<Ref<SceneObject>> m_CheckMarks;
    std::vector<Ref<AudioClip>> m_CheckMarkClips;
};
}
