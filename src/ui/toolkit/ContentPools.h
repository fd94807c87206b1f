#pragma once

#include "core/pools/SceneObjectPool.h"
#include "ui/toolkit/PUIImage.h"
#include "ui/toolkit/PUIText.h"

namespace game
{
// Children for a PUITextContent: each is made once and used again. Some are made ahead of time, one after the other.
class ContentPool : public SceneObjectPool
{
    ENGINE_CLASS(ContentPool, SceneObjectPool)

protected:
    void OnCreate() override;
    void OnDestroy() override;
    virtual void Dress(Ref<SceneObject>) {}

    std::string m_InstanceName;
    int m_FillCount = 0;
    // In seconds.
    float m_FillInterval = 0.1f;
    bool m_RaycastTarget = false;

private:
    void OnInstanceCreated(Ref<SceneObject> instance);
};

class PUITextPool : public ContentPool
{
    ENGINE_CLASS(PUITextPool, ContentPool)

public:
    PUITextPool() { m_InstanceName = "Text"; }
    // Of those that are made from now on.
    const sFontData& FontData() const { return m_FontData; }
    void SetFontData(sFontData data) { m_FontData = std::move(data); }

protected:
    void Dress(Ref<SceneObject> instance) override;

private:
    sFontData m_FontData;
    Colour m_Color = WHITE;
};

class PUIImagePool : public ContentPool
{
    ENGINE_CLASS(PUIImagePool, ContentPool)

public:
    PUIImagePool() { m_InstanceName = "Image"; }

protected:
    void Dress(Ref<SceneObject> instance) override;

private:
    bool m_PreserveAspect = true;
};
}
