/*
 * Handles the moment when something is pulled out of the tray: the picture is cloned, the slot
 * gets a real piece, and the item's mark as new is updated. For an engine, the tray's
 * availabilities are refreshed too.
 */
#include "game/builder/tray/BuilderTrayItemManager.h"

#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/tray/BuilderDraggableItemContainer.h"
#include "game/builder/tray/BuilderScrollDataItem.h"
#include "game/builder/tray/BuilderScrollItemController.h"
#include "game/trains/driving/TrainController.h"

namespace game
{
ENGINE_FIELDS(BuilderTrayItemManager)

Ref<SceneObject> BuilderTrayItemManager::Clone(Ref<SceneObject> objToClone)
{
    const Ref<BuilderDraggableItemContainer> slot = objToClone->Get<BuilderDraggableItemContainer>();
    const Ref<BuilderScrollDataItem> item = slot->BuilderItem();
    const auto tray = Cast<BuilderScrollItemController>(ScrollController());
    const bool isHint = slot->IsCarriedByHint();
    // Sparkles that play on the picture would go with it.
    if (tray)
        tray->ResetParticlesParents();
    if (isHint)
        item->TryDisplayNewItemEffect(true);
    else
        item->SetItemTried(true);
    // Cloned before the piece is created, so the copy can't contain it.
    const Ref<SceneObject> copy = Super::Clone(objToClone);
    slot->CreateGridObject(m_GridObjectPath);
    // What only the hand has shown is still new.
    if (isHint)
        item->TryDisplayNewItemEffect(false);
    else if (const eEngineId engine = slot->Engine(); engine != eEngineId::NONE && ToolProvider::GetGameUIController())
    {
        // The engine just pulled out goes in front of those on the track: with A in hand and B and
        // C driving, the tray is told A, B, C.
        std::vector<eEngineId> taken = ToolProvider::GetCurrentBuilderMode()->GetTrainController()->EnginesOnTrackIds();
        taken.insert(taken.begin(), engine);
        tray->UpdateTrainIconAvailabilities(taken);
    }
    return copy;
}
}
