#include "tests/engine/scene/Witness.h"

namespace game
{
ENGINE_FIELDS(Witness, m_Other, &Witness::Hear, &Witness::HearNothing)
PerRun<std::string> Witness::s_Log;

void Witness::Note(const std::string& what)
{
    *s_Log += Owner()->Name() + "." + what + " ";
    // Kept while it runs, since a test may change what is to be done.
    if (const auto action = m_Do[what])
        action();
}
}
