#pragma once

#include "engine/Engine.h"
#include "game/catalogue/GameEnums.h"

namespace game
{
class PemboSpriteAtlasData;

// Questions and wishes that every part of the game has. Items are named by their asset names, such as "StandardLoopVertical"; the
// name of an item with several parts, "StandardLoop", does as well.
class GenericFunctions
{
public:
    static bool IsItemATrack(std::string_view itemId);
    static bool IsItemAStunt(std::string_view itemId);
    static bool IsItemAToy(std::string_view itemId);
    static eGridObjectType GetItemType(std::string_view itemId);
    // The pictures of its tray, among which is its own; none for an unknown item.
    static Ref<PemboSpriteAtlasData> GetAtlasDataForItem(std::string_view itemId);

    // Of the pack that the item belongs to.
    static eTerrainType GetTerrainTypeForItem(std::string_view itemId);
    static eEngineArcheType GetTrainArchetypeForItem(std::string_view itemId);

    // The child has been shown how to play.
    static bool IsTutorialOver();
    // Whether the child owns it.
    static bool IsItemRewarded(std::string_view itemId);
    static bool IsTrainSkinUnlocked(std::string_view assetName);
    static bool IsTrainSkinUnlocked(eEngineId skin);
    // With all its parts.
    static void SaveUnlockedItem(const std::string& itemId);
    static void SaveUnlockedItem(eEngineId skin);
    static void DeleteUnlockedTrainSkin(eEngineId skin);

    // A dialog with one button, which closes it. Localized texts are keys. A second text is never taken for `isLocalized`.
    template <std::same_as<bool> Bool = bool>
    static void ShowMessageBox(const std::string& message, Bool isLocalized = false, bool isCloseButtonActive = true)
    {
        ShowMessageBox({}, message, isLocalized, isCloseButtonActive);
    }
    static void ShowMessageBox(const std::string& title, const std::string& message, bool isLocalized = false,
                               bool isCloseButtonActive = true, std::function<void()> confirmationAction = {});
    // For tools. One that asks whether to end the game, and one that asks anything with yes and no; its texts are keys.
    static void DisplayCustomMessageBox(const std::string& message, bool isLocalized = false, bool isCloseButtonActive = true);
    static void ShowYesNoMessageDialogueBuilder(const std::string& title, const std::string& message,
                                                std::function<void()> confirmationAction = {});
    // Only parents get past it.
    static void ShowAgeGate(std::function<void()> gatePassedCallback = {}, const std::string& triggeredLocation = {});
    static void TriggerCloseFlowAction();
    // Sends the app to the background.
    static void TriggerApplicationClose();

    // The child begins from the start. Settings stay.
    static void Reset();

    // Of the object and all active ones below it.
    static void SetLayerRecursively(Ref<SceneObject> object, int layer);

    static bool IsAndroidLowEnd();

    static bool AreFloatSimilar(float a, float b, float marginOfError = 0.001f) { return std::abs(a - b) <= marginOfError; }
    static bool AreVectorSimilar(Vector3 a, Vector3 b, bool ignoreY = false, float margin = 0.001f);
};
}
