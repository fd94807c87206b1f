/*
 * Sets up the shape question beside an app's picture, with titles and a message delay of its own.
 * Dealing the shapes stays with the inherited Reset, which calls the override here for the
 * wording.
 */
#include "settings/gates/questions/ShapeImageChallenge.h"

#include "localization/GetLocalizedText.h"
#include "settings/gates/AgeGateViewUI.h"

namespace game
{
// This base constructor leaves the card alone, so keys are shown and collected here.
ShapeImageChallenge::ShapeImageChallenge(Ref<AgeGateViewUI> ui, const Parameters& challengeParameters) : ShapeChallenge(ui, "Shape")
{
    m_TopTitle = GetLocalizedText("AGEGATE_SHAPE_TITLE", "AGEGATE_SHAPE_TITLE");
    m_MiddleTitle = GetLocalizedText("AGEGATE_SHAPE_TITLE_2", "AGEGATE_SHAPE_TITLE_2");
    m_MessageDisplayDelayDuration = challengeParameters.Get("MESSAGE_DISPLAY_DELAY_DURATION", DELAY_OF_GATE);
    m_UI->ShowKeys(AgeGateViewUI::eKeys::SHAPES);
    m_UI->ShowAppImage(AppPicture(challengeParameters));
    SetupButtons();
}

void ShapeImageChallenge::SetLocalizedShapeQuestion(const std::string& shape)
{
    // The ending "_2" picks this card's wording; the answer itself is unchanged.
    const std::string key = "AGEGATE_SHAPE_" + shape + "_2";
    m_Title = GetLocalizedText(key, key);
}
}
