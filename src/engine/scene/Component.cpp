/*
 * Passes switching and the starting of routines on to the current World, while the component keeps
 * its own flag and list of routines.
 */
#include "engine/scene/Component.h"

#include "engine/scene/World.h"

namespace engine
{
const Class& Component::StaticClass()
{
    static const Class s_Class("Component", nullptr, nullptr, {});
    return s_Class;
}

std::string Component::Describe() const { return (m_Owner ? m_Owner->Describe() : "?") + ":" + std::string(GetClass().m_Name); }

void Component::SetEnabled(bool isEnabled)
{
    MustExist();
    m_IsEnabled = isEnabled;
    if (isEnabled)
        World::Current().Wake({this});
    else
        World::Current().Rest(*this);
}

StartedRoutine Component::Start(Routine routine)
{
    MustExist();
    return World::Current().m_Routines.Start(*this, std::move(routine));
}

void Component::StopRoutines()
{
    // The list is emptied first, since ending a routine destroys its locals, and a destructor
    // among them may come back here.
    for (Routine& routine : std::exchange(m_Routines, {}))
        routine.Stop();
}
}
