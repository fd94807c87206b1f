/*
 * Counts the living StayAwake objects, so that several may overlap without ending each other.
 */
#include "engine/device/StayAwake.h"

#include "engine/base/PerRun.h"

namespace engine
{
static PerRun<int> s_Count;

StayAwake::StayAwake() { ++*s_Count; }
StayAwake::~StayAwake() { --*s_Count; }
bool StayAwake::IsWanted() { return *s_Count > 0; }
}
