#include "modules/ScriptableInitializer.h"

namespace game
{
ENGINE_FIELDS(ScriptableInitializer, m_HaltOnFailure)

void ScriptableInitializer::OnFailure()
{
    m_IsInitialized = false;
    Failed.Raise(this);
}

void ScriptableInitializer::OnSuccess()
{
    m_IsInitialized = true;
    Succeeded.Raise(this);
}
}
