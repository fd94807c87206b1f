#pragma once

#include "core/time/IPausable.h"
#include "engine/Engine.h"

namespace game
{
// Tells its owner of each pause of the game, from its making on until it or the owner is gone. Owners make theirs in
// OnCreate, not as a plain member: templates pause nothing.
class PausableComponent : public Object
{
public:
    explicit PausableComponent(Ref<IPausable> owner, std::string identifier = {});
    // Earlier than by its end.
    void Unregister();

    void PauseBegin();
    void PauseEnd();
    bool IsPaused() const { return m_isPaused; }
    const std::string& GetIdentifier() const { return m_identifier; }

private:
    Ref<IPausable> m_PausableObj;
    bool m_isPaused = false;
    std::string m_identifier;
};
}
