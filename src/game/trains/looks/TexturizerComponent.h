#pragma once

#include "core/time/StoppableRoutine.h"
#include "engine/render/MeshRenderer.h"
#include "game/grid/pieces/GridObjectComponent.h"

namespace game
{
class BasicTrain;

// What a car has burst through sticks to it for a while: paint, flour, leaves.
class TexturizerComponent : public GridObjectComponent
{
    ENGINE_CLASS(TexturizerComponent, GridObjectComponent)

public:
    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;
    // It fades after so many seconds. Animations that wash a car may ask for it earlier than it goes by itself.
    void CleanTrain(float delay);

protected:
    void OnStart() override;

private:
    static constexpr float DEALY_BEFORE_CLEAN_UP = 5, TIME_TO_CLEAN_UP = 0.5f;

    void Paint(Ref<Texture> decal);
    void SetAlpha(float alpha);
    Routine Fade(float delay);

    Ref<BasicTrain> m_Train;
    StoppableRoutine m_ResetRoutine;
};
}
