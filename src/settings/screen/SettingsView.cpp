/*
 * Builds the settings screen from its configuration and keeps it current. Each configuration,
 * whether at hand on loading or arriving later, replaces the custom rows and then goes to the
 * parts below; only after that are the sections gathered and updated. Gaining focus repeats just
 * the last step. While the screen is open other cameras are off, and closing or destroying it
 * brings back those it switched off itself.
 */
#include "settings/screen/SettingsView.h"

#include "engine/data/NumberText.h"
#include "settings/screen/SettingsInitializer.h"
#include "settings/screen/sections/SettingsSection.h"
#include "ui/cameras/CameraManager.h"
#include "ui/toolkit/Navigation.h"

namespace game
{
ENGINE_FIELDS(SettingsView, m_Content)

void SettingsView::OnViewLoaded(const Parameters& parameters)
{
    Super::OnViewLoaded(parameters);
    SettingsInitializer::ConfigurationUpdated().AddOnce(this, &SettingsView::OnConfigurationUpdated);
    // A configuration may be there already, so the view does not wait for the event. Null is
    // passed over until one comes.
    OnConfigurationUpdated(SettingsInitializer::Configuration());
}

void SettingsView::OnConfigurationUpdated(Ref<SettingsConfiguration> configuration)
{
    if (!configuration)
        return;
    // Custom rows come first, so that the searches below find the new ones and none of the old.
    ApplyCustomButtons(*configuration);
    for (const Ref<ISettingsConfigurable>& part : Owner()->GetAllBelow<ISettingsConfigurable>(true))
        part->SetConfiguration(configuration);
    SetStyle(m_Style);
    m_Sections = Owner()->GetAllBelow<SettingsSection>(true);
    UpdateEnabledSections();
}

// A template such as "Row05Help" says its place, any other one comes before the last row.
void SettingsView::ApplyCustomButtons(const SettingsConfiguration& configuration)
{
    // The old rows must go at once: they would still count among the children and shift the places
    // worked out below.
    for (const Ref<SceneObject>& row : std::exchange(m_CustomRows, {}))
        DestroyNow(row);
    for (const Ref<SceneObject>& original : configuration.CustomButtons())
    {
        // Taken before the new row is added, so it is also the highest index that row can have.
        const std::size_t count = m_Content->ChildCount();
        const Ref<SceneObject> row = Instantiate(original, m_Content);
        row->SetLocalScale({1, 1, 1});
        const std::string& name = original->Name();
        const auto place = name.size() >= 5 ? ParseWhole<int>(std::string_view(name).substr(3, 2)) : std::nullopt;
        // With 8 rows, "Row05Help" goes to index 5 and "Row12Help" to 8, the end. A name without a
        // number there takes 7, which pushes the last row to 8. With no rows yet it takes 0.
        row->SetChildIndex(place && *place >= 0 ? std::min(std::size_t(*place), count) : std::max<std::size_t>(count, 1) - 1);
        m_CustomRows.push_back(row);
    }
}

void SettingsView::UpdateEnabledSections()
{
    for (const Ref<SettingsSection>& section : m_Sections)
        section->UpdateEnabledStatus();
    // Arrow keys find new ways.
    if (const Ref<CanvasElementEvents> rows = m_Content->Get<CanvasElementEvents>())
        rows->ForceRebuild();
}

void SettingsView::OnViewOpened()
{
    Super::OnViewOpened();
    if (const Ref<NavigationLayout> navigation = Owner()->GetBelow<NavigationLayout>())
        navigation->Initialize(navigation->Get<CanvasElementEvents>());
    const Ref<CameraManager> cameras = CameraManager::Instance();
    for (const std::string& name : cameras->RegisteredKeys())
        if (const Ref<Camera> camera = (*cameras)[name]; name != CameraManager::GUI_CAMERA && camera->IsEnabled())
        {
            camera->SetEnabled(false);
            // Only cameras that were on are remembered, so one that was off before stays off
            // afterwards.
            m_SwitchedOffCameras.push_back(camera);
        }
}

void SettingsView::OnFocusGain()
{
    Super::OnFocusGain();
    // What has been decided behind a gate or in a dialog may change what is offered.
    UpdateEnabledSections();
}

void SettingsView::OnViewClosed()
{
    Super::OnViewClosed();
    SwitchCamerasOn();
}

// A new full screen takes a whole stack of screens away without their closing steps.
void SettingsView::OnDestroy()
{
    SwitchCamerasOn();
    Super::OnDestroy();
}

void SettingsView::SwitchCamerasOn()
{
    // The list is emptied as it is read, so a second call does nothing, as when OnDestroy follows
    // OnViewClosed. A camera may have gone since.
    for (const Ref<Camera>& camera : std::exchange(m_SwitchedOffCameras, {}))
        if (camera)
            camera->SetEnabled(true);
}
}
