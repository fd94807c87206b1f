#pragma once

#include "engine/Engine.h"

namespace game
{
// One thing that the start of the app consists of. It reports once, at once or later, whether it went well.
class ScriptableInitializer : public Asset
{
    ENGINE_CLASS(ScriptableInitializer, Asset)

public:
    // When it fails, the start waits for it for ever, unless others follow.
    bool HaltOnFailure() const { return m_HaltOnFailure; }
    virtual bool IsInitialized() const { return m_IsInitialized; }
    virtual void Initialize() = 0;

    Event<Ref<ScriptableInitializer>> Failed, Succeeded;

protected:
    virtual void OnFailure();
    virtual void OnSuccess();

private:
    bool m_HaltOnFailure = false;
    bool m_IsInitialized = false;
};
}
