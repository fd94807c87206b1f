#pragma once

#include "settings/gates/questions/ShapeChallenge.h"

namespace game
{
// The same question beside the picture of the app that the way leads to.
class ShapeImageChallenge : public ShapeChallenge
{
public:
    ShapeImageChallenge(Ref<AgeGateViewUI> ui, const Parameters& challengeParameters);

protected:
    void SetLocalizedShapeQuestion(const std::string& shape) override;
};
}
