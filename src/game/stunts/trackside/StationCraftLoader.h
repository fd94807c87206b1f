#pragma once

#include "engine/tween/Tween.h"
#include "ui/loading/Loader.h"

namespace game
{
// What lies on a station's platform: the load of the wagon that it gives next.
class StationCraftLoader : public Component
{
    ENGINE_CLASS(StationCraftLoader, Component)

public:
    // By the name of a member of eWagonId. It takes the place of any other, unseen unless the station stands on the board.
    void SetCraft(bool isAttachedToGrid, const std::string& craftId);
    // The station is put down, and has a wagon to give.
    void OnGridObjectAttachedToGrid();
    void OnGridObjectRemovedFromGrid() { ShrinkCraft(); }
    // Away, and gone.
    void ShrinkCraft();

protected:
    void OnCreate() override;
    void OnDestroy() override { m_ScaleTween.Kill(); }

private:
    void LoadCraft();
    void GrowCraft();

    Ref<Loader> m_Loader;
    float m_ShrinkDelay = 0;
    float m_ShrinkTime = 0.5f;

    // A key of the loader, such as "GoldIngots".
    std::string m_CraftId;
    Ref<SceneObject> m_CraftRepresentation;
    Tween m_ScaleTween;
};
}
