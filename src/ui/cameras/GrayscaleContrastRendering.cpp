/*
 * Holds at most one copy of a camera template, and whether it exists is what Toggle goes by.
 */
#include "ui/cameras/GrayscaleContrastRendering.h"

#include "engine/Engine.h"

namespace game
{
namespace
{
PerRun<Ref<SceneObject>> s_ValueContrastCamera;
}

void GrayscaleContrastRendering::Toggle()
{
    if (*s_ValueContrastCamera)
        Deactivate();
    else
        Activate();
}

void GrayscaleContrastRendering::Activate()
{
    const auto original = Load<SceneObject>(CAMERA_TEMPLATE_PATH);
    if (!original || *s_ValueContrastCamera)
        return;
    *s_ValueContrastCamera = Instantiate(original);
    (*s_ValueContrastCamera)->KeepAcrossScenes();
}

// The reference is emptied before the object is destroyed, so a Toggle right after switches on
// again.
void GrayscaleContrastRendering::Deactivate() { Destroy(std::exchange(*s_ValueContrastCamera, nullptr)); }
}
