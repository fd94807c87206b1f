#pragma once

#include "engine/Engine.h"
#include "engine/render/Renderer.h"

namespace game
{
// Lets the picture on a surface flow: water, conveyor belts, curtains of light. Surfaces with one material flow as one.
class MaterialOffsetter : public Component
{
    ENGINE_CLASS(MaterialOffsetter, Component)

public:
    void Play() { m_IsActive = true; }
    void Stop() { m_IsActive = false; }

protected:
    void OnCreate() override { InitMaterielOffsetter(); }
    void OnEnable() override;
    void OnDisable() override { FindUpdater(); }
    void OnFrame() override;
    void OnDestroy() override;

private:
    void InitMaterielOffsetter();
    // Somebody else moves the material from now on.
    void FindUpdater();
    std::vector<Ref<MaterialOffsetter>>& Sharing() const;

    bool m_PlayOnAwake = true;
    bool m_UseSharedMaterial = true;
    Ref<Renderer> m_Renderer;
    // Pictures a second.
    float m_SpeedX = 1, m_SpeedY = 1;

    bool m_IsActive = false;
    // Of those that share a material, one moves it for all.
    bool m_Updater = false;
    // What it showed before, and what moves.
    Held<Material> m_OriginalSharedMaterial, m_Material;
};
}
