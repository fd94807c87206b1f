/*
 * Takes the part of a skin's name before the first underscore as its character: CHUFFO_HERO gives
 * CHUFFO.
 */
#include "game/catalogue/tables/TrainData.h"

namespace game::Global
{
eEngineArcheType TrainData::TRAIN_TO_ARCHTYPE(eEngineId skin)
{
    const std::string_view name = engine::NameOf(skin);
    return engine::MemberNamed<eEngineArcheType>(name.substr(0, name.find('_'))).value_or(eEngineArcheType::NONE);
}
}
