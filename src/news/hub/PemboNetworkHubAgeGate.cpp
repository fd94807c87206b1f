/*
 * Puts the question for grown-ups between a tapped game and its store. Show builds it from the
 * tapped icon and starts the clock; OnOpened and OnClosed then hear from the gate, and the answer
 * goes on through Closed. Telemetry is given the entry point before the opening is reported, and
 * the duration before the closing.
 */
#include "news/hub/PemboNetworkHubAgeGate.h"

#include "core/extensions/StringExtensions.h"
#include "core/touch/TouchManager.h"
#include "device/PemboNetworkHardwareSettings.h"
#include "news/hub/PemboNetworkHubAdService.h"
#include "news/hub/PemboNetworkHubMorePembo.h"
#include "settings/gates/AgeGateBuilder.h"
#include "settings/gates/AgeGateTelemetry.h"
#include "ui/cameras/CameraManager.h"
#include "ui/flow/FlowManager.h"

namespace game
{
void PemboNetworkHubAgeGate::Show(const CachedAd& ad)
{
    AgeGateTelemetry::AddProperty("entry_point", ad.AdEntry.EntryPoint);
    // A location of "HubButtonMap" would be told as "Map", and "HubButton" alone as an empty text.
    AgeGateTelemetry::AddProperty("entry_point_details",
                                  ReplaceAll(ad.AdEntry.Location, PemboNetworkHubAdService::HUB_BUTTON_LOCATION_NAME, ""));
    AgeGateBuilder gate;
    gate.m_ChallengeType = AgeGate::eChallengeType::EXIT_SHAPE_IMAGE;
    Parameters& question = gate.ChallengeParameters();
    // Where no metadata is found, the question has an empty name and no EXTERNAL_URL.
    const AppMetadataRef app = PemboNetworkCreativesConfiguration::GetAppMetadata(ad.TappedIcon->AppAcronym);
    question["IMAGE_SHAPE_GATE"] = ad.TappedIcon->IconTexture;
    question["APP_NAME"] = app ? app->EndCardText : "";
    if (app && !app->Url.empty())
        question["EXTERNAL_URL"] = true;
    // It comes before the card, which has a layer of its own.
    if (!PemboNetworkHardwareSettings::IsPortrait())
        question["ShouldChangeLayer"] = true;
    gate.Opened().Add(this, &PemboNetworkHubAgeGate::OnOpened);
    gate.Closed().Add(this, &PemboNetworkHubAgeGate::OnClosed);
    AgeGateTelemetry::OpenExitGate();
    m_DurationTracker.Begin();
    gate.ShowAgeGate();
}

void PemboNetworkHubAgeGate::OnOpened()
{
    TouchManager::Hold("exit gate", FlowManager::Instance()->CurrentView());
    SetHubCameraEnabled(false);
}

void PemboNetworkHubAgeGate::OnClosed(AgeGate::eResult result)
{
    // A listener of Closed may let go of the gate, and this hold keeps it alive for the lines
    // after.
    const Held<PemboNetworkHubAgeGate> kept = Ref(this);
    Closed.Raise(result);
    AgeGateTelemetry::AddProperty("duration", std::to_string(std::int64_t(m_DurationTracker.End())));
    AgeGateTelemetry::AddProperty("close_reason", std::string(NameOf(result)));
    AgeGateTelemetry::CloseExitGate();
    SetHubCameraEnabled(true);
}

// On upright screens there is room for one of them only.
void PemboNetworkHubAgeGate::SetHubCameraEnabled(bool isEnabled)
{
    // Wide screens leave the camera on, as Show asks for a change of layer there instead.
    if (!PemboNetworkHardwareSettings::IsPortrait() || CameraManager::IsInstanceNull())
        return;
    if (const Ref<Camera> camera = (*CameraManager::Instance())[PemboNetworkHubMorePembo::HUB_CAMERA_NAME])
        camera->SetEnabled(isEnabled);
}
}
