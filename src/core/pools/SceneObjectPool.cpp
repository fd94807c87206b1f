/*
 * Hands out copies of a template object and takes them back for reuse. The inner pool does the
 * bookkeeping and calls the three handlers hooked up in OnCreate, which tag a new copy, switch
 * copies on or off and move them between the container and the top of the scene. A timer ticked in
 * each frame can add copies one at a time, to spread the cost.
 */
#include "core/pools/SceneObjectPool.h"

#include "core/pools/SceneObjectPoolTag.h"
#include "engine/canvas/RectTransform.h"

namespace game
{
ENGINE_FIELDS(SceneObjectPool, m_Template)

void SceneObjectPool::OnCreate()
{
    m_Pool.ActionOnCreate.Add(this, &SceneObjectPool::OnInstanceCreated);
    m_Pool.ActionOnGet.Add(this, &SceneObjectPool::OnInstanceTaken);
    m_Pool.ActionOnRelease.Add(this, &SceneObjectPool::OnInstanceReleased);
    m_Container = CreateEmpty("SceneObjectPool", Owner());
}

// On a canvas, with a rectangle like the pool itself.
Ref<SceneObject> SceneObjectPool::CreateEmpty(const char* name, Ref<SceneObject> parent) const
{
    const Ref<SceneObject> object = World::Current().Create(name, parent);
    if (Component::Get<RectTransform>())
        object->AddComponent<RectTransform>();
    return object;
}

// Named like the template, however often that was copied itself.
Ref<SceneObject> SceneObjectPool::CreateInstance() const
{
    if (!m_Template)
        return CreateEmpty("SceneObject");
    const Ref<SceneObject> copy = InstantiateAt(m_Template, {});
    // Cuts at the first mark, so "Coin(Clone)(Clone)" becomes "Coin". Without a mark, find gives
    // npos and the whole name stays.
    copy->SetName(copy->Name().substr(0, copy->Name().find("(Clone)")));
    return copy;
}

void SceneObjectPool::OnInstanceCreated(Ref<SceneObject> copy)
{
    copy->AddComponent<SceneObjectPoolTag>()->SetPool(this);
    // A new copy is put away just like a returned one, so it waits switched off until it is taken.
    OnInstanceReleased(copy);
}

void SceneObjectPool::OnInstanceTaken(Ref<SceneObject> copy)
{
    copy->SetActive(true);
    copy->AttachKeepingLocal({});
}

void SceneObjectPool::OnInstanceReleased(Ref<SceneObject> copy)
{
    copy->SetActive(false);
    copy->AttachKeepingLocal(m_Container);
}

void SceneObjectPool::Clear()
{
    for (const Ref<SceneObject>& copy : m_Pool.Clear())
        Destroy(copy);
}

void SceneObjectPool::TemporalFill(int count, float intervalSeconds)
{
    // The higher target wins: after a call for 10, one for 5 still goes on to 10.
    m_TemporalFillTargetCount = std::max(m_TemporalFillTargetCount, count);
    m_TemporalFillTimer.m_OnDone = [this] { OnTemporalFillInterval(); };
    m_TemporalFillTimer.Start(intervalSeconds);
}

void SceneObjectPool::OnTemporalFillInterval()
{
    Create();
    // The timer stops at its end, so it has to be started again for each further copy.
    if (CountAll() < m_TemporalFillTargetCount)
        m_TemporalFillTimer.Restart();
}

void SceneObjectPool::SetContainerName(std::string name)
{
    if (m_Container)
        m_Container->SetName(std::move(name));
}
}
