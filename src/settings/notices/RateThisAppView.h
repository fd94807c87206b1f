#pragma once

#include "ui/flow/View.h"

namespace game
{
// An older question for a rating, made of 3D keys. The stars are left out, and the words take their place.
class RateThisAppView : public View
{
    ENGINE_CLASS(RateThisAppView, View)

protected:
    void OnCreate() override;

private:
    Ref<SceneObject> m_StarsContainer, m_Message;
    Vector3 NewPosition;
};
}
