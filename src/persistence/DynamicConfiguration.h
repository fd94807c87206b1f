#pragma once

#include "core/JSONFile.h"
#include "engine/Engine.h"

namespace game
{
// What a part of the game can be told without a new version of it: a document by name, and what is read from it. Made by
// MakeAsset; whoever needs it keeps it.
class DynamicConfiguration : public Asset
{
    ENGINE_CLASS(DynamicConfiguration, Asset)

public:
    // Names the document.
    virtual std::string Key() const = 0;
    // Whether it may begin with what the game has at hand. Without that the defaults stay until a server answers.
    virtual bool IsCacheEnabled() const { return true; }
    virtual void LoadFromJsonFile(const JSONFile& document) = 0;

    void Load();

    // After each document that has been read.
    Event<Ref<DynamicConfiguration>> Updated;
};
}
