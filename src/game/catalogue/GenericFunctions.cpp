/*
 * Answers questions about items, opens the common dialogs and puts the saved game back to its
 * beginning. Questions about an item go from its name to its parts or its pack, and from there
 * into a fixed table. Dialogs are filled in first and shown last, with their buttons wired to the
 * FlowManager in between. Skins are kept in the save under their asset names, so the functions
 * that ask, delete and reset must all build the name in the same way.
 */
#include "game/catalogue/GenericFunctions.h"

#include "core/extensions/DelegateExtensions.h"
#include "core/extensions/DictionaryExtensions.h"
#include "core/extensions/EnumExtensions.h"
#include "core/singletons/CoreServices.h"
#include "engine/render/Painter.h"
#include "engine/scene/Layers.h"
#include "game/catalogue/CollectionData.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/GearCount.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/LayoutFiles.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "localization/GetLocalizedText.h"
#include "localization/ILocalizationService.h"
#include "persistence/configuration/PackDefinition.h"
#include "persistence/saving/SaveManager.h"
#include "persistence/saving/UserPreferences.h"
#include "settings/gates/AgeGateBuilder.h"
#include "ui/dialogs/DialogBuilder.h"
#include "ui/flow/FlowManager.h"
#include "ui/widgets/sprites/PemboSpriteAtlasData.h"

namespace game
{
using Global::Blueprints;

namespace
{
constexpr const char* CONFIRM_BUTTON_MSG_KEY = "CONFIRM_BUTTON_MSG";
constexpr const char* RESET_ALL_COMPLETE_KEY = "RESET_ALL_COMPLETE";

// The parts of an item that is named as a whole; else the item itself.
std::vector<std::string> PartsOf(std::string_view itemId)
{
    // An item without a group comes back as a list with just its own name, so the list has a first
    // element unless a group itself is empty.
    const auto& groups = WinnableObjectManager::Instance()->AssetToExceptions();
    return GetValue(groups, itemId, {std::string(itemId)});
}

// What the table says of the pack that has the item.
template <class Table>
auto OfPack(std::string_view itemId, const Table& table, typename Table::mapped_type otherwise)
{
    // The fallback serves two cases: an item that is in no pack, and a pack that the table doesn't
    // list.
    const auto pack = PackDefinition::Instance()->GetPackForItem(AssetNameToEnum(itemId));
    return pack ? GetValue(table, std::string_view(pack->Name), otherwise) : otherwise;
}

// Of a button. Localized texts are keys.
std::string Caption(const char* key, const char* english, bool isLocalized) { return isLocalized ? key : GetLocalizedText(key, english); }

// A button of a dialog closes it, and then does what it is for.
void CloseOn(Event<>& pressed, std::function<void()> action = {})
{
    // The close action is sent before the button's own action runs. The other way round, it would
    // come after whatever the action has just opened.
    pressed.Add(FlowManager::Instance(),
                [action]
                {
                    GenericFunctions::TriggerCloseFlowAction();
                    SafeInvoke(action);
                });
}

// The result is both the name of the asset and the key of the skin in the save.
std::string SkinName(eEngineId skin) { return EnumToAssetName(NameOf(skin)); }

// Confirming and closing both lead to the intro, so the child can't return to a screen that still
// shows the state from before the reset. The buttons send that action instead of the usual close
// action.
void ShowResetCompletedPopup()
{
    DialogBuilder dialog;
    dialog.m_IsLocalized = true;
    dialog.m_MessageText = RESET_ALL_COMPLETE_KEY;
    dialog.m_ConfirmButtonText = CONFIRM_BUTTON_MSG_KEY;
    const auto startAnew = [] { FlowManager::Instance()->TriggerAction("GO_TO_INTRO"); };
    dialog.Confirmed().Add(FlowManager::Instance(), startAnew);
    dialog.Closed().Add(FlowManager::Instance(), startAnew);
    dialog.ShowDialog();
}
}

bool GenericFunctions::IsItemATrack(std::string_view itemId) { return GetItemType(itemId) == eGridObjectType::TRACK; }
bool GenericFunctions::IsItemAStunt(std::string_view itemId) { return GetItemType(itemId) == eGridObjectType::STUNT; }
bool GenericFunctions::IsItemAToy(std::string_view itemId) { return GetItemType(itemId) == eGridObjectType::TOY; }

eGridObjectType GenericFunctions::GetItemType(std::string_view itemId)
{
    // The collection is initialized before each lookup, so callers needn't have done it. For an
    // item with several parts the first part decides the type.
    CollectionData::Initialize(false);
    return CollectionData::GetTrayFromItem(PartsOf(itemId).front());
}

Ref<PemboSpriteAtlasData> GenericFunctions::GetAtlasDataForItem(std::string_view itemId)
{
    // NONE is sorted out before the table is asked, because at() has no fallback for a key that it
    // lacks.
    const eGridObjectType type = GetItemType(itemId);
    return type == eGridObjectType::NONE ? Ref<PemboSpriteAtlasData>()
                                         : Load<PemboSpriteAtlasData>(Global::TrayItemData::TRAY_ITEM_PATHS.at(type).SpriteAtlasPath());
}

eTerrainType GenericFunctions::GetTerrainTypeForItem(std::string_view itemId)
{
    return OfPack(itemId, Global::BuilderModeSaveData::PACK_TERRAIN_TYPES, eTerrainType::SHORT_GREEN_GRASS);
}

eEngineArcheType GenericFunctions::GetTrainArchetypeForItem(std::string_view itemId)
{
    return OfPack(itemId, Global::TrainData::PACK_DEFINITION_TRAIN_ARCHETYPE, eEngineArcheType::CHUFFO);
}

// With nothing saved this is false, so a new game still has its tutorial ahead.
bool GenericFunctions::IsTutorialOver() { return SaveManager::Instance()->Load(GameConstants::FTUX_COMPLETED_KEY, false); }

bool GenericFunctions::IsItemRewarded(std::string_view itemId) { return WinnableObjectManager::Instance()->IsRewarded(itemId); }

// A name with "Classic" in it is answered without a look at the save. For other skins a missing
// entry means locked.
bool GenericFunctions::IsTrainSkinUnlocked(std::string_view assetName)
{
    // Every engine has its own colours from the start.
    return assetName.find("Classic") != std::string_view::npos || SaveManager::Instance()->Load(assetName, false);
}
bool GenericFunctions::IsTrainSkinUnlocked(eEngineId skin) { return IsTrainSkinUnlocked(SkinName(skin)); }

void GenericFunctions::SaveUnlockedItem(const std::string& itemId) { WinnableObjectManager::Instance()->Give(itemId); }
void GenericFunctions::SaveUnlockedItem(eEngineId skin) { SaveUnlockedItem(SkinName(skin)); }
// Writes false under the key that IsTrainSkinUnlocked reads. For a "Classic" skin this changes
// nothing in its answer.
void GenericFunctions::DeleteUnlockedTrainSkin(eEngineId skin) { SaveManager::Instance()->Save(SkinName(skin), false); }

void GenericFunctions::ShowMessageBox(const std::string& title, const std::string& message, bool isLocalized, bool isCloseButtonActive,
                                      std::function<void()> confirmationAction)
{
    // Without the localization service no dialog appears, and the confirmation action isn't called
    // either.
    if (!CoreServices::Get<ILocalizationService>())
        return;
    DialogBuilder dialog;
    dialog.m_IsLocalized = isLocalized;
    dialog.m_IsCloseButtonActive = isCloseButtonActive;
    dialog.m_TitleText = title;
    dialog.m_MessageText = message;
    // For a localized dialog the key is passed on as it stands; otherwise the text is looked up
    // here, because the dialog is told that its texts are final.
    dialog.m_ConfirmButtonText = Caption(CONFIRM_BUTTON_MSG_KEY, "OK", isLocalized);
    CloseOn(dialog.Confirmed(), std::move(confirmationAction));
    dialog.ShowDialog();
}

// Confirming closes the dialog and then leaves for the home screen; cancelling only closes it.
void GenericFunctions::DisplayCustomMessageBox(const std::string& message, bool isLocalized, bool isCloseButtonActive)
{
    if (!CoreServices::Get<ILocalizationService>())
        return;
    DialogBuilder dialog;
    dialog.m_FlowAction = "GO_TO_CUSTOM_DIALOG_PROMPT";
    dialog.m_IsLocalized = isLocalized;
    dialog.m_IsCloseButtonActive = isCloseButtonActive;
    dialog.m_MessageText = message;
    dialog.m_ConfirmButtonText = Caption(CONFIRM_BUTTON_MSG_KEY, "OK", isLocalized);
    dialog.m_CancelButtonText = Caption("CANCEL_BUTTON_MSG", "Cancel", isLocalized);
    CloseOn(dialog.Confirmed(), TriggerApplicationClose);
    CloseOn(dialog.Cancelled());
    dialog.ShowDialog();
}

// Title, message and both buttons are keys here, since the dialog is always marked as localized.
// The action runs after "yes" only; "no" just closes the dialog.
void GenericFunctions::ShowYesNoMessageDialogueBuilder(const std::string& title, const std::string& message,
                                                       std::function<void()> confirmationAction)
{
    DialogBuilder dialog;
    dialog.m_IsLocalized = true;
    dialog.m_TitleText = title;
    dialog.m_MessageText = message;
    dialog.m_ConfirmButtonText = "YES_BUTTON_MSG";
    dialog.m_CancelButtonText = "NO_BUTTON_MSG";
    CloseOn(dialog.Confirmed(), std::move(confirmationAction));
    CloseOn(dialog.Cancelled());
    dialog.ShowDialog();
}

void GenericFunctions::ShowAgeGate(std::function<void()> gatePassedCallback, const std::string& triggeredLocation)
{
    AgeGateBuilder gate;
    gate.m_FlowParameters["AGE_GATE_FIRING_LOCATION"] = triggeredLocation;
    // An empty function is never added, so passing the gate without a callback calls nothing of
    // the caller's.
    if (gatePassedCallback)
        gate.Succeeded().Add(FlowManager::Instance(), std::move(gatePassedCallback));
    gate.ShowAgeGate();
}

void GenericFunctions::TriggerCloseFlowAction()
{
    // Buttons call this as well, possibly when the FlowManager is already gone; then there is no
    // flow to close.
    if (!FlowManager::IsInstanceNull())
        FlowManager::Instance()->TriggerAction(GameConstants::CLOSE_FLOW_ACTION_KEY);
}

void GenericFunctions::TriggerApplicationClose() { FlowManager::Instance()->ExitToHomeScreen(); }

// Wipes the progress piece by piece: layout files, skins, gears, tutorial, blueprints and at last
// the winnable items. Saved values that aren't named here are left alone, so new progress that is
// kept under a key of its own needs a line here too.
void GenericFunctions::Reset()
{
    const Ref<SaveManager> saves = SaveManager::Instance();
    // The ids come from the saved list and from a search of the folder, so numbered layouts that
    // the list has lost are deleted as well.
    for (const std::string& id : LayoutFiles::LoadSavedBuilderModeIds())
        LayoutFiles::DeleteSaveFile(id);
    for (const std::string_view id : Global::BuilderModeSaveData::SHOWCASE_BUILDER_MODE_IDS)
        LayoutFiles::DeleteSaveFile(id);
    // "Classic" skins are skipped because they count as unlocked whatever the save says.
    for (const eEngineId skin : AllMembers<eEngineId>())
        if (const std::string name = SkinName(skin); name.find("Classic") == std::string::npos)
            saves->Save(name, false);
    GearCount::StartAnew();

    saves->Save(GameConstants::FTUX_COMPLETED_KEY, false);
    // The first step is stored by its name, not by its number.
    saves->Save(GameConstants::LAST_SAVED_FTUX_BEHAVIOUR_TYPE, std::string(NameOf(Global::FTUXData::INITIAL_FTUX_TYPE)));
    // Each blueprint leaves traces in three places: the save, the tables that are held in memory,
    // and a file with the child's own state of it. One that is left out would still look won or
    // begun.
    for (const std::string& id : Blueprints::BlueprintIds())
    {
        saves->Save(id, false);
        Blueprints::SetRewarded(id, false);
        Blueprints::SetAquired(id, false);
        LayoutFiles::DeleteSaveFile(id);
    }
    Global::ARHelper::SetCanSpawnARChest(true);
    saves->Save(GameConstants::GAME_WAS_RESET, true);
    saves->Save(GameConstants::FTUX_UNLOCKED_SKIN_Key, "");
    // It writes all of this at once. Booklets that count as done without their engines would never give them again.
    WinnableObjectManager::Instance()->ResetAllWinnableItemData();
    // Comes after all the wiping, since its buttons lead straight to the intro.
    ShowResetCompletedPopup();
}

// The object that is passed in gets the layer even when it is inactive, but then nothing below it
// does. Inactive children are passed over with everything under them, so they keep their old layer
// if they are switched on later.
void GenericFunctions::SetLayerRecursively(Ref<SceneObject> object, int layer)
{
    object->SetLayer(layer);
    if (!object->IsActiveSelf())
        return;
    for (std::size_t i = 0; i < object->ChildCount(); ++i)
        if (object->Child(i)->IsActiveSelf())
            SetLayerRecursively(object->Child(i), layer);
}

// With no quality saved the value is 0, which counts as low end.
bool GenericFunctions::IsAndroidLowEnd() { return UserPreferences::Load(GameConstants::ANDROID_QUALITY_KEY, 0) == 0; }

// Compares each axis by itself instead of the distance. With a margin of 0.001, points that differ
// by 0.0009 in both x and z are similar, although they are about 0.0013 apart.
bool GenericFunctions::AreVectorSimilar(Vector3 a, Vector3 b, bool ignoreY, float margin)
{
    return AreFloatSimilar(a.x, b.x, margin) && AreFloatSimilar(a.z, b.z, margin) && (ignoreY || AreFloatSimilar(a.y, b.y, margin));
}
}
