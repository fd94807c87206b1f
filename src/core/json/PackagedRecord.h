#pragma once

#include "engine/Engine.h"
#include "engine/data/JsonRecord.h"
#include "engine/resources/TextAsset.h"

namespace game
{
// A packaged document. Empty when it is missing or can't be read: then the log says so, and what follows from it.
template <class T>
T ReadPackaged(const std::string& path, std::string_view consequence)
{
    std::string fault = "there is none";
    if (const auto document = engine::Load<engine::TextAsset>(path))
        try
        {
            return engine::FromJson<T>(document->Text());
        }
        catch (const engine::JsonError& error)
        {
            fault = error.what();
        }
    engine::LogError("\"" + path + "\" can't be read, so " + std::string(consequence) + ": " + fault);
    return {};
}
}
