/*
 * Turns the brushes on when a train enters and off when the wall is whole again. The brushes are
 * part of loaded visuals, so they are collected when the loader reports that it is done; until
 * then the list is empty and turning them does nothing.
 */
#include "game/stunts/trackside/CrashWallEnginWash.h"

#include "core/notifications/Notification.h"
#include "game/grid/pieces/toys/RotateSelf.h"
#include "ui/loading/AutoLoader.h"

namespace game
{
ENGINE_FIELDS(CrashWallEnginWash, m_AutoLoaderAnimation)

// Usually it is the one that brings all that can be seen; then it is observed already.
void CrashWallEnginWash::OnCreate()
{
    Super::OnCreate();
    if (m_AutoLoaderAnimation)
        m_AutoLoaderAnimation->RegisterObserver(this);
}

void CrashWallEnginWash::OnDestroy()
{
    if (m_AutoLoaderAnimation)
        m_AutoLoaderAnimation->UnregisterObserver(this);
    Super::OnDestroy();
}

void CrashWallEnginWash::OnNotify(Ref<ISubject> subject, const Value& arguments)
{
    Super::OnNotify(subject, arguments);
    const auto news = arguments.Get<sNotification>();
    // The sender is compared as well as the key, or the visuals of another loader could replace
    // the brushes.
    if (m_AutoLoaderAnimation && Cast<AutoLoader>(subject) == m_AutoLoaderAnimation && news &&
        news->Key == AutoLoader::AUTO_LOAD_COMPLETE_KEY)
        m_Animation = news->Get<Ref<SceneObject>>(0).value_or(nullptr)->GetAllBelow<RotateSelf>();
}

void CrashWallEnginWash::OnTrainEnter(Ref<BasicTrain> train)
{
    Super::OnTrainEnter(train);
    // Has to follow the base call, which may run Reset and so stop the brushes.
    RotateBrushes(true);
}

bool CrashWallEnginWash::Reset()
{
    const bool isWhole = Super::Reset();
    // While a train is still inside, Reset gives false and the brushes keep spinning.
    if (isWhole)
        RotateBrushes(false);
    return isWhole;
}

void CrashWallEnginWash::RotateBrushes(bool isRotating)
{
    for (const Ref<RotateSelf>& brush : m_Animation)
        if (brush)
            brush->m_Rotate = isRotating;
}
}
