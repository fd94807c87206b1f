/*
 * Fills in the steps of Payoff for engines: the train showcase is set up with the prize while the
 * bag is still closed, and shown once it has burst. The speech runs in a routine of its own beside
 * it.
 */
#include "game/collection/rewards/PayoffSkin.h"

#include "core/extensions/EnumExtensions.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/PausableWaitForSeconds.h"
#include "game/catalogue/VOController.h"
#include "game/catalogue/tables/FTUXData.h"
#include "game/collection/showcases/CollectionTrainShowcase.h"
#include "game/collection/showcases/ShowcaseManager.h"

namespace game
{
ENGINE_FIELDS(PayoffSkin)

void PayoffSkin::OnStart()
{
    Super::OnStart();
    FindShowcase();
}

// The tutorial brings one of its own.
void PayoffSkin::FindShowcase()
{
    // One that is already set is kept, so this can be called both at the start and before each
    // prize.
    if (!m_CollectionShowcase)
        m_CollectionShowcase = ShowcaseManager::Instance()->TrainShowcase();
}

void PayoffSkin::LoadCollectionShowcase()
{
    FindShowcase();
    // A showcase of another kind makes the cast null, and the step is skipped.
    if (const Ref<CollectionTrainShowcase> showcase = Cast<CollectionTrainShowcase>(m_CollectionShowcase))
        showcase->SetupShowcaseTrain(AssetNameToEnum(Prize()));
}

void PayoffSkin::PlayShowCase()
{
    Super::PlayShowCase();
    if (const Ref<CollectionTrainShowcase> showcase = Cast<CollectionTrainShowcase>(m_CollectionShowcase))
        showcase->ShowcaseTrain(AssetNameToEnum(Prize()), true, true);
}

void PayoffSkin::PlayRewardItemVO() { StartStoppableRoutine(this, PlayNewTrainUnlockedVo()); }

Routine PayoffSkin::PlayNewTrainUnlockedVo()
{
    constexpr const char* NEW_ENGINE = "CALL_NEW_MINI";
    // A little longer than the call takes.
    constexpr float BREATH = 1.2f;
    VOController::StopAllVoiceOvers();
    VOController::PlayVoiceOver(NEW_ENGINE);
    // A call of 2 seconds is given 2.4, so that the name does not cut into it.
    co_yield PausableWaitForSeconds(BREATH * VOController::GetClipLength(NEW_ENGINE));
    VOController::PlayTrainOnGridVO(AssetNameToEnum(GenericFunctions::IsTutorialOver() ? Prize() : *Global::FTUXData::m_UnlockedTrainName));
}
}
