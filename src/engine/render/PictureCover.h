#pragma once

#include "engine/base/Rect.h"
#include "engine/scene/World.h"

namespace engine
{
class Camera;

// Something opaque that a later camera draws over the screen, such as a card. What lies behind it is left out.
class PictureCover : public Component
{
    ENGINE_CLASS(PictureCover, Component)

public:
    // The largest that will hide a part of what this camera draws, in parts of the screen.
    static std::optional<Rect> Over(const Camera& camera);

protected:
    void OnEnable() override;
    void OnDisable() override;
    // None while something shines through.
    virtual std::optional<Rect> Hidden() const = 0;
    virtual Ref<Camera> DrawnBy() const = 0;
};
}
