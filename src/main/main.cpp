#include "engine/Engine.h"

int main()
{
    engine::World world;
    world.Step(0.02f);
}
