#pragma once

#include "engine/tween/Tween.h"
#include "game/stunts/trackside/CrashWall.h"

namespace game
{
// A wall of ice, seen as one piece while it is whole.
class CrashWallIceWall : public CrashWall
{
    ENGINE_CLASS(CrashWallIceWall, CrashWall)

public:
    void SetGhostMode(bool ghostMode) override;

protected:
    void DoCrash(Ref<BasicTrain> train) override;
    bool Reset() override;
    void OnDestroy() override;

private:
    Ref<SceneObject> m_IceWallVisual;

    Tween m_Animation;
};
}
