/*
 * Hides the one-piece visual at the crash, and lets it grow back from nothing in half a second
 * once the base class has reset the wall.
 */
#include "game/stunts/trackside/CrashWallIceWall.h"

#include "engine/tween/Motions.h"

namespace game
{
ENGINE_FIELDS(CrashWallIceWall, m_IceWallVisual)

void CrashWallIceWall::SetGhostMode(bool ghostMode)
{
    Super::SetGhostMode(ghostMode);
    if (ghostMode)
        m_IceWallVisual->SetActive(false);
}

void CrashWallIceWall::DoCrash(Ref<BasicTrain> train)
{
    Super::DoCrash(train);
    m_IceWallVisual->SetActive(false);
}

bool CrashWallIceWall::Reset()
{
    // A train is still inside, so the visual stays hidden until a later try.
    if (!Super::Reset())
        return false;
    m_Animation.Kill();
    m_IceWallVisual->SetLocalScale({0, 0, 0});
    m_IceWallVisual->SetActive(true);
    m_Animation = ScaleTo(m_IceWallVisual, 1, 0.5f);
    return true;
}

void CrashWallIceWall::OnDestroy()
{
    m_Animation.Kill();
    Super::OnDestroy();
}
}
