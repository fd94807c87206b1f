/*
 * Finds out whether the device can look at its surroundings, and switches the session, its camera
 * and the screen's wakefulness together. The device answers through callbacks: the start asks for
 * support, and CanBeActivated may begin an installation, whose success asks again and then runs
 * the kept callback. Pause and Resume both go through one switch that ignores a repeated state.
 */
#include "game/scene/room/PemboARCore.h"

#include "game/scene/room/ARCameraWorldScale.h"
#include "game/scene/room/ARController.h"
#include "game/scene/room/ARHitController.h"

namespace game
{
ENGINE_FIELDS(PemboARCore, m_Session, m_TrackedPlaneTemplate, m_ARCoreCamera, m_VisualizerCamera)

using eSupport = Surroundings::eSupport;

void PemboARCore::Initialize()
{
    Super::Initialize();
    m_ARCameraWorldScale = m_ARCoreCamera ? m_ARCoreCamera->Get<ARCameraWorldScale>() : nullptr;
    // The two handlers use this camera without a check, so they are added only when there is one.
    if (!m_VisualizerCamera)
        return;
    ARHitController::OnLocked().Add(this, &PemboARCore::HideVisualizer);
    ARHitController::OnUnlocked().Add(this, &PemboARCore::ShowVisualizer);
}

void PemboARCore::OnStart()
{
    Super::OnStart();
    if (m_IsSupported)
        CheckIsSupported();
}

// Can it?

void PemboARCore::CheckIsSupported()
{
    m_IsSupported = false;
    Surroundings::CheckSupport(Bind(this, &PemboARCore::OnSupportAnswered));
}

void PemboARCore::OnSupportAnswered(eSupport answer)
{
    m_AvailabilityStatus = answer;
    // A missing or outdated installation still counts as support, because CanBeActivated can have
    // it installed.
    m_IsSupported = answer == eSupport::NOT_INSTALLED || answer == eSupport::TOO_OLD || answer == eSupport::INSTALLED;
}

bool PemboARCore::CanBeActivated(std::function<void()> callback)
{
    const bool isComplete = m_AvailabilityStatus == eSupport::INSTALLED;
    if (m_IsSupported && !isComplete)
    {
        m_CanBeActivatedCallback = std::move(callback);
        Surroundings::Install(Bind(this, &PemboARCore::OnInstalled));
    }
    // While an installation is needed this is false, and the caller goes on through its callback
    // instead.
    return m_IsSupported && isComplete;
}

void PemboARCore::OnInstalled(Surroundings::eInstallation answer)
{
    if (answer == Surroundings::eInstallation::UNKNOWN && !ARController::IsInstanceNull())
        ARController::Instance()->HideAllARUI();
    if (answer != Surroundings::eInstallation::SUCCESS)
        return;
    CheckIsSupported();
    // The callback is taken out before it runs, so it runs once and may itself leave a new one.
    if (const auto callback = std::exchange(m_CanBeActivatedCallback, {}))
        callback();
}

// Is it?

void PemboARCore::Pause() { Switch(eState::PAUSED); }
void PemboARCore::Resume() { Switch(eState::ACTIVE); }

void PemboARCore::Switch(eState state)
{
    if (std::exchange(m_State, state) == state)
        return;
    const bool isActive = state == eState::ACTIVE;
    m_Session->SetEnabled(isActive);
    m_ARCoreCamera->SetEnabled(isActive);
    if (m_VisualizerCamera)
        m_VisualizerCamera->Owner()->SetActive(isActive);
    if (isActive)
        m_StayAwake.emplace();
    else
        m_StayAwake.reset();
}
}
