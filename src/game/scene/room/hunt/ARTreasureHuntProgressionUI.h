#pragma once

#include "engine/Engine.h"
#include "engine/render/Renderer.h"
#include "engine/tween/Tween.h"

namespace game
{
class HuntProgressionChevronUI;
class TreasureHuntController;

// The ring in the middle of the screen: it fills while the child looks at the chest, and empties while it looks elsewhere.
class ARTreasureHuntProgressionUI : public Component
{
    ENGINE_CLASS(ARTreasureHuntProgressionUI, Component)

public:
    // It is full.
    Event<> m_OnProgressionDone;

    void Init();
    void Activate();
    void Deactivate();
    void Hide();
    bool IsUIActive() const { return m_IsActive; }
    bool IsFull() const { return m_IsFull; }
    // Whether it comes and goes by itself, as the hunt tells. One that only shows how it works doesn't.
    void SetDoScaleAnim(bool doesScale) { m_DoScaleAnim = doesScale; }

    // Once in each frame.
    void OnTargetOverTreasureArea();
    void OnTargetOutsideTreasureArea();

protected:
    void OnDestroy() override { m_ScaleTweener.Kill(); }

private:
    static Ref<TreasureHuntController> Hunt();
    void ListenToHunt(bool isListening);
    void SetRatio(float ratio);
    void StopSound() const;
    void Show();
    void ScaleTo(Vector3 scale);
    void OnProgressionDone();

    Ref<Renderer> m_FillerRenderer;
    std::vector<Ref<HuntProgressionChevronUI>> m_HuntProgressionChevronUI;

    bool m_IsActive = false, m_IsShown = false, m_IsFull = false;
    float m_ProgressRatio = 0;
    bool m_DoScaleAnim = true;
    Tween m_ScaleTweener;
};
}
