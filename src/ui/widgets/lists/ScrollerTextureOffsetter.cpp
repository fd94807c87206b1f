/*
 * Shifts background textures sideways by as much as the slots of a list have moved since the last
 * look. Initialize records where the slots stand; after that, OnLateFrame takes one common
 * movement from them and adds it to each texture's offset, scaled by the factor of the same index.
 * There must be a factor for each renderer.
 */
#include "ui/widgets/lists/ScrollerTextureOffsetter.h"

#include "core/time/PauseManager.h"
#include "engine/base/Reused.h"
#include "ui/widgets/lists/ScrollItemController.h"

namespace game
{
ENGINE_FIELDS(ScrollerTextureOffsetter, m_Renderers, m_ConversionFactors, m_MovementThreshold)

void ScrollerTextureOffsetter::Initialize(Ref<ScrollItemController> scrollController)
{
    m_ScrollController = scrollController;
    m_PreviousPositions.clear();
    // Its result is dropped: the call only stores the places, so that the first frame has
    // something to compare with.
    CalculateContainerMovement();
    m_IsStarted = true;
}

void ScrollerTextureOffsetter::OnLateFrame()
{
    // Places aren't recorded meanwhile, so the next look measures from before the pause.
    if (!m_IsStarted || !m_ScrollController || PauseManager::IsPaused())
        return;
    const float movement = CalculateContainerMovement();
    if (movement == 0)
        return;
    for (std::size_t i = 0; i < m_Renderers.size(); ++i)
        if (const Ref<Material> material = m_Renderers[i]->OwnMaterial())
        {
            const Vector2 offset = material->TextureOffset();
            material->SetTexturePart("_MainTex", material->TextureScale(), offset + Vector2{movement * m_ConversionFactors[i], 0});
        }
}

// As most slots do: one may have come back at the other end. The movements differ in their last digits.
float ScrollerTextureOffsetter::CalculateContainerMovement()
{
    static std::vector<float> s_Movements;
    Reused room(s_Movements);
    std::vector<float>& movements = *room;
    for (const Ref<SceneObject>& slot : m_ScrollController->ItemContainers())
    {
        const float place = slot->Position().x;
        const auto [previous, isNew] = m_PreviousPositions.try_emplace(slot, place);
        const float movement = place - std::exchange(previous->second, place);
        // A new slot has no earlier place, and its 0 would falsify the result.
        if (!isNew && std::abs(movement) < m_MovementThreshold)
            movements.push_back(movement);
    }
    if (movements.empty())
        return 0;
    // The middle value: of 0, 4.9, 5 and 5.1, index 2 gives 5, so one odd slot doesn't count.
    std::ranges::nth_element(movements, movements.begin() + std::ptrdiff_t(movements.size() / 2));
    return movements[movements.size() / 2];
}
}
