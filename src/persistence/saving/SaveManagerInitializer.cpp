#include "persistence/saving/SaveManagerInitializer.h"

#include "persistence/saving/SaveManager.h"

namespace game
{
ENGINE_FIELDS(SaveManagerInitializer)

void SaveManagerInitializer::InitializeModule()
{
    SaveManager::PrewarmInstance();
    OnSuccess();
}

bool SaveManagerInitializer::IsModuleInitialized() const { return !SaveManager::IsInstanceNull(); }
}
