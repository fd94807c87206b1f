#pragma once

#include "ui/cameras/RepositionToResizeCam.h"

namespace game
{
// Keeps something at its place between the edges that hangs on an object of another size, and can be given another place.
class ResettableRepositionToResizeCam : public RepositionToResizeCam
{
    ENGINE_CLASS(ResettableRepositionToResizeCam, RepositionToResizeCam)

public:
    // Where it stands as long as the camera shows its usual size. Both count from the next refresh on.
    Vector3 StartPosition() const { return m_StartPosition; }
    void SetStartPosition(Vector3 position) { m_StartPosition = position; }
    // The camera counts as showing so much more.
    Vector2 Scaler() const { return m_Scaler; }
    void SetScaler(Vector2 scaler) { m_Scaler = scaler; }

protected:
    Vector2 VisibleSize() const override;

private:
    Vector2 m_Scaler{1, 1};
};
}
