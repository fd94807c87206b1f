#pragma once

#include "modules/ModuleInitializer.h"
#include "persistence/dataserver/DataServerClientSettings.h"

namespace game
{
// From then on the configurations ask the data server whether there is news.
class DataServerClientInitializer : public ModuleInitializerWith<DataServerClientSettings>
{
    ENGINE_CLASS(DataServerClientInitializer, ModuleInitializerWith<DataServerClientSettings>)

protected:
    void InitializeModule() override;
    bool IsModuleInitialized() const override;
};
}
