#pragma once

#include "engine/render/Renderer.h"
#include "game/catalogue/GameEnums.h"

namespace game
{
class UIButton;
class UIPanel;

// The face of one engine. A tap on it leads behind that engine.
class TrainButtonsPanel : public Component
{
    ENGINE_CLASS(TrainButtonsPanel, Component)

public:
    static constexpr const char* BUTTON_UP_SPRITE_NAME = "ViewButtonTab_Up";
    static constexpr const char* BUTTON_DOWN_SPRITE_NAME = "ViewButtonTab_Down";
    // Of the engine that is being driven.
    static constexpr const char* BUTTON_SELECTED_SPRITE_NAME = "ViewButtonTabChosen_Up";

    Event<eEngineId> m_OnTrainButtonClicked;

    void Initialize();
    void OpenPanel();
    void ClosePanel();
    eEngineId TrainId() const { return m_TrainId; }
    // With its portrait.
    void SetTrainId(eEngineId trainId, Ref<Texture> portrait);
    // Further in, and yellow.
    void SetSelectedStatus(bool isSelected);
    // Where hints point.
    Ref<SceneObject> ButtonTransform() const { return m_TrainIconRenderer->Owner(); }

protected:
    void OnDestroy() override { m_OnTrainButtonClicked.Clear(); }

private:
    static constexpr Vector3 SELECTED_LOCAL_POSITION_CHANGE{40, 0, 0};
    static constexpr Vector3 RENDER_TEXTURE_BUTTON_UP_SCALE{60, 60, 1}, RENDER_TEXTURE_BUTTON_DOWN_SCALE{55, 55, 1};

    void SetTrainButton(bool isActive);
    void OnButtonFired() { m_OnTrainButtonClicked.Raise(m_TrainId); }

    Ref<UIPanel> m_Panel;
    Ref<UIButton> m_UIButton;
    Ref<Renderer> m_TrainIconRenderer;
    Ref<SceneObject> m_VisualContainer;

    eEngineId m_TrainId = eEngineId::NONE;
    Vector3 m_InitialLocalPosition;
    // The sign of the button, which sinks with it.
    Ref<SceneObject> m_IconTransform;
};
}
