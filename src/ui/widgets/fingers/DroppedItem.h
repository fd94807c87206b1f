#pragma once

#include "core/touch/TouchPriority.h"
#include "engine/Engine.h"

namespace engine
{
class AudioClip;
}

namespace game
{
// What an entry of a list leaves behind where it is dropped. The child can go on moving it, and make it larger and smaller.
class DroppedItem : public Component
{
    ENGINE_CLASS(DroppedItem, Component)

public:
    const std::string& ItemId() const { return m_ItemId; }
    // False when there is nothing to leave behind; then it destroys itself.
    bool LoadDropItem(const std::string& itemId);
    bool LoadDropItem(const std::string& itemId, const std::map<std::string, std::string>& parameters);

    // What one must know that is dropped again later, for kinds that have more to them than their id.
    virtual std::map<std::string, std::string> GetParameters() const { return {}; }
    virtual void LoadParameters(const std::map<std::string, std::string>&) {}

private:
    void ShapeCollider(const SceneObject& drop);

    eTouchPriority m_TouchPriority = eTouchPriority::HIGH;
    Ref<AudioClip> m_SFXTouchBegin, m_SFXTouchEnd;
    std::string m_ItemId;
};
}
