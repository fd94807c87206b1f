#pragma once

#include "game/stunts/trackside/CrashWall.h"

namespace game
{
class AutoLoader;
class RotateSelf;

// Brushes that spin as long as a train is being washed.
class CrashWallEnginWash : public CrashWall
{
    ENGINE_CLASS(CrashWallEnginWash, CrashWall)

public:
    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;

protected:
    void OnCreate() override;
    void OnDestroy() override;
    void OnTrainEnter(Ref<BasicTrain> train) override;
    bool Reset() override;

private:
    void RotateBrushes(bool isRotating);

    // Brings the brushes.
    Ref<AutoLoader> m_AutoLoaderAnimation;

    std::vector<Ref<RotateSelf>> m_Animation;
};
}
