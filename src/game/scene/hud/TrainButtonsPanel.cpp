/*
 * Shows one engine's portrait on a button and raises m_OnTrainButtonClicked with its id when the
 * button fires. Opening and closing switch the panel, the button and its listener together, and
 * closing also takes the selected look away. Initialize must run before the others, as they build
 * on what it stores.
 */
#include "game/scene/hud/TrainButtonsPanel.h"

#include "ui/widgets/buttons/UIButton.h"
#include "ui/widgets/buttons/UIPanel.h"

namespace game
{
ENGINE_FIELDS(TrainButtonsPanel, m_Panel, m_UIButton, m_TrainIconRenderer, m_VisualContainer)

void TrainButtonsPanel::Initialize()
{
    // Both values are stored before ClosePanel, which reaches SetSelectedStatus and puts them back
    // into the container and the button.
    m_InitialLocalPosition = m_VisualContainer->LocalPosition();
    m_IconTransform = m_UIButton->m_IconObject;
    ClosePanel();
}

void TrainButtonsPanel::OpenPanel()
{
    m_Panel->Show();
    SetTrainButton(true);
}

void TrainButtonsPanel::ClosePanel()
{
    m_Panel->Hide();
    SetTrainButton(false);
}

void TrainButtonsPanel::SetTrainButton(bool isActive)
{
    m_UIButton->SetEnabled(isActive);
    if (isActive)
        return m_UIButton->ButtonFiredResponse.AddOnce(this, &TrainButtonsPanel::OnButtonFired);
    m_UIButton->ButtonFiredResponse.Remove(this, &TrainButtonsPanel::OnButtonFired);
    SetSelectedStatus(false);
}

void TrainButtonsPanel::SetTrainId(eEngineId trainId, Ref<Texture> portrait)
{
    m_TrainId = trainId;
    m_TrainIconRenderer->SetEnabled(bool(portrait));
    m_TrainIconRenderer->OwnMaterial()->SetTexture(portrait);
}

void TrainButtonsPanel::SetSelectedStatus(bool isSelected)
{
    // Counted from the stored place, not the present one: selecting twice still moves it by 40,
    // not 80.
    m_VisualContainer->SetLocalPosition(m_InitialLocalPosition + (isSelected ? SELECTED_LOCAL_POSITION_CHANGE : Vector3()));
    m_TrainIconRenderer->Owner()->SetLocalScale(isSelected ? RENDER_TEXTURE_BUTTON_DOWN_SCALE : RENDER_TEXTURE_BUTTON_UP_SCALE);
    // The one that is driven looks the same under a finger.
    m_UIButton->m_ButtonUpSpriteName = isSelected ? "" : BUTTON_UP_SPRITE_NAME;
    m_UIButton->m_ButtonDownSpriteName = isSelected ? "" : BUTTON_DOWN_SPRITE_NAME;
    m_UIButton->m_IconObject = isSelected ? nullptr : m_IconTransform;
    m_UIButton->SwitchSprite(isSelected ? BUTTON_SELECTED_SPRITE_NAME : BUTTON_UP_SPRITE_NAME);
}
}
