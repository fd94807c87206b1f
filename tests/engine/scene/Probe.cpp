#include "tests/engine/scene/Probe.h"

namespace game
{
ENGINE_FIELDS(Probe, m_Other, &Probe::Hear, &Probe::HearNothing)
PerRun<std::string> Probe::s_Log;

void Probe::Note(const std::string& what)
{
    *s_Log += Owner()->Name() + "." + what + " ";
    // Kept while it runs, since a test may change what is to be done.
    if (const auto action = m_Do[what])
        action();
}
}
