#pragma once

#include "platform/Permissions.h"

#include <functional>

namespace game
{
// Before the device asks whether the game may use the camera or the photos, a grown-up passes a gate. Where somebody has forbidden it
// for good, that is said instead.
class PermissionsAgeGateBuilder
{
public:
    PermissionsAgeGateBuilder(std::function<void()> onSuccess, std::function<void()> onFailure, Permissions::eMediaType permission)
        : m_OnAgeGateSuccess(std::move(onSuccess)), m_OnAgeGateFailure(std::move(onFailure)), m_Permission(permission)
    {
    }

    // Goes straight on when the question has been answered before.
    void TryGetPermissions() const;

private:
    void ShowAgeGate() const;

    std::function<void()> m_OnAgeGateSuccess, m_OnAgeGateFailure;
    Permissions::eMediaType m_Permission;
};
}
