/*
 * A sound asset that plays nothing audible and counts its plays, so that tests can read them.
 */
#pragma once

#include "engine/Engine.h"

namespace game
{
// A sound that widgets play.
class Sound : public Asset
{
    ENGINE_CLASS(Sound, Asset)

public:
    void Play() { ++m_PlayCount; }
    int PlayCount() const { return m_PlayCount; }

private:
    std::string m_File;
    float m_Volume = 1;
    int m_PlayCount = 0;
};
}
