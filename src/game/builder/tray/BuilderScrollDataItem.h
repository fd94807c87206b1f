#pragma once

#include "engine/physics/Collider.h"
#include "engine/render/ParticleSystem.h"
#include "engine/tween/Tween.h"
#include "game/catalogue/GameEnums.h"
#include "ui/widgets/lists/DraggableScrollDataItem.h"

namespace game
{
class NewItemEffect;
class PemboSprite;
class PemboSpriteAtlasData;

// One thing in the tray: its picture, whether it can be pulled out now, and whether the child has tried it before.
class BuilderScrollDataItem : public DraggableScrollDataItem
{
    ENGINE_CLASS(BuilderScrollDataItem, DraggableScrollDataItem)

public:
    // Its name and this make the key by which it is saved that the child has tried it.
    static constexpr const char* BUILDER_ITEM_TRIED_KEY = "BuilderItemTried";
    static constexpr Colour ITEM_AVAILABLE_COLOR{1, 1, 1, 1}, ITEM_UNAVAILABLE_COLOR{1, 1, 1, 0.35f};

    // Once, right after it was made. A locked one can never be pulled out. What comes out is of the real id, if one is given.
    void Initialize(const std::string& newItemId, Ref<PemboSpriteAtlasData> newAtlasData, bool isLocked, const std::string& realItemId);

    Ref<PemboSpriteAtlasData> AtlasData() const { return m_AtlasData; }
    Ref<PemboSprite> IconSprite() const { return m_IconSprite; }
    const std::string& RealItemId() const { return m_RealItemId; }
    Ref<NewItemEffect> GetNewItemEffect() const { return m_NewItemEffect; }

    // Saved for ever, for all layouts.
    bool ItemTried() const;
    void SetItemTried(bool isTried);
    // Lights behind what was not tried yet; but not among the grounds.
    void TryDisplayNewItemEffect(bool stopEffect);

    // Little stars come out of the picture of what was not tried yet. The lights are enough for the tray; nothing asks for these today.
    void ShowTryMeSparkles();

    // There is only one of each engine: one that stands on the board, or is carried, is not in the tray.
    bool IsAvailableToClone() const { return m_IsAvailableToClone; }
    void UpdateTrainSkinAvailability(const std::vector<eEngineId>& engineIds);
    // The tutorial or a blueprint doesn't need it now.
    bool IsDisabled() const { return m_IsDisabled; }
    void SetIsDisabled(bool isDisabled) { m_IsDisabled = isDisabled; }
    void SetItemAvailability(bool isAvailable);
    bool IsItemAvailable() const { return m_IsDraggable && !m_IsDisabled && m_IsAvailableToClone; }

    // The chosen ground stands out, if the two states differ. Called in each frame.
    void ScaleUp();
    void ResetScale();
    bool IsSpriteAtScaledUpState() const { return IsAt(m_Selected); }
    bool IsItemAtSelectedState() const { return IsSpriteAtScaledUpState(); }
    Vector3 RestScale() const { return m_Rest.m_Scale; }

protected:
    void OnDestroy() override;

private:
    struct sState
    {
        Vector3 m_Position, m_Scale;
    };
    void SetItemAvailalbility(bool isAvailabile);
    void FitIconToPhone();
    void TryToLoadWeatherParticle();
    bool IsAt(const sState& state) const;
    void GoTo(const sState& state, Tween& running, Tween& other);

    Ref<PemboSprite> m_IconSprite;
    Ref<BoxCollider> m_IconSpriteCollider;
    Ref<NewItemEffect> m_NewItemEffect;
    // At first the template.
    Ref<ParticleSystem> m_TryMeSparkles;
    Ref<ParticleSystem> m_WeatherParticleSystem;

    Ref<PemboSpriteAtlasData> m_AtlasData;
    std::string m_RealItemId;
    bool m_IsAvailableToClone = true, m_IsLocked = false, m_IsDisabled = false;
    // Of the icon, at rest and while it is the chosen ground.
    sState m_Rest, m_Selected;
    Tween m_ResetScaleSequence, m_ScaledUpSequence;
};
}
