#pragma once

#include "core/singletons/SingletonComponent.h"

namespace game
{
class Player;

// Knows who plays, and puts their vehicles on the track.
class PlayerManager : public SingletonComponent<PlayerManager>
{
    ENGINE_CLASS(PlayerManager, SingletonComponent<PlayerManager>)

public:
    const std::vector<Ref<Player>>& Players() const { return m_Players; }
    Ref<Player> FirstPlayer() const { return m_Players.at(0); }

protected:
    void OnStart() override;

private:
    std::vector<Ref<Player>> m_Players;
};
}
