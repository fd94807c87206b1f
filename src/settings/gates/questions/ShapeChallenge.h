#pragma once

#include "settings/gates/questions/PictureChallenge.h"

namespace game
{
// A shape of a colour, such as the white heart.
class ShapeChallenge : public PictureChallenge
{
public:
    enum class eShape
    {
        TRIANGLE,
        SQUARE,
        CIRCLE,
        HEART,
    };
    enum class eColour
    {
        BLACK,
        GREY,
        WHITE,
    };

    explicit ShapeChallenge(Ref<AgeGateViewUI> ui);

    void Reset() override;

protected:
    // For kinds that arrange the card themselves.
    ShapeChallenge(Ref<AgeGateViewUI> ui, std::string_view gateType) : PictureChallenge(ui, gateType) {}

    virtual void SetLocalizedShapeQuestion(const std::string& shape);

private:
    static void Show(Ref<PUIButton> button, eColour colour, eShape shape);
};
}
