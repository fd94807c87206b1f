#pragma once

namespace engine
{
// The monitor stays lit as long as one of these lives, though nobody touches the game. Otherwise it rests as the system is set.
class StayAwake
{
public:
    StayAwake();
    ~StayAwake();
    StayAwake(const StayAwake&) = delete;

    static bool IsWanted();
};
}
