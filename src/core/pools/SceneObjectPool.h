#pragma once

#include "core/pools/Pool.h"
#include "core/time/Timer.h"

namespace game
{
// Copies of one template. Free ones wait below the pool, switched off; taken ones stand at the top of the scene.
class SceneObjectPool : public Component
{
    ENGINE_CLASS(SceneObjectPool, Component)

public:
    // Without one, the copies are empty objects.
    Ref<SceneObject> Template() const { return m_Template; }
    void SetTemplate(Ref<SceneObject> original) { m_Template = original; }

    Ref<SceneObject> Get() { return m_Pool.Get(); }
    std::vector<Ref<SceneObject>> Get(int count) { return m_Pool.Get(count); }
    // Throws std::logic_error for one that is free already.
    void Release(Ref<SceneObject> copy) { m_Pool.Release(copy); }
    void Release(const std::vector<Ref<SceneObject>>& copies) { m_Pool.Release(copies); }
    void Create() { m_Pool.Create(); }
    void Fill(int count) { m_Pool.Fill(count); }
    // One copy each interval, until there have been so many in all.
    void TemporalFill(int count, float intervalSeconds);
    // Destroys the free ones.
    void Clear();

    int CountAll() const { return m_Pool.CountAll(); }
    int CountActive() const { return m_Pool.CountActive(); }
    int CountInactive() const { return m_Pool.CountInactive(); }

    std::string ContainerName() const { return m_Container ? m_Container->Name() : ""; }
    void SetContainerName(std::string name);

    Event<Ref<SceneObject>>& ActionOnCreate() { return m_Pool.ActionOnCreate; }
    Event<Ref<SceneObject>>& ActionOnGet() { return m_Pool.ActionOnGet; }
    Event<Ref<SceneObject>>& ActionOnRelease() { return m_Pool.ActionOnRelease; }

protected:
    void OnCreate() override;
    void OnFrame() override { m_TemporalFillTimer.Update(); }

private:
    Ref<SceneObject> CreateInstance() const;
    Ref<SceneObject> CreateEmpty(const char* name, Ref<SceneObject> parent = {}) const;
    void OnInstanceCreated(Ref<SceneObject> copy);
    void OnInstanceTaken(Ref<SceneObject> copy);
    void OnInstanceReleased(Ref<SceneObject> copy);
    void OnTemporalFillInterval();

    Ref<SceneObject> m_Template;

    Pool<Ref<SceneObject>> m_Pool{[this] { return CreateInstance(); }};
    Ref<SceneObject> m_Container;
    Timer m_TemporalFillTimer;
    int m_TemporalFillTargetCount = 0;
};
}
