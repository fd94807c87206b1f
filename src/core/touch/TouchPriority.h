#pragma once

namespace game
{
// In which order those under a finger are offered it, before their distance counts.
enum class eTouchPriority
{
    CRITICAL,
    INTERFACE1,
    INTERFACE2,
    INTERFACE3,
    INTERFACE4,
    INTERFACE5,
    INTERFACE6,
    HIGH,
    HIGH2,
    MEDIUM,
    LOW,
    LOW2,
    LOWEST,
};
}
