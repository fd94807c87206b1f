/*
 * Picks the key that is selected first by the kind of question: shapes and shirts have one each,
 * and all other kinds, DEFAULT among them, begin with the common one.
 */
#include "settings/gates/AgeGateEventSystemInitializer.h"

namespace game
{
ENGINE_FIELDS(AgeGateEventSystemInitializer, m_EventSystem, m_DefaultFirstSelected, m_ShapeGateFirstSelected, m_ExitGateFirstSelected)

void AgeGateEventSystemInitializer::Initialize(AgeGate::eChallengeType type)
{
    using enum AgeGate::eChallengeType;
    const bool isForShapes = type == SHAPE || type == SHAPE_IMAGE, isForShirts = type == EXIT_GATE || type == EXIT_SHAPE_IMAGE;
    m_EventSystem->SetFirstSelected(isForShapes   ? m_ShapeGateFirstSelected
                                    : isForShirts ? m_ExitGateFirstSelected
                                                  : m_DefaultFirstSelected);
}
}
