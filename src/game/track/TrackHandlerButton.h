#pragma once

#include "core/touch/TouchableComponent.h"
#include "engine/render/MeshRenderer.h"

namespace game
{
// A button in the world, beside the track. Its look says whether the path behind it is open.
class TrackHandlerButton : public Component, public ITouchable
{
    ENGINE_CLASS(TrackHandlerButton, Component)

public:
    std::function<void(Ref<TrackHandlerButton>)> m_OnButtonTaped;

    void SetButtonState(bool isEnabled);

    bool OnTouchBegan(const TouchEvent& event) override;
    void OnTouchMoved(const TouchEvent&) override {}
    void OnTouchEnded(const TouchEvent&) override {}

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    bool IsBehindCar(const TouchEvent& event) const;

    Ref<Renderer> m_Renderer;
    Ref<Material> m_EnabledMaterial, m_DisabledMaterial;

    TouchableComponent m_TouchComponent{this, true};
};
}
